#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Scene.h"

#include "Game.h"
#include "machines/Answers.h"
#include "slot/ModeSlot.h"
#include "slot/ReelMachine.h"
#include "slot/Slot.h"

namespace tessarine {

// A machine as it is shipped, played off line: the answers are those that the test writes. One that never
// replays any gets them from the server.
//
//   MachineGame table("S002", {spin({lossWindow}), spin({lineWindow, 5})});
//   table.press();
//   table.until([&] { return slotInfo().IsStartSpin; });
class MachineGame {
 public:
  // `PD` is what the machine was sent as it was chosen, where it has a use for that.
  MachineGame(const std::string& code, const std::vector<std::string>& answers,
              std::vector<std::uint64_t> PD = {});
  void visitAgain();                                         // leaves, and comes back
  void pickBrings(const Prizes& prizes, float seconds = 0);  // the next one, and those after it

  struct Suspense {
    float seconds = 0;
    int cells = 0;  // in that state at one time, at most
  };
  // Of a spin, until its reels stand.
  Suspense suspense(const ReelMachine& set, Symbol::States state);
  // Ten thousand rounds of the server, which finds lines by rules of its own. Tells how many have won.
  int linesPayAsDealt();

  // A finger on what is to be seen of the machine. Whatever lies in front of it is touched instead.
  void press(const std::string& button = "SpinButton");
  void press(const engine::Object& object);
  void hold(const std::string& button, float seconds);
  bool until(const std::function<bool()>& condition, float seconds = 30);
  bool rests();          // the reels stand and the result is being shown
  bool celebrated();     // by a popup, which the player closes
  bool isPlayersTurn();  // the next paid spin can start, and the balance shown becomes the true one
  bool isReady() const;
  void help();  // the round on, as the player would: closes what pops up, touches what the machine offers him
  static Ints window(const ReelMachine& set);  // as shown
  // A # for each cell that is lit, or in that one state: "... ### ...".
  static std::string lit(const ReelMachine& set, std::optional<Symbol::States> state = {});
  engine::Ref<engine::Object> part(const std::string& path) const;  // begins with any object's name
  std::string text(const std::string& path) const;

  float frameTime = Game::frameTime;  // of the frames that pass meanwhile; how long reels land depends on it
  Game game;
  ModeSlot screen;
  engine::Ref<engine::Object> root;
  engine::Ref<Slot> slot;

 private:
  void enter();
  static void point(const engine::Object& object, bool isDown);
  bool touch();

  const std::string name_;              // of the package and its template
  std::map<std::string, int> touched_;  // how often each part of the machine was
};

}  // namespace tessarine
