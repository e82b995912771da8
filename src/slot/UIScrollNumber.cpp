/*
 * Changes a displayed text by moving the present one to textNum1, writing the new one to textNum2
 * and playing the clip if there is one. The same text again returns early, so nothing replays.
 */
#include "slot/UIScrollNumber.h"

#include "engine/Class.h"

namespace tessarine {

void UIScrollNumber::Set(const std::string& num) {
  if (textNum2->text == num) return;
  textNum1->set(textNum2->text);
  textNum2->set(num);
  if (aniNumber) aniNumber->play();
}

static const engine::Class<UIScrollNumber> declared("UIScrollNumber", [](auto& c) {
  c.field("textNum1", &UIScrollNumber::textNum1);
  c.field("textNum2", &UIScrollNumber::textNum2);
  c.field("aniNumber", &UIScrollNumber::aniNumber);
});

}  // namespace tessarine
