/*
 * Plays the social network inside the program. A request is noted in calls, and answer() wraps its
 * reply in a closure that waits in due_ until step() runs it, so the caller is never called back
 * from within its own request. Tests can script refusals, failures and silence with next();
 * without a script the answer is yes. The sign-in and its permissions are written to the settings
 * by keep() and read back by use(). Videos send their events through the same queue, so nothing
 * arrives unless step() is called.
 */
#include "lobby/SocialNetwork.h"

#include <fmt/ranges.h>
#include <sstream>

#include "engine/Clock.h"
#include "engine/Static.h"
#include "engine/Storage.h"
#include "engine/Template.h"

#include "foundation/ProcUtil.h"
#include "rewards/VideoCard.h"

namespace tessarine {

using engine::Json;

namespace {

engine::Static<std::shared_ptr<SocialSdk>> inPlace;

// With 100 calls noted, the next one pushes out the oldest.
constexpr std::size_t callsKept = 100;
// The presence of the key is what means signed in, so signing out has to remove it, not just blank
// it.
constexpr const char* permissionsKey =
    "social_network";  // the permissions of who is signed in: "email,user_friends"
constexpr int faces = 66;

// load() draws an order that decides how this video behaves, and show() uses it up. Events go
// through later_, the queue of the network that made the video, so that network has to outlive it.
class Video : public SocialVideo {
 public:
  Video(Events events, std::function<void(std::function<void()>)> later)
      : events_(std::move(events)), later_(std::move(later)) {}
  ~Video() override {
    if (card_) card_->object().destroy();
  }
  void load() override {
    using enum VideoCard::Order;
    order_ = VideoCard::take();
    // Silent reports neither loaded nor failed; the listener simply hears nothing.
    if (order_ == Silent) return;
    isLoaded_ = order_ != Fail && order_ != None;
    isLoaded_ ? later_(events_.loaded) : later_([failed = events_.failed] { failed("there is no video"); });
  }
  bool show() override {
    // One load pays for one showing: the flag is cleared here, and a second show() returns false
    // until load() succeeds again.
    if (!std::exchange(isLoaded_, false)) return false;
    later_(events_.impression);
    // The closure holds copies of the events and of the queue function instead of this, so it
    // doesn't depend on the video object when the card reports its result.
    card_ = VideoCard::show(order_, [events = events_, later = later_](VideoAds::Result result) {
      // Queued ahead of the closing events, and step() keeps that order, so a listener knows the
      // video was completed before it hears that it closes.
      if (result == VideoAds::Result::Finished) later(events.completed);
      later(events.willClose);
      later(events.closed);
    });
    return true;
  }

