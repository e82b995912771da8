#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"
#include "engine/Ui.h"

namespace tessarine {

struct cPokerBanner {
  template <class V>
  void fields(V& v) {
    v("oBtn", oBtn)("oBannerImg", oBannerImg)("oNew", oNew)("oHot", oHot)("Comming", Comming);
  }
  engine::Ref<engine::Button> oBtn;
  engine::Ref<engine::Image> oBannerImg;
  engine::Ref<engine::Object> oNew, oHot, Comming;
};

// The lobby has one tile for eight poker tables, 901 to 908: it opens this choice.
class VideoPokerPopup : public engine::Component {
 public:
  void Init();  // closed, with badges by the catalogue
  void Show();
  void onClickBtn(int table);
  void onClose();

  engine::Ref<engine::ClipPlayer> ani;
  engine::Ref<engine::Object> m_oBackImg;
  std::vector<cPokerBanner> m_arrBanner;

 private:
  void leave();
};

}  // namespace tessarine
