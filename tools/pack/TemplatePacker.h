#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/TemplateData.h"

#include "SceneText.h"

namespace tessarine {

// Turns the written templates of one package into what the engine loads. Every field is read through
// the codec that will load it, on an object like the one it will become, so nothing that passes here
// fails there.
class TemplatePacker {
 public:
  struct World {
    // The size of a picture; none when there is no such drawing.
    std::function<std::optional<engine::Vec2>(const std::string& name)> picture;
    std::set<std::string> sceneObjects;  // names that handlers may call by; unchecked when empty
    const TemplatePacker* builtIn = nullptr;
  };

  TemplatePacker(const SceneContents& contents, const World& world, std::vector<std::string>& mistakes);
  ~TemplatePacker();

  const engine::Object* prototype(const std::string& name) const;
  const std::vector<std::string>& pictures() const { return pictures_; }  // in the order of their numbers
  int picture(const std::string& name);                                   // its number; -1 when there is none

  const std::vector<SceneValue>& sounds() const { return sounds_; }  // that fields and clips name

  // Fields, shared records and templates, as a package holds them.
  void write(engine::ByteWriter& out) const;

 private:
  struct Template;
  class Writer;
  friend class Writer;
  void build(const SceneObject& written, engine::Object* parent, Template& into);
  void writeObject(const engine::Object& object, Template& into, std::map<std::string, int>& classes,
                   engine::ByteWriter& out);
  void writeFields(Template& into, engine::ByteWriter& out);
  int fieldNumber(const std::string& className, const std::string& field);
  void listen(const SceneValue& value);  // a text may be the name of a sound
  int sharedNumber(const std::string& bytes);
  void note(const std::string& mistake) { mistakes_.push_back(mistake); }

  const World& world_;
  std::vector<std::string>& mistakes_;
  std::map<std::string, std::unique_ptr<Template>> templates_;
  std::vector<std::string> pictures_;
  std::vector<SceneValue> sounds_;
  std::map<std::string, int> pictureNumbers_, sharedNumbers_;
  std::map<std::pair<std::string, std::string>, int> fieldNumbers_;
  std::vector<std::pair<std::string, std::string>> fields_;
  std::vector<std::string> shared_;
};

}  // namespace tessarine
