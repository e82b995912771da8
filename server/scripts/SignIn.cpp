/*
 * Signs players in and gathers what the client is told at the start. login() finds the account by
 * its number or device or makes a new one, opens a sale where nothing is owed, and credits waiting
 * coins; only then does it build the answer, which therefore shows the account after these
 * changes. The products go into the same answer as parallel arrays. socialLogin() ties the present
 * account to an identity in a social network, or answers with the account that has it already.
 */
#include "../Scripts.h"

namespace {

// A moment that has passed gives 0, not a negative wait.
Json left(std::int64_t until, std::int64_t now) {
  return std::max<std::int64_t>(0, until - now);
}

// The products of a kind as parallel arrays, each named by a key and what it says of a product.
using Column = std::pair<const char*, Json (*)(const Product&)>;
void list(Json& answer, const Game& game, const std::string& kind, std::initializer_list<Column> columns) {
  for (const auto& [key, value] : columns) {
    Json& column = answer[key];
    // A new key starts as an empty array, so it is there even without a product of this kind. A
    // later call with the same key appends to it.
    if (column.is_null()) column = Json::array();
    // Each column goes through the products in the same order with the same test, so an index
    // means the same product in all of them.
    for (const Product& product : game.products)
      if (product.kind == kind) column.push_back(value(product));
  }
}

Json id(const Product& p) {
  return p.id;
}
Json price(const Product& p) {
  return p.price;
}
Json coins(const Product& p) {
  return p.coins;
}
Json granted(const Product& p) {
  return p.granted();
}
Json percent(const Product& p) {
  return p.percent;
}
Json spins(const Product& p) {
  return p.spins;
}
Json vip(const Product& p) {
  return p.vip;
}
Json tag(const Product& p) {
  return p.tag;
}
Json type(const Product& p) {
  return p.type;
}
Json none(const Product&) {
  return 0;
}

// The products of a sale, counted from 1, each with the window it runs in; without it the lists are empty.
struct SaleKeys {
  const char *number, *from, *until, *place;
};
void listSale(Json& answer, const Game& game, const Account& account, const std::string& kind,
              const SaleKeys& keys, std::initializer_list<Column> columns) {
  const bool runs = account.sale == kind;
  list(answer, game, runs ? kind : "", columns);
  // These are set anew, not appended to, so the four keys hold arrays even when the sale doesn't
  // run.
  for (const char* key : {keys.number, keys.from, keys.until, keys.place}) answer[key] = Json::array();
  // The length of the first column tells how many products were listed, so there must be at least
  // one column. Three products get the numbers 1, 2, 3 and the same window three times.
  for (std::size_t i = 1; i <= answer[columns.begin()->first].size(); ++i) {
    answer[keys.number].push_back(i);
    answer[keys.from].push_back(account.saleFrom);
    answer[keys.until].push_back(account.saleUntil());
    answer[keys.place].push_back(1);
  }
}

void listProducts(Json& answer, const Game& game, const Account& account) {
  list(answer, game, "coins",
       {{"NIP", id}, {"NPE", price}, {"NIC", coins}, {"NIR", granted}, {"NAI", tag}, {"NVP", vip}});
  list(answer, game, "booster",
       {{"IIP", id}, {"IPE", price}, {"IIC", spins}, {"IIR", spins}, {"IAI", tag}, {"IVP", vip}});
  list(answer, game, "allin",
       {{"AIP", id}, {"APE", price}, {"AIC", coins}, {"ABF", percent}, {"AIR", granted}, {"AVP", vip}});
  list(answer, game, "vip",
       {{"VIP", id}, {"VPE", price}, {"VIC", coins}, {"VBF", percent}, {"VIR", granted}, {"VVP", vip}});
  // These kinds share their keys on purpose: each call of list() appends behind the one before,
  // and ETP carries the type of each entry.
  for (const char* kind : {"offer", "spinagain", "winbooster"})
    list(answer, game, kind,
         {{"ETP", type},
          {"EIP", id},
          {"EPO", price},
          {"EPE", price},
          {"EEP", price},
          {"EBF", percent},
          {"ECB", coins},
          {"ECP", granted},
          {"EAC", none},
          {"EAD", spins},
          {"EMT", none},
          {"EUI", none}});
  listSale(answer, game, account, "deal", {"DII", "DST", "DET", "DAN"},
           {{"DIP", id},
            {"DPE", price},
            {"DIC", coins},
            {"DBF", percent},
            {"DIR", granted},
            {"DAI", tag},
            {"DVP", vip}});
  listSale(answer, game, account, "newslot", {"SII", "SST", "SET", "SAN"},
           {{"SIP", id}, {"SPE", price}, {"SIC", coins}, {"SBF", percent}, {"SIR", granted}, {"SVP", vip}});
}

void openSale(Account& account, const Json& turns, std::int64_t now) {
  // An ordered sale goes first, is used up and leaves the turn where it was. Otherwise the turns
  // go round: with 3 entries and saleTurns at 4, entry 1 opens and the count becomes 5.
  account.sale = std::exchange(account.nextSale, "");
  if (account.sale.empty()) account.sale = turns[account.saleTurns++ % turns.size()];
  // The window starts a minute back, so it is already open for a client whose clock is a little
  // slow.
  account.saleFrom = now - 60;
}

}  // namespace

