#include "services/AnonymousAuthentication.h"

#include "core/Runtime/Services/AnalyticsManager.h"
#include "services/KeepFirst.h"

using JXT::AnalyticsManager;

void AnonymousAuthentication::OnCreated() {
  _first = KeepFirst(*this);
  _first->_errorPanel = _errorPanel;
  ShowError(_first->_retry.running());
}

void AnonymousAuthentication::OnStarted() {
  if (!Clients::Get<Attribution>().Organic()) Login();
}

void AnonymousAuthentication::Login() {
  if (_asking) return;
  _retry.Cancel();
  auto& client = Clients::Get<SignIn>();
  if (const std::string user = client.User(); !user.empty()) {
    Log("BotFarmManager : USED_ID", user);
    return StartMainGame(true);
  }
  client.Begin({this, &AnonymousAuthentication::OnAnswered});
  _asking = true;
}

void AnonymousAuthentication::OnAnswered(SignInResult result) {
  _asking = false;
  switch (result.outcome) {
    case SignInResult::Outcome::Cancelled:
      LogError("The anonymous sign-in was cancelled.");
      AnalyticsManager::Log("FB_AUTH:CanceledAuthentication");
      break;
    case SignInResult::Outcome::Failed:
      AnalyticsManager::Log("FB_AUTH:FailAuthentication", result.text);
      LogError(result.text);
      break;
    case SignInResult::Outcome::SignedIn:
      AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, "Successfully_connected_to_internet");
      AnalyticsManager::Log("FB_AUTH:SuccessfullyAuthentication", "USED_ID " + result.text);
      Log("BotFarmManager : FB_AUTH:User signed in successfully:USED_ID ", result.text);
      break;
  }
  StartMainGame(result.outcome == SignInResult::Outcome::SignedIn);
}

void AnonymousAuthentication::StartMainGame(bool success) {
  ShowError(!success);
  if (success) {
    succeeded = true;
    return OnSuccessfullyAuthentication();
  }
  _retry = After(RealSeconds(_pause), {this, &AnonymousAuthentication::Login});
  _pause = std::min(_pause * 2, kLongestPause);
}

void AnonymousAuthentication::ShowError(bool shown) {
  if (_errorPanel) _errorPanel->SetActive(shown);
}
