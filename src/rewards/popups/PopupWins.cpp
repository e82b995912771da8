/*
 * Celebrates a big win or jackpot: it plays the animation, counts the amount up, doubles it for a
 * booster and then decides what follows. Init builds a Celebration whose step is called until it
 * returns true. step advances the count and handles buttons until close starts the end animation;
 * end then shares the win or hands over to AfterWin. The panel canvas is switched off at the start
 * and on again at the close. The doubled coins here are for display and for the booster offer;
 * only a share's coins are added to the chips.
 */
#include "rewards/popups/PopupWins.h"

#include "engine/Animation.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialManager.h"
#include "rewards/AfterWin.h"
#include "rewards/ShareClaim.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/ProcRapidSpin.h"
#include "slot/SlotInfo.h"
#include "slot/WinType.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// One row per win type. display is an index into displays, and voice may be null, in which case no
// voice is played.
struct Kind {
  int display;  // 0 named jackpots, 1 big wins, 2 symbol jackpots
  const char* prefix;
  const char* jingle;
  const char* voice;
};

// From WinType::BigWin on.
constexpr Kind kinds[] = {
    {1, "bigwin_", "me_bigwin", nullptr},
    {1, "superwin_", "me_superwin", nullptr},
    {1, "megawin_", "me_megawin", nullptr},
    {0, "grand_jackpot_", "me_jackpot", "vo_grandjackpot"},
    {0, "grand_jackpot_", "me_jackpot", "vo_grandjackpot"},
    {0, "major_jackpot_", "me_jackpot", "vo_majorjackpot"},
    {0, "maxi_jackpot_", "me_jackpot", "vo_maxijackpot"},
    {0, "minor_jackpot_", "me_jackpot", "vo_minorjackpot"},
    {0, "mini_jackpot_", "me_minijackpot", "vo_minijackpot"},
    {2, "symbol5_jackpot_", "me_minijackpot", "vo_jackpot5"},
    {2, "symbol6_jackpot_", "me_minijackpot", "vo_jackpot6"},
    {2, "symbol7_jackpot_", "me_jackpot", "vo_jackpot7"},
    {2, "symbol8_jackpot_", "me_jackpot", "vo_jackpot8"},
    {2, "symbol9_jackpot_", "me_jackpot", "vo_jackpot9"},
    {2, "symbol10_jackpot_", "me_jackpot", "vo_jackpot10"},
};
constexpr const char* displays[] = {"NameJackpot", "progressiveWin", "SymbolJackpot"};

constexpr float stay = 20;             // seconds until it closes by itself
constexpr float closing = 1;           // of the end animation
constexpr float doublingPause = 0.5f;  // after the first count
constexpr float doubling = 1.5f;

class Celebration {
 public:
  // The rows of kinds start at win type 3, so type 3 takes row 0 and type 17 takes row 14, the
  // last. The clamp keeps other values inside the table: lower ones take the first row, higher
  // ones the last.
  Celebration(WinType win, std::uint64_t coins, std::string countingSound)
      : win_type(win),
        kind(kinds[std::clamp(static_cast<int>(win) - 3, 0, static_cast<int>(std::size(kinds)) - 1)]),
        target_gold(coins),
        countingSound(std::move(countingSound)) {
    doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames();
    ProcUtil::PanelCanvasOff();
    ending = info_obj::IsWideSlot() ? "_H" : "";
    KillTween(*ProcPopup::go_once);  // it has a light of its own
    AddTween(*ProcPopup::go_once, TweenUIColor({0, 0, 0, 1 / 255.0f}, 0.2f));
    // bind must come before the lines below, as it finds the animator they use.
    bind();
    // The first count lasts as long as the start animation, so both reach their end together.
    duration = ani->length(state("start"));
    ani->play(state("start"));
    if (kind.voice) SoundManager::Instance().PlayLocal(kind.voice, false);
    SoundManager::Instance().PlayLocal(kind.jingle, false);
  }

