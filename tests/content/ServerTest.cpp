#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "content/BundlesManager.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "engine/device/Web.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"

namespace JXT::AssetBundles {
namespace {

const OnAPhone kSuites{"Packs"};

// A web server on this machine for the files of a folder, with a certificate made for it.
class SecureServer {
 public:
  explicit SecureServer(const std::string& folder) : certificate(folder + "/server.pem") {
    const std::string make =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 1 "
        "-subj /CN=localhost -addext subjectAltName=DNS:localhost -keyout '" +
        certificate + "' -out '" + certificate + "' 2>/dev/null";
    EXPECT_EQ(std::system(make.c_str()), 0);
    int output[2];
    EXPECT_EQ(pipe(output), 0);
    _process = fork();
    if (_process == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      dup2(output[1], STDOUT_FILENO);
      if (chdir(folder.c_str()) == 0) {
        execlp("openssl", "openssl", "s_server", "-accept", "127.0.0.1:0", "-WWW", "-cert",
               certificate.c_str(), nullptr);
      }
      _exit(1);
    }
    close(output[1]);
    // Among other lines it tells "ACCEPT 127.0.0.1:40123".
    std::string told;
    for (char next; read(output[0], &next, 1) == 1;) {
      told += next;
      if (next == '\n' && told.find("ACCEPT") != std::string::npos) break;
    }
    _output = output[0];
    url = "https://localhost:" + told.substr(told.rfind(':') + 1);
    url.back() = '/';
  }
  ~SecureServer() {
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
    close(_output);
  }

  const std::string certificate;
  std::string url;

 private:
  pid_t _process = 0;
  int _output = 0;
};

// From scripts/make-packs to the first scene with voices.
TEST(Packs, ComeFromASecureServer) {
  const std::string folder = Folders::Cache() + "/server";
  ASSERT_EQ(std::system((HOSPITAL_DATA_ROOT "/scripts/make-packs '" + folder +
                         "/AndroidBundles' >/dev/null")
                            .c_str()),
            0);
  SecureServer server(folder);
  const auto ask = [&](const std::string& url, const std::string& certificates) {
    const auto standIn = std::exchange(WebRequest::standIn, nullptr);
    WebRequest::Options options;
    options.certificates = certificates;
    auto request = WebRequest::Get(url, options);
    WebRequest::standIn = standIn;
    return request;
  };
  const auto playUntil = [](const std::function<bool()>& condition) {
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    for (auto last = begin; !condition() && last - begin < std::chrono::seconds(60);) {
      const auto now = Clock::now();
      World::Get().Frame(std::chrono::duration<float>(now - last).count());
      last = now;
      std::this_thread::yield();
    }
    return condition();
  };

  // A server that nobody vouches for is not believed.
  const auto stranger = ask(server.url + "AndroidBundles/AndroidBundles", "");
  ASSERT_TRUE(playUntil([&] { return stranger->done(); }));
  EXPECT_FALSE(stranger->succeeded());
  EXPECT_EQ(stranger->status(), 0);

  WebRequest::standIn = [&](const std::string& url) { return ask(url, server.certificate); };
  JXTSettingsData& project = JXTSettings::settings();
  project.asset_bundle_storage_enabled = true;
  project.global_bundle_storage_path = server.url;
  project.localized_local_storage.clear();
  project.locale_text_format = TextFormat::none;
  Device::SetLanguage("ru");
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  ASSERT_TRUE(World::Get().OpenScene("InitScene"));
  Program::RunEntries(Program::Moment::AfterFirstScene);
  EXPECT_TRUE(playUntil([] { return Scene::Active().name() == "MainMenu"; }));
  EXPECT_TRUE(LocalizationManager::storage->IsLanguageReady());
  EXPECT_EQ(LocalizationManager::GetLanguage(), Languages::Language::Russian);
  EXPECT_TRUE(LocalizationManager::GetSound("qm_hosp-1"));
  EXPECT_TRUE(LocalizationManager::GetSound("Button - Click"));
  EXPECT_EQ(MainManifest::GetState(), MainManifest::State::Loaded);
  WebRequest::standIn = nullptr;
}

}  // namespace
}  // namespace JXT::AssetBundles
