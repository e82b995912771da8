#include "engine/Web.h"

#include <chrono>
#include <cstring>
#include <curl/curl.h>

#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr std::size_t mostBytes = 1u << 30;  // packages have hundreds of megabytes at most

class Transfer;

// All running transfers. Requests hold it too, so that they may outlive a run of the program.
struct Exchange {
  CURLM* multi = curl_multi_init();
  std::vector<Transfer*> running;
  Exchange() = default;
  Exchange(const Exchange&) = delete;
  ~Exchange() { curl_multi_cleanup(multi); }
};

struct State {
  std::shared_ptr<Exchange> exchange;
  std::vector<std::unique_ptr<WebRequest>> forgotten;
  WebRequest::Transport transport;
  std::function<WebRequest::Headers()> always;
  WebRequest::Listener listener;
  std::string authority;
  int patience = 60;
};
Static<State> state;

std::string statusText(int status) {
  constexpr std::pair<int, const char*> names[] = {
      {400, "Bad Request"},
      {401, "Unauthorized"},
      {403, "Forbidden"},
      {404, "Not Found"},
      {405, "Method Not Allowed"},
      {408, "Request Timeout"},
      {410, "Gone"},
      {429, "Too Many Requests"},
      {500, "Internal Server Error"},
      {501, "Not Implemented"},
      {502, "Bad Gateway"},
      {503, "Service Unavailable"},
      {504, "Gateway Timeout"},
  };
  for (const auto& [code, name] : names) {
    if (code == status) return fmt::format("{} {}", status, name);
  }
  return fmt::format("{} {}", status, status < 500 ? "Refused" : "Server Error");
}

// Whoever reads these texts looks for their phrases.
std::string failureText(CURLcode code, CURL* handle) {
  const auto timeOf = [&](CURLINFO what) {
    curl_off_t time = 0;
    curl_easy_getinfo(handle, what, &time);
    return time;
  };
  switch (code) {
    case CURLE_OK:
      return "";
    case CURLE_URL_MALFORMAT:
      return "Malformed address";
    case CURLE_COULDNT_RESOLVE_HOST:
      return "could not resolve host";
    case CURLE_COULDNT_CONNECT:
      return "couldn't connect to host";
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
      return "couldn't connect to host safely: its certificate is not trusted";
    case CURLE_OPERATION_TIMEDOUT:
      if (timeOf(CURLINFO_NAMELOOKUP_TIME_T) == 0) return "Resolving host timed out";
      if (timeOf(CURLINFO_CONNECT_TIME_T) == 0) return "couldn't connect to host";
      return "Requesting client timed out";
    case CURLE_SEND_ERROR:
      return "Failed to send data";
    case CURLE_WRITE_ERROR:
      return "Failed to keep so much data";
    default:
      return "Failed to receive data";
  }
}

// Blanks and letters beyond ASCII stand in some file names of the content server.
std::string cleanAddress(std::string_view url) {
  std::string clean;
  for (const char c : url) {
    if (c > ' ' && c < 0x7F) {
      clean += c;
    } else {
      fmt::format_to(std::back_inserter(clean), "%{:02X}", static_cast<unsigned char>(c));
    }
  }
  return clean;
}

class Transfer final : public WebRequest {
 public:
  explicit Transfer(Order order)
      : order_(std::move(order)), exchange_(state->exchange), handle_(curl_easy_init()) {
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle_, option, value); };
    set(CURLOPT_URL, cleanAddress(order_.url).c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_BUFFERSIZE, 64L * 1024);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // dropping a request doesn't wait for a name to be resolved
    if (!state->authority.empty()) set(CURLOPT_CAINFO, state->authority.c_str());  // beside the system's own
    if (order_.isPost) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(order_.body.size()));
      set(CURLOPT_POSTFIELDS, order_.body.c_str());
    }
    for (const auto& [name, value] : order_.headers) {
      headers_ = curl_slist_append(headers_, (name + (value.empty() ? ";" : ": " + value)).c_str());
    }
    headers_ = curl_slist_append(headers_, "Expect:");  // else long posts wait for a word of the server
    set(CURLOPT_HTTPHEADER, headers_);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, std::size_t, std::size_t size, void* self) {
          return static_cast<Transfer*>(self)->take({bytes, size});
        });
    set(CURLOPT_WRITEDATA, static_cast<void*>(this));
    set(CURLOPT_PRIVATE, static_cast<void*>(this));
    exchange_->running.push_back(this);
    curl_multi_add_handle(exchange_->multi, handle_);
  }

  ~Transfer() override {
    leave();
    curl_easy_cleanup(handle_);
    curl_slist_free_all(headers_);
  }

  void finish(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    status_ = static_cast<int>(status);
    error_ = code == CURLE_OK && status_ >= 400 ? statusText(status_) : failureText(code, handle_);
    leave();
    done_ = true;
    if (state->listener) state->listener(order_, this);
  }

  // Ends it after so long without a byte either way.
  void watch(SteadyClock::time_point now) {
    const auto moved = size(CURLINFO_SIZE_UPLOAD_T) + size(CURLINFO_SIZE_DOWNLOAD_T);
    if (std::exchange(moved_, moved) != moved) {
      lastMove_ = now;
    } else if (now - lastMove_ >= std::chrono::seconds(state->patience)) {
      finish(CURLE_OPERATION_TIMEDOUT);
    }
  }

  bool done() const override { return done_; }
  const std::string& error() const override { return error_; }
  const std::string& bytes() const override { return bytes_; }
  std::string takeBytes() override { return std::move(bytes_); }
  int status() const override { return status_; }

  // Half of a post is sending it. Without a known length the rest shrinks with each byte.
  float progress() const override {
    if (done_) return error_.empty() ? 1.0f : 0.0f;
    const double length = size(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T), got = size(CURLINFO_SIZE_DOWNLOAD_T);
    double share = length > 0 ? std::min(got / length, 1.0) : got / (got + 100000);
    if (!order_.body.empty()) {
      share = 0.5 * share + 0.5 * size(CURLINFO_SIZE_UPLOAD_T) / static_cast<double>(order_.body.size());
    }
    return static_cast<float>(share);
  }

 private:
  double size(CURLINFO what) const {
    curl_off_t bytes = 0;
    curl_easy_getinfo(handle_, what, &bytes);
    return static_cast<double>(bytes);
  }
  std::size_t take(std::string_view bytes) {
    if (bytes_.size() + bytes.size() > mostBytes) return 0;
    bytes_ += bytes;
    return bytes.size();
  }
  void leave() {
    if (std::erase(exchange_->running, this)) curl_multi_remove_handle(exchange_->multi, handle_);
  }

  Order order_;
  std::shared_ptr<Exchange> exchange_;
  CURL* handle_;
  curl_slist* headers_ = nullptr;
  std::string bytes_, error_;
  int status_ = 0;
  bool done_ = false;
  double moved_ = 0;
  SteadyClock::time_point lastMove_ = SteadyClock::now();
};

