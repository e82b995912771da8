/*
 * Lets a tester steer the running server by JSON orders and spoil its answers on purpose. Faults
 * that are ordered wait in one queue; a request takes the first that suits it, either to replace
 * its answer or to disturb its delivery, and mail and content files look for theirs separately.
 * Each fault strikes once. Orders also move the clock, change accounts and purchases, arrange what
 * is dealt next and show the noted requests and mails.
 */
#include "Control.h"

#include <algorithm>
#include <ctime>
#include <regex>

#include "Scripts.h"

namespace {

// Kinds that replace an answer, while those of the next set disturb one already made. Control has
// a method of the same name, so its methods must write ::instead to reach this set.
const std::set<std::string> instead = {"status", "garbage", "shape", "empty", "code", "text"};
const std::set<std::string> onTheWay = {"timeout", "drop", "delay", "short"};
const std::set<std::string> ofMail = {"code", "certificate", "open", "timeout", "drop"};
// For random faults: the first row replaces the answer, the second disturbs its delivery. take
// picks the row by its flag and one of three kinds in it.
const char* const mishaps[2][3] = {{"status", "garbage", "code"}, {"timeout", "drop", "delay"}};

// Three symbols are left of each, also where an answer has several; of poker hands none.
void cutWindows(Json& answer) {
  for (auto& [key, value] : answer.items()) {
    if (key == "HL") value.clear();
    while (key == "SB" && value.size() > 3) value.erase(value.size() - 1);
    // This reaches the records inside lists, each with its own "SB". Elements of an array have
    // their index as key, so they match neither name themselves.
    if (value.is_structured()) cutWindows(value);
  }
}

// Keys and tokens stay between the two who know them.
Json withoutKeys(Json message) {
  for (const char* key : {"CK", "TK", "AK", "key"})
    if (message.contains(key)) message[key] = "*";
  const std::string token = "\"purchaseToken\":", receipt = textIn(message, "RC");
  // The receipt is searched as text. All that follows the token is dropped with it, so what
  // remains is for reading and no longer complete JSON.
  if (const auto at = receipt.find(token); at != std::string::npos)
    message["RC"] = receipt.substr(0, at) + token + "\"*\"";
  return message;
}

// "+60" and "-86400" are times, counted from now.
Json inTime(Json fields, std::int64_t now) {
  // The sign is required, so "60" stays a text, while "+60" at 1000 becomes the number 1060. Ten
  // digits at most keep the conversion in range.
  static const std::regex offset("[+-][0-9]{1,10}");
  for (Json& value : fields) {
    if (value.is_structured())
      value = inTime(value, now);
    else if (value.is_string() && std::regex_match(value.get_ref<const std::string&>(), offset))
      value = now + std::stoll(value.get<std::string>());
  }
  return fields;
}

}  // namespace

std::int64_t Control::now(const Request& request) const {
  // The ordered offset is added to a request's own game time too, not just to the system clock.
  return (request.gameTime ? request.gameTime : std::time(nullptr)) + clockOffset_;
}

void Control::note(const Request& request, std::int64_t now) {
  // Keys are masked before the message is stored, so the list can later be handed out as it is.
  requests_.push_back({{"time", now},
                       {"script", Game::scriptName(request.path)},
                       {"form", request.query},
                       {"message", withoutKeys(readMessage(request.body))}});
  if (requests_.size() > 1000) requests_.pop_front();
}

Account& Control::account(const Json& order) {
  // An order without "id" means the player who signed in last.
  Account* account = game_.accounts.find(order.value("id", game_.lastSignedIn));
  if (!account) throw std::runtime_error("no such account");
  return *account;
}

Dealer& Control::dealer(const Json& order) {
  return game_.dealer(order.contains("machine") ? order["machine"].get<int>() : account(order).machine);
}

Json Control::billing(const std::string& value) {
  Accounts& accounts = game_.accounts;
  auto& orders = accounts.orders();
  // "cancel" and "fail" only leave word for the next purchase. "refund" takes the newest order and
  // is an error when there is none, and an empty value changes nothing and just lists the orders.
  if (value == "cancel" || value == "fail") {
    game_.nextPurchase = value;
  } else if (value == "refund" && !orders.empty()) {
    orders.back().refunded = true;
    // The commit writes only what has been marked as changed.
    accounts.change(orders.back());
    accounts.commit();
  } else if (!value.empty()) {
    throw std::runtime_error("the billing service can't " + value);
  }
  Json list = Json::array();
  for (const Order& order : orders)
    list.push_back({{"order", order.id()},
                    {"product", order.product},
                    {"account", order.account},
                    {"refunded", order.refunded},
                    {"consumed", order.consumed}});
  return list;
}

