#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Web.h"

namespace tessarine {

// One live connection. Texts that arrive wait until a frame step takes them. What a socket that was
// forgotten or replaced still tells is not heard.
class ProcWebSocket {
 public:
  void Connect(const std::string& url, int port, engine::Callback<> ok, engine::Callback<> no);
  void Send(const std::string& text);  // dropped while not connected
  std::optional<std::string> Recv();
  void Close();
  void CloseNull();
  void Disconnect();

  bool is_connect = false;

 private:
  struct Socket;
  void OnOpen();
  void OnMessage(const std::string& text);
  void OnClosed(int code, const std::string& reason);

  std::shared_ptr<Socket> ws;
  std::vector<std::shared_ptr<Socket>> sockets;  // forgotten ones live on until they close
  std::string conn_url;
  int conn_port = 0;
  std::deque<std::string> lst_recv;
  engine::Callback<> cb_ok, cb_no;
};

}  // namespace tessarine
