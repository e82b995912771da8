/*
 * Runs secure WebSockets as coroutines on an io_context that does its work only when gather()
 * polls it. A LiveSocket is what the game holds; it refers weakly to a Connection, which lives as
 * long as its coroutines do. The connection doesn't call the game directly: tell() queues an event
 * in the shared state, and step() hands the queue out. Each connection has one coroutine that
 * opens and reads and at most one that writes. Both sides share a Listener, so events can be
 * delivered after the connection is gone.
 */
#include <algorithm>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>

#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Web.h"

namespace engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using boost::system::system_error;
using Failure = boost::system::error_code;

constexpr auto patience = std::chrono::seconds(30);  // for each step of opening, and for a farewell
constexpr int abnormalEnd = 1006;

struct Event {
  int socket = 0;  // in the order in which they were made
  std::function<void()> tell;
};

struct State {
  std::unique_ptr<asio::io_context> context;
  std::vector<Event> events;  // that the game hasn't heard of
  int sockets = 0;
  WebSocket::Transport transport;
  WebSocket::Traffic traffic;
};
Static<State> state;

struct Address {
  std::string host, port, path;  // no host: not understood
};

Address readAddress(std::string_view url) {
  constexpr std::string_view scheme = "wss://";
  if (!url.starts_with(scheme)) return {};
  url.remove_prefix(scheme.size());
  // A missing slash or colon counts as standing at the end, and a colon behind the slash is no
  // port. "host:8443/live" gives host, 8443 and /live; "host" alone gives port 443 and path /.
  const std::size_t slash = std::min(url.find('/'), url.size()), colon = std::min(url.find(':'), slash);
  Address address{std::string(url.substr(0, colon)), "443", "/"};
  if (colon < slash) address.port = url.substr(colon + 1, slash - colon - 1);
  if (slash < url.size()) address.path = url.substr(slash);
  return address;
}

std::string failureText(const Failure& failure) {
  if (failure == asio::error::host_not_found || failure == asio::error::host_not_found_try_again) {
    return "could not resolve host";
  }
  if (failure == beast::error::timeout) return "Requesting client timed out";
  // Checked by category, as the TLS library has many codes of its own.
  if (failure.category() == asio::error::get_ssl_category()) {
    return "couldn't connect to host safely: its certificate is not trusted";
  }
  return "couldn't connect to host";
}

// What connection and game share. It outlives either of them.
struct Listener {
  WebSocket::Events events;
  std::string reason;  // of the other side's farewell
};

