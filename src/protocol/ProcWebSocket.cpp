/*
 * Keeps one current WebSocket connection, queues the texts it receives for Recv() and tells the
 * caller whether connecting worked. Replaced sockets stay in a list until they have closed,
 * because their events can still arrive. Each event compares its own socket with ws, so an old
 * connection can't change the state of the new one.
 */
#include "protocol/ProcWebSocket.h"

#include "foundation/Debug.h"
#include "protocol/PacketText.h"

namespace tessarine {

struct ProcWebSocket::Socket {
  std::unique_ptr<engine::WebSocket> socket;
  bool isClosed = false;
};

void ProcWebSocket::Connect(const std::string& url, int port, engine::Callback<> ok, engine::Callback<> no) {
  Disconnect();
  // Closed sockets are removed here and not in their closed event, which would destroy a socket
  // while its own callback is running.
  std::erase_if(sockets, [](const auto& old) { return old->isClosed; });
  cb_ok = std::move(ok);
  cb_no = std::move(no);
  conn_url = url;
  conn_port = port;
  ws = std::make_shared<Socket>();
  sockets.push_back(ws);
  // A plain pointer, since a shared one held by the events would make the socket keep itself
  // alive. The list of sockets owns the object for as long as events may come.
  Socket* self = ws.get();
  engine::WebSocket::Events events;
  events.opened = [this, self] {
    if (self == ws.get()) OnOpen();
  };
  events.text = [this, self](const std::string& text) {
    if (self == ws.get()) OnMessage(text);
  };
  events.closed = [this, self](int code) {
    self->isClosed = true;
    // The socket is still null if the event comes before open() has returned.
    if (self == ws.get()) OnClosed(code, self->socket ? self->socket->reason() : std::string());
  };
  events.error = [](const std::string& error) {
    Debug::Log("WebSocket OnError Exception  - " + (error.empty() ? "ex = null" : error));
  };
  self->socket = engine::WebSocket::open("wss://" + url + ":" + std::to_string(port), std::move(events));
}

void ProcWebSocket::Send(const std::string& text) {
  if (!is_connect || !ws) return;
  Debug::Log("[PACKET_SEND] Send - " + packetLog(text));
  ws->socket->send(text);
}

std::optional<std::string> ProcWebSocket::Recv() {
  if (lst_recv.empty()) return {};
  std::string text = std::move(lst_recv.front());
  lst_recv.pop_front();
  return text;
}

void ProcWebSocket::Close() {
  Debug::Log("Socket Close");
  // ws stays set, so the closed event still reaches OnClosed, which does the clearing up.
  if (ws) ws->socket->close(1000, "Bye!");
}

void ProcWebSocket::CloseNull() {
  Debug::Log("Socket Close Null");
  // Letting go of ws first means that the closed event no longer matches and OnClosed doesn't run.
  // Texts already received stay in the queue for Recv().
  const auto closing = std::exchange(ws, nullptr);
  is_connect = false;
  if (closing) closing->socket->close(1000, "Bye!");
}

void ProcWebSocket::Disconnect() {
  ws = nullptr;
  is_connect = false;
  lst_recv.clear();
}

void ProcWebSocket::OnOpen() {
  Debug::Log("WebSocket OnOpen");
  is_connect = true;
  // Once open, a later close is no failed attempt to connect, so the failure callback is dropped.
  cb_no = {};
  runOnce(cb_ok);
}

void ProcWebSocket::OnMessage(const std::string& text) {
  Debug::Log("WebSocket OnMessage - " + packetLog(text));
  if (!text.empty() && is_connect) lst_recv.push_back(text);
}

void ProcWebSocket::OnClosed(int code, const std::string& reason) {
  Debug::Log("WebSocket OnClosed code - " + std::to_string(code) + ", msg - " + reason);
  // Chosen before Disconnect() resets is_connect, and called last: a callback that connects again
  // would otherwise have its new connection wiped.
  const engine::Callback<> failed = is_connect ? engine::Callback<>() : std::exchange(cb_no, {});
  if (!is_connect) cb_ok = {};
  Disconnect();
  failed();
}

}  // namespace tessarine
