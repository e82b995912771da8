#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Scene.h"

#include "SceneValue.h"

namespace tessarine {

struct SceneField {
  std::string name;
  SceneValue value;
};

struct SceneComponent {
  std::string className;
  bool enabled = true;
  std::vector<SceneField> fields;
  Place place;
  void set(const std::string& name, SceneValue value);
};

// One way into a state of an animation controller.
struct SceneState {
  std::string name, clip, then;
  float speed = 1;
  bool falls = false;  // back to the first state once its tests no longer hold
  std::vector<std::string> from, tests;
  Place place;
};

// An object as it is written, with pieces, repetitions and parameters worked out.
struct SceneObject {
  std::string name;
  engine::Vec3 position, scale{1, 1, 1};
  engine::Vec2 size, pivot{0.5f, 0.5f};
  float angle = 0;
  std::optional<engine::Vec2> anchor;
  std::optional<std::array<float, 4>>
      edges;  // stretched: distance from the parent's left, bottom, right, top
  bool hidden = false;
  std::vector<SceneComponent> components;
  std::vector<SceneValue> clips;  // records as engine::Clip reads them
  std::string defaultClip;
  std::vector<SceneState> states;
  std::vector<std::unique_ptr<SceneObject>> children;
  Place place;

  SceneComponent& component(const std::string& className, const Place& place);  // made when missing
  SceneObject* find(const std::string& path);
};

// What the scene files of one package say.
struct SceneContents {
  std::vector<std::unique_ptr<SceneObject>> templates;
  std::vector<SceneValue> sounds;
  std::vector<SceneField> pictures;  // name in the package, picture
};

// Reads scene files (content/TEMPLATES.md). Mistakes are collected, one line each, and reading goes on.
class SceneText {
 public:
  explicit SceneText(std::vector<std::string>& mistakes) : mistakes_(mistakes) {}

  // Pieces of these files are known to all that is read later; their other lines are left out.
  void share(const std::string& fileName, const std::string& text);
  struct File {
    std::string name, text, folder;  // templates are named folder + object
  };
  // `given` are parameters that every line knows, those of pieces too.
  SceneContents read(const std::vector<File>& files, std::map<std::string, SceneValue> given = {});

 private:
  struct Line;
  struct Piece;
  struct Scope;
  class Words;
  using Lines = std::vector<Line>;
  using Pieces = std::map<std::string, std::shared_ptr<const Piece>>;

  Lines lines(const std::string& fileName, const std::string& text);
  void collectPieces(const Lines& lines, Pieces& pieces);
  template <class F>
  void each(const Lines& lines, const Scope& scope, F&& use);
  template <class F>
  void repeat(const Line& line, const Scope& scope, F&& use);
  template <class F>
  void guarded(F&& step);
  // What stands below an object's line; bare fields belong to the component of that name.
  void fill(const Lines& below, const Scope& scope, SceneObject& object, const std::string& className = {});
  void readObject(const Line& line, const Scope& scope, SceneObject& parent);
  void readComponents(Words& words, const Line& line, SceneObject& object, const Lines& below,
                      const Scope& scope);
  struct Head {
    std::vector<SceneField> given;
    std::vector<SceneValue> bare;  // place, size and such
  };
  Head readHead(Words& words, const Scope& scope, bool ofPiece, Lines& below);
  void usePiece(const std::string& name, Head head, SceneObject& object, const Place& place);
  void readClip(const Line& line, const Scope& scope, SceneObject& object);
  void readTrack(Words& words, SceneValue& clip);
  void readState(const Line& line, const Scope& scope, SceneObject& object);
  bool readNames(Words& words);

  std::vector<std::string>& mistakes_;
  Pieces shared_, own_;
  const Scope* given_ = nullptr;       // while reading
  SceneContents* contents_ = nullptr;  // the same
  int depth_ = 0;
};

}  // namespace tessarine
