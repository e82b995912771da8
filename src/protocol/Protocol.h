/*
 * Holds the names under which requests are sent and under which Scripts.cpp keeps its table of
 * readers. A sender hands one of these texts to NetManager, and Script::find compares the whole
 * text, so both sides have to use the same constant. Some names differ only in what follows the
 * question mark, and that part belongs to the name. The constants are constexpr members and so
 * implicitly inline, which lets any number of sources include them.
 */
#pragma once

namespace tessarine {

// The server's scripts.
struct Protocol {
  static constexpr const char* login = "login.php";
  static constexpr const char* resume = "resume.php";
  static constexpr const char* slotlist = "slot_list.php";
  static constexpr const char* slotselect = "slot_select.php";
  static constexpr const char* bonus = "bonus.php";
  static constexpr const char* playerinfo = "player_info.php";
  static constexpr const char* rank = "rank.php";
  static constexpr const char* facebook_login = "facebook_login.php";
  static constexpr const char* facebook_friends = "facebook_friends.php";
  static constexpr const char* facebook_info = "facebook_user_info.php";
  static constexpr const char* facebook_friendInvite = "facebook_friends_invite.php";
  // A page and not a script, yet its row in the table reads the answer as JSON like the others.
  static constexpr const char* ping = "ping.html";
  static constexpr const char* thumbnail = "thumbnail_change.php";
  static constexpr const char* checkInfo = "check_info.php";
  static constexpr const char* adreward = "ad_reward.php";
  static constexpr const char* gift = "facebook_friends_chip_gift.php";
  static constexpr const char* FbShareReward = "facebook_share_reward.php";
  static constexpr const char* InBoxlist = "inbox_list.php";
  static constexpr const char* InBox = "inbox.php";
  static constexpr const char* purchase = "purchase.php";
  static constexpr const char* billing = "billing.php";
  static constexpr const char* purchaseLog = "purchase_log.php";
  static constexpr const char* linkReward = "link_reward.php";
  static constexpr const char* notice_list = "notice_list.php";
  static constexpr const char* notice = "notice.php";
  static constexpr const char* gameoption = "game_option.php";
  static constexpr const char* client_ip = "client_ip.php";
  static constexpr const char* statics = "_spin_statistics.php";
  static constexpr const char* spin = "slot_spin.php";
  // The suffix picks another reader: slot_spin.php is read as WebSpin, with ?ex as WebSpinEx and
  // with ?ex2 as WebSpinEx2. Dropping it would read the answer with the wrong keys.
  static constexpr const char* spinex = "slot_spin.php?ex";
  static constexpr const char* spinex2 = "slot_spin.php?ex2";
  static constexpr const char* freespin = "slot_free_spin.php";
  // Free spins follow the same pattern, with WebFreeSpin, WebFreeSpinEx and WebFreeSpinEx2 as
  // their readers.
  static constexpr const char* freespinex = "slot_free_spin.php?ex";
  static constexpr const char* freespinex2 = "slot_free_spin.php?ex2";
  static constexpr const char* pick = "slot_pick.php";
  static constexpr const char* pickex = "slot_pick.php?ex";
  static constexpr const char* pickex2 = "slot_pick.php?ex2";
  static constexpr const char* deal = "Table_Game/Poker/deal.php";
  static constexpr const char* draw = "Table_Game/Poker/draw.php";
  static constexpr const char* kenoplay = "Table_Game/Keno/play.php";
  static constexpr const char* kenofree = "Table_Game/Keno/free_play.php";
  static constexpr const char* ClientLog = "zTest/_client_log.php";
  static constexpr const char* recoup = "recoup_check.php";
};

}  // namespace tessarine
