#include "engine/device/Web.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Texts.h"
#include "engine/device/Device.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// What the main thread gets to know of a transfer.
struct Progress {
  int64_t received = 0, length = 0;
  int status = 0;
  std::map<std::string, std::string> headers;  // names in small letters
};

class Request : public WebRequest {
 public:
  void Abort() override;
  void Show(const Progress& progress) {
    _received = progress.received;
    _status = progress.status;
    _headers = progress.headers;
    if (progress.length > 0) {
      _progress = static_cast<float>(static_cast<double>(_received) /
                                     static_cast<double>(std::max(progress.length, _received)));
    }
  }
  void Finish(std::string error, std::string body) {
    _error = aborted ? "Aborted" : std::move(error);
    _body = std::move(body);
    if (_error.empty()) _progress = 1;
    _done = true;
    OnDone();
  }

  std::atomic<bool> aborted = false;
};

// One download, in the hands of the background thread.
class Transfer {
 public:
  Transfer(std::shared_ptr<Request> request, std::string url, WebRequest::Options options)
      : _request(std::move(request)), _url(std::move(url)), _options(std::move(options)) {}
  ~Transfer() {
    if (_file) std::fclose(_file);
    if (!_options.intoFile.empty()) std::remove(Part().c_str());
    curl_easy_cleanup(_curl);
    curl_slist_free_all(_sent);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  CURL* Begin() {
    _curl = curl_easy_init();
    const char* protocols = _options.httpsOnly ? "https" : "http,https";
    auto milliseconds = [](float seconds) { return static_cast<long>(seconds * 1000); };
    Set(CURLOPT_URL, _url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, protocols);
    Set(CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 5L);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_CONNECTTIMEOUT_MS, milliseconds(_options.connectTimeout));
    Set(CURLOPT_TIMEOUT_MS, milliseconds(_options.totalTimeout));
    Set(CURLOPT_ERRORBUFFER, _message);
    if (!_options.certificates.empty()) Set(CURLOPT_CAINFO, _options.certificates.c_str());
    for (const auto& [name, value] : _options.headers) {
      _sent = curl_slist_append(_sent, (name + ": " + value).c_str());
    }
    Set(CURLOPT_HTTPHEADER, _sent);
    Set(CURLOPT_HEADERDATA, this);
    Set(
        CURLOPT_HEADERFUNCTION, +[](char* text, size_t, size_t size, void* self) {
          static_cast<Transfer*>(self)->TakeHeader({text, size});
          return size;
        });
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t size, void* self) {
          return static_cast<Transfer*>(self)->Take({bytes, size}) ? size : 0;
        });
    return _curl;
  }

  // Looks after what the library leaves to us; false if the transfer must end.
  bool Check() {
    if (_request->aborted) {
      _error = "Aborted";
      return false;
    }
    const auto now = Clock::now();
    curl_off_t connected = 0;
    curl_easy_getinfo(_curl, CURLINFO_PRETRANSFER_TIME_T, &connected);
    if (!connected) _lastByte = now;
    if (std::chrono::duration<float>(now - _lastByte).count() > _options.stallTimeout) {
      _error = "Nothing has come for too long";
      return false;
    }
    if (now - _lastTold > std::chrono::milliseconds(50)) Tell();
    return true;
  }

  void End(CURLcode result) {
    if (_error.empty() && result != CURLE_OK) {
      _error = _message[0] ? _message : curl_easy_strerror(result);
    }
    if (_error.empty() && _progress.status >= 400) {
      _error = Join("The server answered with ", _progress.status);
    }
    if (_error.empty() && !_options.intoFile.empty()) Keep();
    Tell();
    CallOnMainThread([request = std::move(_request), error = std::move(_error),
                      body = std::move(_body)] { request->Finish(error, body); });
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(_curl, option, value);
  }

  std::string Part() const { return _options.intoFile + ".part"; }

  void TakeHeader(std::string_view line) {
    _lastByte = Clock::now();
    if (line.starts_with("HTTP/")) {  // the first one, or the one after a redirect
      _progress = {};
      long status = 0;
      curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
      _progress.status = static_cast<int>(status);
    }
    const size_t colon = line.find(':');
    if (colon == std::string_view::npos) return;
    const size_t begin = line.find_first_not_of(" \t", colon + 1);
    const size_t end = line.find_last_not_of(" \t\r\n");
    const std::string name = LowerCase(line.substr(0, colon));
    _progress.headers[name] =
        begin == std::string_view::npos || begin > end ? "" : line.substr(begin, end + 1 - begin);
  }

  bool Take(std::string_view bytes) {
    _lastByte = Clock::now();
    curl_off_t length = 0;
    curl_easy_getinfo(_curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    _progress.length = length;
    _progress.received += static_cast<int64_t>(bytes.size());
    if (std::max(length, _progress.received) > static_cast<int64_t>(_options.largest)) {
      _error = "The answer is too large";
      return false;
    }
    if (_options.intoFile.empty() || _progress.status >= 400) {
      _body += bytes;
      return true;
    }
    if (!_file) _file = std::fopen(Part().c_str(), "wb");
    if (_file && std::fwrite(bytes.data(), 1, bytes.size(), _file) == bytes.size()) return true;
    _error = "The file can't be written";
    return false;
  }

  void Keep() {
    if (!_file) _file = std::fopen(Part().c_str(), "wb");  // an empty answer
    const bool written = _file && std::fclose(std::exchange(_file, nullptr)) == 0;
    if (!written || std::rename(Part().c_str(), _options.intoFile.c_str()) != 0) {
      _error = "The file can't be written";
    }
  }

  void Tell() {
    _lastTold = Clock::now();
    CallOnMainThread([request = _request, progress = _progress] { request->Show(progress); });
  }

  std::shared_ptr<Request> _request;
  std::string _url;
  WebRequest::Options _options;
  CURL* _curl = nullptr;
  curl_slist* _sent = nullptr;
  std::FILE* _file = nullptr;
  Progress _progress;
  std::string _body, _error;
  char _message[CURL_ERROR_SIZE] = "";
  Clock::time_point _lastByte = Clock::now(), _lastTold = _lastByte;
};

