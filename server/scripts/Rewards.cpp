#include <cmath>

#include "../Scripts.h"

namespace {

// A bonus that comes back after a while; asking early makes no sense.
void due(std::int64_t& next, int seconds, std::int64_t now) {
  if (next > now) throw Refusal{senseless};
  next = now + seconds;
}

// The larger a prize, the rarer.
Coins specialPrize(const Json& prizes, Random& random) {
  std::vector<double> weights;
  for (const Json& prize : prizes) weights.push_back(1 / std::sqrt(prize.get<double>()));
  return prizes[random.weighted(weights)];
}

}  // namespace

Json bonus(Call& call) {
  Account& a = call.account;
  const Json& rules = call.game.rules;
  const int kind = static_cast<int>(call.number("BK"));
  const auto one = [&](const char* table) {
    const Json& values = rules[table];
    return values[call.game.random.below(static_cast<int>(values.size()))].get<Coins>();
  };
  const auto orElse = [&](Coins dealt) { return a.nextPrize < 0 ? dealt : std::exchange(a.nextPrize, -1); };
  Coins coins = 0, vip = 0, others = 0;
  Json answer{{"BK", kind}};
  switch (kind) {
    case 1: {  // the daily wheel
      const Coins yesterday = call.now < a.wheelAt + day ? rules["yesterday"].get<Coins>() : 0;
      const Coins friends = a.friends * rules["friend"].get<Coins>();
      due(a.wheelAt, day, call.now);
      coins = orElse(one("wheel"));
      vip = call.game.vipPart(a, coins, "V8");
      others = yesterday + friends;
      a.lastWheel = coins + vip + others;
      answer.update({{"LC", yesterday}, {"FR", friends}, {"BD", day}, {"BP", a.boughtSpins}});
      break;
    }
    case 2: {  // grows with the time since it was last taken
      const Coins seconds = rules["timeBonus"]["seconds"];
      const Coins passed = std::clamp<Coins>(call.now - a.timeBonusFrom, 0, seconds);
      coins = rules["timeBonus"]["coins"].get<Coins>() * passed / seconds;
      vip = call.game.vipPart(a, coins, "V10");
      a.timeBonusFrom = call.now;
      answer["BT"] = call.now;
      break;
    }
    case 3:  // a bought turn of the special wheel
      if (a.boughtSpins <= 0) throw Refusal{senseless};
      coins = a.lastWheel = orElse(specialPrize(rules["specialWheel"], call.game.random));
      answer.update({{"LC", 0},
                     {"FR", 0},
                     {"BD", std::max<std::int64_t>(0, a.wheelAt - call.now)},
                     {"BP", --a.boughtSpins}});
      break;
    case 4:
      if (std::exchange(a.rated, true)) throw Refusal{senseless};
      coins = rules["rating"];
      break;
    case 5: {  // the last stamp's coins come again, day after day
      due(a.stampAt, day, call.now);
      const Json& stamps = rules["stamps"];
      coins = stamps[std::min<std::size_t>(a.stamps++, stamps.size() - 1)];
      vip = call.game.vipPart(a, coins, "V9");
      answer.update({{"DX", a.stamps}, {"DT", day}});
      break;
    }
    case 6:
      if (a.starter > static_cast<int>(rules["starter"].size())) throw Refusal{senseless};
      due(a.starterAt, day, call.now);
      coins = rules["starter"][a.starter - 1];
      answer.update({{"SX", ++a.starter}, {"ST", day}});
      break;
    case 7:
      due(a.hourlyAt, 3600, call.now);
      coins = rules["hourly"];
      answer["SH"] = 3600;
      break;
    case 8: {  // the bought wheel that multiplies the last big win
      if (a.winBooster.empty()) throw Refusal{senseless};
      const Json& times = rules["winBooster"];
      const double multiple = times[call.game.random.below(static_cast<int>(times.size()))];
      coins = static_cast<Coins>(static_cast<double>(std::exchange(a.winBoosterCoins, 0)) * multiple);
      a.winBooster.clear();
      answer.update({{"WBM", multiple}, {"WB", 0}});
      break;
    }
    case 9:
      due(a.giftAt, 5400, call.now);
      coins = rules["gift"];
      vip = call.game.vipPart(a, coins, "V11");
      answer["SH2"] = 5400;
      break;
    case 10: {  // after a video
      const int left = a.videosLeft(call.now) - 1;
      due(a.videosAt, left > 0 ? 60 : day, call.now);
      a.videos = left;
      coins = rules["video"];
      answer.update({{"BM", 1}, {"VN", left}, {"VT", a.videosAt - call.now}});
      break;
    }
    case 11: {  // after one beside a machine, which offers more the longer it waits
      Coins multiple = 1;
      for (const Coins offered : {2, 3, 5, 7, 10})
        if (offered <= call.number("BM")) multiple = offered;
      coins = rules["video"].get<Coins>() * multiple;
      answer["BM"] = multiple;
      break;
    }
    case 12:  // after one that gives the wheel's coins again
      coins = std::exchange(a.lastWheel, 0);
      answer["BM"] = 1;
      break;
    default:
      throw Refusal{senseless};
  }
  call.pay(coins + vip + others);
  answer.update({{"CH", a.balance}, {"BC", coins}, {"VP", vip}, {"IBWC", a.boosters}});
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
    inbox.erase(std::next(prize).base());
  }
  return {{"CH", call.account.balance}, {"RC", coins}, {"RN", 1}};
}
