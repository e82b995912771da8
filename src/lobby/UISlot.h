#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "shell/RunPath.h"

namespace tessarine {

// A machine's tile, in the lobby and in a machine's list of others: picture, badges, rolling jackpot,
// level lock, and the download of its package.
class UISlot : public engine::Component {
 public:
  static constexpr int MAX_GAMEINDEX = 1000;  // numbers from here on are advertising tiles
  enum State { MODE_NORMAL, MODE_DOWNLOAD, MODE_DOWNLOADING, MODE_DELETE };

  void Init(engine::Object& tfParent, int index, int yPos, int icon, RunPath slotRunPath, bool slot2x1);
  void Init(int index, bool isBig, RunPath slotRunPath, bool slot2x1);  // where it is, without a package
  void Init();                                                          // may be chosen again
  void SetParentGrid(engine::Object& tr, int ypos, int icon);
  void SetSlotBannerState(int state);
  void OnClickButton();
  void EnterGame();
  void OnClickCancel();
  void OnLongPress();
  void SetComingSoon() { goComingSoon->setActive(true); }
  void SetNewSlot() { goNewSlot->setActive(true); }
  void SetHotSlot() { goHotSlot->setActive(true); }
  void SetFeaturedSlot() { goFeaturedSlot->setActive(true); }
  void SetLikeSlot() { goLikeSlot->setActive(true); }
  void SetLevelLock(std::uint64_t level);
  void SetLock();  // closed
  void SetLock(std::uint64_t value);
  void BigSlotLockCheck();
  void LocalSlot();
  void SetSprite(engine::Picture spr);
  using Colors = std::array<const char*, 2>;  // of pictures and of the text
  void SetColors(const Colors& colors);
  void StartMoneyRoll(std::uint64_t value);
  void LightOn();                                                       // now and then, on big tiles
  static engine::Box GetScreenCoordinates(const engine::Object& rect);  // in the world
  void step() override;

  std::vector<engine::Ref<engine::Object>> arrBannerAD;  // banners of an advertising tile
  engine::Ref<engine::Text> textJackpot;
  engine::Ref<engine::Object> goComingSoon, goNewSlot, goHotSlot, goLikeSlot, goFeaturedSlot;  // badges
  engine::Ref<engine::Object> goLock;
  engine::Ref<engine::Text> textOpenChip;
  engine::Ref<engine::Object> goDownload, goDownloading, goDelete;
  engine::Ref<engine::Image> downloadProgress;
  engine::Ref<engine::Text> downloadProtage;
  std::vector<engine::Ref<engine::Image>> arrColorImage;
  engine::Ref<engine::Text> ColorText;
  engine::Ref<engine::Image> banner;
  engine::Ref<engine::Animator> animator;  // the light of a big tile
  bool isWeekly = false;

  int index = 0;  // in the catalogue
  int m_iSlotBannerState = MODE_NORMAL;

 private:
  int machine() const;
  void showBadge(int open);
  void tint();
  void showVeil(bool on);
  void findBanner();
  void feelPress();
  void showProgress();
  void stepDownload();
  void rollMoney();
  bool isOnScreen() const;
  void SetBannerSprite(int number);
  void OnClickBanner(int number);

  RunPath slotRunPath = RunPath::Lobby;
  int slot_type = 0;  // shape of the banner
  std::string assetname;
  std::string name_load_slot;  // the banner that is awaited
  bool is_replace_image = false;
  bool is_process = false;  // the jackpot rolls
  int length = 8;
  float moneyroll_time = 0, moneyroll_time2 = 0;
  std::uint64_t moneyroll_jackpot = 0, moneyroll_cur = 0, moneyroll_add_val = 0;
  bool OfferCheck = false, DealCheck = false;
  std::int64_t endTime = 0;
  float time_press = 0;
  float time_download = 0;  // since it began
};

}  // namespace tessarine