// The background thread with all transfers. It sleeps while there are none.
class Downloads {
 public:
  static Downloads& Get() {
    static Downloads downloads;
    return downloads;
  }

  void Add(std::unique_ptr<Transfer> transfer) {
    {
      std::lock_guard hold(_lock);
      _new.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(_multi); }

 private:
  Downloads() {
    CallOnMainThread([] {});  // at the program's end, the queue must go after this thread
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _thread = std::thread([this] { Run(); });
  }
  ~Downloads() {
    _ending = true;
    Wake();
    _thread.join();
    curl_multi_cleanup(_multi);
  }

  void Run() {
    while (!_ending) {
      Begin();
      int left = 0;
      curl_multi_perform(_multi, &left);
      while (CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      std::vector<CURL*> stopped;
      for (auto& [curl, transfer] : _running) {
        if (!transfer->Check()) stopped.push_back(curl);
      }
      for (CURL* curl : stopped) End(curl, CURLE_OK);
      curl_multi_poll(_multi, nullptr, 0, _running.empty() ? 60000 : 20, nullptr);
    }
    for (auto& [curl, transfer] : _running) curl_multi_remove_handle(_multi, curl);
    _running.clear();
  }

  void Begin() {
    std::vector<std::unique_ptr<Transfer>> begun;
    {
      std::lock_guard hold(_lock);
      begun.swap(_new);
    }
    for (auto& transfer : begun) {
      CURL* curl = transfer->Begin();
      _running[curl] = std::move(transfer);
      curl_multi_add_handle(_multi, curl);
    }
  }

  void End(CURL* curl, CURLcode result) {
    const auto ended = _running.extract(curl);
    curl_multi_remove_handle(_multi, curl);
    ended.mapped()->End(result);
  }

  CURLM* _multi = nullptr;
  std::mutex _lock;
  std::vector<std::unique_ptr<Transfer>> _new;
  std::map<CURL*, std::unique_ptr<Transfer>> _running;  // the thread's own
  std::atomic<bool> _ending = false;
  std::thread _thread;
};

void Request::Abort() {
  if (_done) return;
  aborted = true;
  Downloads::Get().Wake();
}

}  // namespace

std::shared_ptr<WebRequest> WebRequest::Get(std::string url, Options options) {
  if (standIn) return standIn(url);
  auto request = std::make_shared<Request>();
  if (Device::Reachability() == Reachability::None) {
    CallOnMainThread([request] { request->Finish("There is no network", ""); });
  } else {
    Downloads::Get().Add(std::make_unique<Transfer>(request, std::move(url), std::move(options)));
  }
  return request;
}

std::string WebRequest::Header(const std::string& name) const {
  const auto found = _headers.find(LowerCase(name));
  return found == _headers.end() ? "" : found->second;
}

}  // namespace engine
