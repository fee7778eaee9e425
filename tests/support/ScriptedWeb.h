#pragma once

#include "engine/device/Web.h"

namespace engine {

// Stands in for the network. A page that is there comes in the next frame; for any other address
// there is no answer until the test gives one.
class ScriptedWeb {
 public:
  ScriptedWeb() {
    WebRequest::standIn = [this](const std::string& url) {
      auto request = std::make_shared<Request>();
      asked.push_back(url);
      _requests.push_back(request);
      if (const auto page = pages.find(url); page != pages.end()) {
        CallOnMainThread([request, body = page->second] { request->Finish("", body); });
      }
      return request;
    };
  }
  ~ScriptedWeb() { WebRequest::standIn = nullptr; }

  // The answer to the request that was asked in that place.
  void Answer(size_t place, std::string body) { _requests.at(place)->Finish("", std::move(body)); }
  void Fail(size_t place, int status = 404) {
    _requests.at(place)->Fail(Join("The server said ", status), status);
  }
  // So many bytes of the answer have come.
  void Send(size_t place, int64_t received, int64_t length) {
    _requests.at(place)->Receive(received, length);
  }
  void Cut(size_t place) { _requests.at(place)->Fail("The connection was lost", 200); }

  void Forget() {
    asked.clear();
    _requests.clear();
  }

  std::map<std::string, std::string> pages;
  std::vector<std::string> asked;

 private:
  struct Request : WebRequest {
    void Abort() override { Finish("Aborted", ""); }
    void Receive(int64_t received, int64_t length) {
      _status = 200;
      _received = received;
      _headers["content-length"] = std::to_string(length);
      _progress = static_cast<float>(received) / static_cast<float>(std::max<int64_t>(1, length));
    }
    void Fail(std::string error, int status) {
      _status = status;
      Finish(std::move(error), "");
    }
    void Finish(std::string error, std::string body) {
      if (_done) return;
      const auto size = static_cast<int64_t>(body.size());
      if (error.empty()) Receive(size, size);
      _error = std::move(error);
      _body = std::move(body);
      _done = true;
      OnDone();
    }
  };

  std::vector<std::shared_ptr<Request>> _requests;
};

}  // namespace engine