Json login(Game& game, const Json& in, std::int64_t now) {
  const std::int64_t id = numberIn(in, "ID");
  const bool fresh = numberIn(in, "CM") == 1;
  const std::string device = textIn(in, "DN");
  const Json& rules = game.rules;

  // A fresh client gets a new account even on a known device. Otherwise the number decides, and
  // the device counts only when no number was sent.
  Account* account = fresh ? nullptr : id ? game.accounts.find(id) : game.accounts.findDevice(device);
  if (account && id && account->key != textIn(in, "CK")) throw Refusal{wrongKey};
  const bool created = !account;
  if (created) {
    account = &game.accounts.create(device);
    account->key = randomKey();
    account->balance = rules["welcome"];
    // The time bonus starts empty: without time passed since this moment, timeBonus() pays 0.
    account->timeBonusFrom = now;
  }
  // The sale goes on while something is to be granted that was bought at its prices.
  const auto isOwed = [&](const char* kind) { return game.owes(device, kind); };
  // Any of these three debts holds the present sale; without one, each sign-in moves on to another
  // turn or an ordered sale.
  if (!isOwed("newslot") && !isOwed("vip") && !isOwed("allin")) openSale(*account, rules["sales"], now);
  // Taken out as it is read, so these coins are credited at one sign-in only.
  const Coins vipUpdate = std::exchange(account->vipUpdate, 0);
  // A seen of 0 counts as no absence, or a first visit would look like one of many years. Days are
  // whole ones: a day and a half is 1.
  const std::int64_t seen = account->seen(now), away = seen ? (now - seen) / day : 0;
  // The limit itself is enough: if the rules say 7 days, an absence of 7 brings the coins and one
  // of 6 doesn't.
  const Coins back = away >= rules["away"]["days"] ? rules["away"]["coins"].get<Coins>() : 0;
  account->balance += vipUpdate + back;
  game.accounts.change(*account);
  const Account& a = *account;
  const std::string accessKey = game.signIn(*account, device);

  // Waits are given in seconds from now, with 0 for what is ready. RBT says -1 instead when there
  // is none, and BT is the moment from which the time bonus counts, not a wait.
  Json answer{{"ID", a.id},
              {"CK", a.key},
              {"AK", accessKey},
              {"CH", a.balance},
              {"LV", a.level},
              {"XP", {a.experience, a.goal}},
              {"MC", a.friendCode()},
              {"NK", a.name},
              {"TM", a.picture},
              {"CO", "US"},
              {"STM", now},
              {"IM", a.inbox.empty() ? 0 : a.inbox.back().number},
              {"WL", 0},
              {"FR", 0},
              {"WC", created ? rules["welcome"] : Json(0)},
              {"RBC", back},
              {"RBD", back ? away : 0},
              {"RV", a.rated ? Json(0) : rules["rating"]},
              {"FC", 0},
              {"FN", 0},
              {"FG", rules["friendGift"]},
              {"FRC", rules["share"]},
              {"VLV", a.vipLevel},
              {"VXP", {a.vipPoints, game.vip(a)["V2"]}},
              {"VUC", vipUpdate},
              {"VID", game.vipTable.dump()},
              {"DC", rules["wheel"]},
              {"BC", rules["specialWheel"]},
              {"BM", 5},
              {"BD", left(a.wheelAt, now)},
              {"BP", a.boughtSpins},
              {"BT", a.timeBonusFrom},
              {"BS", rules["timeBonus"]["seconds"]},
              {"BX", rules["timeBonus"]["coins"]},
              {"SH", left(a.hourlyAt, now)},
              {"SH2", left(a.giftAt, now)},
              {"SH2C", rules["gift"]},
              {"DX", a.stamps},
              {"DB", rules["stamps"]},
              {"DT", left(a.stampAt, now)},
              {"SX", a.starter},
              {"SB", rules["starter"]},
              {"ST", left(a.starterAt, now)},
              {"SO", a.offer},
              {"RBS", 24},
              {"RBT", a.rebuyUntil > now ? Json(a.rebuyUntil - now) : Json(-1)},
              {"RBR", a.rebuyPercent(now)},
              {"PMX", a.highestPrice},
              {"IBWC", a.boosters},
              {"VN", a.videosLeft(now)},
              {"VT", left(a.videosAt, now)},
              {"JRLIP", "127.0.0.1"},
              {"JRLPO", game.socketPort}};
  if (!a.social.empty()) answer["FB"] = "F" + a.social;
  answer.update(winBooster(game, a));
  // list() appends to what a key already holds, so the keys of the products must not be used in
  // the answer above.
  listProducts(answer, game, a);
  return answer;
}

Json socialLogin(Call& call) {
  const std::string social = call.text("FB");
  if (social.empty() || call.text("TK").empty()) throw Refusal{senseless};
  Account* owner = call.game.accounts.findSocial(social);
  const auto tell = [&](const Account& account, Coins coins) {
    return Json{{"ID", account.id},   {"CK", account.key},     {"BC", coins},
                {"NK", account.name}, {"CH", account.balance}, {"LV", account.level}};
  };
  // The identity belongs to another account. With RC at 0 the answer carries that account and
  // -301, with another number the account alone; neither changes the present one.
  if (owner && owner != &call.account && call.number("RC") == 0) {
    Json answer = tell(*owner, 0);
    answer["EC"] = -301;
    return answer;
  }
  if (owner && owner != &call.account) return tell(*owner, 0);
  // An account belongs to one person of the network: somebody else needs an account of his own.
  if (!owner && (call.number("RC") == 1 || !call.account.social.empty())) throw Refusal{-303};
  // Coins are paid only for a new tie. Signing in again with the identity this account already has
  // gets 0.
  const Coins coins = owner ? Coins{0} : call.game.rules["signIn"].get<Coins>();
  call.pay(coins);
  call.account.social = social;
  // The game shows him by the name and the face that he has there.
  call.account.name = call.game.rules["socialNames"].value(social, call.account.name);
  // The name falls back to the present one when the rules hold none for the identity; the picture
  // goes to 0 in either case.
  call.account.picture = 0;
  return tell(call.account, coins);
}
