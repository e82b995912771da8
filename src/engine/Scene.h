#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "engine/Value.h"

namespace engine {

class Component;
struct ClassInfo;

// What drawing and the pointer look for among components on their way through the scene.
enum class Role : std::uint8_t { None, Drawable, Mask, Canvas, Control };

// A rectangle's hold on its parent's rectangle. Equal anchors keep the size and follow a point;
// different ones stretch with the parent and leave the offsets free at the edges.
struct Anchors {
  Vec2 low{0.5f, 0.5f}, high{0.5f, 0.5f};
  friend bool operator==(const Anchors&, const Anchors&) = default;
};

// A node of the scene: a name, a place, a rectangle, components, children. An object belongs to its
// parent, a top object to the scene, a prototype (see Template.h) to whoever made it.
class Object final : public Watched {
 public:
  static Ref<Object> create(std::string name, const Ref<Object>& parent = {});
  // Deep: components, field values, children; references inside the original point into the copy.
  // The copy's creation steps run before this returns, also under a hidden parent.
  Ref<Object> copy(const Ref<Object>& parent = {}) const;
  void destroy();  // with all children, at the end of the frame
  bool doomed() const { return doomed_; }
  ~Object();

  const std::string& name() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  std::string path() const;  // from the top object, for messages

  // Children. Look-ups find hidden ones too and give none when there is nothing.
  Ref<Object> parent() const { return parent_; }
  int childCount() const { return static_cast<int>(children_.size()); }
  Ref<Object> child(int index) const;
  Ref<Object> find(std::string_view path) const;      // "Dialog/ScrollRect/content", from this object
  Ref<Object> findDeep(std::string_view name) const;  // the first of that name below this object, by breadth
  int index() const;                                  // among its brothers and sisters
  void setIndex(int index);                           // 0 = drawn first; too large = last
  void toFirst() { setIndex(0); }
  void toLast() { setIndex(1 << 30); }
  void setParent(const Ref<Object>& parent,
                 bool keepPlace = false);  // without keepPlace the local values stay as they are
  // Parent, then local position 0 and scale 1: how nearly every copy is placed.
  void placeIn(const Ref<Object>& parent);

  bool active() const { return active_; }                // its own flag
  bool activeInScene() const { return activeInScene_; }  // and that of all above it
  void setActive(bool active);
  void keepAcrossScenes() { kept_ = true; }

  // Place, relative to the parent.
  Vec3 position() const { return position_; }
  void setPosition(Vec3 position) {
    position_ = position;
    moved();
  }
  void setX(float x) { setPosition({x, position_.y, position_.z}); }
  void setY(float y) { setPosition({position_.x, y, position_.z}); }
  void setZ(float z) { setPosition({position_.x, position_.y, z}); }
  Vec3 scale() const { return scale_; }
  void setScale(Vec3 scale) {
    scale_ = scale;
    moved();
  }
  void setScale(float scale) { setScale({scale, scale, 1}); }
  float angle() const { return angle_; }  // 0 to 360
  void setAngle(float degrees) {
    angle_ = degrees >= 0 && degrees < 360 ? degrees : wholeTurns(degrees);
    moved();
  }
  void turn(float degrees) { setAngle(angle_ + degrees); }
  void turnAbout(Vec2 worldPoint, float degrees);

  // Place in the world.
  const Affine& world() const {
    if (moved_) locate();
    return world_;
  }
  Vec3 worldPosition() const;
  void setWorldPosition(Vec3 position);
  Vec3 worldScale() const;
  float worldAngle() const;
  void setWorldAngle(float degrees);
  Vec3 toWorld(Vec3 localPoint) const;
  Vec3 toLocal(Vec3 worldPoint) const;

  // Rectangle, in local units round the pivot.
  Vec2 size() const { return size_; }
  void setSize(Vec2 size);
  Vec2 pivot() const { return pivot_; }
  void setPivot(Vec2 pivot);  // the picture moves, the position stays
  const Anchors& anchors() const { return anchors_; }
  void setAnchors(const Anchors& anchors);
  Vec2 anchoredPosition() const;  // the pivot, seen from the anchors
  void setAnchoredPosition(Vec2 position);
  void setOffsets(Vec2 low, Vec2 high);  // of the low corner from its anchor, and of the high one
  Box rect() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
  std::array<Vec2, 4> worldCorners() const;  // lower left, upper left, upper right, lower right

  // Components. Those marked for destruction are no longer found.
  template <class T>
  Ref<T> get() const;
  template <class T>
  Ref<T> getInChildren(bool hiddenToo = true) const;  // this object first, then depth first
  template <class T>
  Ref<T> getInParents() const;  // this object first
  template <class T>
  std::vector<Ref<T>> all(bool hiddenToo = true) const;  // on this object and below
  template <class T>
  Ref<T> add();
  Ref<Component> get(std::string_view className) const;  // by name, derived classes too
  Ref<Component> add(std::string_view className);        // none and a log line when there is no such class
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
  const std::vector<std::unique_ptr<Object>>& children() const { return children_; }
  // Whether one of its components has, or once had, this role.
  bool has(Role role) const { return roles_ & (1 << static_cast<int>(role)); }

 private:
  friend class Component;
  friend class Scene;
  friend struct Prototypes;
  explicit Object(std::string name) : name_(std::move(name)) {}
  void adopt(std::unique_ptr<Component> component);
  static void enter(std::unique_ptr<Object> object, Object* parent);  // and wakes what lives
  void refreshActive();
  void wakeAll();
  void settle();  // the last step before it goes: hidden, then destroyed, children too
  // Marks its place in the world as out of date, and with it those below.
  void moved() {
    if (std::exchange(moved_, true)) return;  // then everything below is marked already
    for (const auto& child : children_) child->moved();
  }
  void locate() const;                     // works the place in the world out
  static float wholeTurns(float degrees);  // brings an angle to 0..360
  Vec2 anchorPoint() const;                // where the anchors lie, in the parent's units
  std::unique_ptr<Object> leaveParent();
  template <class T, class F>
  bool visit(F&& found, bool hiddenToo) const;

