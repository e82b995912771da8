/*
 * Keeps the tree of objects and leads their components through life. What enters the scene first
 * learns whether it is active, then its components are created, shown and queued for their start,
 * after which they step each time Scene::step runs. Destroying only marks and notes; the removal
 * is done when the frame ends, so pointers hold while steps run. The shared state holds the top
 * objects, the lists of components to start and to step, and the delayed calls. Steps of
 * components run guarded, so one that throws doesn't keep the others from running.
 */
#include "engine/Scene.h"

#include <cstring>
#include <deque>
#include <numbers>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/TemplateData.h"

namespace engine {
namespace {

struct DelayedCall {
  Component* owner = nullptr;  // none once cancelled
  std::string method;
  double due = 0;
  float every = 0;
};

struct State {
  // A component's slot_ is its index in one of these, and waits_ tells in which. A place is
  // emptied rather than erased, so other slots and running loops stay right.
  std::vector<Component*> starting, stepping;  // left places are none until the list is tidied
  // References, because a doomed object may already have gone together with its parent when its
  // turn comes.
  std::vector<Ref<Object>> doomedObjects;
  std::vector<Ref<Component>> doomedComponents;
  std::vector<DelayedCall> calls;
  bool holes = false;
  bool destroying = false;
  // Members are destroyed in reverse order, so as the last one this goes first, while the lists
  // that component destructors write to still exist.
  std::vector<std::unique_ptr<Object>> tops;  // their ends are noted above
};
Static<State> scene;

void tidy(std::vector<Component*>& list) {
  std::erase(list, nullptr);
}

std::string place(const Component& component) {
  return component.object().path() + " " + component.classInfo().name;
}

template <class F>
void guardedStep(Component& component, F&& step) {
  try {
    step();
  } catch (...) {
    logCaught(place(component).c_str());
  }
}

}  // namespace

// ---- Object: the tree ----

Object::~Object() = default;

Ref<Object> Object::create(std::string name, const Ref<Object>& parent) {
  std::unique_ptr<Object> object(new Object(std::move(name)));
  Object* created = object.get();
  enter(std::move(object), parent.get());
  return created;
}

void Object::enter(std::unique_ptr<Object> object, Object* parent) {
  Object& entered = *object;
  entered.parent_ = parent;
  (parent ? parent->children_ : scene->tops).push_back(std::move(object));
  // The order matters: wake() asks whether the object is active, and components not yet woken
  // ignore being shown, so none is shown before it has been created.
  entered.moved();
  entered.refreshActive();
  entered.wakeAll();
}

// Hands over ownership and leaves parent_ as it was. If the caller drops the result, the object
// and all below it are deleted.
std::unique_ptr<Object> Object::leaveParent() {
  auto& siblings = parent_ ? parent_->children_ : scene->tops;
  const auto own =
      std::find_if(siblings.begin(), siblings.end(), [&](auto& entry) { return entry.get() == this; });
  if (own == siblings.end()) return nullptr;  // the root of a prototype
  auto object = std::move(*own);
  siblings.erase(own);
  return object;
}

void Object::destroy() {
  // A second call changes nothing. The object stays in the tree until the frame ends, but find,
  // findDeep and copy pass over it.
  if (std::exchange(doomed_, true)) return;
  scene->doomedObjects.push_back(this);
}

std::string Object::path() const {
  return parent_ ? parent_->path() + "/" + name_ : name_;
}

Ref<Object> Object::child(int index) const {
  // Doomed children still count here, unlike in find.
  return index >= 0 && index < childCount() ? children_[index].get() : nullptr;
}

// Follows the path step by step, taking the first child of each name without turning back to try a
// namesake. An empty path gives the object itself.
Ref<Object> Object::find(std::string_view path) const {
  const Object* object = this;
  while (!path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    // Takes the slash along: "Reels/Left" loses 6 characters. The last step has no slash, so the
    // minimum keeps the count within the text.
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step == "..") {
      object = object->parent_;
      if (!object) return nullptr;
      continue;
    }
    const auto next = std::find_if(object->children_.begin(), object->children_.end(),
                                   [&](auto& child) { return !child->doomed_ && child->name_ == step; });
    if (next == object->children_.end()) return nullptr;
    object = next->get();
  }
  return const_cast<Object*>(object);
}

