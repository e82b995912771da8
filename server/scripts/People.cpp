/*
 * Answers what players ask about each other: friends and gifts, profiles, rankings and the inbox.
 * Real accounts and the invented people of the house are put into one list by everybody(), so the
 * lookups need not tell them apart; only gifts and daily wins do. Friends are found by the social
 * names that the request brings, single players by their friend code. Gifts to a friend are
 * limited by the time of the last one, which is kept in the giver's account.
 */
#include <algorithm>

#include "../Scripts.h"

namespace {

constexpr int giftPause = 20 * 3600;  // between two gifts to the same friend

// Anything but an array counts as an empty list, and items that are no strings are left out.
std::vector<std::string> texts(const Json& in, const char* key) {
  std::vector<std::string> texts;
  if (in.contains(key) && in[key].is_array())
    for (const Json& item : in[key])
      if (item.is_string()) texts.push_back(item);
  return texts;
}

// Accounts come first, then the people of the house. The ranking keeps this order among equals.
std::vector<const Account*> everybody(const Call& call) {
  std::vector<const Account*> all = call.game.accounts.all();
  for (const Account& person : call.game.people) all.push_back(&person);
  return all;
}

// Their ids are negative; this sign is all that marks them.
bool isOfTheHouse(const Account& player) {
  return player.id < 0;
}

// The codes of the house are compared first. Another code is the account's id plus 100000, so
// 100007 finds account 7, and 100000 or less finds nobody.
const Account* playerOf(const Call& call, std::int64_t friendCode) {
  for (const Account& person : call.game.people)
    if (person.friendCode() == friendCode) return &person;
  return friendCode > 100000 ? call.game.accounts.find(friendCode - 100000) : nullptr;
}

// Is he among those whom the player's social network lists?
bool isIn(const std::vector<std::string>& friends, const Account& player) {
  // A player without a social name is nobody's friend; otherwise an empty string in the list would
  // match all of them.
  return !player.social.empty() && std::find(friends.begin(), friends.end(), player.social) != friends.end();
}

// People of the house have good days and bad ones, and days on which they don't play.
Coins wonOn(const Account& player, std::int64_t date) {
  if (isOfTheHouse(player)) {
    // The luck, 0 to 99, comes from name and date, so asking again on the same day gives the same
    // sum while the program runs. Below 15 he didn't play. With 2000000 won in all, a luck of 50
    // makes 200 * 50 = 10000.
    const std::size_t luck = std::hash<std::string>{}(player.name + std::to_string(date)) % 100;
    return luck < 15 ? 0 : player.tally(0).won / 10000 * luck;
  }
  const auto found = player.wins.find(date);
  return found == player.wins.end() ? 0 : found->second;
}

// What a ranking compares.
Coins valueOf(const Account& player, Coins kind, std::int64_t now) {
  // Day 0, the first of January 1970, was a Thursday, three days after a Monday. For day 4 the
  // remainder of 7 / 7 is 0, so it is a Monday itself; for day 10 it is 6, which leads back to day
  // 4.
  const std::int64_t today = now / day, monday = today - (today + 3) % 7;
  Coins week = 0;
  switch (kind) {
    case 1:
    case 2:
      return player.balance;
    case 3:
      return wonOn(player, today);
    case 4:
      return wonOn(player, today - 1);
    case 5:
      // From Monday up to and including today, so the sum starts anew each week.
      for (std::int64_t date = monday; date <= today; ++date) week += wonOn(player, date);
      return week;
    case 6:
      return player.tally(0).largest;
    case 7:
      return player.tally(0).jackpots;
    default:
      throw Refusal{senseless};
  }
}

// A name that fits into a line, as far as the player has given one.
std::string inOneLine(const std::string& text) {
  constexpr int longest = 50;
  std::string line;
  int letters = 0;
  for (const char c : text) {
    // In UTF-8 the bytes after the first of a letter look like 10xxxxxx and are not counted. The
    // limit is therefore 50 letters, not bytes, and the cut never falls inside a letter.
    if ((c & 0xC0) != 0x80 && ++letters > longest) break;
    // The cast is needed where char is signed: bytes of letters beyond ASCII would be negative
    // there and be dropped as control characters.
    if (static_cast<unsigned char>(c) >= ' ' && c != 0x7F) line += c;
  }
  // A name of nothing but spaces counts as none.
  return line.find_first_not_of(' ') == std::string::npos ? "" : line;
}

}  // namespace

