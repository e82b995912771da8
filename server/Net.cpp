/*
 * Runs the server's network side on the local machine: web requests, live WebSocket connections
 * and mail, each behind its own acceptor. Each accepted connection gets a coroutine, which reads,
 * calls the matching handler and writes the answer. All of them take turns on the thread that
 * calls Net::run, so they share the clients without locks, and a handler that blocks holds up
 * everything. Frames for live clients go another way: Net::send only queues them, and a writer per
 * client sends them.
 */
#include "Net.h"

#include <boost/asio.hpp>
#include <boost/asio/experimental/as_tuple.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <charconv>
#include <cstdio>
#include <deque>
#include <map>
#include <poll.h>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

namespace {

// Operations waited for with this return their error beside the result instead of throwing it.
constexpr auto result = asio::experimental::as_tuple(asio::use_awaitable);
constexpr std::size_t largestBody = 4 << 20, largestFrame = 1 << 20, longestLine = 4096;

using Socket = beast::websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

// A live connection. Its frames leave one after another; the timer wakes the writer.
struct Client {
  Client(tcp::socket socket, asio::ssl::context& tls)
      : socket(std::move(socket), tls), wake(this->socket.get_executor()) {
    // The timer never runs out by itself, so only a cancel ends a wait on it.
    wake.expires_at(asio::steady_timer::time_point::max());
  }
  Socket socket;
  asio::steady_timer wake;
  std::deque<std::string> frames;
  bool open = true;
};

Request readRequest(const http::request<http::string_body>& message) {
  Request request;
  request.method = message.method_string();
  request.body = message.body();
  const std::string target(message.target());
  const std::size_t mark = target.find('?');
  request.path = target.substr(0, mark);
  if (mark != std::string::npos) request.query = target.substr(mark + 1);
  const auto time = message["Game-Time"];
  // Without the header, or when it is no number, gameTime keeps the value that Request starts
  // with.
  std::from_chars(time.data(), time.data() + time.size(), request.gameTime);
  return request;
}

// Has the other side closed the line? What is written to it then still counts as sent.
bool hasGone(tcp::socket& socket) {
  // The timeout of 0 makes this a look at the present state, without holding up the other
  // connections.
  pollfd line{socket.native_handle(), POLLRDHUP, 0};
  return poll(&line, 1, 0) > 0;
}

// One request that goes wrong ends neither its connection nor the program.
template <class Action>
void guarded(const Action& action) {
  try {
    action();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "server: %s\n", error.what());
  }
}

}  // namespace

struct Net::Loop {
  Loop(std::uint16_t port, std::uint16_t socketPort, const Authority& authority, Handlers handlers)
      : handlers(std::move(handlers)),
        pages(context, {asio::ip::address_v4::loopback(), port}),
        sockets(context, {asio::ip::address_v4::loopback(), socketPort}),
        mails(context, {asio::ip::address_v4::loopback(), 0}) {
    // Each of the two files holds both a certificate and its private key. The stranger's serves
    // only mail, for the fault "certificate".
    for (const auto& [own, identity] :
         {std::pair(&tls, authority.identity), {&strange, authority.stranger}}) {
      own->use_certificate_file(identity, asio::ssl::context::pem);
      own->use_private_key_file(identity, asio::ssl::context::pem);
    }
    // The acceptors listen from here on, but nothing is served before Net::run.
    asio::co_spawn(context, accept(pages, &Loop::servePages), asio::detached);
    asio::co_spawn(context, accept(sockets, &Loop::serveSocket), asio::detached);
    asio::co_spawn(context, accept(mails, &Loop::serveMail), asio::detached);
  }

  asio::awaitable<void> accept(tcp::acceptor& acceptor, asio::awaitable<void> (Loop::*serve)(tcp::socket)) {
    for (;;) {
      auto [error, socket] = co_await acceptor.async_accept(result);
      if (error) continue;
      // Given error, this reports a failure there. A throw would end the accept loop, and with it
      // all later connections.
      socket.set_option(tcp::no_delay(true), error);
      asio::co_spawn(context, (this->*serve)(std::move(socket)), asio::detached);
    }
  }