Ref<Object> Object::findDeep(std::string_view name) const {
  // Goes level by level, so the match nearest to this object wins. The object's own name isn't
  // tested.
  std::deque<const Object*> row{this};
  for (; !row.empty(); row.pop_front()) {
    for (const auto& child : row.front()->children_) {
      if (child->doomed_) continue;
      if (child->name_ == name) return child.get();
      row.push_back(child.get());
    }
  }
  return nullptr;
}

int Object::index() const {
  const auto& siblings = parent_ ? parent_->children_ : scene->tops;
  for (std::size_t i = 0; i < siblings.size(); ++i) {
    if (siblings[i].get() == this) return static_cast<int>(i);
  }
  // Also the answer for the root of a prototype, which is in no list.
  return 0;
}

void Object::setIndex(int index) {
  auto& siblings = parent_ ? parent_->children_ : scene->tops;
  auto own = leaveParent();
  if (!own) return;
  // The object is already out of the list: among 4 siblings, index 9 becomes 3, the end, and -1
  // becomes 0.
  const auto at = std::clamp<std::ptrdiff_t>(index, 0, static_cast<std::ptrdiff_t>(siblings.size()));
  siblings.insert(siblings.begin() + at, std::move(own));
}

void Object::setParent(const Ref<Object>& newParent, bool keepPlace) {
  Object* parent = newParent.get();
  if (parent == parent_) return;
  // Without this check an object put below its own descendant would form a ring, and every walk up
  // the parents would run for ever.
  for (const Object* above = parent; above; above = above->parent_) {
    if (above == this) return Log::error("can't move " + path() + " into itself");
  }
  // Read before the move, because these depend on the old parents.
  const float angle = worldAngle();
  const Vec3 place = worldPosition(), size = worldScale();
  auto own = leaveParent();
  if (!own) return;
  parent_ = parent;
  (parent ? parent->children_ : scene->tops).push_back(std::move(own));
  if (keepPlace) {
    moved();
    setWorldAngle(angle);
    setWorldPosition(place);
    // The own scale is what remains after the parent's: 2 in the world below a parent of 4 gives
    // 0.5. A parent scale of 0 gives 0 instead of a division by zero.
    const Vec3 above = parent ? parent->worldScale() : Vec3{1, 1, 1};
    setScale({above.x == 0 ? 0 : size.x / above.x, above.y == 0 ? 0 : size.y / above.y,
              above.z == 0 ? 0 : size.z / above.z});
  }
  moved();
  refreshActive();
  // Needed when the object comes from outside the scene; components woken before aren't created
  // again.
  wakeAll();
}

void Object::placeIn(const Ref<Object>& parent) {
  setParent(parent);
  // Position and scale are reset only after the move, which may have changed them. The angle stays
  // as setParent leaves it.
  setPosition({0, 0, 0});
  setScale({1, 1, 1});
}

void Object::setActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  refreshActive();
}

// Passes a change of activity on, parents first. Steps may change it again: then the inner change
// has done the rest.
void Object::refreshActive() {
  // A child takes this from its parent. A top object is looked up in the list of tops until it is
  // found there once, and keeps the answer from then on.
  inScene_ = parent_ ? parent_->inScene_
                     : inScene_ || std::any_of(scene->tops.begin(), scene->tops.end(),
                                               [&](auto& top) { return top.get() == this; });
  const bool now = active_ && inScene_ && (!parent_ || parent_->activeInScene_);
  const bool changed = std::exchange(activeInScene_, now) != now;
  // Routines end before the components hear that they are hidden, so none goes on in a hidden
  // object.
  if (changed && !now) Routines::stopAll(*this);
  if (changed) {
    // Walked by index, since a component may add others when shown. It stops as soon as one of
    // them switches the object back.
    for (std::size_t i = 0; i < components_.size() && activeInScene_ == now; ++i) components_[i]->show(now);
  }
  if (activeInScene_ != now) return;
  for (std::size_t i = 0; i < children_.size(); ++i) {
    Object& child = *children_[i];
    // An inactive object that enters the scene changes no activity, yet its children must learn
    // that they are in the scene, or wakeAll would stop at them.
    if (changed || child.inScene_ != inScene_) child.refreshActive();
  }
}

void Object::wakeAll() {
  // Asks for the scene, not for activity: components of inactive objects are created too, and
  // shown later.
  if (!inScene_) return;
  for (std::size_t i = 0; i < components_.size(); ++i) components_[i]->wake();
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->wakeAll();
}