Json friends(Call& call) {
  Json answer{{"FB", Json::array()}, {"NK", Json::array()}, {"LV", Json::array()}, {"CH", Json::array()},
              {"FC", Json::array()}, {"GC", Json::array()}, {"GT", Json::array()}};
  const auto asked = texts(call.in, "FL");
  for (const Account* player : everybody(call)) {
    if (!isIn(asked, *player)) continue;
    answer["FB"].push_back(player->socialCode());
    answer["NK"].push_back(player->name);
    answer["LV"].push_back(player->level);
    answer["CH"].push_back(player->balance);
    answer["FC"].push_back(player->friendCode());
  }
  // Kept in the account as a side effect of asking: the number of those found, not of those asked
  // for.
  call.account.friends = static_cast<int>(answer["FB"].size());
  for (const auto& [code, time] : call.account.gifts) {
    // Tells only the gifts that still bar another one to the same friend, by the same limit as
    // friendsGift.
    if (time <= call.now - giftPause) continue;
    answer["GC"].push_back(std::stoll(code));
    answer["GT"].push_back(time);
  }
  return answer;
}

// People of the house return a gift at once.
Json friendsGift(Call& call) {
  Json reached = Json::array();
  if (!call.in.contains("FC") || !call.in["FC"].is_array()) throw Refusal{senseless};
  const Coins coins = call.game.rules["friendGift"];
  for (const Json& item : call.in["FC"]) {
    if (!item.is_number_integer()) continue;
    const std::int64_t code = item;
    const Account* player = playerOf(call, code);
    if (!player || player == &call.account) continue;
    // A friend who never got a gift is entered here with time 0, which lies far enough back to
    // pass the check.
    std::int64_t& last = call.account.gifts[std::to_string(code)];
    if (last > call.now - giftPause) continue;
    // Set at once, so a code that stands twice in the same request is served only once.
    last = call.now;
    if (isOfTheHouse(*player))
      call.game.giveGift(call.account, 1, player->name, coins, call.now);
    else
      call.game.giveGift(*call.game.accounts.find(player->id), 1, call.account.name, coins, call.now);
    reached.push_back(code);
  }
  return {{"FC", reached}};
}

Json friendsInvite(Call& call) {
  const auto invited = texts(call.in, "FL");
  // Three names make 3000 coins, given as a single gift; an empty list makes none.
  const Coins coins = static_cast<Coins>(invited.size()) * 1000;
  if (coins) call.game.giveGift(call.account, 3, "Invitations", coins, call.now);
  return {{"FL", invited}, {"IN", invited.size()}, {"IR", coins}};
}

Json socialUser(Call& call) {
  const std::string social = call.text("FB");
  for (const Account* player : everybody(call))
    if (isIn({social}, *player))
      return {{"ID", player->friendCode()}, {"FB", social}, {"NK", player->name}, {"PU", ""}};
  throw Refusal{senseless};
}

Json playerInfo(Call& call) {
  const std::int64_t code = call.number("FC");
  // Code 0 asks for the player's own profile.
  const Account* player = code ? playerOf(call, code) : &call.account;
  if (!player) throw Refusal{senseless};
  const Tally tally = player->tally(0);
  return {{"CH", player->balance},
          {"LV", player->level},
          {"XP", {player->experience, player->goal}},
          {"WC", tally.won},
          {"JP", tally.jackpots},
          {"BG", tally.largest},
          {"SP", tally.spins},
          {"FC", player->friendCode()},
          {"VLV", player->vipLevel},
          {"VXP", {player->vipPoints, call.game.vip(*player)["V2"]}}};
}