std::unique_ptr<WebRequest> start(WebRequest::Order order) {
  if (!state->exchange) state->exchange = std::make_shared<Exchange>();
  return std::make_unique<Transfer>(std::move(order));
}

std::unique_ptr<WebRequest> send(WebRequest::Order order) {
  if (state->always) order.headers.merge(state->always());
  if (state->listener) state->listener(order, nullptr);
  return state->transport ? state->transport(order) : start(std::move(order));
}

void move(int milliseconds) {
  const auto exchange = state->exchange;
  if (!exchange || exchange->running.empty()) return;
  if (milliseconds > 0) curl_multi_poll(exchange->multi, nullptr, 0, milliseconds, nullptr);
  int count = 0;
  curl_multi_perform(exchange->multi, &count);
  while (const CURLMsg* message = curl_multi_info_read(exchange->multi, &count)) {
    if (message->msg != CURLMSG_DONE) continue;
    Transfer* transfer = nullptr;
    const CURLcode result = message->data.result;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->finish(result);
  }
  const auto running = exchange->running;
  for (Transfer* transfer : running) transfer->watch(SteadyClock::now());
}

}  // namespace

std::unique_ptr<WebRequest> WebRequest::get(const std::string& url, const Headers& headers) {
  return send({url, "", headers, false});
}

std::unique_ptr<WebRequest> WebRequest::post(const std::string& url, const Form& form,
                                             const Headers& headers) {
  std::string body;
  for (const auto& [name, value] : form) {
    if (!body.empty()) body += '&';
    body += urlEncoded(name) + '=' + urlEncoded(value);
  }
  return post(url, body, headers);
}

std::unique_ptr<WebRequest> WebRequest::post(const std::string& url, const std::string& bytes,
                                             const Headers& headers) {
  Order order{url, bytes, headers, true};
  order.headers.emplace("Content-Type", "application/x-www-form-urlencoded");
  return send(std::move(order));
}

void WebRequest::setTransport(Transport transport) {
  state->transport = std::move(transport);
}

std::unique_ptr<WebRequest> WebRequest::fetch(const Order& order) {
  auto request = start(order);
  while (!request->done()) move(100);
  return request;
}

void WebRequest::step(int milliseconds) {
  move(milliseconds);
  std::erase_if(state->forgotten, [](const auto& request) { return request->done(); });
}

int WebRequest::open() {
  return state->exchange ? static_cast<int>(state->exchange->running.size()) : 0;
}

void WebRequest::forget(std::unique_ptr<WebRequest> request) {
  if (request) state->forgotten.push_back(std::move(request));
}

void WebRequest::setAuthority(const std::string& file) {
  state->authority = file;
}

const std::string& WebRequest::authority() {
  return state->authority;
}

void WebRequest::setPatience(int seconds) {
  state->patience = seconds;
}

void WebRequest::always(std::function<Headers()> headers) {
  state->always = std::move(headers);
}

void WebRequest::listen(Listener listener) {
  state->listener = std::move(listener);
}

std::string urlEncoded(std::string_view text) {
  std::string encoded;
  for (const char c : text) {
    if ((c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
        (c && std::strchr("-_.~", c))) {
      encoded += c;
    } else {
      fmt::format_to(std::back_inserter(encoded), "%{:02X}", static_cast<unsigned char>(c));
    }
  }
  return encoded;
}

}  // namespace engine
