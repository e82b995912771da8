#pragma once
#include <string>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// One of the four places where a baby plays: any of the four may sit there. Each has clips of its own, named
// after it, and children "multiple", "Wild" and "Yeah" for what it carries and shouts.
class S016CharacterController : public engine::Component {
 public:
  enum class States { None, Idle, Shake, Shake2, Shake3, Move, Move2, ResultIdle, ResultMove };

  void SetIndex(int index);
  void HideCharacter();
  void SetCharacterMultiplier(int multi);
  void HideCharacterMultiplier();
  void SetCharacterText(bool win);
  void HideCharacterText();
  void SetCharacterWild(bool active);
  void CharacterInfoReset();                  // back in its place, and silent
  void CharacterAnimationPlay(States state);  // None: it holds still; any further one: it cheers

  std::vector<engine::Ref<engine::Object>> arr_Characters;
  int Index = -1;       // who is here; -1: nobody
  int Multiplier = -1;  // that it carries

 private:
  engine::Ref<engine::Object> baby() const;  // none when nobody is here
  void show(const std::string& part, bool shown) const;
};

}  // namespace tessarine