  // True once the popup has gone; what follows it has begun then.
  bool step() {
    tm += engine::Clock::delta();
    // After close, tm counts from 0 again and only the end animation is waited for; buttons and
    // the count are left alone.
    if (is_close) return tm >= closing && end();
    if (tm >= stay) {
      // Marked before closing, since end neither shares nor stores the player's choice after a
      // timeout.
      is_time_out = true;
      close();
    }
    count();
    if (is_start && ani->isState(state("loop"))) leaveStart();
    const std::string& button = *ProcInput::nameButton;
    if (ProcRapidSpin::IsPush() || button == "anywhere") skipAhead();
    if (button == "collect") {
      skipAhead();
      // This writes the final amount at once: after close, step no longer calls count.
      count();
      close();
    }
    if (button == "onoff" && is_show_share) setShare(!btn_on->active());
    return false;
  }

 private:
  // A big win gives "bigwin_start", or "bigwin_start_H" on a wide machine. The start name is also
  // used to stop a sound.
  std::string state(const char* name) const { return std::string(kind.prefix) + name + ending; }

  void bind() {
    for (int i = 0; i < 3; ++i) {
      // The displays are built differently, so the paths depend on the index; the references are
      // taken from the chosen one only.
      const auto display = ProcPopup::go_current->find(displays[i]);
      display->setActive(i == kind.display);
      if (i != kind.display) continue;
      ani = display->get<engine::Animator>();
      value = display->find(i == 1 ? "top_object/prize_value/Text" : "top_object/prize_ui/Text")
                  ->get<engine::Text>();
      badge =
          display->find(i == 1 ? "top_object/Reward_multiply_x2" : "top_object/prize_ui/Reward_multiply_x2");
      share = display->find("bottom_object/area_share");
    }
    value->set("0");
    badge->setActive(false);
    btn_on = share->find("share_on");
    btn_off = share->find("share_off");
    const std::string bonus = "Share Bonus " + Util::AddComma(info_vip::GetShareBonusCoin()) + " coins";
    write(*btn_on, "txt_bonus_coin", bonus);
    write(*btn_off, "txt_bonus_coin", bonus);
    is_show_share = mayShare();
    share->find("txt_share")->setActive(is_show_share);
    // Both buttons stay off when sharing isn't possible, and end then reads btn_on as no wish to
    // share.
    btn_on->setActive(false);
    btn_off->setActive(false);
    if (is_show_share) setShare(info_game::is_share);
  }

  bool mayShare() const {
    return SocialManager::IsLoggedIn() && ProcShareFeed::LoadShareCount(static_cast<int>(win_type));
  }
  void setShare(bool on) {
    btn_on->setActive(on);
    btn_off->setActive(!on);
  }

  // ---- the amount ----

  void count() {
    time_gold += engine::Clock::delta();
    std::uint64_t shown = target_gold;
    if (time_gold < duration) {
      const float part = time_gold / duration;
      // twice_start is 0 during the first count. A target of 1,000 over 2 seconds shows 250 after
      // half a second. The second count runs from 1,000 to 2,000.
      shown = twice_start == 0 ? static_cast<std::uint64_t>(static_cast<float>(target_gold) * part)
                               : Util::EaseLinear(twice_start, target_gold, part);
    } else {
      stopCounting();
    }
    value->set(kind.display == 1 ? ProcUtil::ForceNumber4(shown) : Util::ShortFormatNumber(shown, 15));
    // Clearing doubles here makes the doubling happen once; the clock and duration are then reset
    // for the second count.
    if (doubles && time_gold > duration + doublingPause) {
      doubles = false;
      twice_start = target_gold;
      target_gold *= 2;
      time_gold = 0;
      duration = doubling;
      showBadge();
      const engine::Vec3 size = value->object().scale();
      AddTween(value->object(),
               TweenScale(size.x + 0.2f, size.y + 0.2f, 1, 1.25f).Next(TweenScale(size.x, size.y, 1, 0.1f)));
    }
  }

  void showBadge() {
    badge->setActive(true);
    badge->get<engine::Animator>()->play("Reward_Multiply_x2");
  }

  void stopCounting() { stopSound(countingSound); }

