#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;

// A web server on this machine: it answers one request after another.
class Server {
 public:
  Server() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    bind(_socket, any, size);
    listen(_socket, 8);
    getsockname(_socket, any, &size);
    _root = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    _thread = std::thread([this] { Serve(); });
  }
  ~Server() {
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
  }

  std::string Url(const std::string& path) const { return _root + path; }

 private:
  void Serve() {
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
      std::string request(4000, ' ');
      request.resize(static_cast<size_t>(std::max<ssize_t>(0, read(client, request.data(), 4000))));
      const std::string answer = Answer(request);
      send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
      // Half an answer: nothing more comes until the other side gives up.
      if (request.starts_with("GET /half")) (void)!read(client, request.data(), 1);
    }
  }

  std::string Answer(const std::string& request) const {
    const std::string begin = "HTTP/1.1 200 OK\r\nConnection: close\r\nX-Kind:  a pack \r\n";
    if (request.starts_with("GET /echo")) return begin + "\r\n" + request;
    if (request.starts_with("GET /half")) return begin + "Content-Length: 10\r\n\r\n12345";
    if (request.starts_with("GET /cut")) return begin + "Content-Length: 10\r\n\r\n12345";
    if (request.starts_with("GET /large")) return begin + "Content-Length: 5000\r\n\r\n12345";
    if (request.starts_with("GET /long")) return begin + "\r\n" + std::string(5000, 'x');
    if (request.starts_with("GET /moved")) {
      return "HTTP/1.1 302 Found\r\nConnection: close\r\nLocation: /echo\r\n\r\n";
    }
    return "HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nno such page";
  }

  int _socket = socket(AF_INET, SOCK_STREAM, 0);
  std::string _root;
  std::thread _thread;
};

struct Web : testing::Test {
  Web() { options.httpsOnly = false; }

  static void RunUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition() && std::chrono::steady_clock::now() < end) {
      World::Get().Frame(0.02f);
      std::this_thread::yield();
    }
    ASSERT_TRUE(condition());
  }
  std::shared_ptr<WebRequest> Done(const std::string& path) {
    auto request = WebRequest::Get(server.Url(path), options);
    int calls = 0;
    request->OnDone += {&owner, [&] { ++calls; }};
    EXPECT_TRUE(request->running());
    RunUntil([&] { return request->done(); });
    EXPECT_EQ(calls, 1);
    return request;
  }

  Server server;
  WebRequest::Options options;
  SceneObject& owner = SceneObject::Make("Owner");
};

TEST_F(Web, GivesTheAnswerWithItsHeaders) {
  options.headers["User-Agent"] = "Hospital";
  for (const char* path : {"/echo?a=1", "/moved"}) {
    const auto request = Done(path);
    EXPECT_TRUE(request->succeeded()) << request->error();
    EXPECT_EQ(request->status(), 200);
    EXPECT_EQ(request->progress(), 1);
    EXPECT_EQ(request->Header("x-kind"), "a pack");
    EXPECT_THAT(request->body(), HasSubstr("User-Agent: Hospital"));
  }
}

TEST_F(Web, EndsWithAnErrorWhenTheAnswerIsNotWhole) {
  options.largest = 1000;
  options.stallTimeout = 0.1f;
  const std::vector<std::pair<std::string, std::string>> errors{
      {"/none", "404"},        {"/cut", "5 bytes"},    {"/half", "too long"},
      {"/large", "too large"}, {"/long", "too large"},
  };
  for (bool file : {false, true}) {
    if (file) options.intoFile = Folders::Cache() + "/pack.zip";
    if (file) WriteFile(options.intoFile, "old");
    for (const auto& [path, error] : errors) {
      const auto request = Done(path);
      EXPECT_FALSE(request->succeeded());
      EXPECT_THAT(request->error(), HasSubstr(error)) << path;
      EXPECT_EQ(ReadFile(options.intoFile).value_or("old"), "old") << path;
    }
    EXPECT_THAT(FilesIn(Folders::Cache(), ".part"), IsEmpty());
  }
}

TEST_F(Web, WritesAWholeFile) {
  options.intoFile = Folders::Cache() + "/pack.zip";
  WriteFile(options.intoFile, "old");
  const auto request = Done("/long");
  EXPECT_TRUE(request->succeeded()) << request->error();
  EXPECT_EQ(request->received(), 5000);
  EXPECT_EQ(ReadFile(options.intoFile), std::string(5000, 'x'));
  EXPECT_EQ(request->body(), "");
}

TEST_F(Web, TellsItsProgressAndCanBeAborted) {
  auto request = WebRequest::Get(server.Url("/half"), options);
  RunUntil([&] { return request->progress() > 0; });
  EXPECT_FLOAT_EQ(request->progress(), 0.5f);
  EXPECT_EQ(request->Header("Content-Length"), "10");
  request->Abort();
  EXPECT_TRUE(request->running());
  RunUntil([&] { return request->done(); });
  EXPECT_EQ(request->error(), "Aborted");
}

TEST_F(Web, RefusesWhatIsNotEncryptedUnlessItIsAllowed) {
  options.httpsOnly = true;
  const auto request = Done("/echo");
  EXPECT_FALSE(request->succeeded());
  EXPECT_EQ(request->status(), 0);
}

TEST_F(Web, FailsAtOnceWithoutANetwork) {
  Device::SetReachability(Reachability::None);
  EXPECT_THAT(Done("/echo")->error(), HasSubstr("no network"));
}

}  // namespace
}  // namespace engine
