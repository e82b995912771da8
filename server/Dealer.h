#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "Machine.h"
#include "Random.h"

enum class Asked { Spin, FreeSpin, Pick };

// What a player has going on in a machine between two requests. Picks, respins and free games are due: the
// player asks for them one by one, in this order, and nothing else before.
struct Play {
  Coins bet = 0;  // line bet of the running round
  int picks = 0;
  int respins = 0;             // asked for as spins, or as free spins where they follow one
  int free = 0;                // games left; 1 until the last answer where they end by a condition
  Coins won = 0;               // since something became due: what the player sees as its total
  bool isFree = false;         // the last spin was a free one
  bool freeWon = false;        // one of the free games has paid, whatever the round has won beside them
  bool doubled = false;        // the round was started with a 2x booster
  std::vector<double> meters;  // the jackpots as this player was last shown them
  int place = 0;               // of the next recorded answer, where a machine replays them
  nlohmann::json round = nlohmann::json::object();  // the dealer's notes until the next paid spin
  nlohmann::json kept = nlohmann::json::object();   // and those on this player that outlive a visit

  bool isDue() const { return picks > 0 || respins > 0 || free > 0; }
};

// An answer as a dealer thinks of it. The form that the machine's requests have is put on later.
struct Deal {
  std::vector<Json> results;  // one for each reel set: "DV", "SB", "WL" and what more there is
  Json fields;                // beside them
  Coins coins = 0;            // what it pays
  bool jackpot = false;
  bool isApart = false;  // its coins are no part of the total of free games
  Coins cost = 0;        // of the spin; a respin costs as much of it as the player still has
  Coins shown = 0;       // to the player: at the end of a run what all of it has won
  Coins unrecorded = 0;  // of its coins: what the client doesn't count off line
};

// Deals the rounds of one machine from its file. A feature that data cannot say is a class in a file of its
// own under features/, which "dealer" in the machine's file names:
//
//   namespace {  // others may have the same name
//   class Eggs : public Dealer { ... };
//   const Feature<Eggs> feature("eggs");
//   }
class Dealer {
 public:
  static std::unique_ptr<Dealer> of(const Machine& machine);
  explicit Dealer(const Machine& machine);
  virtual ~Dealer() = default;

  // ---- requests ----
  Deal answerSpin(Play& play, Coins lineBet, Random& random);  // a paid one
  Deal answerRespin(Play& play, Random& random);
  Deal answerFreeSpin(Play& play, Random& random);
  Deal answerPick(Play& play, int choice, Random& random);  // 0: the house chooses
  // Plays whatever is due, as somebody would who lets the house choose.
  using Sink = std::function<void(Asked asked, const Deal& deal)>;
  void follow(Play& play, Random& random, const Sink& sink);

  // The next paid spin brings this about: one of words(), or a given window. False when it cannot.
  bool arrange(const Json& next, Random& random);
  virtual std::vector<std::string> words() const;

  virtual Json enter(Play&) { return Json::array(); }        // what the selection tells under "PD"
  virtual Coins respinCost(const Play&) const { return 0; }  // in coins; nothing among free games

  const Machine& machine() const { return machine_; }
  std::vector<double> bases() const;
  std::vector<double> meters;  // coins gathered by each jackpot beside its base

 protected:
  // A window that brings a word about for this player; what has to follow it goes into play.round.
  virtual Window windowFor(const std::string& word, Play& play, Random& random);
  virtual Window deal(const Play& play, bool free, Random& random) const;
  // What a window wins, and what is due then.
  virtual Deal judge(const Window& window, Play& play, Random& random);
  virtual Deal spin(Play& play, Random& random);
  virtual bool raisesHope(const Deal& deal) const;  // the client holds a reel back for more of a symbol
  Window windowOf(const Deal& deal) const;          // of its first set
  virtual Deal freeSpin(Play& play, Random& random);
  virtual bool mayEndEmpty() const { return false; }  // free games that have won nothing
  virtual Deal pick(Play& play, int choice, Random& random);

  // What was dealt to each of so many sets, also beyond its rows.
  static std::vector<Window> sets(const Window& window, int count);
  std::vector<Json> unpaid(const Window& window) const;  // a paid spin's results where no set wins
  static Json result(const Window& window, Coins dividend, std::vector<int> lines = {});
  // A result for each set, paid on its lines.
  Deal payLines(const Window& window, const Play& play) const;
  // Where lines pay in a way of the machine's own: `pays` gets the symbols of each.
  Deal payLines(const Window& window, const Play& play,
                const std::function<Coins(const Window& line)>& pays) const;
  // One result that pays its dividend in line bets.
  Deal paid(const Window& window, Coins dividend, std::vector<int> lines, const Play& play) const;
  // The amount of a jackpot as the player saw it, as the result of a set in coins; the others pay nothing
  // beside it. Its meter starts again.
  Deal jackpot(const Window& window, int index, std::vector<int> lines, Play& play, int set = 0);
  Coins takeJackpot(int index, Play& play);
  // Of those listed with their chances: {"2": 45, "3": 28}.
  static int drawMultiplier(const Json& chances, Random& random);
  int count(const Window& window, int symbol) const;
  Window scatter(Window window, int symbol, int times, Random& random) const;

  const Machine& machine_;
  std::vector<std::vector<double>> chances_;  // of each symbol, by reel

 private:
  Deal paidSpin(Play& play, Random& random);
  Deal freeGame(Play& play, Random& random);
  Deal finish(Deal deal, Play& play, bool begins) const;
  std::optional<Deal> ordered(const Json& order, Play& play, Random& random);

  Json next_;  // ordered of the next paid spin
};

namespace features {

using Maker = std::unique_ptr<Dealer> (*)(const Machine& machine);
std::map<std::string, Maker>& all();

}  // namespace features

template <class Kind>
struct Feature {
  explicit Feature(const char* name) {
    const features::Maker maker = [](const Machine& machine) -> std::unique_ptr<Dealer> {
      return std::make_unique<Kind>(machine);
    };
    if (!features::all().emplace(name, maker).second)
      throw std::logic_error(std::string("two dealers are named ") + name);
  }
};
