#include <algorithm>

#include "../Scripts.h"

namespace {

constexpr int giftPause = 20 * 3600;  // between two gifts to the same friend

std::vector<std::string> texts(const Json& in, const char* key) {
  std::vector<std::string> texts;
  if (in.contains(key) && in[key].is_array())
    for (const Json& item : in[key])
      if (item.is_string()) texts.push_back(item);
  return texts;
}

// Players of the house and players with an account, told alike.
Person describePlayer(const Account& account) {
  return {account.name,    account.social,  account.level,
          account.picture, account.balance, account.friendCode()};
}

Account* accountOf(Call& call, std::int64_t friendCode) {
  return call.game.accounts.find(friendCode - 100000);
}

std::vector<Person> everybody(Call& call) {
  std::vector<Person> all = call.game.people;
  for (const Account* account : call.game.accounts.richest(50)) all.push_back(describePlayer(*account));
  if (std::none_of(all.begin(), all.end(),
                   [&](const Person& p) { return p.friendCode == call.account.friendCode(); }))
    all.push_back(describePlayer(call.account));
  return all;
}

}  // namespace

Json friends(Call& call) {
  Json answer{{"FB", Json::array()}, {"NK", Json::array()}, {"LV", Json::array()}, {"CH", Json::array()},
              {"FC", Json::array()}, {"GC", Json::array()}, {"GT", Json::array()}};
  const auto asked = texts(call.in, "FL");
  for (const Person& person : everybody(call)) {
    if (person.social.empty() || std::find(asked.begin(), asked.end(), person.social) == asked.end())
      continue;
    answer["FB"].push_back("F" + person.social);
    answer["NK"].push_back(person.name);
    answer["LV"].push_back(person.level);
    answer["CH"].push_back(person.coins);
    answer["FC"].push_back(person.friendCode);
  }
  call.account.friends = static_cast<int>(answer["FB"].size());
  for (const auto& [code, time] : call.account.gifts) {
    if (time <= call.now - giftPause) continue;
    answer["GC"].push_back(std::stoll(code));
    answer["GT"].push_back(time);
  }
  return answer;
}

Json friendsGift(Call& call) {
  Json reached = Json::array();
  if (!call.in.contains("FC") || !call.in["FC"].is_array()) throw Refusal{senseless};
  for (const Json& item : call.in["FC"]) {
    if (!item.is_number()) continue;
    const std::int64_t code = item.get<std::int64_t>();
    Account* account = accountOf(call, code);
    const auto& people = call.game.people;
    const bool house =
        std::any_of(people.begin(), people.end(), [&](const Person& p) { return p.friendCode == code; });
    std::int64_t& last = call.account.gifts[std::to_string(code)];
    if ((!account && !house) || account == &call.account || last > call.now - giftPause) continue;
    last = call.now;
    if (account) call.game.giveGift(*account, 1, call.account.name, call.game.rules["friendGift"], call.now);
    reached.push_back(code);
  }
  return {{"FC", reached}};
}

Json friendsInvite(Call& call) {
  const auto invited = texts(call.in, "FL");
  const Coins coins = static_cast<Coins>(invited.size()) * 1000;
  if (coins) call.game.giveGift(call.account, 3, "Invitations", coins, call.now);
  return {{"FL", invited}, {"IN", invited.size()}, {"IR", coins}};
}

Json socialUser(Call& call) {
  const std::string social = call.text("FB");
  for (const Person& person : everybody(call))
    if (person.social == social && !social.empty())
      return {{"ID", person.friendCode}, {"FB", social}, {"NK", person.name}, {"PU", ""}};
  throw Refusal{senseless};
}

Json playerInfo(Call& call) {
  const std::int64_t code = call.number("FC");
  const Account* account = !code ? &call.account : accountOf(call, code);
  if (account) {
    const Tally tally = account->tally(0);
    return {{"CH", account->balance},
            {"LV", account->level},
            {"XP", {account->experience, account->goal}},
            {"WC", tally.won},
            {"JP", tally.jackpots},
            {"BG", tally.largest},
            {"SP", tally.spins},
            {"FC", account->friendCode()},
            {"VLV", account->vipLevel},
            {"VXP", {account->vipPoints, call.game.vip(*account)["V2"]}}};
  }
  for (const Person& person : call.game.people)
    if (person.friendCode == code)
      return {{"CH", person.coins},
              {"LV", person.level},
              {"XP", {0, 500}},
              {"WC", person.coins * 3},
              {"JP", person.level / 10},
              {"BG", person.coins / 4},
              {"SP", person.level * 90},
              {"FC", code},
              {"VLV", 0},
              {"VXP", {0, 1000}}};
  throw Refusal{senseless};
}

// Kind 1 ranks the player among his friends, the others among everybody.
Json rank(Call& call) {
  const int kind = static_cast<int>(call.number("RK"));
  const auto asked = texts(call.in, "FL");
  std::vector<Person> all = everybody(call);
  const std::int64_t own = call.account.friendCode();
  if (kind == 1 && !asked.empty())
    std::erase_if(all, [&](const Person& p) {
      return p.friendCode != own && std::find(asked.begin(), asked.end(), p.social) == asked.end();
    });
  std::stable_sort(all.begin(), all.end(),
                   [](const Person& a, const Person& b) { return a.coins > b.coins; });
  Json answer{{"KD", kind}, {"MK", 0}, {"MC", call.account.balance}};
  for (std::size_t i = 0; i < all.size() && i < 50; ++i) {
    const Person& person = all[i];
    if (person.friendCode == own) answer["MK"] = i + 1;
    answer["RK"].push_back(i + 1);
    answer["CH"].push_back(person.coins);
    answer["LV"].push_back(person.level);
    answer["FB"].push_back(person.social.empty() ? "" : "F" + person.social);
    answer["FC"].push_back(person.friendCode);
    answer["TM"].push_back(person.picture);
    answer["NK"].push_back(person.name);
  }
  return answer;
}

Json thumbnailChange(Call& call) {
  call.account.picture = static_cast<int>(call.number("TM"));
  if (const std::string name = call.text("NK"); !name.empty()) call.account.name = name;
  return Json::object();
}

Json inboxList(Call& call) {
  const std::int64_t known = call.number("IB");
  Json answer;
  for (const char* key : {"IB", "NK", "IK", "IC", "IT"}) answer[key] = Json::array();
  for (const Gift& gift : call.account.inbox) {
    if (gift.number <= known || gift.until <= call.now) continue;
    answer["IB"].push_back(gift.number);
    answer["NK"].push_back(gift.from);
    answer["IK"].push_back(gift.kind);
    answer["IC"].push_back(gift.coins);
    answer["IT"].push_back(gift.until);
  }
  return answer;
}

Json inboxCollect(Call& call) {
  const std::int64_t number = call.number("IB");
  const bool all = call.number("AL") == 1;
  Coins coins = 0;
  int collected = 0;
  std::erase_if(call.account.inbox, [&](const Gift& gift) {
    if (gift.until > call.now && (all ? gift.number > number : gift.number != number)) return false;
    if (gift.until <= call.now) return true;
    coins += gift.coins + (gift.kind <= 2 ? call.game.vipPart(call.account, gift.coins, "V13") : 0);
    ++collected;
    return true;
  });
  if (!collected) throw Refusal{failed};
  call.pay(coins);
  return {{"CH", call.account.balance}, {"IC", coins}, {"IN", collected}};
}