  // What drawing reads each frame lies together at the front.
  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Component>> components_;
  std::vector<std::unique_ptr<Object>> children_;
  bool active_ = true, activeInScene_ = false, inScene_ = false, doomed_ = false, kept_ = false;
  mutable bool moved_ = true;
  std::uint8_t roles_ = 0;
  float angle_ = 0;
  Vec3 position_, scale_{1, 1, 1};
  Vec2 size_, pivot_{0.5f, 0.5f};
  mutable Affine world_;
  Anchors anchors_;
  std::string name_;
};

// What an object does. Derived classes override the steps they need and are declared in the class
// table (Class.h). Overrides call the base's step first. A step that throws is logged and skipped.
class Component : public Watched {
 public:
  Component() = default;
  virtual ~Component();
  Role role() const { return role_; }

  // Life, in this order.
  virtual void created() {}      // once, inside the call that makes the object
  virtual void shown() {}        // each time the object becomes active in the scene
  virtual void started() {}      // once, in the next frame, before the first step
  virtual void step() {}         // each frame while shown and enabled
  virtual void hidden() {}       // each time it stops being active
  virtual void destroyed() {}    // once
  virtual void focused(bool) {}  // the window gains or loses focus; may come before started
  virtual void paused(bool) {}   // the window is minimised or comes back
  virtual void quitting() {}

  Object& object() const { return *object_; }
  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  bool running() const { return enabled_ && object_->activeInScene(); }
  void destroy();  // at the end of the frame; not found from now on
  bool doomed() const { return doomed_; }

  // Short forms for what is asked most of the own object.
  Ref<Object> find(std::string_view path) const { return object_->find(path); }
  template <class T>
  Ref<T> get() const {
    return object_->get<T>();
  }
  void setActive(bool active) { object_->setActive(active); }

  // Routines (Routine.h). Their first stretch runs inside the call. Hiding the object ends them.
  RoutineHandle run(Routine routine);
  RoutineHandle run(std::string_view method);  // named in the class table
  void stop(const RoutineHandle& routine);
  void stop(std::string_view method);  // only those started by this name
  void stopAll();

  // Named methods. The most derived one of a name is meant.
  bool call(std::string_view method, const Value& argument = {});
  void callLater(std::string_view method, float seconds, float every = 0);
  void cancelLater(std::string_view method = {});  // all when no name is given
  bool isWaiting(std::string_view method) const;

  const ClassInfo& classInfo() const;

 protected:
  explicit Component(Role role) : role_(role) {}

 private:
  friend class Object;
  friend class Scene;
  friend struct Prototypes;
  void wake();          // creation step, then shown when it is
  void show(bool now);  // tells it, and joins or leaves the frame's lists

  Object* object_ = nullptr;
  mutable const ClassInfo* class_ = nullptr;
  bool enabled_ = true, doomed_ = false, woken_ = false, started_ = false, shown_ = false, waits_ = false;
  const Role role_ = Role::None;
  int slot_ = -1;  // in the list of those to start, or to step once started
};

// The tree of everything that lives.
class Scene {
 public:
  static Ref<Object> find(
      std::string_view path);  // active objects only: a name anywhere, or a path from a top object
  template <class T>
  static Ref<T> find();  // the first active component of this kind
  static const std::vector<std::unique_ptr<Object>>& tops();

  static void start();      // start steps due
  static void step();       // component steps
  static void later();      // delayed calls, then routines
  static void frameEnds();  // end-of-frame waits, then queued destruction
  static void tell(const std::function<void(Component&)>& event);  // to all that live: focus, pause, quit
  static void clear();                                             // destroys everything at once
  static bool destroying();                                        // true while the whole scene goes
};

// ---- templates ----

template <class T>
Ref<T> Object::get() const {
  for (const auto& component : components_) {
    if (component->doomed_) continue;
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T, class F>
bool Object::visit(F&& found, bool hiddenToo) const {
  for (const auto& component : components_) {
    if (component->doomed_) continue;
    if (auto* match = dynamic_cast<T*>(component.get())) {
      if (found(match)) return true;
    }
  }
  for (const auto& child : children_) {
    if (child->doomed_ || !(hiddenToo || child->active_)) continue;
    if (child->visit<T>(found, hiddenToo)) return true;
  }
  return false;
}

template <class T>
Ref<T> Object::getInChildren(bool hiddenToo) const {
  T* first = nullptr;
  visit<T>([&](T* match) { return (first = match) != nullptr; }, hiddenToo);
  return first;
}

template <class T>
std::vector<Ref<T>> Object::all(bool hiddenToo) const {
  std::vector<Ref<T>> list;
  visit<T>([&](T* match) { return list.emplace_back(match), false; }, hiddenToo);
  return list;
}

template <class T>
Ref<T> Object::getInParents() const {
  for (const Object* object = this; object; object = object->parent_) {
    if (auto found = object->get<T>()) return found;
  }
  return nullptr;
}

template <class T>
Ref<T> Object::add() {
  auto component = std::make_unique<T>();
  T* added = component.get();
  adopt(std::move(component));
  return added;
}

template <class T>
Ref<T> Scene::find() {
  for (const auto& top : tops()) {
    if (!top->activeInScene()) continue;
    if (auto found = top->getInChildren<T>(false)) return found;
  }
  return nullptr;
}

}  // namespace engine
