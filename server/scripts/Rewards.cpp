/*
 * Pays the coins a player gets outside the slot machines. A bonus request names a kind; bonus()
 * finds its function in a table, and that function checks whether the bonus may be taken, moves
 * the account on and returns a Bonus, which bonus() alone pays and answers. The rewards for links
 * and shares check for repeats, pay and answer by themselves. A request that isn't allowed is
 * thrown out as a Refusal before coins are paid.
 */
#include <cmath>

#include "../Scripts.h"

namespace {

// What a bonus brings, and what its answer tells besides.
struct Bonus {
  Coins coins = 0;
  Json tells = Json::object();
  // Both are paid along with coins, but only vip gets a field in the answer; a function that fills
  // others has to name its parts in tells.
  Coins vip = 0, others = 0;
};

// A bonus that comes back after a while; asking early makes no sense.
void due(std::int64_t& next, int seconds, std::int64_t now) {
  // With next equal to now it is already due. The new time runs from now, so turns that were
  // missed aren't made up for.
  if (next > now) throw Refusal{senseless};
  next = now + seconds;
}

Coins oneOf(const Json& prizes, Random& random) {
  return prizes[random.below(static_cast<int>(prizes.size()))];
}

// The larger a prize, the rarer.
Coins specialPrize(const Json& prizes, Random& random) {
  std::vector<double> weights;
  // A prize of 400 weighs 0.05 and one of 100 weighs 0.1: four times the coins, half the weight.
  // Prizes must be above zero.
  for (const Json& prize : prizes) weights.push_back(1 / std::sqrt(prize.get<double>()));
  return prizes[random.weighted(weights)];
}

Coins orderedOr(Coins dealt, Account& a) {
  // An order is used up here: -1 goes back in its place and means none, while 0 is a valid order.
  return a.nextPrize < 0 ? dealt : std::exchange(a.nextPrize, -1);
}

Bonus dailyWheel(Call& call) {
  Account& a = call.account;
  const Json& rules = call.game.rules;
  // wheelAt is the time of the next turn, so the last one lies a pause before it. This must be
  // read before due() moves wheelAt.
  const std::int64_t last = a.wheelAt - dailyPause;
  const Coins yesterday = call.now < last + 2 * day ? rules["yesterday"].get<Coins>() : 0;
  const Coins friends = a.friends * rules["friend"].get<Coins>();
  due(a.wheelAt, dailyPause, call.now);
  const Coins coins = orderedOr(oneOf(rules["wheel"], call.game.random), a);
  const Coins vip = call.game.vipPart(a, coins, "V8");
  // Kept for wheelVideo(), which pays this whole sum again.
  a.lastWheel = coins + vip + yesterday + friends;
  return {coins,
          {{"LC", yesterday}, {"FR", friends}, {"BD", dailyPause}, {"BP", a.boughtSpins}},
          vip,
          yesterday + friends};
}

// Grows with the time since it was last taken.
Bonus timeBonus(Call& call) {
  Account& a = call.account;
  const Json& rule = call.game.rules["timeBonus"];
  const Coins seconds = rule["seconds"];
  // Waiting longer than the full span brings nothing more. With 1000 coins in 3600 seconds, 900
  // seconds give 1000 * 900 / 3600 = 250. Taking it early starts the time over.
  const Coins passed = std::clamp<Coins>(call.now - a.timeBonusFrom, 0, seconds);
  const Coins coins = rule["coins"].get<Coins>() * passed / seconds;
  a.timeBonusFrom = call.now;
  return {coins, {{"BT", call.now}}, call.game.vipPart(a, coins, "V10")};
}

Bonus boughtTurn(Call& call) {
  Account& a = call.account;
  if (a.boughtSpins <= 0) throw Refusal{senseless};
  a.lastWheel = orderedOr(specialPrize(call.game.rules["specialWheel"], call.game.random), a);
  return {a.lastWheel,
          {{"LC", 0},
           {"FR", 0},
           {"BD", std::max<std::int64_t>(0, a.wheelAt - call.now)},
           {"BP", --a.boughtSpins}}};
}

Bonus rating(Call& call) {
  if (std::exchange(call.account.rated, true)) throw Refusal{senseless};
  return {call.game.rules["rating"]};
}

// The last stamp's coins come again, day after day.
Bonus stamp(Call& call) {
  Account& a = call.account;
  due(a.stampAt, dailyPause, call.now);
  const Json& stamps = call.game.rules["stamps"];
  // The count runs on while the index stops at the last entry: with 7 stamps in the list and a
  // count of 9, entry 6 is paid and the count becomes 10. The list must not be empty.
  const Coins coins = stamps[std::min<std::size_t>(a.stamps++, stamps.size() - 1)];
  return {coins, {{"DX", a.stamps}, {"DT", dailyPause}}, call.game.vipPart(a, coins, "V9")};
}

Bonus starter(Call& call) {
  Account& a = call.account;
  const Json& days = call.game.rules["starter"];
  // starter is the day to be paid next, counted from 1. With 5 days it ends at 6, and from then on
  // the call is refused.
  if (a.starter > static_cast<int>(days.size())) throw Refusal{senseless};
  due(a.starterAt, dailyPause, call.now);
  const Coins coins = days[a.starter - 1];
  return {coins, {{"SX", ++a.starter}, {"ST", dailyPause}}};
}

Bonus hourlyCoin(Call& call) {
  due(call.account.hourlyAt, hourlyPause, call.now);
  return {call.game.rules["hourly"], {{"SH", hourlyPause}}};
}

// The bought wheel that multiplies the last big win.
Bonus boosterWheel(Call& call) {
  Account& a = call.account;
  if (a.winBooster.empty()) throw Refusal{senseless};
  const Json& times = call.game.rules["winBooster"];
  const double multiple = times[call.game.random.below(static_cast<int>(times.size()))];
  a.winBooster.clear();
  // The win is taken out of the account as it is multiplied, and a fraction of a coin is cut off:
  // 333 times 1.5 pays 499.
  return {static_cast<Coins>(static_cast<double>(std::exchange(a.winBoosterCoins, 0)) * multiple),
          {{"WBM", multiple}, {"WB", 0}}};
}

Bonus storeGift(Call& call) {
  due(call.account.giftAt, storePause, call.now);
  const Coins coins = call.game.rules["gift"];
  return {coins, {{"SH2", storePause}}, call.game.vipPart(call.account, coins, "V11")};
}

Bonus video(Call& call) {
  Account& a = call.account;
  // The pause depends on how many videos are left, so that comes first; it is stored only after
  // due() has let the call pass.
  const int left = a.videosLeft(call.now) - 1;
  due(a.videosAt, Account::videoPause(left), call.now);
  a.videos = left;
  return {call.game.rules["video"], {{"BM", 1}, {"VN", left}, {"VT", a.videosAt - call.now}}};
}

// After a video beside a machine, which offers more the longer it waits.
Bonus machineVideo(Call& call) {
  Coins multiple = 1;
  // Takes the highest step that the sent number reaches: 6 gives 5, 1 gives 1 and 50 gives 10.
  for (const Coins offered : {2, 3, 5, 7, 10})
    if (offered <= call.number("BM")) multiple = offered;
  return {call.game.rules["video"].get<Coins>() * multiple, {{"BM", multiple}}};
}

// After a video that gives the wheel's coins again.
Bonus wheelVideo(Call& call) {
  return {std::exchange(call.account.lastWheel, 0), {{"BM", 1}}};
}

// The position is the kind less one, so a new function belongs at the end, or the kinds after it
// would change their meaning.
constexpr Bonus (*bonuses[])(Call&) = {dailyWheel, timeBonus, boughtTurn,   rating,
                                       stamp,      starter,   hourlyCoin,   boosterWheel,
                                       storeGift,  video,     machineVideo, wheelVideo};

}  // namespace

