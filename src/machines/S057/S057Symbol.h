#pragma once
#include "engine/Animation.h"
#include "engine/ClipTrack.h"

#include "slot/Symbol.h"

namespace tessarine {

// The parts of the buffalo, which move by themselves while it shows.
class S057SymbolSpine : public engine::Component {
 public:
  void shown() override;
  void EndAni();

  engine::Ref<engine::ClipTrack> spineAni;
};

// On the picture of an animal: its clip says when it turns into a buffalo.
class S057SymbolChange : public engine::Component {
 public:
  void ChangeBuffaloSymbol() { engine::runOnce(EventChangeSymbol); }

  engine::Callback<> EventChangeSymbol;
};

// A cell. What a picture plays is told by its name.
class S057Symbol : public Symbol {
 public:
  void SetSymbol(int index, int stopIndex) override;
  void ChangeState(States state) override;

  engine::Ref<S057SymbolSpine> spineAni;
  std::vector<engine::Ref<S057SymbolChange>> GoChangeSymbol;

 private:
  void ChangeSymbol();
};

}  // namespace tessarine
