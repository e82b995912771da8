#include "poker/S900UIInformation.h"

#include "engine/Class.h"

namespace tessarine {

void S900UIInformation::created() {}
void S900UIInformation::step() {}
void S900UIInformation::Welcome() {}
void S900UIInformation::TitleInfo() {}
void S900UIInformation::ShowLevelPopup(int) {}
void S900UIInformation::HideLevelPopup() {}

static const engine::Class<S900UIInformation, UIInformation> declared("S900UIInformation", [](auto& c) {
  c.field("ani", &S900UIInformation::ani);
  c.field("LevelPopup", &S900UIInformation::LevelPopup);
  c.field("SkipPopup", &S900UIInformation::SkipPopup);
  c.field("skipText", &S900UIInformation::skipText);
  c.field("ani_multiply", &S900UIInformation::ani_multiply);
  c.method("Welcome", &S900UIInformation::Welcome);
  c.method("TitleInfo", &S900UIInformation::TitleInfo);
});

}  // namespace tessarine