  asio::awaitable<void> servePages(tcp::socket socket) {
    // Outlives the single request, as a read may already have brought in the start of the next
    // one.
    beast::flat_buffer buffer;
    for (bool open = true; open;) {
      http::request_parser<http::string_body> parser;
      parser.body_limit(largestBody);
      if (auto [error, size] = co_await http::async_read(socket, buffer, parser, result); error) co_return;
      Reply reply;
      // Stands when the handler throws, because guarded then leaves the reply as it is.
      reply.status = 500;
      guarded([&] { reply = handlers.request(readRequest(parser.get())); });
      if (reply.delay > 0) {
        // Seconds become milliseconds, 0.25 to 250. Only this connection waits.
        asio::steady_timer timer(context, std::chrono::milliseconds(static_cast<long>(reply.delay * 1000)));
        co_await timer.async_wait(result);
      }
      // Holds the line without an answer until the client sends more or hangs up; then the next
      // line closes it.
      if (reply.way == Reply::Silence) co_await socket.async_wait(tcp::socket::wait_read, result);
      if (reply.way != Reply::Send) co_return;

      http::response<http::string_body> message(http::int_to_status(reply.status), parser.get().version());
      message.set(http::field::content_type, reply.type);
      message.set(http::field::cache_control, "no-store");
      // The assignment inside also decides whether the loop goes round for another request.
      message.keep_alive(open = parser.get().keep_alive());
      message.body() = reply.body;
      message.prepare_payload();
      // Has to be asked before the write, which can succeed even though nobody reads it. sent is
      // called only if the line was still open here and the write went well.
      const bool isAwaited = !hasGone(socket);
      if (auto [error, size] = co_await http::async_write(socket, message, result); error) co_return;
      if (isAwaited && reply.sent) reply.sent();
    }
    beast::error_code ignored;
    socket.shutdown(tcp::socket::shutdown_send, ignored);
  }

  asio::awaitable<void> serveSocket(tcp::socket socket) {
    // Shared with the writer and the list of clients, so the stream lasts until the last of them
    // is done with it.
    const auto client = std::make_shared<Client>(std::move(socket), tls);
    Socket& stream = client->socket;
    stream.read_message_max(largestFrame);
    if (auto [error] = co_await stream.next_layer().async_handshake(asio::ssl::stream_base::server, result);
        error)
      co_return;
    if (auto [error] = co_await stream.async_accept(result); error) co_return;
    // Numbers start at 1, which leaves 0 free to mean everybody in Net::send.
    const int number = ++lastClient;
    // Listed only after both handshakes, so that no frame is queued for a client that can't take
    // it yet.
    clients[number] = client;
    asio::co_spawn(context, writeFrames(client), asio::detached);
    for (beast::flat_buffer buffer;; buffer.clear()) {
      if (auto [error, size] = co_await stream.async_read(buffer, result); error) break;
      guarded([&] { handlers.text(number, beast::buffers_to_string(buffer.data())); });
    }
    // Goes before the closed handler, so that whatever the handler sends no longer reaches this
    // client.
    clients.erase(number);
    client->open = false;
    // Wakes a writer that waits for frames. It finds open false and ends; otherwise it would wait
    // on and keep the client in memory.
    client->wake.cancel();
    handlers.closed(number);
  }

  asio::awaitable<void> writeFrames(std::shared_ptr<Client> client) {
    while (client->open) {
      if (client->frames.empty()) {
        co_await client->wake.async_wait(result);
        continue;
      }
      // Moved into the coroutine because the write only points to the text, which has to last
      // until it is over.
      const std::string frame = std::move(client->frames.front());
      client->frames.pop_front();
      if (auto [error, size] = co_await client->socket.async_write(asio::buffer(frame), result); error)
        co_return;
    }
  }

  asio::awaitable<void> serveMail(tcp::socket socket) {
    MailTalk talk = handlers.mail();
    const MailTalk::Reply greeting = talk.greet();
    if (greeting.next == MailTalk::Silence) co_await socket.async_wait(tcp::socket::wait_read, result);
    if (greeting.next != MailTalk::Listen) co_return;
    co_await asio::async_write(socket, asio::buffer(greeting.text + "\r\n"), result);
    const MailTalk::Next next = co_await converse(socket, talk);
    if (next == MailTalk::End) co_return;
    // Wraps the same socket, now encrypted. The talk goes on below with the state it had reached,
    // so the client logs in without starting anew.
    asio::ssl::stream<tcp::socket&> safe(socket, next == MailTalk::Encrypt ? tls : strange);
    if (auto [error] = co_await safe.async_handshake(asio::ssl::stream_base::server, result); error)
      co_return;
    co_await converse(safe, talk);
  }

