#include "../Scripts.h"

namespace {

constexpr int day = 24 * 3600, videosADay = 10;

// A bonus that comes back after a while; asking early makes no sense.
void due(std::int64_t& next, int seconds, std::int64_t now) {
  if (next > now) throw Refusal{senseless};
  next = now + seconds;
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
  Coins coins = 0, vip = 0;
  Json answer{{"BK", kind}};
  switch (kind) {
    case 1:  // the daily wheel
      due(a.wheelAt, day, call.now);
      coins = one("wheel");
      vip = call.game.vipPart(a, coins, "V8");
      a.lastWheel = coins + vip;
      answer.update({{"LC", 0}, {"FR", 0}, {"BD", day}, {"BP", a.boughtSpins}});
      break;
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
      coins = 5 * one("wheel");
      answer.update({{"LC", 0},
                     {"FR", 0},
                     {"BD", std::max<std::int64_t>(0, a.wheelAt - call.now)},
                     {"BP", --a.boughtSpins}});
      break;
    case 4:
      if (std::exchange(a.rated, true)) throw Refusal{senseless};
      coins = rules["rating"];
      break;
    case 5:
      due(a.stampAt, day, call.now);
      a.stamps = a.stamps % static_cast<int>(rules["stamps"].size()) + 1;
      coins = rules["stamps"][a.stamps - 1];
      vip = call.game.vipPart(a, coins, "V9");
      answer.update({{"DX", a.stamps}, {"DT", day}});
      break;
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
      coins = static_cast<Coins>(static_cast<double>(a.winBoosterCoins) * multiple);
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
    case 10:
    case 11:
    case 12: {  // after a video; the one that follows the wheel gives its coins again
      if (a.videosAt <= call.now && a.videos <= 0) a.videos = videosADay;
      if (a.videos <= 0) throw Refusal{senseless};
      if (--a.videos == 0) a.videosAt = call.now + day;
      const Coins multiple = kind == 11 ? std::clamp<Coins>(call.number("BM"), 1, 5) : 1;
      coins = kind == 12 ? std::exchange(a.lastWheel, 0) : rules["video"].get<Coins>() * multiple;
      answer.update(
          {{"BM", multiple}, {"VN", a.videos}, {"VT", std::max<std::int64_t>(0, a.videosAt - call.now)}});
      break;
    }
    default:
      throw Refusal{senseless};
  }
  call.pay(coins + vip);
  answer.update({{"CH", a.balance}, {"BC", coins}, {"VP", vip}, {"IBWC", a.boosters}});
  return answer;
}

Json adReward(Call& call) {
  return {{"CH", call.account.balance}, {"PP", 0}};
}

Json linkReward(Call& call) {
  const std::string link = call.text("LI");
  const Json parts = Json::parse(link, nullptr, false);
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
  return {{"CH", call.account.balance}, {"RC", coins}, {"RN", 1}};
}