// Kind 1 ranks the player among his friends, the others among everybody. Who has nothing to show has no
// place.
Json rank(Call& call) {
  // The lists stop after 50 rows, but the player's own place is told down to 1000. Place 0 means
  // that he has none or stands further down.
  constexpr std::size_t rows = 50, places = 1000;
  const Coins kind = call.number("RK");
  const auto asked = texts(call.in, "FL");
  std::vector<std::pair<Coins, const Account*>> ranked;
  for (const Account* player : everybody(call)) {
    if (kind == 1 && player != &call.account && !isIn(asked, *player)) continue;
    if (const Coins value = valueOf(*player, kind, call.now); value > 0) ranked.emplace_back(value, player);
  }
  // Stable, so that players with equal values keep the order of everybody() and don't change
  // places from one request to the next.
  std::stable_sort(ranked.begin(), ranked.end(),
                   [](const auto& a, const auto& b) { return a.first > b.first; });

  Json answer{{"KD", kind}, {"MK", 0}, {"MC", valueOf(call.account, kind, call.now)}};
  for (const char* key : {"RK", "CH", "LV", "FB", "FC", "TM", "NK"}) answer[key] = Json::array();
  for (std::size_t i = 0; i < ranked.size() && i < places; ++i) {
    const auto& [value, player] = ranked[i];
    if (player == &call.account) answer["MK"] = i + 1;
    // Goes on instead of stopping, because the player himself may still come between 51 and 1000.
    if (i >= rows) continue;
    answer["RK"].push_back(i + 1);
    answer["CH"].push_back(value);
    answer["LV"].push_back(player->level);
    answer["FB"].push_back(player->socialCode());
    answer["FC"].push_back(player->friendCode());
    answer["TM"].push_back(player->picture);
    answer["NK"].push_back(player->name);
  }
  return answer;
}

Json thumbnailChange(Call& call) {
  constexpr int pictures = 66;
  const Coins picture = call.number("TM");
  // Pictures are numbered 0 to 65.
  if (picture < 0 || picture >= pictures) throw Refusal{senseless};
  call.account.picture = static_cast<int>(picture);
  // An unusable name leaves the old one in place, while the picture is changed all the same.
  if (const std::string name = inOneLine(call.text("NK")); !name.empty()) call.account.name = name;
  return Json::object();
}

Json inboxList(Call& call) {
  const std::int64_t known = call.number("IB");
  Json answer;
  for (const char* key : {"IB", "NK", "IK", "IC", "IT"}) answer[key] = Json::array();
  for (const Gift& gift : call.account.inbox) {
    // Only gifts newer than the last one the game knows are told. Those that have run out are
    // passed over here and removed by inboxCollect.
    if (gift.number <= known || gift.until <= call.now) continue;
    answer["IB"].push_back(gift.number);
    answer["NK"].push_back(gift.from);
    answer["IK"].push_back(gift.kind);
    answer["IC"].push_back(gift.coins);
    answer["IT"].push_back(gift.until);
  }
  return answer;
}

// A gift that has gone meanwhile is no fault: there is just nothing to take.
Json inboxCollect(Call& call) {
  const std::int64_t number = call.number("IB");
  // With AL the number is an upper limit: gifts that came after the list was shown stay in the
  // inbox. Without it, just the one gift is meant.
  const bool all = call.number("AL") == 1;
  Coins coins = 0;
  int collected = 0;
  std::erase_if(call.account.inbox, [&](const Gift& gift) {
    // Keeps a gift that is still good but not meant. The next line drops those that have run out,
    // whether meant or not, and pays nothing for them.
    if (gift.until > call.now && (all ? gift.number > number : gift.number != number)) return false;
    if (gift.until <= call.now) return true;
    // Kinds 1 and 2 bring the VIP's extra part as well, other kinds just their coins.
    coins += gift.coins + (gift.kind <= 2 ? call.game.vipPart(call.account, gift.coins, "V13") : 0);
    ++collected;
    return true;
  });
  call.pay(coins);
  return {{"CH", call.account.balance}, {"IC", coins}, {"IN", collected}};
}