 private:
  Events events_;
  std::function<void(std::function<void()>)> later_;
  VideoCard::Order order_ = VideoCard::Order::Finish;
  engine::Ref<VideoCard> card_;
  bool isLoaded_ = false;
};

Json personOf(const SocialNetwork::Person& person) {
  return Json::object({{"id", person.id}, {"name", person.name}});
}

// What the game's page shows: two gifts of today, words without a picture, and a gift of yesterday.
Json feed() {
  constexpr int day = 24 * 3600;
  Json posts = Json::array();
  // An id is the day in eight digits and then the number, nine digits together. pictureAt() reads
  // back just that many, so the numbers have to stay below 10.
  const auto post = [&](int daysAgo, int number, bool hasPicture) {
    const double time = engine::Clock::utcNow() - daysAgo * day;
    const std::string id = engine::Clock::text("yyyyMMdd", time) + std::to_string(number);
    Json entry = Json::object({{"id", "page_" + id},
                               {"created_time", engine::Clock::text("yyyy-MM-dd", time) + "T08:00:00+0000"},
                               {"link", "https://tessarine.example/posts/" + id}});
    if (hasPicture) entry["object_id"] = id;
    posts.push(entry);
  };
  post(0, 2, false);
  post(0, 1, true);
  post(0, 0, true);
  post(1, 0, true);
  return posts;
}

// Of a person, at the size that was asked for, or of a post.
std::shared_ptr<engine::Texture> pictureAt(const std::string& path) {
  // The id has to stand before "/picture"; a path without one has no picture.
  const auto end = path.find("/picture");
  if (end == std::string::npos || end == 0) return nullptr;
  // Reads at most the nine characters before "/picture", which fit an int, and atoi stops at the
  // slash. "100000/picture?width=50" has the slash at 6, so reading starts at 0 and gives 100000.
  const int number = std::atoi(path.c_str() + (end < 9 ? 0 : end - 9));
  // A question mark means that a size was asked for, hence a person. 100000 * 7 % 66 is 4, so that
  // player has the same face each time.
  if (path.find('?') != std::string::npos) return ProcUtil::GetThumbnailTexture(number * 7 % faces);
  return ProcUtil::GetTexture(engine::Resources::picture("social/post_" + std::to_string(number % 2)));
}

// The text is one object of id and name pairs. The last pair matters: appRequest() takes it for
// the friend who doesn't play yet. Without the resource the list is empty.
std::vector<SocialNetwork::Person> builtInFriends() {
  std::vector<SocialNetwork::Person> people;
  if (const std::string* text = engine::Resources::text("social/friends")) {
    const Json list = Json::parse(*text);
    for (const auto& [id, name] : list.members()) people.push_back({id, name.asText()});
  }
  return people;
}

}  // namespace

// Builds the local network on the first call if set() has put nothing in place, so the reference
// is there even before any setup.
SocialSdk& SocialSdk::current() {
  if (!*inPlace) SocialNetwork::use();
  return **inPlace;
}
void SocialSdk::set(std::shared_ptr<SocialSdk> sdk) {
  inPlace = std::move(sdk);
}

// Takes up the sign-in of the last run: "email,user_friends" becomes two granted permissions. The
// friends are left for init() to fill.
std::shared_ptr<SocialNetwork> SocialNetwork::use() {
  const auto network = std::make_shared<SocialNetwork>();
  network->signedIn = engine::Settings::has(permissionsKey);
  std::stringstream permissions(engine::Settings::text(permissionsKey));
  for (std::string name; std::getline(permissions, name, ',');) network->granted.push_back(name);
  set(network);
  return network;
}

void SocialNetwork::note(std::string what, std::string detail) {
  if (calls.size() == callsKept) calls.erase(calls.begin());
  calls.push_back({std::move(what), std::move(detail)});
}

// Replies come in the next frame, as from afar.
void SocialNetwork::answer(SocialReply reply, const Json& yes, std::function<void()> accepted,
                           std::shared_ptr<engine::Texture> picture) {
  Answer answer = Answer::Yes;
  // Scripted answers are used up one per call, in order: after next(Refuse) and next(Fail) the
  // third call is accepted again. init() and the videos don't pass here and use up none.
  if (!answers_.empty()) {
    answer = answers_.front();
    answers_.pop_front();
  }
  const bool isSilent = answer == Answer::Silence;
  (isSilent ? kept_ : due_).push_back([=] {
    SocialResult result;
    if (answer == Answer::Yes || isSilent) {
      // Runs before the reply, so a handler that asks isLoggedIn() or token() already sees the new
      // state.
      if (accepted) accepted();
      result.raw = yes.write();
      result.tree = yes;
      result.texture = picture;
    } else if (answer == Answer::Refuse) {
      // A refusal is an answer without an error; the caller has to look for "cancelled" in the
      // tree.
      result.tree = Json::object({{"cancelled", true}});
      result.raw = result.tree->write();
    } else {
      // Here raw and tree stay unset, which sets a failure apart from a refusal.
      result.error = "the social network has failed";
    }
    reply(result);
  });
}

void SocialNetwork::speak() {
  // Only moves the replies on; they are delivered by the next step().
  for (auto& reply : std::exchange(kept_, {})) due_.push_back(std::move(reply));
}

void SocialNetwork::step() {
  // The queue is emptied before the first reply runs. A reply may make a new call, which then
  // lands in the fresh queue and waits for the next step instead of changing the list being
  // walked.
  for (const auto& reply : std::exchange(due_, {})) reply();
}

void SocialNetwork::init(engine::Callback<> complete, engine::Callback<bool>) {
  note("init");
  // Friends set before init() are kept, so a test can bring its own.
  if (friends.empty()) friends = builtInFriends();
  due_.push_back([this, complete] {
    initialized_ = true;
    complete();
  });
}
void SocialNetwork::activateApp() {
  note("activate");
}

// ---- signing in ----

void SocialNetwork::keep() const {
  if (signedIn) {
    engine::Settings::set(permissionsKey, fmt::format("{}", fmt::join(granted, ",")));
  } else {
    engine::Settings::remove(permissionsKey);
  }
}

std::optional<SocialSdk::Token> SocialNetwork::token() const {
  if (!signedIn) return {};
  return Token{"local-token-" + player.id, player.id, granted};
}

void SocialNetwork::logInRead(const std::vector<std::string>& permissions, SocialReply reply) {
  note("login", fmt::format("{}", fmt::join(permissions, ",")));
  Json names;
  for (const std::string& permission : permissions) names.push(permission);
  // The state changes when the reply is delivered, not when the call is made. A refused or failed
  // sign-in leaves everything as it was.
  answer(std::move(reply), Json::object({{"user_id", player.id}, {"granted_permissions", names}}), [=, this] {
    signedIn = true;
    for (const std::string& permission : permissions) {
      // Signing in again with the same permission must not list it twice, since keep() would store
      // it twice as well.
      if (std::find(granted.begin(), granted.end(), permission) == granted.end())
        granted.push_back(permission);
    }
    keep();
  });
}
void SocialNetwork::logInPublish(const std::vector<std::string>& permissions, SocialReply reply) {
  logInRead(permissions, std::move(reply));
}
// Takes effect at once, unlike signing in, and waits for no reply.
void SocialNetwork::logOut() {
  note("logout");
  signedIn = false;
  granted.clear();
  keep();
}

// ---- what it knows ----

Json SocialNetwork::graph(const std::string& path) const {
  // Stays empty for an unknown path or a permission that isn't granted, so the caller gets an
  // empty "data" list and no error.
  Json data = Json::array();
  if (path.starts_with("/me/permissions/")) {
    const std::string name = path.substr(std::string_view("/me/permissions/").size());
    if (std::find(granted.begin(), granted.end(), name) != granted.end()) {
      data.push(Json::object({{"permission", name}, {"status", "granted"}}));
    }
  } else if (path.starts_with("/me/friends")) {
    for (const Person& person : friends) data.push(personOf(person));
  } else if (path.find("/feed?") != std::string::npos) {
    data = feed();
  } else if (path == "/me") {
    // A single person comes bare, without the "data" around it.
    return personOf(player);
  } else if (path == "me?fields=email") {
    return Json::object({{"email", "robin@example.test"}, {"id", player.id}});
  }
  return Json::object({{"data", data}});
}

void SocialNetwork::get(const std::string& path, SocialReply reply) {
  note("graph " + path);
  // pictureAt() needs a number, so "me" gives way to the player's id: "me/picture?width=50"
  // becomes "100000/picture?width=50". The content is worked out now, though the reply comes
  // later.
  answer(std::move(reply), graph(path), {},
         pictureAt(path.starts_with("me/") ? player.id + path.substr(2) : path));
}
void SocialNetwork::post(const std::string& path, const Form& form, SocialReply reply) {
  note("post " + path, fmt::format("{}", form));
  answer(std::move(reply), Json::object({{"id", player.id + "_1"}}));
}
void SocialNetwork::shareLink(const std::string& address, SocialReply reply) {
  note("share", address);
  answer(std::move(reply), Json::object({{"postId", player.id + "_2"}}));
}
void SocialNetwork::appRequest(const Invitation& invitation, SocialReply reply) {
  note("request", fmt::format("{}", fmt::join(invitation.to, ",")));
  Json to = Json::array();
  for (const std::string& id : invitation.to) to.push(id);
  // Asked for nobody, the player chooses: once the one friend who doesn't play yet.
  if (invitation.to.empty() && !friends.empty() && !std::exchange(hasInvited_, true))
    to.push(friends.back().id);
  // Names those who were asked. The friend is offered once, even if that request was refused; a
  // later one for nobody returns an empty list.
  answer(std::move(reply), Json::object({{"request", "1"}, {"to", to}}));
}
void SocialNetwork::appInvite(const std::string& link, const std::string&, SocialReply reply) {
  note("invite", link);
  answer(std::move(reply), Json::object({{"didComplete", true}}));
}

void SocialNetwork::logEvent(const std::string& name, std::optional<double>, const Values& values) {
  note("event " + name, Json::object(values).write());
}
void SocialNetwork::logPurchase(double amount, const std::string& currency, const Values&) {
  note("purchase", fmt::format("{} {}", amount, currency));
}

std::unique_ptr<SocialVideo> SocialNetwork::video(const std::string& placement, SocialVideo::Events events) {
  note("video", placement);
  return std::make_unique<Video>(std::move(events),
                                 [this](std::function<void()> event) { due_.push_back(std::move(event)); });
}

}  // namespace tessarine
