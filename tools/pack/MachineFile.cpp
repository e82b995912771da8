/*
 * Turns the JSON of a machine into scene values. valueOf converts one JSON value and calls itself
 * for what lists and objects hold, while paysOf brings the two ways of writing pays into one form.
 * readMachineFile copies the top-level keys first and then puts its three tables over them. All
 * values share one place, which names the file.
 */
#include "MachineFile.h"

#include "engine/Json.h"

namespace tessarine {
namespace {

using engine::Json;

constexpr int shortestRun = 3;  // where pays are a list

SceneValue valueOf(const Json& json, const Place& place) {
  switch (json.kind()) {
    case Json::Kind::Null:
      return SceneValue::word("none", place);
    case Json::Kind::Bool:
      return SceneValue::word(json.asBool() ? "yes" : "no", place);
    case Json::Kind::Text:
      return SceneValue::quoted(json.asText(), place);
    case Json::Kind::Array: {
      SceneValue list = SceneValue::list({}, place);
      for (const Json& entry : json.entries()) list.entries.push_back(valueOf(entry, place));
      return list;
    }
    case Json::Kind::Object: {
      SceneValue record = SceneValue::record(place);
      for (const auto& [name, value] : json.members()) record.add(name, valueOf(value, place));
      return record;
    }
    default:
      return SceneValue::word(numberText(json.asDouble()), place);
  }
}

// An object is taken as it stands, with its own names for the runs. In a list the position gives
// the run, counted from shortestRun: [10, 50] becomes 3=10 4=50.
SceneValue paysOf(const Json& pays, const Place& place) {
  if (pays.kind() == Json::Kind::Object) return valueOf(pays, place);
  SceneValue runs = SceneValue::record(place);
  for (int i = 0; i < pays.size(); ++i) {
    runs.add(std::to_string(shortestRun + i), valueOf(pays.at(i), place));
  }
  return runs;
}

}  // namespace

std::map<std::string, SceneValue> readMachineFile(const std::string& fileName, const std::string& text) {
  const Place place{std::make_shared<const std::string>(fileName), 1};
  std::map<std::string, SceneValue> values;
  try {
    const Json machine = Json::parse(text);
    for (const auto& [name, value] : machine.members()) values[name] = valueOf(value, place);
    SceneValue names = SceneValue::list({}, place);
    SceneValue ids = SceneValue::record(place), pays = SceneValue::record(place);
    if (const Json* symbols = machine.find("symbols")) {
      for (const Json& symbol : symbols->entries()) {
        const std::string& name = symbol.at("name").asText();
        names.entries.push_back(SceneValue::quoted(name, place));
        if (const Json* id = symbol.find("id")) ids.add(name, valueOf(*id, place));
        if (const Json* runs = symbol.find("pays")) pays.add(name, paysOf(*runs, place));
      }
    }
    // Set after the loop over the members, so that they replace keys of the same names, above all
    // the raw symbols. Without symbols in the file they are still there, but empty.
    values["symbols"] = std::move(names);
    values["ids"] = std::move(ids);
    values["pays"] = std::move(pays);
  } catch (const engine::JsonError& failure) {
    // Packer::readScenes catches a Mistake, notes it and goes on with the scenes.
    throw Mistake(place, failure.what());
  }
  return values;
}

}  // namespace tessarine
