#pragma once
#include "engine/Static.h"

#include "lobby/social/Person.h"
#include "protocol/SocialMessages.h"
#include "shell/DialogContent.h"

namespace tessarine {

// The rankings: two short boards in front, a page for each kind behind them.
class DCLeader : public DialogContent {
 public:
  enum Kind { Front, Friends, Richest, Today, Yesterday, ThisWeek, BiggestWin, Jackpots };
  static inline engine::Static<int> LeaderboardPosition{Front};  // the one shown, also when it opens anew

  void EnterLeaderboard(int kind);
  void OnLeaderMoreButton(int kind);
  void OnPreButton();
  void OnBackButton() override;
  void started() override;

  engine::Ref<engine::Object> personIcon, rankPerson;  // templates of a card in front and of a page's row

 private:
  void ask(int kind);
  void showBoard(int index, const WebRank::Response& answer);
  void openPage(int kind);
  void showPage(const WebRank::Response& answer);
  void showOwn(int place, std::uint64_t value);
  static void fill(const engine::Object& row, const Person::Facts& facts);
};

}  // namespace tessarine