// Says goodbye without removing anything: routines stop, the components are hidden, the children
// settle, and only then are the own components told. Children thus hear of their end before their
// parent, and all can still reach the tree.
void Object::settle() {
  Routines::stopAll(*this);
  for (std::size_t i = 0; i < components_.size(); ++i) components_[i]->show(false);
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->settle();
  for (std::size_t i = 0; i < components_.size(); ++i) {
    Component& component = *components_[i];
    if (component.woken_) guardedStep(component, [&] { component.destroyed(); });
  }
}

// ---- Object: components ----

void Object::adopt(std::unique_ptr<Component> component) {
  Component& added = *component;
  added.object_ = this;
  components_.push_back(std::move(component));
  // Outside the scene the component stays unwoken until wakeAll reaches it.
  if (inScene_) added.wake();
}

Ref<Component> Object::get(std::string_view className) const {
  const ClassInfo* wanted = ClassInfo::find(className);
  if (!wanted) return nullptr;
  for (const auto& component : components_) {
    // A component of a derived class matches as well; the first in order is taken.
    if (!component->doomed_ && component->classInfo().isA(*wanted)) return component.get();
  }
  return nullptr;
}

Ref<Component> Object::add(std::string_view className) {
  const ClassInfo* info = ClassInfo::find(className);
  // An info without make describes a class that can't be made by name.
  if (!info || !info->make) {
    Log::error("there is no component class " + std::string(className));
    return nullptr;
  }
  auto component = info->make();
  Component* added = component.get();
  adopt(std::move(component));
  return added;
}

// ---- Object: copies ----

namespace {
// Tells copied fields where to point. A reference to something inside the copied tree leads to its
// copy, while one to the outside, or to nothing, stays as it is.
class CopiedTree final : public Copies {
 public:
  Object* of(Object* original) const override { return look(objects, original); }
  Component* of(Component* original) const override { return look(components, original); }
  std::unordered_map<const Object*, Object*> objects;
  std::unordered_map<const Component*, Component*> components;

 private:
  template <class T>
  static T* look(const std::unordered_map<const T*, T*>& map, T* original) {
    const auto found = map.find(original);
    return found == map.end() ? original : found->second;
  }
};
}  // namespace

// Works in two passes: first the whole tree is built, then the fields are filled, because a field
// may refer to an object that is copied later. Only then does the copy enter the scene, so
// created() already finds its fields set.
Ref<Object> Object::copy(const Ref<Object>& parent) const {
  CopiedTree tree;
  // A std::function, so that the lambda can call itself for the children.
  const std::function<std::unique_ptr<Object>(const Object&)> copyTree = [&](const Object& from) {
    std::unique_ptr<Object> to(new Object(from.name_));
    to->active_ = from.active_;
    to->position_ = from.position_;
    to->scale_ = from.scale_;
    to->angle_ = from.angle_;
    to->size_ = from.size_;
    to->pivot_ = from.pivot_;
    to->anchors_ = from.anchors_;
    tree.objects[&from] = to.get();
    for (const auto& component : from.components_) {
      const ClassInfo& info = component->classInfo();
      if (component->doomed_) continue;
      if (!info.make) {
        Log::error("can't copy " + place(*component) + ": it is not in the class table");
        continue;
      }
      auto made = info.make();
      // Set by hand instead of through adopt, as nothing may wake before the fields are filled.
      made->object_ = to.get();
      made->enabled_ = component->enabled_;
      tree.components[component.get()] = made.get();
      to->components_.push_back(std::move(made));
    }
    for (const auto& child : from.children_) {
      if (child->doomed_) continue;
      to->children_.push_back(copyTree(*child));
      to->children_.back()->parent_ = to.get();
    }
    return to;
  };
  auto object = copyTree(*this);
  for (const auto& [from, to] : tree.components) {
    // Climbs to the base classes, since each info lists only some of the fields.
    for (const ClassInfo* info = &to->classInfo(); info; info = info->base()) {
      for (const auto& field : info->fields) field.copy(*to, *from, tree);
    }
  }
  Object* copied = object.get();
  enter(std::move(object), parent.get());
  return copied;
}

