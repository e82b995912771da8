/*
 * Keeps granted coins apart from the balance until they are taken. The constructor reports them as
 * owed, and credit() pays them and clears their journal entry. Moving hands the duty on, and the
 * destructor credits what nobody took.
 */
#include "rewards/WaitingCoins.h"

#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/ProcInterrupt.h"
#include "rewards/CoinGrant.h"

namespace tessarine {
namespace {

using InQueue = std::shared_ptr<WaitingCoins>;

// Then the next sign-in brings the balance, and the journal its popup.
bool gameEnds() {
  return engine::Scene::destroying() || engine::Scene::tops().empty();
}

}  // namespace

WaitingCoins::WaitingCoins(std::uint64_t coins, std::string journal)
    : coins_(coins), journal_(std::move(journal)) {
  Balance::owe(coins_);
  if (!journal_.empty() && coins_ != 0) ProcInterrupt::Insert(journal_, coins_);
}

WaitingCoins::WaitingCoins(const engine::Value& argument) {
  *this = argument.is<InQueue>() ? std::move(*argument.as<InQueue>())
                                 : WaitingCoins(argument.as<std::uint64_t>());
}

WaitingCoins& WaitingCoins::operator=(WaitingCoins&& other) noexcept {
  // Coins held here before go to the other object, whose destructor still pays them.
  std::swap(coins_, other.coins_);
  std::swap(journal_, other.journal_);
  return *this;
}

WaitingCoins::~WaitingCoins() {
  if (coins_ != 0 && !gameEnds()) engine::guarded("WaitingCoins", [this] { credit(); });
}

void WaitingCoins::add(WaitingCoins&& more) {
  // Emptied here, so that the other object's destructor doesn't pay them as well.
  coins_ += std::exchange(more.coins_, 0);
}

void WaitingCoins::pay(const engine::Object& marker, float bannerSeconds) {
  showCoins(marker, bannerSeconds);
  credit();
}

void WaitingCoins::credit() {
  Balance::pay(std::exchange(coins_, 0));
  if (!journal_.empty()) ProcInterrupt::Remove(std::exchange(journal_, {}));
}

engine::Value WaitingCoins::forPopup() && {
  return std::make_shared<WaitingCoins>(std::move(*this));
}

}  // namespace tessarine