Json Control::order(const Json& order, std::int64_t now) {
  const std::string what = order.at("do");
  if (what == "fault") {
    const Fault fault{order.value("script", ""), order.at("kind"), order.value("value", Json())};
    // Mail has kinds of its own: "certificate" is refused for a script, and "garbage" for mail.
    if (fault.script == "mail" ? !ofMail.count(fault.kind)
                               : !::instead.count(fault.kind) && !onTheWay.count(fault.kind))
      throw std::runtime_error("unknown kind of fault");
    // One copy for each time, as a fault leaves the queue when it strikes.
    for (int i = order.value("times", 1); i > 0; --i) faults_.push_back(fault);
  } else if (what == "fault rate") {
    rate_ = order.at("value");
  } else if (what == "no faults") {
    faults_.clear();
    rate_ = 0;
  } else if (what == "forget keys") {
    game_.forgetKeys();
  } else if (what == "sign in elsewhere") {
    game_.signInElsewhere(account(order));
  } else if (what == "maintenance") {
    game_.isMaintained = order.at("value").get<int>() != 0;
  } else if (what == "clock") {
    clockOffset_ = order.at("value");
  } else if (what == "billing") {
    return billing(order.value("value", ""));
  } else if (what == "push") {
    const Json& frame = order.at("value");
    // A text is sent exactly as given, so a frame that isn't valid JSON can be pushed too.
    net->send(0, frame.is_string() ? frame.get<std::string>() : frame.dump());
  } else if (what == "live") {
    Json done = rooms_.lead(order.value("value", 0.0));
    done["clients"] = net->liveClients();
    return done;
  } else if (what == "cut live") {
    net->cut();
  } else if (what == "room") {
    return rooms_.arrange(order);
  } else if (what == "requests") {
    Json list = Json::array();
    for (const Json& request : requests_) list.push_back(request);
    if (order.value("clear", false)) requests_.clear();
    return list;
  } else if (what == "mails") {
    Json list = Json::array();
    for (const auto& [sender, recipient, subject, text] : mailbox_.letters)
      list.push_back({{"sender", sender}, {"recipient", recipient}, {"subject", subject}, {"text", text}});
    return list;
  } else if (what == "account") {
    Account& found = account(order);
    if (order.contains("set")) {
      amend(found, inTime(order["set"], now));
      game_.accounts.change(found);
      game_.accounts.commit();
    }
    return withoutKeys(describe(found));
  } else if (what == "next window") {
    const Json& value = order.at("value");
    const int machine = order.contains("machine") ? order["machine"].get<int>() : account(order).machine;
    // Poker tables take the wish through orderHand and other machines through their dealer. Either
    // may refuse it, which the sender of the order learns as an error.
    if (isPokerTable(machine) ? !orderHand(game_, machine, value)
                              : !dealer(order).arrange(value, game_.random))
      throw std::runtime_error("the machine does not deal that");
  } else if (what == "words") {
    return dealer(order).words();
  } else if (what == "machines") {
    Json list = Json::array();
    // Machines without "requests" are left out. One that doesn't mention "replays" counts as
    // having them; only an empty entry says no.
    for (const auto& [number, machine] : game_.machines)
      if (machine.data.contains("requests"))
        list.push_back({{"number", number},
                        {"listed", machine.data.value("listed", true)},
                        {"replays", !machine.data.contains("replays") || !machine.data["replays"].empty()}});
    for (int table = 901; isPokerTable(table); ++table)  // of which the lobby shows one tile
      list.push_back({{"number", table}, {"listed", table == 901}, {"replays", true}});
    return list;
  } else if (what == "replay") {
    game_.replay(order.at("machine"), order.value("value", Json()));
  } else {
    throw std::runtime_error("unknown order");
  }
  return {{"done", what}};
}