  void skipAhead() {
    stopSound(state("start"));
    // Moving the clock to the end finishes whichever count is running. max keeps a clock that is
    // already further on from going back.
    time_gold = std::max(time_gold, duration);
    // A doubling still due is applied at once, without its own count, so the amount is right when
    // the popup is closed early.
    if (doubles) {
      doubles = false;
      target_gold *= 2;
      showBadge();
    }
    if (is_start) leaveStart();
  }

  // Reached either when the animator has come to the loop by itself or when the player skips
  // ahead; is_start keeps it to one time.
  void leaveStart() {
    is_start = false;
    stopCounting();
    stopSound(state("start"));
    ani->play(state("loop"));
  }

  // ---- the end, and what follows ----

  void close() {
    if (is_close) return;
    ProcUtil::PanelCanvasOn();
    SoundManager::Instance().StopAll();
    tm = 0;
    ani->play(state("end"));
    ProcUtil::PlayButtonSound();
    ProcUtil::PlayHidePopup();
    is_close = true;
  }

  bool end() {
    PopupWins::Clear();
    const bool wantsShare = !is_time_out && btn_on->active();
    if (ProcUtil::IsDisConnectPopup()) {
      AfterWin::goOn();
      return true;
    }
    // Kept for later popups, as bind starts the buttons from this flag.
    if (!is_time_out && mayShare()) info_game::is_share = btn_on->active();
    if (wantsShare) {
      shareWin();
    } else {
      // Each call runs only if those before it returned false, so an accepted booster offer holds
      // back both the review and goOn.
      AfterWin::offerBooster(win_type, target_gold) || AfterWin::offerReview(win_type) || AfterWin::goOn();
    }
    return true;
  }

  // The popup has gone when the share ends: a copy of its outcome goes on alone.
  void shareWin() const {
    if (ShareClaim::needsNewerApp()) {
      AfterWin::goOn();
      return;
    }
    info_game::is_sharing = true;
    const std::string token = ShareClaim::newToken();
    const int type = static_cast<int>(win_type);
    const std::string url = ProcShareFeed::MakeShareLink(type, token);
    const ShareClaim::End end([win = *this](const ShareClaim::Result& result) {
      GUIManager::Instance().HideLoading();
      if (!result.granted) {
        info_game::is_sharing = false;
        // The same kind of chain as in end, but a waiting level-up is tried between the booster
        // and the review.
        AfterWin::offerBooster(win.win_type, win.target_gold) || AfterWin::showLevelUp() ||
            AfterWin::offerReview(win.win_type) || AfterWin::goOn();
        return;
      }
      ProcUtil::AddChip(result.coins);
      ProcPopup::InsertFront("Share_bonus", {RunPath::Popup, result.coins});
      ProcPopup::ForcePopup();
    });
    GUIManager::Instance().ShowLoading();  // the machine's buttons wait for the network's word
    // The share kind counts from win type 3, like the rows of kinds: type 5 is sent as 2.
    ShareClaim::share(url, token, type - 3, end, ProcShareFeed::IncShareCount);
  }

  WinType win_type;
  // Refers to the constant table, so it stays valid in the copy that the share's callback holds.
  const Kind& kind;
  std::uint64_t target_gold;
  std::uint64_t twice_start = 0;  // the amount before doubling
  std::string countingSound, ending;
  bool doubles = false;  // still due
  bool is_start = true, is_close = false, is_time_out = false, is_show_share = false;
  // tm measures the time open and, after close, the end animation; time_gold and duration belong
  // to the count that is running.
  float tm = 0, time_gold = 0, duration = 0;
  engine::Ref<engine::Animator> ani;
  engine::Ref<engine::Text> value;
  engine::Ref<engine::Object> badge, share, btn_on, btn_off;
};

}  // namespace

void PopupWins::Clear() {
  ProcUtil::PanelCanvasOn();
}

ProcPopup::Done PopupWins::Init(WinType win, std::uint64_t uMoneyValue, float,
                                const engine::Value& snd_count) {
  // The celebration is held by value and changes with each step, which is why the function is
  // mutable. An absent counting sound becomes an empty name.
  return [celebration =
              Celebration(win, uMoneyValue, snd_count.none() ? "" : snd_count.as<std::string>())]() mutable {
    return celebration.step();
  };
}

}  // namespace tessarine