void Prototypes::enter(std::vector<std::unique_ptr<Object>> tops) {
  std::vector<Ref<Object>> entered;
  for (auto& top : tops) {
    top->parent_ = nullptr;
    top->moved();
    entered.emplace_back(top.get());
    // All are listed before any is woken, so code that runs on waking can find the other tops.
    scene->tops.push_back(std::move(top));
  }
  for (const auto& top : entered) top->refreshActive();
  for (const auto& top : entered) {
    // Waking one top may have removed another, which leaves its reference empty.
    if (top) top->wakeAll();
  }
}

// ---- Object: place ----

float Object::wholeTurns(float degrees) {
  // std::fmod keeps the sign, so negative rests are lifted by a turn: -90 gives 270, and 725 gives
  // 5.
  const float angle = std::fmod(degrees, 360.0f);
  return angle < 0 ? angle + 360 : angle;
}

void Object::locate() const {
  // Clears the mark first; the matrix stays valid until something moves again.
  moved_ = false;
  if (!parent_) {
    world_ = Affine::of(position_, angle_, scale_);
    return;
  }
  // Written as one piece, because drawing reads it as one right away.
  using Four [[gnu::vector_size(16)]] = float;
  const Affine& above = parent_->world();
  const Vec2 place = above.point(position_);
  Four turn;
  // Without a turn the parent's axes are only scaled, which spares sine and cosine.
  if (angle_ == 0) {
    turn = Four{above.a, above.b, above.c, above.d} * Four{scale_.x, scale_.x, scale_.y, scale_.y};
  } else {
    const float radians = angle_ * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(radians), cosine = std::cos(radians);
    const float a = cosine * scale_.x, b = sine * scale_.x, c = -sine * scale_.y, d = cosine * scale_.y;
    // Own matrix times the parent's, all four numbers at once. At 90 degrees and scale 1 the first
    // pair becomes the parent's c and d: the own x axis lies along the parent's y.
    turn = Four{above.a, above.b, above.a, above.b} * Four{a, a, c, c} +
           Four{above.c, above.d, above.c, above.d} * Four{b, b, d, d};
  }
  // Writes a, b, c and d together, so these four must stay next to each other and in this order in
  // Affine.
  std::memcpy(&world_.a, &turn, sizeof turn);
  world_.x = place.x;
  world_.y = place.y;
}

Vec3 Object::worldPosition() const {
  return toWorld({});
}

void Object::setWorldPosition(Vec3 position) {
  setPosition(parent_ ? parent_->toLocal(position) : position);
}

Vec3 Object::worldScale() const {
  const Affine& matrix = world();
  float deep = 1;
  // The matrix is flat, so depth is multiplied up through the parents by hand.
  for (const Object* object = this; object; object = object->parent_) deep *= object->scale_.z;
  return {Vec2{matrix.a, matrix.b}.length(), Vec2{matrix.c, matrix.d}.length(), deep};
}

float Object::worldAngle() const {
  float angle = 0;
  // Angles simply add up: 300 below a parent at 90 gives 30.
  for (const Object* object = this; object; object = object->parent_) angle += object->angle_;
  return wholeTurns(angle);
}

void Object::setWorldAngle(float degrees) {
  setAngle(degrees - (parent_ ? parent_->worldAngle() : 0));
}

void Object::turnAbout(Vec2 worldPoint, float degrees) {
  const Vec3 place = worldPosition();
  // The arm from the point to the object is turned and laid on again: from (10, 0), 90 degrees
  // about the origin lead to (0, 10). The object's own angle follows below.
  const Vec2 arm = Affine::of({}, degrees, {1, 1}).direction(Vec2(place) - worldPoint);
  setWorldPosition({worldPoint.x + arm.x, worldPoint.y + arm.y, place.z});
  turn(degrees);
}

Vec3 Object::toWorld(Vec3 point) const {
  const Vec2 place = world().point(point);
  float depth = point.z;
  for (const Object* object = this; object; object = object->parent_) {
    // Scale first, then shift, one level at a time. A point at z 1 in an object at z 5 with scale
    // 2 is at 7, and at 17 below an unscaled parent at z 10.
    depth = depth * object->scale_.z + object->position_.z;
  }
  return {place.x, place.y, depth};
}

Vec3 Object::toLocal(Vec3 point) const {
  const Vec2 place = world().inverse().point(point);
  const float deep = worldScale().z;
  // The way back of toWorld: for 17, with the object at 15 and scale 2, this gives 1. A flat
  // object has no way back, so its depth is 0.
  return {place.x, place.y, deep == 0 ? 0 : (point.z - worldPosition().z) / deep};
}

