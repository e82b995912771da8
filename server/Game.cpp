/*
 * Answers the client's scripts over HTTP. script finds the handler by path and either repeats an
 * undelivered answer or calls answer, which checks the key, runs the handler and undoes its
 * changes when it fails; the accounts are committed before the reply is made. Refusals thrown on
 * the way become the code in "EC". Between requests the game keeps the sign-in keys, the dealers
 * of machines in use and the answers that may have to be repeated. The rest are helpers for
 * experience, VIP levels, gifts and products.
 */
#include "Game.h"

#include <cmath>
#include <fmt/format.h>
#include <openssl/rand.h>

#include "Scripts.h"
#include "features/Replay.h"

namespace {

using Script = Json (*)(Call&);
const std::map<std::string, Script> scripts = {
    {"facebook_login.php", socialLogin},
    {"slot_list.php", slotList},
    {"slot_select.php", slotSelect},
    {"recoup_check.php", recoupCheck},
    {"slot_spin.php", slotSpin},
    {"slot_free_spin.php", slotFreeSpin},
    {"slot_pick.php", slotPick},
    {"_spin_statistics.php", statistics},
    {"Table_Game/Poker/deal.php", pokerDeal},
    {"Table_Game/Poker/draw.php", pokerDraw},
    {"bonus.php", bonus},
    {"ad_reward.php", adReward},
    {"link_reward.php", linkReward},
    {"facebook_share_reward.php", shareReward},
    {"purchase.php", purchase},
    {"purchase_log.php", nothing},
    {"facebook_friends.php", friends},
    {"facebook_friends_chip_gift.php", friendsGift},
    {"facebook_friends_invite.php", friendsInvite},
    {"facebook_user_info.php", socialUser},
    {"player_info.php", playerInfo},
    {"rank.php", rank},
    {"thumbnail_change.php", thumbnailChange},
    {"inbox_list.php", inboxList},
    {"inbox.php", inboxCollect},
    {"notice_list.php", noticeList},
    {"notice.php", notice},
    {"check_info.php", checkInfo},
    {"client_ip.php", clientIp},
    {"game_option.php", nothing},
    {"resume.php", resume},
    {"ping.html", ping},
};
// Answered to whoever asks.
const std::map<std::string, Json (*)(Game&, const Json&, std::int64_t)> open = {{"login.php", login},
                                                                                {"billing.php", billing}};
// Reports that a client sends without being asked who it is.
const std::set<std::string> versioned = {"login.php", "slot_list.php"};
// Answered with an empty success before version and key are looked at.
const std::set<std::string> reports = {"zTest/_client_log.php", "app_start.php", "shop_enter.php"};

std::string decodeForm(const std::string& text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size() && text[i] != '&'; ++i) {
    // Two hex digits must follow, or the percent sign stays as it is: "%7B" becomes "{", while a
    // "%2" at the end is left alone. Reading stops at the first "&", so further fields are
    // ignored.
    if (text[i] == '%' && i + 2 < text.size() && isxdigit(text[i + 1]) && isxdigit(text[i + 2])) {
      plain += static_cast<char>(std::stoi(text.substr(i + 1, 2), nullptr, 16));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

// Versions are numbers with dots between them; one that is not told counts as new.
bool isOlder(const std::string& version, const std::string& oldest) {
  // Compared as numbers, so 1.9.0 is older than 1.10.0. Unless three numbers can be read from
  // both, the answer is no.
  int have[3] = {}, need[3] = {};
  return std::sscanf(version.c_str(), "%d.%d.%d", &have[0], &have[1], &have[2]) == 3 &&
         std::sscanf(oldest.c_str(), "%d.%d.%d", &need[0], &need[1], &need[2]) == 3 &&
         std::lexicographical_compare(have, have + 3, need, need + 3);
}

// What somebody of the house has done so far follows from his name and level.
Account invent(const Json& row, const Json& vipTable) {
  Account person;
  person.name = row.at("name");
  person.social = row.value("social", "");
  person.picture = row.at("picture");
  person.balance = row.at("coins");
  person.level = row.at("level");
  const Coins luck = std::hash<std::string>{}(person.name) % 90 + 5;  // percent
  person.goal += 100 * (person.level - 1);
  person.experience = person.goal * luck / 100;
  person.vipLevel = std::min(person.level / 4, static_cast<int>(vipTable.size()) - 1);
  person.vipPoints = std::max<Coins>(1000, vipTable[person.vipLevel]["V2"]) * luck / 100;
  Tally& all = person.tallies[0];
  // At level 10 that is 9 * 90 = 810 spins, and one more for every ten points of experience.
  all.spins = (person.level - 1) * (40 + 5 * person.level) + static_cast<int>(person.experience / 10);
  all.won = Coins{997} * all.spins * person.level;
  all.largest = all.won / (5 + luck);
  all.jackpots = all.spins / 700;
  return person;
}

}  // namespace

std::string randomKey() {
  unsigned char bytes[16];
  // Anything but 1 from OpenSSL is a failure, and no key may be made of bytes that were not
  // filled.
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random bytes");
  std::string key;
  for (unsigned char byte : bytes) key += fmt::format("{:02x}", byte);
  return key;
}

Json readMessage(const std::string& body) {
  constexpr std::string_view name = "params=";
  // No params gives an empty message, which goes on; params that hold something other than an
  // object give null, which answer refuses.
  if (body.compare(0, name.size(), name) != 0) return Json::object();
  const std::string text = body.substr(name.size());
  // Text that begins with a brace is taken as it is, since decoding would turn its plus signs into
  // spaces and cut it at the first "&".
  Json message = parseSent(!text.empty() && text[0] == '{' ? text : decodeForm(text));
  return message.is_object() ? message : Json();
}

Coins numberIn(const Json& message, const char* key) {
  const auto found = message.find(key);
  if (found == message.end() || found->is_null()) return 0;
  // Whole numbers may come with a fraction of zero, large ones as text.
  if (found->is_string()) return std::atoll(found->get_ref<const std::string&>().c_str());
  if (!found->is_number()) throw Refusal{senseless};
  const double value = found->get<double>();
  // Keeps the value below the 64-bit limit of about 9.22e18 before it is converted; the negated
  // comparison refuses NaN too.
  if (!(std::abs(value) < 9e18)) throw Refusal{senseless};
  return found->get<Coins>();
}

std::string textIn(const Json& message, const char* key) {
  const auto found = message.find(key);
  return found != message.end() && found->is_string() ? found->get<std::string>() : "";
}

Game::Game(const std::filesystem::path& source, const std::filesystem::path& data, std::uint64_t seed)
    : machines(loadMachines(source / "machines")),
      vipTable(readJson(source / "server/vip.json")),
      rules(readJson(source / "server/rules.json")),
      poker(readJson(source / "server/poker.json")),
      accounts(data / "accounts.db"),
      random(seed) {
  for (const Json& row : readJson(source / "server/store.json"))
    products.push_back({row.at("kind"), row.at("id"), row.at("price"), row.value("coins", Coins{0}),
                        row.value("vip", Coins{0}), row.value("percent", 0), row.value("spins", 0),
                        row.value("type", 0), row.value("tag", 0)});
  for (const Json& row : readJson(source / "server/people.json")) {
    people.push_back(invent(row, vipTable));
    // The first gets -49999, the next -49998. Ids follow the order of the file, so a row put in
    // between shifts those after it.
    people.back().id = static_cast<int>(people.size()) - 50000;
  }
}

// The script that a path names. In-house servers put a folder of their own in front.
std::string Game::scriptName(const std::string& path) {
  // Tries the rest of the path after each slash, longest first: "/dev/Table_Game/Poker/deal.php"
  // fails as a whole and then matches without "dev/".
  for (std::size_t from = path.find_first_not_of('/'); from != std::string::npos;
       from = path.find_first_not_of('/', path.find('/', from))) {
    const std::string name = path.substr(from);
    if (open.count(name) || scripts.count(name) || reports.count(name)) return name;
    if (path.find('/', from) == std::string::npos) break;
  }
  return "";
}

Reply Game::script(const Request& request, std::int64_t time) {
  now = time;
  const std::string name = scriptName(request.path);
  const Json in = readMessage(request.body);
  const std::int64_t id =
      in.contains("ID") && in["ID"].is_number_integer() ? in["ID"].get<std::int64_t>() : 0;

  // A request that comes again because its answer was lost gets that answer, and is not done twice.
  const std::string whole = request.query + " " + request.body;
  const std::pair place(id, name);
  Undelivered& last = undelivered_[place];
  // One answer is kept for each pair of account and script. The same query and body get it again;
  // anything else is carried out and replaces it.
  if (last.request != whole) {
    Json fields;
    try {
      fields = answer(name, request.query, in);
    } catch (const Refusal& refusal) {
      fields = {{"EC", refusal.code}};
    }
    try {
      accounts.commit();
    } catch (const std::exception& error) {
      dealers_.clear();  // their meters have moved on; new ones begin with those that were saved
      throw std::runtime_error(name + " was not saved: " + error.what());
    }
    Json message{{"EC", 0}};
    message.update(fields);
    last.answer = message.dump();
    last.order = textIn(message, "OI");
  }
  // Set after the commit, so that a request whose saving failed is done anew when it comes again.
  last.request = whole;
  Reply reply;
  reply.body = last.answer;
  // Forgets the answer, so that afterwards the same request counts as a new one, as two equal
  // spins in a row should. The game and the order have to outlive this callback.
  reply.sent = [this, place, order = accounts.findOrder(last.order)] {
    undelivered_.erase(place);
    if (order) order->granted = nullptr;
  };
  return reply;
}

Json Game::answer(const std::string& name, const std::string& form, const Json& in) {
  if (!in.is_object()) throw Refusal{senseless};
  if (reports.count(name)) return Json::object();
  if (versioned.count(name) && isOlder(textIn(in, "CV"), rules["oldestVersion"])) throw Refusal{oldVersion};
  if (const auto script = open.find(name); script != open.end()) return script->second(*this, in, now);

  const auto key = keys_.find(textIn(in, "CK"));
  if (key == keys_.end() || key->second.account != numberIn(in, "ID")) throw Refusal{unknownKey};
  Account& account = *accounts.find(key->second.account);
  // A device that has signed in anew only has an old key; another device has taken the account over.
  const bool old = key->first != current_[account.id],
             elsewhere = old && key->second.device != deviceOf(account);
  if (old && !elsewhere) throw Refusal{unknownKey};
  if (elsewhere && name != "purchase.php") throw Refusal{signedInElsewhere};

  account.seen(now);
  // Copied after the visit is noted, so an undo keeps that. The meters of the account's machine go
  // back too, or a failed spin would leave its share in the jackpots.
  const Account before = account;
  const auto dealer = dealers_.find(account.machine);
  const auto meters = dealer == dealers_.end() ? std::vector<double>{} : dealer->second->meters;
  const auto undo = [&] {
    account = before;
    if (dealer != dealers_.end()) dealer->second->meters = meters;
  };
  accounts.change(account);
  try {
    Call call{*this, account, in, form, now};
    Json fields = scripts.at(name)(call);
    // What was paid for is granted whoever holds the account now.
    if (elsewhere) throw Refusal{-108};
    return fields;
  } catch (const Refusal& refusal) {
    // -108 is thrown when the handler is done, so a purchase made with an overtaken key keeps its
    // effect and is committed. Other refusals put account and meters back.
    if (refusal.code != -108) undo();
    throw;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}: {}\n", name, error.what());
    undo();
    throw Refusal{failed};
  }
}

std::string Game::signIn(Account& account, const std::string& device) {
  const std::string key = randomKey();
  // Older keys stay in keys_: answer needs their device to tell a repeated sign-in from a takeover
  // by another device.
  keys_[key] = {account.id, device};
  current_[account.id] = key;
  lastSignedIn = account.id;
  for (Order& order : accounts.orders())
    if (order.account == account.id) order.granted = nullptr;
  return key;
}

std::string Game::deviceOf(const Account& account) const {
  const auto current = current_.find(account.id);
  const auto key = current == current_.end() ? keys_.end() : keys_.find(current->second);
  return key == keys_.end() ? "" : key->second.device;
}

bool Game::isOpen(int number) const {
  const auto machine = machines.find(number);
  return machine != machines.end() && machine->second.open > 0;
}

Dealer& Game::dealer(int number) {
  if (!isOpen(number)) throw Refusal{senseless};
  auto& dealer = dealers_[number];
  if (!dealer) {
    dealer = Dealer::of(machines.at(number));
    const auto kept = accounts.meters(number);
    // Saved meters are used if there is one for each jackpot; when the machine's jackpots have
    // changed in number, the new dealer's own stand.
    if (kept.size() == dealer->meters.size()) dealer->meters = kept;
  }
  return *dealer;
}

void Game::replay(int number, const Json& answers) {
  const Dealer& dealt = dealer(number);
  if (answers.is_null()) {
    // Without answers the replay goes, and the next call of dealer builds the usual one with the
    // saved meters.
    dealers_.erase(number);
  } else {
    auto replay = std::make_unique<Replay>(dealt.machine(), answers);
    // Copied before the assignment below destroys the old dealer, to which dealt refers.
    replay->meters = dealt.meters;
    dealers_[number] = std::move(replay);
  }
}

Coins Game::addExperience(Account& account, Coins experience) {
  account.experience += experience;
  if (account.experience < account.goal) return 0;
  // What goes beyond the goal is lost, and one call gives one level at most. Going from level 4 to
  // 5 pays 50000 coins and raises the goal by 100.
  account.experience = 0;
  account.goal += 100;
  const Coins coins = Coins{10000} * ++account.level;
  account.balance += coins;
  return coins;
}

// The coins of the VIP levels reached; a row without a goal is the last level.
Coins Game::addVip(Account& account, Coins points) {
  Coins coins = 0;
  account.vipPoints += points;
  // Unlike experience, points left over are kept, and several levels may come at once: with goals
  // of 1000 and 5000, 6500 points from nothing reach two levels and leave 500. The goal is that of
  // the current level, the coins are those of the level reached.
  for (Coins goal; (goal = vip(account)["V2"]) > 0 && account.vipPoints >= goal;) {
    account.vipPoints -= goal;
    ++account.vipLevel;
    coins += vip(account)["V3"].get<Coins>();
  }
  account.balance += coins;
  return coins;
}

const Json& Game::vip(const Account& account) const {
  return vipTable.at(std::min<std::size_t>(account.vipLevel, vipTable.size() - 1));
}

Coins Game::vipPart(const Account& account, Coins coins, const char* column) const {
  // A percentage, rounded towards zero: 15 percent of 250 coins are 37.
  return coins * vip(account)[column].get<int>() / 100;
}

void Game::giveGift(Account& account, int kind, const std::string& from, Coins coins, std::int64_t now) {
  account.inbox.push_back({++account.lastGift, kind, from, coins, now + 7 * day});
  // The receiver may be another account than the one whose request is running, so the change is
  // reported here.
  accounts.change(account);
}

const Product* Game::product(const std::string& id) const {
  for (const Product& product : products)
    if (product.id == id) return &product;
  return nullptr;
}

bool Game::owes(const std::string& device, const std::string& kind) {
  const auto& orders = accounts.orders();
  return std::any_of(orders.begin(), orders.end(), [&](const Order& order) {
    // An order counts while it has neither an account nor a refund; one whose product is no longer
    // in the store doesn't.
    const Product* sold = product(order.product);
    return order.device == device && !order.account && !order.refunded && sold && sold->kind == kind;
  });
}
