/*
 * Keeps a journal of coin amounts in the settings, as JSON in Base64, and rewrites it whole at
 * each change. Insert, Remove and RemoveETC read the stored entries, change a copy and hand it to
 * store. The list lst is only a snapshot taken by Load: changes go to the settings and not into
 * lst, so call Load before minus_cash to get the current sum.
 */
#include "foundation/ProcInterrupt.h"

#include "engine/Json.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"

namespace tessarine {
namespace {

using engine::Json;
using engine::Settings;

// [["purchase","2000"],["winbooster","500"]] as Base64; no key when nothing is left.
void store(const std::vector<dataInterrupt>& entries) {
  Json journal = Json::array();
  for (const auto& [type, value] : entries) journal.push(ProcInterrupt::MakeJsonData(type, value));
  if (entries.empty()) {
    Settings::remove(ProcInterrupt::nameInterrupt);
  } else {
    Settings::set(ProcInterrupt::nameInterrupt, engine::base64(journal.write()));
  }
  Settings::flush();
}

std::vector<dataInterrupt> stored() {
  const std::string kept = Settings::text(ProcInterrupt::nameInterrupt);
  if (kept.empty()) return {};
  std::vector<dataInterrupt> entries;
  try {
    const auto text = engine::fromBase64(kept);
    if (!text) throw engine::JsonError("json: not readable");
    Debug::Log("interrupt - " + *text);
    const Json journal = Json::parse(*text);
    for (const Json& entry : journal.entries()) {
      // One unreadable entry throws and costs the whole journal, since the catch below removes the
      // key.
      entries.push_back({entry.at(0).asText(), engine::json::unsignedOf(entry.at(1))});
    }
    return entries;
  } catch (const engine::JsonError& failure) {
    Debug::LogWarning(std::string("The journal of uncollected coins is lost: ") + failure.what());
    Settings::remove(ProcInterrupt::nameInterrupt);
    return {};
  }
}

}  // namespace

void ProcInterrupt::Init() {
  lst->clear();
}

Json ProcInterrupt::MakeJsonData(const std::string& type, std::uint64_t value) {
  // The value is written as text, so all 64 bits survive whatever number type the JSON uses.
  return Json::array({type, std::to_string(value)});
}

void ProcInterrupt::Insert(const std::string& type, std::uint64_t value) {
  auto entries = stored();
  entries.push_back({type, value});
  store(entries);
}

void ProcInterrupt::Remove(const std::string& type) {
  Load();
  if (lst->empty()) return;
  auto entries = *lst;
  std::erase_if(entries, [&](const dataInterrupt& entry) { return entry.type == type; });
  store(entries);
}

void ProcInterrupt::Load() {
  lst = stored();
}

void ProcInterrupt::RemoveAll() {
  store({});
}

void ProcInterrupt::RemoveETC() {
  Load();
  if (lst->empty()) return;
  auto entries = *lst;
  std::erase_if(entries, [](const dataInterrupt& entry) {
    // The keys are C strings, but comparing them with a std::string compares the characters, not
    // the addresses.
    return std::find(arrKeys.begin(), arrKeys.end(), entry.type) == arrKeys.end();
  });
  store(entries);
}

std::uint64_t ProcInterrupt::minus_cash() {
  std::uint64_t sum = 0;
  for (const dataInterrupt& entry : *lst) sum += entry.value;
  return sum;
}

}  // namespace tessarine