// ---- Object: rectangle ----

Vec2 Object::anchorPoint() const {
  if (!parent_) return {};
  // The spot between the anchors where the pivot rests, measured from the parent's pivot. With
  // both anchors at 1, in a parent 200 wide with pivot 0.5, it lies at 100, the right edge.
  const Vec2 middle = anchors_.low + pivot_ * (anchors_.high - anchors_.low);
  return (middle - parent_->pivot_) * parent_->size_;
}

void Object::setSize(Vec2 size) {
  if (size == size_) return;
  // Taken before size_ changes, because both values are worked out from the old size. A child 80
  // wide, stretched over a parent of 100, holds -20; when the parent grows to 150 it becomes 130.
  std::vector<std::pair<Vec2, Vec2>> held;  // what keeps its distance from the anchors
  for (const auto& child : children_) {
    held.emplace_back(child->anchoredPosition(),
                      child->size_ - (child->anchors_.high - child->anchors_.low) * size_);
  }
  size_ = size;
  for (std::size_t i = 0; i < held.size(); ++i) {
    Object& child = *children_[i];
    child.setSize(held[i].second + (child.anchors_.high - child.anchors_.low) * size_);
    child.setAnchoredPosition(held[i].first);
  }
}

void Object::setPivot(Vec2 pivot) {
  pivot_ = pivot;
}
void Object::setAnchors(const Anchors& anchors) {
  // Position and size stay as they are, so anchoredPosition() is what gives another value
  // afterwards.
  anchors_ = anchors;
}

Vec2 Object::anchoredPosition() const {
  return Vec2(position_) - anchorPoint();
}

void Object::setAnchoredPosition(Vec2 position) {
  const Vec2 place = position + anchorPoint();
  setPosition({place.x, place.y, position_.z});
}

// Sets size and position from the distances of the corners to their anchors. In a parent 100 wide
// with pivot 0.5 and anchors 0 and 1, offsets 10 and -20 give corners -40 and 30: width 70, and
// with the own pivot at 0.5 the position -5.
void Object::setOffsets(Vec2 low, Vec2 high) {
  const Vec2 parentSize = parent_ ? parent_->size_ : Vec2();
  const Vec2 parentPivot = parent_ ? parent_->pivot_ : Vec2();
  const Vec2 lowCorner = (anchors_.low - parentPivot) * parentSize + low;
  const Vec2 highCorner = (anchors_.high - parentPivot) * parentSize + high;
  setSize(highCorner - lowCorner);
  // After setSize, since the new size is needed here.
  const Vec2 place = lowCorner + pivot_ * size_;
  setPosition({place.x, place.y, position_.z});
}

std::array<Vec2, 4> Object::worldCorners() const {
  const Box box = rect();
  const Affine& matrix = world();
  // Goes round from the lower left by the upper left, as seen before any turn.
  return {matrix.point({box.x, box.y}), matrix.point({box.x, box.y + box.height}),
          matrix.point({box.x + box.width, box.y + box.height}), matrix.point({box.x + box.width, box.y})};
}

// ---- Component ----

Component::~Component() {
  // Delayed calls hold a bare pointer to their owner, so they must let go of it here.
  if (woken_) cancelLater();
  if (slot_ >= 0) {
    (waits_ ? scene->starting : scene->stepping)[slot_] = nullptr;
    scene->holes = true;
  }
}

const ClassInfo& Component::classInfo() const {
  // Kept after the first look. In a constructor or destructor typeid gives only the class being
  // built or torn down, so this must not be asked there first.
  if (!class_) class_ = ClassInfo::find(typeid(*this));
  if (!class_) {
    // A std::map, because its entries stay where they are while class_ points to them.
    static std::map<std::type_index, ClassInfo> undeclared;  // only code ever makes these
    const std::type_index type = typeid(*this);
    class_ = &undeclared.try_emplace(type, ClassInfo{type.name(), type, typeid(Component)}).first->second;
  }
  return *class_;
}

void Component::wake() {
  object_->roles_ |= static_cast<std::uint8_t>(1 << static_cast<int>(role_));
  // Marked before the call, so that waking again from within created() doesn't create twice. The
  // activity is read afterwards, as created() may change it.
  if (!std::exchange(woken_, true)) guardedStep(*this, [&] { created(); });
  if (object_->activeInScene()) show(true);
}