// The connection itself. Only its open operations keep it alive: a farewell still goes out after the
// game has dropped the socket, and everything ends with the context.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(asio::io_context& context, std::shared_ptr<Listener> listener)
      : listener_(std::move(listener)), resolver_(context), stream_(context, tls_) {}

  void start(const std::string& url) {
    // Counted as changing until live() has opened the connection or ended.
    ++state->traffic.changing;
    // shared_from_this() needs an owner, so this can't happen in the constructor. The coroutine
    // first runs when the context is polled.
    spawn(live(shared_from_this(), readAddress(url)));
  }

  bool isOpen() const { return isOpen_ && !farewell_; }

  void send(const std::string& text) {
    if (!isOpen()) return;
    ++state->traffic.sent;
    // Queued because the stream allows just one write at a time.
    waiting_.push_back(text);
    write();
  }

  void close(int code, const std::string& reason) {
    if (farewell_) return;
    constexpr std::size_t most = 123;  // what a farewell can carry
    // A connection that is still opening is counted as changing already, so only an open one moves
    // over.
    if (isOpen_) --state->traffic.open, ++state->traffic.changing;
    farewell_.emplace(static_cast<websocket::close_code>(code), std::string_view(reason).substr(0, most));
    // An open connection sends its waiting texts and then the farewell; one that is still opening
    // is broken off.
    isOpen_ ? write() : cut();
  }

  void drop() {
    // After close() the farewell is left to go out; without one the connection is cut at once.
    if (!farewell_) cut();
  }

 private:
  using Self = std::shared_ptr<Connection>;  // as an argument it lives as long as the routine

  asio::awaitable<void> live(Self, Address address) {
    Failure failure;
    WebSocket::Traffic& traffic = state->traffic;
    try {
      co_await open(address);
      isOpen_ = true;
      --traffic.changing, ++traffic.open;
      tell(&WebSocket::Events::opened);
      for (;;) {
        // A new buffer for each message; a kept one would put the next text behind the last.
        beast::flat_buffer buffer;
        co_await stream_.async_read(buffer, asio::use_awaitable);
        ++traffic.received;
        tell(&WebSocket::Events::text, beast::buffers_to_string(buffer.data()));
      }
    } catch (const system_error& ended) {
      failure = ended.code();
    }
    const bool wasOpen = std::exchange(isOpen_, false);
    // Takes the connection out of the count it stands in: open if it was lost while in use,
    // changing if it never opened or close() had moved it there.
    --(wasOpen && !farewell_ ? traffic.open : traffic.changing);
    const int code = stream_.reason().code;
    listener_->reason = stream_.reason().reason.c_str();
    // A farewell from either side is an orderly end, so only the closed event follows. Otherwise
    // an error is told first.
    const bool isAgreed = farewell_ || code || failure == websocket::error::closed;
    if (!isAgreed)
      tell(&WebSocket::Events::error, wasOpen ? "the connection was lost" : failureText(failure));
    tell(&WebSocket::Events::closed, code ? code : abnormalEnd);
  }

  asio::awaitable<void> open(const Address& address) {
    // An address that wasn't understood ends like an unknown host and takes the same path to the
    // error event.
    if (address.host.empty()) throw system_error(asio::error::host_not_found);
    auto& secure = stream_.next_layer();
    auto& plain = secure.next_layer();
    tls_.set_default_verify_paths();
    if (!WebRequest::authority().empty()) tls_.load_verify_file(WebRequest::authority());
    const auto places = co_await resolver_.async_resolve(address.host, address.port, asio::use_awaitable);
    // cancel() can't stop a lookup that has finished already; without this check the connect would
    // open the socket again after the cut.
    if (isCut_) throw system_error(asio::error::operation_aborted);
    plain.expires_after(patience);
    co_await plain.async_connect(places, asio::use_awaitable);
    plain.socket().set_option(asio::ip::tcp::no_delay(true));
    // The time limit runs from the moment it is set, so the TLS handshake gets its own 30 seconds.
    plain.expires_after(patience);
    // Has to be set before the handshake, since servers with several names choose their
    // certificate by it.
    SSL_set_tlsext_host_name(secure.native_handle(), address.host.c_str());
    secure.set_verify_mode(asio::ssl::verify_peer);
    // Without this a valid certificate of some other host would be accepted.
    secure.set_verify_callback(asio::ssl::host_name_verification(address.host));
    co_await secure.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
    // The WebSocket layer has its own timeouts from here on; the lower timer would cut a quiet but
    // healthy connection.
    plain.expires_never();
    stream_.set_option(websocket::stream_base::timeout::suggested(beast::role_type::client));
    co_await stream_.async_handshake(address.host + ":" + address.port, address.path, asio::use_awaitable);
  }

  void write() {
    // If a writer is running, its loop picks up the new text or the farewell by itself.
    if (!std::exchange(isWriting_, true)) spawn(writeAll(shared_from_this()));
  }

  asio::awaitable<void> writeAll(Self) {
    try {
      while (!waiting_.empty()) {
        // Moved out of the queue so that the bytes stay in place during the write, while send()
        // may change the queue.
        const std::string text = std::move(waiting_.front());
        waiting_.pop_front();
        co_await stream_.async_write(asio::buffer(text), asio::use_awaitable);
      }
      if (farewell_) co_await stream_.async_close(*farewell_, asio::use_awaitable);
    } catch (const system_error&) {
      cut();  // the reading side tells how it ended
    }
    // Nothing is awaited between the last look at queue and farewell and this line, so a text
    // can't slip in unseen.
    isWriting_ = false;
  }

  void cut() {
    // Closing the stream makes the pending read or opening step fail, which brings live() to its
    // end.
    isCut_ = true;
    resolver_.cancel();
    beast::get_lowest_layer(stream_).close();
  }

  void spawn(asio::awaitable<void> routine) {
    asio::co_spawn(stream_.get_executor(), std::move(routine), asio::detached);
  }

  // A is deduced from the event alone, so a plain literal can be passed where the event takes a
  // std::string. The queued call holds the listener, not the connection.
  template <class... A>
  void tell(std::function<void(A...)> WebSocket::Events::*event, std::type_identity_t<A>... arguments) {
    state->events.push_back({number_, [listener = listener_, event, arguments...] {
                               // A copy, because ~LiveSocket() clears the events and would
                               // otherwise destroy the function while it runs.
                               const auto call = listener->events.*event;  // which may drop the socket
                               if (call) guarded("WebSocket", [&] { call(arguments...); });
                             }});
  }

  const int number_ = ++state->sockets;
  const std::shared_ptr<Listener> listener_;
  // Has to stand before stream_, which is built from it and must be destroyed first.
  asio::ssl::context tls_{asio::ssl::context::tls_client};
  asio::ip::tcp::resolver resolver_;
  websocket::stream<beast::ssl_stream<beast::tcp_stream>> stream_;
  std::deque<std::string> waiting_;
  std::optional<websocket::close_reason> farewell_;
  bool isOpen_ = false, isWriting_ = false, isCut_ = false;
};

