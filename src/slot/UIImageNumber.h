#pragma once
#include <string>
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

// A number drawn with the machine's own digits. Texts come ready made: "1,200", "$15K".
class UIImageNumber : public engine::Component {
 public:
  enum class Align { Left, Center, Right };

  void Show(const std::string& strNum);
  engine::Picture GetSprite(char sign) const;  // none for a sign without picture

  std::vector<engine::Picture> arrSpriteNumber;            // 0 to 9 , . $ K M B T
  std::vector<engine::Ref<engine::Image>> arrImageNumber;  // a place for each sign
  int width = 0, space = 0;
  bool isProportional = false;  // `width` is that of a zero, and a narrower sign takes less
  Align align = Align::Center;
  float startX = 0;

 protected:
  // A centred row starts half its length to the left of startX; its length may count between the middles of
  // the first and the last sign.
  virtual bool isCentredByMiddles() const { return false; }
};

}  // namespace tessarine
