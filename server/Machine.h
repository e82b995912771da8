#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Json.h"

using Coins = std::int64_t;
using Window = std::vector<int>;  // symbol ids, row by row from the top; a blank is -1

constexpr int blank = -1, wild = 20, freeSymbol = 21, bonusSymbol = 22, jackpotSymbol = 23;

struct Symbol {
  int id = 0;
  std::map<int, int> pays;  // in line bets, by the length of a run
  double chance = 0;
  int points = 0;
  std::optional<int> reel;  // the only one that has it
  bool inBaseGame = false;  // and not in free games
  bool anywhere = false;    // pays by number on all rows, not on lines alone
  std::string name;
};

struct Jackpot {
  double base = 0;   // in line bets
  double share = 0;  // of every total bet, added to the meter
};

// One machine as its file tells it: content/machines/<code>/machine.json.
struct Machine {
  int number = 0, reels = 0, rows = 0, sets = 1, lines = 0;
  int charges = 0;               // lines that a spin costs
  std::optional<double> blanks;  // they take turns with symbols; so many reels rest on one
  int open = 0, level = 1, tile = 1;
  std::vector<Coins> bets;
  std::vector<int> levels;      // the player's level that each bet needs
  std::vector<double> classes;  // total bets from which a win is a big, super big, mega big one
  std::vector<Jackpot> jackpots;
  std::vector<Symbol> symbols;
  std::vector<int> wilds{wild};          // ids that stand for others
  std::vector<std::vector<int>> shapes;  // the row that each line crosses on each reel; none: no lines pay
  Json data;                             // the whole file: features read their own parts

  std::string code() const;
  Coins totalBet(Coins lineBet) const { return lineBet * charges * sets; }
  int cells() const { return rows * reels * sets; }
  int winClass(Coins won, Coins lineBet) const;  // -1 nothing, 0 a win, 1 to 3 the classes above
  const Symbol* symbol(int id) const;
  bool isWild(int id) const;
  int at(const Window& window, int row, int reel) const { return window[row * reels + reel]; }
};

std::map<int, Machine> loadMachines(const std::filesystem::path& folder);

struct LineWins {
  Coins pays = 0;          // in line bets
  std::vector<int> lines;  // numbers from 1
};
LineWins lineWins(const Machine& machine, const Window& window);
