#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/scene/Routine.h"

namespace engine {

// One request over HTTP or HTTPS. It runs in the background, also when nobody holds it; what it
// has, and OnDone, come on the main thread. An answer that tells of an error, a time-out or an
// abort end it with an error.
class WebRequest : public Running {
 public:
  struct Options {
    float connectTimeout = 30;    // seconds
    float totalTimeout = 0;       // 0: none
    float stallTimeout = 30;      // without a single byte
    size_t largest = 256u << 20;  // bytes
    std::string intoFile;         // in place of the body: written whole, then renamed
    std::map<std::string, std::string> headers;
    std::string certificates;  // file of trusted ones; empty: the system's
    bool httpsOnly = true;     // after redirects too
  };
  static std::shared_ptr<WebRequest> Get(std::string url, Options options);
  static std::shared_ptr<WebRequest> Get(std::string url) { return Get(std::move(url), {}); }

  // Set by tests: answers in place of the network.
  static inline std::function<std::shared_ptr<WebRequest>(const std::string& url)> standIn;

  virtual void Abort() = 0;  // it ends with an error soon after
  bool running() const override { return !_done; }
  bool done() const { return _done; }
  bool succeeded() const { return _done && _error.empty(); }
  float progress() const { return _progress; }  // 0..1; 0 while the length is unknown
  int64_t received() const { return _received; }
  int status() const { return _status; }  // 0 before an answer
  const std::string& error() const { return _error; }
  const std::string& body() const { return _body; }
  std::string Header(const std::string& name) const;  // any case

  Event<> OnDone;

 protected:
  bool _done = false;
  float _progress = 0;
  int64_t _received = 0;
  int _status = 0;
  std::string _error, _body;
  std::map<std::string, std::string> _headers;
};

}  // namespace engine
