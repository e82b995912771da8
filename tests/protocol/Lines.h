/*
 * Replaces the transport of engine::WebSocket, so that a test can see what the game sends and play
 * the server's side. Each socket opened gets a Line that records its texts and close code and
 * holds the events to call, while the game receives a Socket that writes into that Line. The
 * sockets refer to the lines, so a Lines object must outlive them.
 */
#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/Web.h"

namespace tessarine {

// Stands at the other end of every live socket that the game opens.
class Lines {
 public:
  struct Line {
    int count(const std::string& part) const {  // of the texts sent those that hold it
      return static_cast<int>(std::count_if(sent.begin(), sent.end(), [&](const std::string& text) {
        return text.find(part) != std::string::npos;
      }));
    }
    engine::WebSocket::Events events;
    std::string url;
    std::vector<std::string> sent;
    // Stays 0 until the game closes the socket.
    int closedWith = 0;
  };
  Lines() {
    // The transport keeps a pointer to this object, so it must stay where it is until the
    // destructor takes the transport away.
    engine::WebSocket::setTransport([this](const std::string& url, engine::WebSocket::Events events) {
      all_.push_back(std::make_unique<Line>(Line{std::move(events), url}));
      return std::make_unique<Socket>(*all_.back());
    });
  }
  ~Lines() { engine::WebSocket::setTransport({}); }
  std::size_t size() const { return all_.size(); }
  Line& operator[](std::size_t i) { return *all_.at(i); }
  // Needs at least one opened socket.
  Line& last() { return *all_.back(); }

 private:
  struct Socket : engine::WebSocket {
    explicit Socket(Line& line) : line(line) {}
    bool isOpen() const override { return true; }
    void send(const std::string& text) override { line.sent.push_back(text); }
    void close(int code, const std::string&) override { line.closedWith = code; }
    Line& line;
  };
  // Held by pointer, so a Line keeps its address when the list grows and the sockets' references
  // stay good.
  std::vector<std::unique_ptr<Line>> all_;
};

}  // namespace tessarine
