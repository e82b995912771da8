#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Static.h"

namespace engine {
class Json;
}

namespace tessarine {

struct dataInterrupt {
  std::string type;  // one of ProcInterrupt::arrKeys
  std::uint64_t value = 0;
};

// Coins that are in the balance already but that the player has not collected yet. The journal
// survives a kill, and the lobby shows what is left in it.
class ProcInterrupt {
 public:
  static constexpr std::array arrKeys{"winbooster", "specialspin", "purchase"};
  static constexpr const char* nameInterrupt = "Interrupt";

  static void Init();
  static engine::Json MakeJsonData(const std::string& type, std::uint64_t value);  // as it is stored
  static void Insert(const std::string& type, std::uint64_t value);
  static void Remove(const std::string& type);  // every entry of the type
  static void Load();                           // renews lst
  static void RemoveAll();
  static void RemoveETC();  // keeps the known types
  static std::uint64_t minus_cash();

  static inline engine::Static<std::vector<dataInterrupt>> lst;
};

}  // namespace tessarine