  // Line by line, until the two have to go on in another way.
  template <class Stream>
  asio::awaitable<MailTalk::Next> converse(Stream& stream, MailTalk& talk) {
    // A read may bring more than one line. The rest stays in heard for the next round, and only
    // the line just answered is erased. A line that outgrows longestLine ends the talk.
    for (std::string heard;;) {
      auto [error, size] =
          co_await asio::async_read_until(stream, asio::dynamic_buffer(heard, longestLine), "\r\n", result);
      if (error) co_return MailTalk::End;
      // size includes the line end: QUIT arrives as 6 bytes and is heard as 4.
      const MailTalk::Reply reply = talk.hear(heard.substr(0, size - 2));
      heard.erase(0, size);
      // The lines within a letter get no answer.
      if (!reply.text.empty()) {
        co_await asio::async_write(stream, asio::buffer(reply.text + "\r\n"), result);
      }
      if (reply.next != MailTalk::Listen) co_return reply.next;
    }
  }

  asio::awaitable<void> repeat(double seconds, std::function<void()> action) {
    asio::steady_timer timer(context);
    for (;;) {
      // Set anew after each action, so the pause counts from its end and the first action comes
      // after one full pause. An action that throws is still repeated.
      timer.expires_after(std::chrono::milliseconds(static_cast<long>(seconds * 1000)));
      co_await timer.async_wait(result);
      guarded(action);
    }
  }

  Handlers handlers;
  asio::ssl::context tls{asio::ssl::context::tls_server}, strange{asio::ssl::context::tls_server};
  // Stands before the acceptors, which are built on it and have to be destroyed before it.
  asio::io_context context{1};
  tcp::acceptor pages, sockets, mails;
  int lastClient = 0;
  std::map<int, std::shared_ptr<Client>> clients;
};

Net::Net(std::uint16_t port, std::uint16_t socketPort, const Authority& authority, Handlers handlers)
    : loop_(std::make_unique<Loop>(port, socketPort, authority, std::move(handlers))) {}

// Defined here, where Loop is a complete type, as unique_ptr needs to delete it.
Net::~Net() = default;

std::uint16_t Net::port() const {
  return loop_->pages.local_endpoint().port();
}
std::uint16_t Net::socketPort() const {
  return loop_->sockets.local_endpoint().port();
}
// The mail acceptor asks for port 0, so the system picks a free one and only the open acceptor
// knows which.
std::uint16_t Net::mailPort() const {
  return loop_->mails.local_endpoint().port();
}

void Net::send(int client, const std::string& text) {
  for (auto& [number, entry] : loop_->clients) {
    // 0 reaches every client; a number that is not listed reaches none.
    if (client && client != number) continue;
    entry->frames.push_back(text);
    // Ends the writer's wait. A writer busy with a frame needs no waking, since it looks at the
    // queue again afterwards.
    entry->wake.cancel();
  }
}

int Net::liveClients() const {
  return static_cast<int>(loop_->clients.size());
}

void Net::cut() {
  // Closes the connection underneath, without a farewell. The pending reads then fail and each
  // serveSocket takes its own client off the list, so liveClients still counts them until the loop
  // has run on.
  for (auto& [number, entry] : loop_->clients) beast::get_lowest_layer(entry->socket).close();
}

void Net::every(double seconds, std::function<void()> action) {
  asio::co_spawn(loop_->context, loop_->repeat(seconds, std::move(action)), asio::detached);
}

void Net::run() {
  asio::signal_set signals(loop_->context, SIGTERM, SIGINT);
  // Stopping makes run return at once; connections still open are left where they are until the
  // Loop is destroyed.
  signals.async_wait([this](auto, auto) { loop_->context.stop(); });
  loop_->context.run();
}