class LiveSocket final : public WebSocket {
 public:
  LiveSocket(const std::shared_ptr<Connection>& connection, std::shared_ptr<Listener> listener)
      : connection_(connection), listener_(std::move(listener)) {}
  ~LiveSocket() override {
    // Events still in the queue find empty functions and do nothing.
    listener_->events = {};
    if (const auto connection = connection_.lock()) connection->drop();
  }
  bool isOpen() const override {
    const auto connection = connection_.lock();
    return connection && connection->isOpen();
  }
  void send(const std::string& text) override {
    if (const auto connection = connection_.lock()) connection->send(text);
  }
  void close(int code, const std::string& reason) override {
    if (const auto connection = connection_.lock()) connection->close(code, reason);
  }
  std::string reason() const override { return listener_->reason; }

 private:
  const std::weak_ptr<Connection> connection_;
  const std::shared_ptr<Listener> listener_;
};

}  // namespace

std::unique_ptr<WebSocket> WebSocket::open(const std::string& url, Events events) {
  if (state->transport) return state->transport(url, std::move(events));
  if (!state->context) state->context = std::make_unique<asio::io_context>(1);
  const auto listener = std::make_shared<Listener>(Listener{std::move(events)});
  const auto connection = std::make_shared<Connection>(*state->context, listener);
  connection->start(url);
  return std::make_unique<LiveSocket>(connection, listener);
}

void WebSocket::setTransport(Transport transport) {
  state->transport = std::move(transport);
}

const WebSocket::Traffic& WebSocket::traffic() {
  return state->traffic;
}

void WebSocket::gather() {
  if (!state->context) return;
  // A context that has run out of work counts as stopped, and poll() would return at once without
  // this.
  state->context->restart();
  state->context->poll();
}

void WebSocket::step() {
  gather();
  // The queue is emptied first, so events that arise while these are told wait for the next step.
  std::vector<Event> events = std::exchange(state->events, {});
  // Stable, so each socket keeps its own order: 2 opened, 1 text, 2 text becomes 1 text, 2 opened,
  // 2 text.
  std::stable_sort(events.begin(), events.end(),
                   [](const Event& a, const Event& b) { return a.socket < b.socket; });
  for (const Event& event : events) event.tell();
}

}  // namespace engine
