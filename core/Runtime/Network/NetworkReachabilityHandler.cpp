#include "core/Runtime/Network/NetworkReachabilityHandler.h"

#include "core/Runtime/GUI/BuiltInText.h"

namespace JXT {
namespace {

// The box of one wait; it goes with the wait, however that ends.
class NetworkBox {
 public:
  ~NetworkBox() { Hide(); }

  void Hide() {
    if (panel) panel->HideMessage();
    panel = nullptr;
    visible = false;
  }

  void Show(Reachability network) {
    if (std::exchange(visible, true)) return;
    network == Reachability::None ? ShowWaiting() : AskForWiFi();
  }

 private:
  void ShowWaiting() { panel = NetworkReachabilityHandler::ShowWaiting(); }

  void AskForWiFi() {
    WarningPanel& box = WarningPanel::Show(
        BuiltInText("Рекомендуется использовать только сеть WiFi", "Recommended to use WiFi only"),
        true);
    box.SetToggle(BuiltInText("Использовать WiFi сеть", "Using WiFi only"))
        .OnAccept({&box,
                   [&box] {
                     NetworkReachabilityHandler::isUseWiFiOnly = box.TryGetToggleValue().value();
                   }})
        .OnCancel([] { NetworkReachabilityHandler::isUseWiFiOnly = false; });
    panel = &box;
  }

  Ref<WarningPanel> panel;
  bool visible = false;  // also after the player has closed it
};

}  // namespace

Routine NetworkReachabilityHandler::WaitAllowLoading(std::function<bool()> IsStillWaitReachable,
                                                     std::function<bool()> isDisplayDialog) {
  NetworkBox box;
  std::optional<Reachability> seen;
  while (true) {
    const Reachability network = Device::Reachability();
    if (network == Reachability::LocalNetwork) break;
    if (network == Reachability::MobileData && !isUseWiFiOnly) break;
    if (IsStillWaitReachable && !IsStillWaitReachable()) break;

    // A box comes once the same state has been seen twice: networks change hands for a moment.
    const bool same = std::exchange(seen, network) == network;
    if (same && (!isDisplayDialog || isDisplayDialog())) {
      box.Show(network);
    } else {
      box.Hide();
    }
    co_yield NextFrame();
  }
}

WarningPanel& NetworkReachabilityHandler::ShowWaiting() {
  return WarningPanel::Show(LangTextWaitNetworcConnection(), true).SetEndlessProgress();
}

std::string NetworkReachabilityHandler::LangTextWaitNetworcConnection() {
  return BuiltInText("Ожидание сетевого подключения", "Waiting for network connection");
}

}  // namespace JXT