void Component::show(bool now) {
  // Being shown twice in a row does nothing, so shown() and hidden() take turns.
  if (!woken_ || shown_ == now) return;
  shown_ = now;
  if (slot_ >= 0) {
    (waits_ ? scene->starting : scene->stepping)[slot_] = nullptr;
    scene->holes = true;
    slot_ = -1;
  }
  if (now) {
    // Until it has started, a component waits in the starting list, even if its class has no step.
    waits_ = !started_;
    if (waits_ || classInfo().steps) {
      auto& list = waits_ ? scene->starting : scene->stepping;
      slot_ = static_cast<int>(list.size());
      list.push_back(this);
    }
  }
  // Comes last, when slot_ and shown_ are settled, because the code called may hide or show this
  // component again.
  guardedStep(*this, [&] { now ? shown() : hidden(); });
}

void Component::setEnabled(bool enabled) {
  // Only a mark that the loops look at: neither shown() nor hidden() is called, and routines go
  // on.
  enabled_ = enabled;
}

void Component::destroy() {
  if (std::exchange(doomed_, true)) return;
  scene->doomedComponents.push_back(this);
}

RoutineHandle Component::run(Routine routine) {
  return Routines::start(*this, std::move(routine));
}

RoutineHandle Component::run(std::string_view method) {
  const auto* start = classInfo().routine(method);
  if (!start) {
    Log::error(place(*this) + " has no routine " + std::string(method));
    return {};
  }
  if (!object_->activeInScene()) return {};
  // The name is kept with the routine, so stop(method) can find it. Routines passed to run()
  // directly have none.
  return Routines::start(*this, (*start)(*this), std::string(method));
}

void Component::stop(const RoutineHandle& routine) {
  Routines::stop(routine);
}

void Component::stop(std::string_view method) {
  const std::string name(method);
  Routines::stopAll(*this, &name);
}

void Component::stopAll() {
  Routines::stopAll(*this);
}

bool Component::call(std::string_view method, const Value& argument) {
  const auto* found = classInfo().method(method);
  if (!found) {
    Log::error(place(*this) + " has no method " + std::string(method));
    return false;
  }
  guardedStep(*this, [&] { (*found)(*this, argument); });
  // Means that the method exists; one that has thrown counts as called too.
  return true;
}

void Component::callLater(std::string_view method, float delay, float every) {
  scene->calls.push_back({this, std::string(method), Clock::now() + delay, every});
}

void Component::cancelLater(std::string_view method) {
  for (DelayedCall& call : scene->calls) {
    // Only the owner is cleared. Erasing here would shift the entries under Scene::later, which
    // may be calling right now.
    if (call.owner == this && (method.empty() || call.method == method)) call.owner = nullptr;
  }
}

bool Component::isWaiting(std::string_view method) const {
  return std::any_of(scene->calls.begin(), scene->calls.end(),
                     [&](const DelayedCall& call) { return call.owner == this && call.method == method; });
}

// ---- Scene ----

const std::vector<std::unique_ptr<Object>>& Scene::tops() {
  return scene->tops;
}
bool Scene::destroying() {
  return scene->destroying;
}

namespace {
Object* findActive(const Object& object, std::string_view name) {
  // An inactive or doomed object hides everything below it from the search.
  if (!object.activeInScene() || object.doomed()) return nullptr;
  if (object.name() == name) return const_cast<Object*>(&object);
  for (const auto& child : object.children()) {
    if (Object* found = findActive(*child, name)) return found;
  }
  return nullptr;
}
}  // namespace

// A plain name is looked for at any depth among active objects. With a slash, the first step must
// name a top object and the rest is followed from there; if that fails or ends at an inactive
// object, the next top of that name is tried.
Ref<Object> Scene::find(std::string_view path) {
  const std::string_view first = path.substr(0, path.find('/'));
  for (const auto& top : scene->tops) {
    if (first.size() == path.size()) {
      if (Object* found = findActive(*top, path)) return found;
    } else if (top->name() == first) {
      const Ref<Object> found = top->find(path.substr(first.size() + 1));
      if (found && found->activeInScene()) return found;
    }
  }
  return nullptr;
}

