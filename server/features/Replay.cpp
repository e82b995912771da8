#include "Replay.h"

#include <stdexcept>

namespace {

// Only paid spins can bring a new level, only picks come without a window.
bool isSpin(const Json& answer) {
  return answer.contains("LC");
}
bool isPick(const Json& answer) {
  return !answer.contains("SB") && !answer.contains("FS") && !isSpin(answer);
}

}  // namespace

Replay::Replay(const Machine& machine, const Json& answers) : Dealer(machine) {
  for (std::size_t i = 0; answers.contains(std::to_string(i)); ++i)
    answers_.push_back(answers[std::to_string(i)]);
  if (answers_.empty() || !isSpin(answers_[0]))
    throw std::runtime_error("recorded answers start with a paid spin");
}

Deal Replay::next(Play& play) {
  Deal deal{{}, answers_[play.place % answers_.size()]};
  if (deal.fields.contains("win")) deal.coins = deal.fields["win"].get<Coins>() * play.bet;
  play.place = (play.place + 1) % static_cast<int>(answers_.size());
  play.free = play.picks = 0;
  for (std::size_t i = play.place; i < answers_.size() && !isSpin(answers_[i]); ++i) {
    if (!isPick(answers_[i])) ++play.free;
    if (play.free == 0) ++play.picks;  // those that follow a free game aren't due yet
  }
  return deal;
}
