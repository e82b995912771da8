#pragma once
#include <vector>

#include "engine/Ui.h"

namespace tessarine {

class ScrollRectSnap;

// The machine's information popup: the pages of its pay table, and the other machines to go on to.
class UIPayTable : public engine::Component {
 public:
  enum Tab { NoTab, MoreGames, PayTablePages };

  void created() override;
  void shown() override;
  void hidden() override;
  void step() override;

  void Set(int tab);
  void CreateSlot(bool highRoller);
  void ShowTab(int tab);
  void SetDots(int tab);
  void Paging(int page);
  int GetDotIndex(float x) const;
  void Clear();

  void OnClickMoreGameButton();
  void OnClickPayTableButton();
  void OnClickBackButton();
  void OnClickNextButton();
  void OnValueChanged();
  void OnPayTableValueChanged();
  void OnClickBackToGameButton();

  engine::Ref<engine::Object> tfContent, tfgrid;  // of the more-games list
  engine::Ref<ScrollRectSnap> scrollRectSnap;     // the pay table's pages
  std::vector<engine::Ref<engine::Image>> tabImages;
  std::vector<engine::Color> tabColors;  // selected, other
  engine::Ref<engine::Object> goMoreGame;
  std::vector<engine::Ref<engine::Object>> dots;
  engine::Ref<engine::Object> goPayTable;  // made for this opening
  engine::Ref<engine::Object> goTabNormal;
  engine::Ref<engine::Button> backButton, nextButton;
  std::vector<engine::Ref<engine::Object>> uiSlotList;
  int tab = NoTab;
  int pageCount = 0;
  float offset = 0;  // a page's part of the scroll position
  int page = 0;

 private:
  void light(int dot, bool on);
};

}  // namespace tessarine
