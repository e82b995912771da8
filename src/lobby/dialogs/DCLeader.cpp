/*
 * Shows the rankings, either as two boards of three in front or as one full page. EnterLeaderboard
 * stores the kind in LeaderboardPosition and sends the requests; the answers come later and go
 * through showBoard or showPage. That static is shared by all steps: ask, fill and the arriving
 * answers read it, so it has to be set before they run. A page is emptied and marked as waiting
 * until its answer is there.
 */
#include "lobby/dialogs/DCLeader.h"

#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "lobby/SocialManager.h"
#include "lobby/social/RankPerson.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"

namespace tessarine {
namespace {

constexpr const char* listPath = "DCLeaderMore/Scroll View/Viewport/Content";
constexpr const char* ownPath = "DCLeaderMore/RankPerson";
// The title objects are named by kind: Text1, Text2, Text3, Text6 and Text7. Yesterday and
// ThisWeek are left out, as they share the title of Today.
constexpr int titleNumbers[] = {DCLeader::Friends, DCLeader::Richest, DCLeader::Today, DCLeader::BiggestWin,
                                DCLeader::Jackpots};
// In the order of the kinds from Today on, so that periods[i] belongs to kind Today + i.
constexpr const char* periods[] = {"Text_Today01", "Text_Yesterday01", "Text_This Week01"};
constexpr engine::Color counted{1, 0.9216f, 0.0157f}, tooFar{1, 0.5f, 0};  // the own place

// Where a page has the own row and the upper edge of the list.
struct Arrangement {
  float own, list, height;
};
// The tabs need room: below them the own row sits at 349 instead of 409, and the list is 733 high
// instead of 806.
constexpr Arrangement plain{409, -240, 806}, belowTabs{349, -302, 733};

bool isPeriod(int kind) {
  return kind >= DCLeader::Today && kind <= DCLeader::ThisWeek;
}

// Who stands in an answer's row. A letter comes before the id of the social network.
Person::Facts person(const WebRank::Response& answer, std::size_t row) {
  // Row is the same index in all these lists. Erasing the letter leaves an empty id empty.
  return {.place = entry(answer.RK, row),
          .value = entry(answer.CH, row),
          .FacebookID = entry(answer.FB, row).erase(0, 1),
          .FriendID = entry(answer.FC, row),
          .thumbnail = entry(answer.TM, row),
          .NickName = entry(answer.NK, row)};
}

void clear(const engine::Object& object) {
  for (const auto& child : object.children()) child->destroy();
}

}  // namespace

void DCLeader::started() {
  EnterLeaderboard(*LeaderboardPosition);
}

void DCLeader::EnterLeaderboard(int kind) {
  // Comes before any request, because ask() notes from it whether the front is the one asking.
  LeaderboardPosition = kind;
  find("LeaderFront")->setActive(kind == Front);
  find("DCLeaderMore")->setActive(kind != Front);
  if (kind != Front) return openPage(kind);
  ask(Friends);
  ask(Richest);
}

// The player may have gone on before an answer comes: it is shown only where it was asked for.
void DCLeader::ask(int kind) {
  // Only the Friends ranking needs their ids. Other kinds, and a friends list that is not there,
  // send an empty list.
  const auto friends = kind == Friends ? SocialManager::Instance().FriendFacebookIDs() : std::nullopt;
  NetManager::Instance().RankREQ(
      kind, friends.value_or(List<std::string>()),
      {this, [this, kind, inFront = *LeaderboardPosition == Front](IWebResponse& response) {
         const auto& answer = response.as<WebRank::Response>();
         const int shown = *LeaderboardPosition;
         // Friends is 1 and Richest 2, which makes boards 0 and 1.
         if (inFront && shown == Front) showBoard(kind - Friends, answer);
         // If the player goes from Today (3) to Yesterday (4), the late answer has KD 3 and is
         // dropped.
         if (!inFront && shown == answer.KD) showPage(answer);
       }});
}

// ---- the front ----

void DCLeader::showBoard(int index, const WebRank::Response& answer) {
  const auto board = find("LeaderFront/Leader" + std::to_string(index));
  for (std::size_t row = 0; row < 3; ++row) {
    const auto place = board->find("Profile" + std::to_string(row));
    // Old icons go first, so a second answer does not pile up on them. A place beyond the last row
    // stays empty.
    clear(*place);
    if (row < answer.CH.size()) personIcon->copy(place)->get<Person>()->fill(person(answer, row));
  }
  const auto own = board->find("UserRank(Text)")->get<engine::Text>();
  // Place 0 stands for a player outside the counted ranks.
  own->set(answer.MK == 0 ? "over 1,000th" : Util::AddOrdinal(answer.MK));
  own->color = answer.MK == 0 ? tooFar : counted;
}

// ---- a page ----

void DCLeader::openPage(int kind) {
  const auto titles = find("DCLeaderMore/Leader_BG");
  // All three periods light the title of Today; the tabs tell them apart.
  const int shown = isPeriod(kind) ? Today : kind;
  for (const int title : titleNumbers)
    titles->find("Text" + std::to_string(title))->setActive(title == shown);
  const auto tabs = find("DCLeaderMore/Leader_More_Tab");
  tabs->setActive(isPeriod(kind));
  for (int i = 0; i < 3; ++i) tabs->findDeep(periods[i])->setActive(kind == Today + i);

  const Arrangement& place = isPeriod(kind) ? belowTabs : plain;
  const auto view = find("DCLeaderMore/Scroll View");
  view->setSize({view->size().x, place.height});
  view->setAnchoredPosition({0, place.list});
  find(ownPath)->setY(place.own);

  clear(*find(listPath));
  // Zeros blank the own row, so that no place from the page before is seen while waiting.
  showOwn(0, 0);
  find("DCLeaderMore/Waiting")->setActive(true);
  ask(kind);
}

void DCLeader::showPage(const WebRank::Response& answer) {
  find("DCLeaderMore/Waiting")->setActive(false);
  // Cleared again, since a page that was asked for twice gets two answers, and the rows would
  // double.
  clear(*find(listPath));
  showOwn(answer.MK, answer.MC);
  for (std::size_t row = 0; row < answer.CH.size(); ++row) {
    fill(*rankPerson->copy(find(listPath)), person(answer, row));
  }
  // Laid out at once, so that the scroll position is set on a list that has its new size.
  find(listPath)->get<engine::Layout>()->now();
  find("DCLeaderMore/Scroll View")->get<engine::ScrollView>()->setPosition({0, 1});
}

void DCLeader::fill(const engine::Object& row, const Person::Facts& facts) {
  row.get<RankPerson>()->fill(facts);
  // Comes after the general fill, which knows nothing of the kind of page.
  if (*LeaderboardPosition == Jackpots) row.get<RankPerson>()->Count(facts.value);
}

// Who has nothing to show has no place.
void DCLeader::showOwn(int place, std::uint64_t value) {
  const MyInfo& info = myInfo();
  const auto row = find(ownPath);
  // A place without a value is turned to 0: place 57 with value 0 gives 0. The text "---th" is
  // written below, after fill, so that it has the last word; the same holds for the picture.
  fill(*row, {.place = value > 0 ? place : 0,
              .value = value,
              .FriendID = info.FriendCode,
              .thumbnail = info.Thumbnail,
              .NickName = info.NickName});
  row->findDeep("userImage")->get<engine::Image>()->picture = info.MyFace;
  if (value == 0) engine::write(*row, "Rank/rank(Text)", "---th");
}

// ---- buttons ----

void DCLeader::OnLeaderMoreButton(int kind) {
  ProcUtil::PlayButtonSound();
  EnterLeaderboard(kind);
}

void DCLeader::OnPreButton() {
  OnLeaderMoreButton(Front);
}

void DCLeader::OnBackButton() {
  // Drops rank requests still under way before the base class deals with the button.
  NetManager::Instance().ClearRequest(Protocol::rank);
  DialogContent::OnBackButton();
}

static const engine::Class<DCLeader, DialogContent> declared("DCLeader", [](auto& c) {
  c.field("personIcon", &DCLeader::personIcon);
  c.field("rankPerson", &DCLeader::rankPerson);
  c.method("OnLeaderMoreButton", &DCLeader::OnLeaderMoreButton);
  c.method("OnPreButton", &DCLeader::OnPreButton);
});

}  // namespace tessarine
