#pragma once
#include <string>
#include <vector>

#include "engine/Callback.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

// The application object: the back key, the way back from the background, how often each machine was
// played, and a few flags that many screens share.
class ApplicationManager : public MonoSingleton<ApplicationManager> {
 public:
  void Init() override;
  void created() override;
  void started() override;
  void step() override;
  void focused(bool focus) override;
  void paused(bool pause) override;

  void SetFocusedCallback(engine::Callback<> callback);  // runs once, at the next return

  using Plays = std::vector<std::pair<std::string, int>>;  // machine number, how often
  void SaveSlotLike(int iSlotIndex);
  Plays GetSlotLike() const;  // most played first

  bool isOnLine = true;       // false: machines replay recorded answers
  bool IsEscapePush = false;  // the input gate: back key, lobby buttons and tiles act only while it is open
  bool IsSpinReady = true;    // the machine's control bar allows input
  bool IsMultiplyLock = false;
  engine::Callback<> FocusedCallback;
  bool m_bOnceStart = false;

 private:
  bool isAway = false;  // the focus was lost after the callback was set

  static Plays storedPlays();
};

}  // namespace tessarine
