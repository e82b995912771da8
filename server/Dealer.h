#pragma once

#include <map>
#include <memory>
#include <string>

#include "Machine.h"
#include "Random.h"

// What a player has going on in a machine between two requests.
struct Play {
  Coins bet = 0;               // line bet of the running round
  int free = 0;                // free games left
  int picks = 0;               // picks not yet asked for
  int respins = 0;             // spins due that cost nothing; in free games asked for as these are
  Window held;                 // what stays for them
  bool isFree = false;         // the free games have begun
  Coins won = 0;               // by the free games so far
  bool doubled = false;        // the round was started with a 2x booster
  std::vector<double> meters;  // the jackpots as this player was last shown them
  int place = 0;               // of the next recorded answer, where a machine replays them
};

struct Deal {
  Json fields;      // the machine's part of the answer
  Coins coins = 0;  // what it pays
  bool jackpot = false;
};

// Deals the rounds of one machine from its file. A feature that data cannot say is a class of its own
// under features/.
class Dealer {
 public:
  static std::unique_ptr<Dealer> of(const Machine& machine);
  explicit Dealer(const Machine& machine);
  virtual ~Dealer() = default;

  virtual Deal spin(Play& play, Coins lineBet, Random& random);
  virtual Deal freeSpin(Play& play, Random& random);
  virtual Deal pick(Play& play, Random& random);

  // The next paid spin brings this about: "loss", "win", "big win", "free games", "jackpot", "wheel", or a
  // given window. False when the machine cannot.
  bool arrange(const Json& next, Random& random);

  const Machine& machine() const { return machine_; }
  std::vector<double> bases() const;
  std::vector<double> meters;  // coins gathered by each jackpot beside its base

 protected:
  virtual Window deal(Random& random, bool free) const;
  // Judges a window: fills what it wins into the play and the answer.
  virtual Deal judge(const Window& window, Play& play);
  virtual Deal dealFree(Play& play, Random& random);
  virtual Window windowFor(const std::string& outcome, Random& random);

  Deal answer(const Window& window, Coins dividend, std::vector<int> lines, Coins coins) const;
  // The amount of a jackpot as the player saw it; its meter starts again.
  Coins takeJackpot(int index, Play& play);
  int count(const Window& window, int symbol) const;
  Window scatter(Window window, int symbol, int times, Random& random) const;

  const Machine& machine_;
  std::vector<double> chances_;  // of each symbol

 private:
  std::vector<double> plainChances_;  // without special symbols
  std::vector<double> freeChances_;   // in free games, which never start a wheel
  Window next_;
};

// A dealer that machines name in their file: "dealer": "keepers".
using DealerMaker = std::unique_ptr<Dealer> (*)(const Machine&);
std::map<std::string, DealerMaker>& namedDealers();

template <class T>
struct Feature {
  explicit Feature(const std::string& name) {
    namedDealers()[name] = [](const Machine& machine) -> std::unique_ptr<Dealer> {
      return std::make_unique<T>(machine);
    };
  }
};
