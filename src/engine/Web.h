#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// One transfer, polled. Dropping it aborts it. It ends by itself after 60 s without a byte.
//
// Error texts steer the game: HTTP failures name the status ("404 Not Found"), others say "couldn't
// connect to host", "Resolving host timed out", "Requesting client timed out", "could not resolve
// host"; no text ever holds an address, a port or another number.
class WebRequest {
 public:
  using Headers = std::map<std::string, std::string>;
  using Form = std::vector<std::pair<std::string, std::string>>;
  static std::unique_ptr<WebRequest> get(const std::string& url, const Headers& headers = {});
  static std::unique_ptr<WebRequest> post(const std::string& url, const Form& form,
                                          const Headers& headers = {});
  static std::unique_ptr<WebRequest> post(const std::string& url, const std::string& bytes,
                                          const Headers& headers = {});
  virtual ~WebRequest() = default;

  virtual bool done() const = 0;
  virtual float progress() const = 0;            // 0 to 1, moves while bytes do
  virtual const std::string& error() const = 0;  // empty = none
  virtual const std::string& bytes() const = 0;  // the body, also as text
  virtual std::string takeBytes() { return bytes(); }
  virtual int status() const = 0;  // 0 before an answer

  // Tests put a scripted transport here; none = the real one.
  struct Order {
    std::string url, body;
    Headers headers;
    bool isPost = false;
  };
  using Transport = std::function<std::unique_ptr<WebRequest>(const Order&)>;
  static void setTransport(Transport transport);
  static std::unique_ptr<WebRequest> fetch(const Order& order);  // the real one: waits until it is done
  // Moves all transfers on, waiting so long for something to arrive; the frame loop calls it.
  static void step(int milliseconds = 0);
  static int open();  // transfers that are not done yet

  static void forget(std::unique_ptr<WebRequest> request);  // goes on, and nobody reads its answer
  static void always(std::function<Headers()> headers);     // added to every request
  static void setPatience(int seconds);                     // without a byte
  static void setAuthority(const std::string& file);  // certificates of a private authority to trust too
  static const std::string& authority();

  // Told when a request is sent (no answer yet) and when the real transport is done with it.
  using Listener = std::function<void(const Order& order, const WebRequest* answer)>;
  static void listen(Listener listener);
};

std::string urlEncoded(std::string_view text);

// A live socket. Events arrive on the main thread. One that fails tells the error, then that it is
// closed; its texts hold no numbers either.
class WebSocket {
 public:
  struct Events {
    std::function<void()> opened;
    std::function<void(const std::string& text)> text;
    std::function<void(int code)> closed;
    std::function<void(const std::string& error)> error;
  };
  static std::unique_ptr<WebSocket> open(const std::string& url, Events events);  // "wss://host:port"
  virtual ~WebSocket() = default;                                                 // no event comes afterwards
  virtual bool isOpen() const = 0;
  virtual void send(const std::string& text) = 0;
  // Ends in the closed event, whatever the other side does; dropping the socket right away is fine.
  virtual void close(int code, const std::string& reason) = 0;
  virtual std::string reason() const { return {}; }  // why the other side closed it

  using Transport = std::function<std::unique_ptr<WebSocket>(const std::string& url, Events)>;
  static void setTransport(Transport transport);
  static void gather();  // takes what has come
  static void step();    // and tells it, one socket after the other

  // Of all sockets together, for who has to know when the line is at rest.
  struct Traffic {
    int open = 0, changing = 0;  // now; on its way to be open or closed
    int sent = 0, received = 0;  // texts so far
  };
  static const Traffic& traffic();
};

}  // namespace engine
