#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace tessarine {

struct Def {
  static constexpr float TIME_SLOT_WAIT_CLOSE = 20;
  static constexpr std::int64_t TIME_SPIN_BLOCK = 2;  // seconds without a spin after a level-up
  static constexpr int NUM_FACEBOOK_FRIEND_LIST = 100;

  enum Level { LEVEL_BEGINNER, LEVEL_REGULAR, LEVEL_EXPERT };
  enum JackpotRush { MODE_JR_BETTING, MODE_JR_PICK, MODE_JR_SPIN, MODE_JR_RESULT };
  enum Mode { MODE_TITLE, MODE_LOBBY, MODE_SLOT, MODE_LOAD_SLOT, MODE_LOAD_LOBBY, NUM_OF_MODE };
  enum Ad { TYPE_AD_BONUS, TYPE_AD_ALLIN, TYPE_AD_SHOPOUT, TYPE_AD_RECOUPOUT, TYPE_AD_DAILY, TYPE_AD_SLOT };
  enum Popup { POPUP_UPDATE, NUM_OF_POPUP };
  enum Bonus {
    BONUS_TYPE_DAILY_SPIN = 1,
    BONUS_TYPE_TIME,
    BONUS_TYPE_PURCHSE_SPIN,
    BONUS_TYPE_REVIEW,
    BONUS_TYPE_DAILY_STAMP,
    BONUS_TYPE_STARTER,
    BONUS_TYPE_SHOP,
    BONUS_TYPE_WIN,
    BONUS_TYPE_SHOP_2,
    BONUS_TYPE_AD,
    BONUS_TYPE_AD_SLOT,
    BONUS_TYPE_AD_DAILY_SPIN,
  };

  // A command to the phone's side. There is none here: the log alone has it.
  static void lumeridgePluginSend(const std::string& str);

  static const std::vector<int> possible_slot;  // machines that this client can run
  static bool IsPossibleSlot(int idx);
  static bool IsPokerTable(int machine);  // one of those behind the lobby's tile 900
};

}  // namespace tessarine
