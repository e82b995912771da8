/*
 * Sends HTTP requests through libcurl and lets the caller poll them. get() and post() build an
 * order and pass it to send(), which adds the common headers, tells the listener and picks either
 * the replacement transport or a WebTransfer. Transfers move only while step() or fetch() runs;
 * finish() then sets status and error and tells the listener again. The common headers, listener,
 * transport and forgotten requests live in one shared state.
 */
#include "engine/Web.h"

#include <cstring>

#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Transfer.h"

namespace engine {
namespace {

constexpr std::size_t mostBytes = 1u << 30;  // packages have hundreds of megabytes at most

struct State {
  // Owned here only to keep them running; step() drops them once they are done.
  std::vector<std::unique_ptr<WebRequest>> forgotten;
  WebRequest::Transport transport;
  std::function<WebRequest::Headers()> always;
  WebRequest::Listener listener;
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
  // A code outside the table still gets a text: 418 becomes "418 Refused", 507 becomes "507 Server
  // Error".
  return fmt::format("{} {}", status, status < 500 ? "Refused" : "Server Error");
}

// Blanks and letters beyond ASCII stand in some file names of the content server.
std::string cleanAddress(std::string_view url) {
  std::string clean;
  for (const char c : url) {
    // A percent sign passes unchanged, so an address that is already encoded isn't encoded twice.
    // A blank becomes %20.
    if (c > ' ' && c < 0x7F) {
      clean += c;
    } else {
      fmt::format_to(std::back_inserter(clean), "%{:02X}", static_cast<unsigned char>(c));
    }
  }
  return clean;
}

class WebTransfer final : public WebRequest, Transfer {
 public:
  explicit WebTransfer(Order order)
      : Transfer(cleanAddress(order.url), "http,https"), order_(std::move(order)) {
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_BUFFERSIZE, 64L * 1024);
    // curl doesn't copy the body but reads it from order_ while sending, so order_ has to stay
    // unchanged as long as the transfer runs. The explicit size lets a body with zero bytes go out
    // whole.
    if (order_.isPost) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(order_.body.size()));
      set(CURLOPT_POSTFIELDS, order_.body.c_str());
    }
    for (const auto& [name, value] : order_.headers) {
      // curl takes "Name;" as a header with an empty value, whereas "Name:" would remove the
      // header.
      headers_ = curl_slist_append(headers_, (name + (value.empty() ? ";" : ": " + value)).c_str());
    }
    headers_ = curl_slist_append(headers_, "Expect:");  // else long posts wait for a word of the server
    set(CURLOPT_HTTPHEADER, headers_);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, std::size_t, std::size_t size, void* self) {
          return static_cast<WebTransfer*>(self)->take({bytes, size});
        });
    set(CURLOPT_WRITEDATA, static_cast<void*>(this));
    // Comes last, when the options, the header list and the callback are in place.
    start();
  }

  ~WebTransfer() override {
    // The transfer has to end before the list is freed, because curl uses the list without copying
    // it.
    end();
    curl_slist_free_all(headers_);
  }

  void finish(CURLcode code) override {
    status_ = static_cast<int>(info<long>(CURLINFO_RESPONSE_CODE));
    error_ = code == CURLE_OK && status_ >= 400 ? statusText(status_) : failure(code);
    end();
    // Told last, so that the listener finds status, error and body complete.
    if (state->listener) state->listener(order_, this);
  }

  bool done() const override { return ended(); }
  const std::string& error() const override { return error_; }
  const std::string& bytes() const override { return bytes_; }
  std::string takeBytes() override { return std::move(bytes_); }
  int status() const override { return status_; }

  // Half of a post is sending it. Without a known length the rest shrinks with each byte.
  float progress() const override {
    if (done()) return error_.empty() ? 1.0f : 0.0f;
    const double length = size(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T), got = size(CURLINFO_SIZE_DOWNLOAD_T);
    // With an unknown length, 100000 bytes give 0.5 and 300000 give 0.75; the share nears 1
    // without reaching it.
    double share = length > 0 ? std::min(got / length, 1.0) : got / (got + 100000);
    if (!order_.body.empty()) {
      // With 500 of 1000 bytes sent and nothing received yet, this gives 0.25.
      share = 0.5 * share + 0.5 * size(CURLINFO_SIZE_UPLOAD_T) / static_cast<double>(order_.body.size());
    }
    return static_cast<float>(share);
  }

 private:
  double size(CURLINFO what) const { return static_cast<double>(info<curl_off_t>(what)); }
  std::size_t take(std::string_view bytes) {
    // Taking fewer bytes than offered makes curl abort the transfer with a write error.
    if (bytes_.size() + bytes.size() > mostBytes) return 0;
    bytes_ += bytes;
    return bytes.size();
  }

  Order order_;
  curl_slist* headers_ = nullptr;
  std::string bytes_, error_;
  int status_ = 0;
};

std::unique_ptr<WebRequest> send(WebRequest::Order order) {
  // merge() keeps the entries that are there already, so a header of the single request wins over
  // a common one of the same name. The listener below sees the merged result.
  if (state->always) order.headers.merge(state->always());
  if (state->listener) state->listener(order, nullptr);
  if (state->transport) return state->transport(order);
  return std::make_unique<WebTransfer>(std::move(order));
}

}  // namespace

std::unique_ptr<WebRequest> WebRequest::get(const std::string& url, const Headers& headers) {
  return send({url, "", headers, false});
}

std::unique_ptr<WebRequest> WebRequest::post(const std::string& url, const Form& form,
                                             const Headers& headers) {
  std::string body;
  for (const auto& [name, value] : form) {
    // The pairs a=1 and b=x y become "a=1&b=x%20y". Order and duplicates of the form are kept.
    if (!body.empty()) body += '&';
    body += urlEncoded(name) + '=' + urlEncoded(value);
  }
  return post(url, body, headers);
}

std::unique_ptr<WebRequest> WebRequest::post(const std::string& url, const std::string& bytes,
                                             const Headers& headers) {
  Order order{url, bytes, headers, true};
  // emplace() leaves a content type given by the caller as it is.
  order.headers.emplace("Content-Type", "application/x-www-form-urlencoded");
  return send(std::move(order));
}

void WebRequest::setTransport(Transport transport) {
  state->transport = std::move(transport);
}

std::unique_ptr<WebRequest> WebRequest::fetch(const Order& order) {
  // Goes past send(), so neither the common headers nor a replacement transport apply. While it
  // waits, the other transfers move on too.
  auto request = std::make_unique<WebTransfer>(order);
  while (!request->done()) Transfer::moveAll(100);
  return request;
}

void WebRequest::step(int milliseconds) {
  Transfer::moveAll(milliseconds);
  std::erase_if(state->forgotten, [](const auto& request) { return request->done(); });
}

int WebRequest::open() {
  return Transfer::countRunning();
}

void WebRequest::forget(std::unique_ptr<WebRequest> request) {
  if (request) state->forgotten.push_back(std::move(request));
}

void WebRequest::setAuthority(const std::string& file) {
  Transfer::authority = file;
}

const std::string& WebRequest::authority() {
  return *Transfer::authority;
}

void WebRequest::setPatience(int seconds) {
  Transfer::patience = seconds;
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
