#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// One cell of a reel. It holds a picture for each symbol of its machine and shows one of them.
class Symbol : public engine::Component {
 public:
  enum class States { Base, Spin, PreWin, On, Off, Win, Hold, Etc };

  void created() override;
  virtual void Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent);
  virtual void SetSymbol(int index, int stopIndex);
  virtual void ChangeState(States state);

  int GetClientSymbolIndex(int serverSymbolIndex) const;
  States GetState() const { return state; }
  bool Equals(States other) const { return state == other; }
  bool Equals(int symbol) const { return Index == symbol; }
  bool IsWinSymbol() const { return state == States::On || state == States::Win; }
  void SetSkew(float skew);

  std::vector<engine::Ref<engine::Object>> arrGoSymbols;  // by client index
  int Index = 0;                                          // server id of the symbol that shows
  int stopIndex = 0;
  States state = States::Base;

 protected:
  engine::Ref<engine::Object> picture() const;  // of the symbol that shows; none for one without
};

}  // namespace tessarine
