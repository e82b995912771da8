/*
 * Fills a card with somebody's facts and fetches his picture of the social network only once the
 * card has rested near the middle of the screen. fill() sets the texts and the built-in picture
 * and notes the id; step() measures the rest and then hands the id to face_, which replaces the
 * picture when it arrives.
 */
#include "lobby/social/Person.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "shell/GUIManager.h"
#include "shell/UIDialog.h"

namespace tessarine {
namespace {

// Whoever only flies by in a list is not asked for.
constexpr float near = 500;    // units from the middle of the screen
constexpr float stays = 0.3f;  // seconds

constexpr int nameLength = 8, chipLength = 4;

}  // namespace

void Person::created() {
  if (const auto button = get<engine::Button>()) button->add({this, &Person::OnClick});
}

void Person::fill(const Facts& facts) {
  FriendID = facts.FriendID;
  NickName = facts.NickName;
  // Goes through the virtual methods, so a derived card decides how name, coins and place appear.
  SetNickName(facts.NickName);
  Chip(facts.value);
  Rank(facts.place);
  if (const auto image = userImage()) {
    image->picture = GUIManager::Instance().GetThumbnailSprite(facts.thumbnail);
  }
  const bool isSocial = facts.thumbnail == 0 && facts.FacebookID.size() >= 3;
  // "F1234" becomes "1234", and "1234" stays. Ids shorter than three characters and cards with a
  // built-in thumbnail give an empty id, for which nothing is fetched.
  awaited_ = isSocial ? facts.FacebookID.substr(facts.FacebookID[0] == 'F' ? 1 : 0) : "";
  face_.forget();
  isReadyGetData = true;
  delayShowing = 0;
}

void Person::step() {
  face_.step();
  if (!isReadyGetData) return;
  const bool isNear = std::abs(object().toLocal({}).y) < near;
  // Leaving the middle sets the time back to 0: 0.2 seconds, away, and 0.2 again don't add up to
  // enough.
  delayShowing = isNear ? delayShowing + engine::Clock::delta() : 0;
  if (delayShowing <= stays) return;
  isReadyGetData = false;
  face_.ask(awaited_, userImage());
}

void Person::OnClick() {
  // The profile opens with the picture the card shows, so a tap waits until the picture has been
  // asked for and has come, or patience has run out.
  if (FriendID == 0 || isReadyGetData || face_.isDue()) return;
  ProcUtil::PlayButtonSound();
  const auto image = userImage();
  DCUserInfo::Open({.name = NickName,
                    .code = FriendID,
                    .face = image ? image->picture : nullptr,
                    .back = GUIManager::Instance().uiDialog->GetContentName()});
}

void Person::Chip(std::uint64_t coins) {
  write("chip(Text)", Util::ShortFormatNumber(coins, chipLength));
}

void Person::Rank(int place) {
  show("trophy(Rank)", place > 0);
  write("trophy(Rank)/RankText", Util::AddOrdinal(place));
}

void Person::SetNickName(const std::string& text) {
  write("name(Text)", Util::AbbreviationString(text, nameLength));
}

// ---- its parts ----

engine::Ref<engine::Image> Person::userImage() const {
  const auto picture = object().findDeep("userImage");
  return picture ? picture->get<engine::Image>() : nullptr;
}

void Person::show(const std::string& part, bool isShown) {
  if (const auto found = find(part)) found->setActive(isShown);
}

void Person::write(const std::string& part, const std::string& text) {
  // Not every layout has every part, so a missing one is skipped. The member hides the engine's
  // function of the same name, hence the engine:: in front.
  if (find(part)) engine::write(object(), part, text);
}

static const engine::Class<Person> declared("Person");

}  // namespace tessarine
