/*
 * Answers small requests around the game: the notices and the coins they bring, now and then the
 * news of a jackpot won by somebody of the house, and a few fixed replies. The notices stand in
 * one table; noticeList picks those an account is still to see, and notice marks one as taken and
 * pays it. The account remembers the numbers taken, which both use, and the times told, which
 * matter to the list alone.
 */
#include "../Scripts.h"

namespace {

// Accounts remember a notice by its number. A new text needs a new number, or those who took the
// old one would never see it.
struct Notice {
  int number, type;  // 1 is announced with a sound
  const char* text;
  Coins coins;
};
constexpr Notice notices[] = {{1, 1, "Welcome to the house!\nHere are some coins to start with.", 5000},
                              {2, 0,
                               "Free coins, every day:\n"
                               "1. Turn the daily wheel.\n"
                               "2. Stamp your card.\n"
                               "3. Empty the time bonus.\n"
                               "4. Tap the coin in the top bar.\n"
                               "5. Watch a video.\n"
                               "6. Share a freebie.\n"
                               "7. Collect your friends' gifts.\n"
                               "See you tomorrow!",
                               0}};

}  // namespace

// The game shows the first one. One that brings coins is listed until they are taken, another one not again
// for a day after it stood there.
Json noticeList(Call& call) {
  Account& a = call.account;
  Json answer;
  for (const char* key : {"NS", "NC", "NT", "RT", "RN"}) answer[key] = Json::array();
  for (const Notice& notice : notices) {
    // A number gets in here through notice(), and then it is not listed again, with coins or
    // without.
    if (a.notices.count(notice.number)) continue;
    const std::string number = std::to_string(notice.number);
    if (const auto told = a.told.find(number); told != a.told.end() && call.now < told->second + day)
      continue;
    // Must come before the push below, as the empty list is what tells that this notice stands
    // first. A new account gets 1 and 2, and neither is marked; once 1 is taken, 2 stands first,
    // is marked, and stays away for a day.
    if (!notice.coins && answer["NS"].empty()) a.told[number] = call.now;
    answer["NS"].push_back(notice.number);
    answer["NC"].push_back(notice.text);
    answer["NT"].push_back(notice.type);
    answer["RT"].push_back(0);
    answer["RN"].push_back(notice.coins);
  }
  return answer;
}

Json notice(Call& call) {
  for (const Notice& notice : notices) {
    if (notice.number != call.number("NS")) continue;
    // The insertion succeeds only the first time: notice 1 pays 5000 then, and 0 when it is asked
    // for again, which is answered like the first and not refused.
    const Coins coins = call.account.notices.insert(notice.number).second ? notice.coins : 0;
    call.pay(coins);
    return {{"CH", call.account.balance}, {"NS", notice.number}, {"RT", 0}, {"RN", coins}};
  }
  throw Refusal{senseless};
}

// Now and then somebody of the house has won a jackpot. Who has something due at his machine isn't disturbed.
Json checkInfo(Call& call) {
  Json answer;
  for (const char* key : {"TH", "NK", "FB", "JK", "JW", "SL", "SN", "JN"}) answer[key] = Json::array();
  // The keys are set already, so the answer has the same shape with and without news.
  if (call.account.play.isDue()) return answer;
  const auto& people = call.game.people;
  std::vector<const Machine*> machines;
  for (const auto& [number, machine] : call.game.machines)
    if (call.game.isOpen(number) && !machine.jackpots.empty()) machines.push_back(&machine);
  // The chance comes last, so that below() is never asked to choose from an empty list.
  if (people.empty() || machines.empty() || !call.game.random.chance(0.2)) return answer;
  const Account& winner = people[call.game.random.below(static_cast<int>(people.size()))];
  const Machine& machine = *machines[call.game.random.below(static_cast<int>(machines.size()))];
  answer["TH"].push_back(winner.picture);
  answer["NK"].push_back(winner.name);
  answer["FB"].push_back(winner.socialCode());
  // Gives 100, 101 or 102; the amount below is a whole number of millions from 1 to 50.
  answer["JK"].push_back(100 + call.game.random.below(3));
  answer["JW"].push_back(1000000 * (1 + call.game.random.below(50)));
  answer["SL"].push_back(machine.number);
  answer["SN"].push_back(machine.data.value("name", ""));
  answer["JN"].push_back("");
  return answer;
}

Json clientIp(Call&) {
  return {{"IP", "127.0.0.1"}, {"OF", 0}};
}
Json resume(Call&) {
  return {{"BD", 0}, {"BT", 0}};
}
Json ping(Call& call) {
  return {{"T", static_cast<double>(call.now)}};
}
Json nothing(Call&) {
  // An empty object, since a Json without a value would be sent as null.
  return Json::object();
}