Control::Fault Control::take(const std::string& script, bool way) {
  const auto& kinds = way ? onTheWay : ::instead;
  // The first match wins, so faults strike in the order they were given. One without a script
  // suits any script, and one of the other way stays in the queue for its own call.
  const auto fault = std::find_if(faults_.begin(), faults_.end(), [&](const Fault& fault) {
    return kinds.count(fault.kind) && (fault.script.empty() || fault.script == script);
  });
  Fault taken;
  if (fault != faults_.end()) {
    taken = *fault;
    faults_.erase(fault);
  } else if (game_.random.chance(rate_ / 2)) {
    taken.kind = mishaps[way][game_.random.below(3)];
  }
  return taken;
}

std::optional<Reply> Control::instead(const std::string& script) {
  const Fault fault = take(script, false);
  if (fault.kind.empty()) return std::nullopt;
  return replyOf(fault);
}

std::optional<Reply> Control::insteadOfFile(const std::string& path) {
  // "json/info_cache2_5.json" gives the file "info_cache2_5.json" and the name "info_cache2", and
  // a fault may call it by either.
  const std::string file = path.substr(path.rfind('/') + 1), name = file.substr(0, file.rfind('_'));
  const auto fault = std::find_if(faults_.begin(), faults_.end(), [&](const Fault& fault) {
    // Faults without a script are passed over, or the next download would use up one that waits
    // for a request. Random faults don't strike here either.
    return ::instead.count(fault.kind) && !fault.script.empty() &&
           (fault.script == file || fault.script == name);
  });
  if (fault == faults_.end()) return std::nullopt;
  // The reply has to be made first, because erasing the fault ends the life of what the iterator
  // points to.
  const Reply reply = replyOf(*fault);
  faults_.erase(fault);
  return reply;
}

std::string Control::faultOfMail() {
  const auto fault =
      std::find_if(faults_.begin(), faults_.end(), [](const Fault& fault) { return fault.script == "mail"; });
  if (fault == faults_.end()) return "";
  const std::string kind = fault->kind;
  faults_.erase(fault);
  return kind;
}

Reply Control::replyOf(const Fault& fault) {
  // "empty" has no branch below and returns the reply just as it begins. "status" and "code" fall
  // back to 500 and to failed when the value isn't a number.
  Reply reply;
  if (fault.kind == "status") {
    reply.status = fault.value.is_number() ? fault.value.get<unsigned>() : 500;
    reply.type = "text/html";
    reply.body = "<html><body>Something went wrong</body></html>";
  } else if (fault.kind == "garbage") {
    reply.type = "text/html";
    reply.body = "<html><body>\x01\x02 {{{";
  } else if (fault.kind == "shape") {
    // Unlike "garbage" this can be parsed, but the types are wrong: "SB", elsewhere a list, is a
    // text here.
    reply.body = R"({"EC":0,"SB":"none","SL":{"a":1},"JL":7,"FS":[3],"BT":{},"CH":["x"],"XP":null})";
  } else if (fault.kind == "code") {
    reply.body = Json{{"EC", fault.value.is_number() ? fault.value : Json(failed)}}.dump();
  } else if (fault.kind == "text") {
    reply.body = fault.value.is_string() ? fault.value.get<std::string>() : fault.value.dump();
  }
  return reply;
}

void Control::befall(const Request& request, const std::string& script, Reply& reply) {
  // Called when the reply is complete, since "short" parses its body, which must be JSON. The
  // branches for requests with a game time come before the plain ones: those get a 202 at once,
  // with the seconds to wait or, for a timeout, an empty body. For others the delay or silence is
  // only noted in the reply, for its sender to carry out.
  const Fault fault = take(script, true);
  const double delay = fault.value.is_number() ? fault.value.get<double>() : 1;
  if (fault.kind == "drop") {
    reply.way = Reply::Cut;
  } else if (fault.kind == "delay" && request.gameTime) {
    reply = {202, "text/plain", std::to_string(delay)};  // who has a clock of his own asks again by then
  } else if (fault.kind == "timeout" && request.gameTime) {
    reply = {202, "text/plain", ""};
  } else if (fault.kind == "delay") {
    reply.delay = delay;
  } else if (fault.kind == "timeout") {
    reply.way = Reply::Silence;
  } else if (fault.kind == "short") {
    Json answer = Json::parse(reply.body);
    cutWindows(answer);
    reply.body = answer.dump();
  }
}