// Kinds count from 1.
Json bonus(Call& call) {
  const Coins kind = call.number("BK");
  if (kind < 1 || kind > static_cast<Coins>(std::size(bonuses))) throw Refusal{senseless};
  const Bonus bonus = bonuses[kind - 1](call);
  call.pay(bonus.coins + bonus.vip + bonus.others);
  Json answer{{"BK", kind},
              {"CH", call.account.balance},
              {"BC", bonus.coins},
              {"VP", bonus.vip},
              {"IBWC", call.account.boosters}};
  answer.update(bonus.tells);
  return answer;
}

Json adReward(Call& call) {
  return {{"CH", call.account.balance}, {"PP", 0}};
}

Json linkReward(Call& call) {
  const std::string link = call.text("LI");
  const Json parts = parseSent(link);
  if (!parts.is_object()) throw Refusal{senseless};
  const std::string token = textIn(parts, "LinkToken"), type = textIn(parts, "Type");
  if (token.empty()) throw Refusal{senseless};
  auto& used = call.account.links;
  if (token == std::to_string(call.account.friendCode())) throw Refusal{-406};
  if (used.count(token)) throw Refusal{-209};
  // At most five links are paid within a day counted back from now. Older tokens stay in the map,
  // so they are still refused as used.
  if (std::count_if(used.begin(), used.end(),
                    [&](const auto& link) { return link.second > call.now - day; }) >= 5)
    throw Refusal{-410};
  used[token] = call.now;
  const Coins coins = call.game.rules["link"];
  call.pay(coins);
  return {{"CH", call.account.balance}, {"LI", link}, {"LT", type}, {"RC", coins}};
}

Json shareReward(Call& call) {
  if (!call.account.shared.insert(call.text("LK")).second) throw Refusal{-210};
  Coins coins = call.game.rules["share"];
  coins += call.game.vipPart(call.account, coins, "V12");
  call.pay(coins);
  constexpr int rushPrizeToo = 10;  // a prize that is shared isn't collected from the inbox
  auto& inbox = call.account.inbox;
  const auto prize =
      std::find_if(inbox.rbegin(), inbox.rend(), [](const Gift& gift) { return gift.from == rushPrize; });
  if (call.number("BT") == rushPrizeToo && prize != inbox.rend()) {
    call.pay(prize->coins);
    // The base of a reverse iterator points one behind its element, so it takes the next one's
    // base to erase this very gift. Its coins are paid before, while the gift still exists.
    inbox.erase(std::next(prize).base());
  }
  // RC holds the share's coins alone; a prize paid along with them shows only in the balance.
  return {{"CH", call.account.balance}, {"RC", coins}, {"RN", 1}};
}