void Scene::start() {
  auto& starting = scene->starting;
  for (std::size_t i = 0; i < starting.size(); ++i) {  // grows while steps make more
    if (!starting[i] || !starting[i]->enabled_) continue;
    // The place is emptied and the component moved to the stepping list before started() runs, so
    // that hiding or destroying it in there finds the right slot.
    Component* component = std::exchange(starting[i], nullptr);
    component->waits_ = false;
    component->started_ = true;
    component->slot_ = -1;
    if (component->classInfo().steps) {
      component->slot_ = static_cast<int>(scene->stepping.size());
      scene->stepping.push_back(component);
    }
    guardedStep(*component, [&] { component->started(); });
  }
  tidy(starting);  // those switched off go on waiting
  // Tidying has moved them up, so their slots are numbered anew.
  for (std::size_t i = 0; i < starting.size(); ++i) starting[i]->slot_ = static_cast<int>(i);
}

void Scene::step() {
  auto& stepping = scene->stepping;
  // The size is read each time: components that join during the loop still step in the same pass.
  for (std::size_t i = 0; i < stepping.size(); ++i) {
    Component* component = stepping[i];
    if (!component || !component->enabled_ || component->doomed_) continue;
    guardedStep(*component, [&] { component->step(); });
  }
}

void Scene::later() {
  auto& calls = scene->calls;
  // Calls added meanwhile wait for the next pass, even with a delay of 0.
  const std::size_t count = calls.size();
  for (std::size_t i = 0; i < count; ++i) {
    if (!calls[i].owner || calls[i].due > Clock::now() + 1e-5) continue;
    // A copy, because the method may add calls and so move the list's storage.
    const DelayedCall call = calls[i];
    if (call.every > 0) {
      // Counts from the due time, not from now, to keep the beat: due at 10 and run at 10.01,
      // every 0.5, it comes next at 10.5. Changed before the call, so the method can still cancel
      // it.
      calls[i].due += call.every;
    } else {
      calls[i].owner = nullptr;
    }
    call.owner->call(call.method);
  }
  std::erase_if(calls, [](const DelayedCall& call) { return !call.owner; });
  Routines::step();
}

void Scene::frameEnds() {
  Routines::stepEndOfFrame();
  // Repeats, because destroyed() may doom more; all of it goes in the same frame.
  while (!scene->doomedComponents.empty() || !scene->doomedObjects.empty()) {
    // Taken out of the state first, as the code called below may add to the list being walked.
    const auto components = std::exchange(scene->doomedComponents, {});
    for (const auto& reference : components) {
      Component* component = reference.get();
      if (!component) continue;
      component->show(false);
      if (component->woken_) guardedStep(*component, [&] { component->destroyed(); });
      component->cancelLater();
      component->stopAll();
      auto& list = component->object_->components_;
      std::erase_if(list, [&](const auto& entry) { return entry.get() == component; });
    }
    const auto objects = std::exchange(scene->doomedObjects, {});
    for (const auto& object : objects) {
      // Already gone with a parent that was removed before it.
      if (!object) continue;
      object->settle();
      // The returned owner is dropped at once, which deletes the object with all its children.
      object->leaveParent();
    }
  }
  // Slots are renumbered only here, after the loops over both lists have ended.
  if (std::exchange(scene->holes, false)) {
    tidy(scene->stepping);
    for (std::size_t i = 0; i < scene->stepping.size(); ++i) scene->stepping[i]->slot_ = static_cast<int>(i);
    tidy(scene->starting);
    for (std::size_t i = 0; i < scene->starting.size(); ++i) scene->starting[i]->slot_ = static_cast<int>(i);
  }
}

void Scene::tell(const std::function<void(Component&)>& event) {
  // Gathered first, since an event may change the tree. Components added meanwhile aren't told,
  // and those that have gone are skipped.
  std::vector<Ref<Component>> all;
  for (const auto& top : scene->tops) {
    for (auto& component : top->all<Component>()) all.push_back(std::move(component));
  }
  for (const auto& component : all) {
    if (component) guardedStep(*component, [&] { event(*component); });
  }
}

void Scene::clear() {
  scene->destroying = true;
  // All tops settle before any is deleted, so destroyed() can still reach the other objects.
  for (const auto& top : scene->tops) top->settle();
  Routines::clear();
  scene->tops.clear();
  // The references to what was doomed are empty by now, so this mainly empties those lists and
  // closes the gaps left by the deleted components.
  frameEnds();
  scene->calls.clear();
  scene->destroying = false;
}

}  // namespace engine
