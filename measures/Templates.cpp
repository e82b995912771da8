/*
 * Compares loading a template from a packed file with parsing the same object tree from JSON. The
 * rows of text are read into scene objects once; from those the packer writes a package to a
 * temporary file, and expand and valueOf build the JSON text. Only the loading and the parsing are
 * timed, and the package may take a quarter of the time. The file must exist until the last run,
 * as each run loads it again.
 */
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Engine.h"
#include "engine/Template.h"

#include "Measure.h"
#include "pack/PackageFile.h"
#include "pack/TemplatePacker.h"

namespace {

using nlohmann::json;

// Two hundred rows of a list, ten objects each, as any dialog has them.
constexpr auto Rows = R"-(
List 600x900
  for i in 0..199
    Row$i 0,$(i * -90) 580x80 + Image picture=ui/panel color=#ffffff80
      Icon -240,0 60x60 + Image picture=icons/star keepsShape=yes
      Name -60,12 260x40 + Text text="Player $i" size=30 align=Left color=#ffd75e shrinks=yes
      Level -60,-18 260x30 + Text text="Lv.$(i * 3)" size=22 align=Left outlineWidth=2
      Bar 60,-18 200x20 + Image picture=ui/progress_back
        Fill 200x20 + Image picture=ui/progress_green fill=FromLeft filled=0.4
      Gift 230,0 90x60 + Image picture=ui/button_green takesTaps=yes + Button click=List:ClipPlayer.play
        Label 80x40 + Text text=GIFT size=26
      Line 0,-42 560x2 + Image color=#00000040
      New hidden 260,30 40x40 + Image picture=ui/badge_new
  clip in 0.3 default
    scale 0:0.8 0.3:1
)-";

json valueOf(const tessarine::SceneValue& value) {
  double number = 0;
  // A word that reads as a number becomes one, such as 30; other plain values stay text, and lists
  // are converted entry by entry.
  if (value.kind == tessarine::SceneValue::Kind::Word && tessarine::isNumber(value.text, &number))
    return number;
  if (value.plain()) return value.text;
  json list = json::array();
  for (const auto& entry : value.entries) list.push_back(valueOf(entry));
  return list;
}

// The same tree as a plain text would hold it.
json expand(const tessarine::SceneObject& object) {
  json made = {{"name", object.name},
               {"active", !object.hidden},
               {"position", {object.position.x, object.position.y, object.position.z}},
               {"scale", {object.scale.x, object.scale.y, object.scale.z}},
               {"size", {object.size.x, object.size.y}}};
  for (const auto& component : object.components) {
    json fields;
    for (const auto& field : component.fields) fields[field.name] = valueOf(field.value);
    made["components"].push_back({{"class", component.className}, {"fields", fields}});
  }
  // push_back turns a missing key into an array, so an object without children or components has
  // no such key.
  for (const auto& child : object.children) made["children"].push_back(expand(*child));
  return made;
}

}  // namespace

MEASURE("loading a packed template against parsing its JSON", 0.25) {
  std::vector<std::string> mistakes;
  const auto contents = tessarine::SceneText(mistakes).read({{"rows", Rows, ""}});
  tessarine::TemplatePacker::World world;
  world.picture = [](const std::string&) { return engine::Vec2{100, 100}; };
  const tessarine::TemplatePacker packer(contents, world, mistakes);
  // Reader and packer write into the same list, so it is printed once both are done.
  for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
  tessarine::PackageFile package;
  for (const std::string& name : packer.pictures())
    package.pictures.push_back({name, -1, {}, {100, 100}, {}});
  const auto file = std::filesystem::temp_directory_path() / fmt::format("measured_package_{}", getpid());
  // The stream is a temporary that closes at the end of this statement, so the file is complete
  // before it is loaded.
  std::ofstream(file, std::ios::binary) << package.write(packer);
  const std::string text = expand(*contents.templates[0]).dump();

  engine::Engine engine({});
  const double found = ratio([&] { used(engine::Package::loadNow(file)->prototype("List")->childCount()); },
                             [&] { used(json::parse(text)); });
  std::filesystem::remove(file);
  return found;
}
