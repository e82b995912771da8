#pragma once
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Draw.h"
#include "engine/Scene.h"

namespace engine {

struct Touch;

// A control's handler as a template writes it: "gp:ContainerProcess.ButtonSwap" or, on an object of
// the same template, "../Panel:S002.OnClickSpinButton 3". Looked up when it is called.
struct Handler {
  Ref<Component> target;
  std::string object, className;  // of the scene, when no target is given
  std::string method;
  std::string argument;  // text or number; none = the event's own value
  bool operator()(const Value& value = {}) const;
  template <class V>
  void fields(V& v) {
    v("target", target)("object", object)("class", className)("method", method)("argument", argument);
  }
};

struct PointerEvent {
  Vec2 position;  // canvas units, from the middle of the screen
  Vec2 delta;     // since the last frame
  int id = 0;
};

// Takes the pointer's events on its object's rectangle, for the pictures below it too. Hidden or
// switched-off ones get none; a control hidden while pressed gets no release.
class Control : public Component {
 public:
  Control() : Component(Role::Control) {}
  bool interactable = true;
  // Handlers written in the template, then those added at run time.
  std::vector<Handler> onDown, onUp, onExit, onBeginDrag, onDrag, onEndDrag;
  std::vector<Callback<const PointerEvent&>> down, up, exit, beginDrag, drag, endDrag;
  bool pressed() const { return pressed_; }
  void letGo() { pressed_ = false; }  // of a press that has done its work: no release and no click follow
  virtual bool wantsDrag() const;

  virtual void pointerDown(const PointerEvent& event);
  virtual void pointerUp(const PointerEvent& event);
  virtual void pointerExit(const PointerEvent& event);
  virtual void clicked(const PointerEvent& event) { (void)event; }
  virtual void dragBegan(const PointerEvent& event);
  virtual void dragged(const PointerEvent& event);
  virtual void dragEnded(const PointerEvent& event);
  void hidden() override;

 private:
  friend class Pointer;
  bool pressed_ = false;
};

class Button : public Control {
 public:
  std::vector<Handler> onClick;  // of the template; countable
  std::vector<Callback<>> listeners;
  Ref<Image> picture;  // the one that shows the states; none = the object's own
  Color pressedColor{0.8f, 0.8f, 0.8f, 1}, disabledColor{0.5f, 0.5f, 0.5f, 1};
  void add(Callback<> listener) { listeners.push_back(std::move(listener)); }
  void removeListeners() { listeners.clear(); }
  void copyHandlers(const Button& other);
  void click();  // like a tap, with the selection set first
  void clicked(const PointerEvent& event) override;
  void step() override;
};

// Shrinks a button a little while it is pressed, and remembers which was clicked last.
class PressScale : public Component {
 public:
  float scale = 0.92f;
  static Ref<Object> lastClicked();
  void step() override;
  void hidden() override;

 private:
  float shown_ = 1;  // part of the object's own scale
  Vec3 own_;
};

class Toggle : public Control {
 public:
  Ref<Object> mark;  // shown while on
  std::vector<Handler> onChange;
  Callback<bool> changed;  // also when set by code
  bool on() const { return on_; }
  void set(bool on);
  void clicked(const PointerEvent& event) override;
  bool on_ = false;
};

class Slider : public Control {
 public:
  float low = 0, high = 1;
  Ref<Object> fill, handle;
  std::vector<Handler> onChange;
  Callback<float> changed;
  float value() const { return value_; }
  void set(float value);  // held to its range
  bool wantsDrag() const override { return true; }
  void started() override;
  void pointerDown(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  float value_ = 0;

 private:
  void follow(Vec2 position);
};

// Shows which part of a longer whole is in view.
class ScrollBar : public Component {
 public:
  Ref<Object> handle;  // a child that is sized and moved over this object's rectangle
  bool vertical = true;
  float size = 1;   // 0..1 of the whole
  float value = 1;  // 0..1; 1 = the top or the right end
  void step() override;
};

// The content moves inside the object's rectangle. Position 1 is the top or the right end.
class ScrollView : public Control {
 public:
  Ref<Object> content;
  bool horizontal = false, vertical = true;
  bool inertia = true, elastic = true;
  float sensitivity = 30;  // units a notch of the wheel
  Ref<ScrollBar> bar;      // over-drag shrinks it and puts its value at 0 or 1, the longer one of two ways
  std::vector<Handler> onScroll;
  Callback<Vec2> scrolled;
  Vec2 position() const;  // 0..1 on each axis, beyond while over-dragged
  void setPosition(Vec2 position);
  Vec2 velocity() const { return velocity_; }
  void setVelocity(Vec2 velocity) { velocity_ = velocity; }
  bool halt();  // false when it hardly rolled
  bool dragging() const { return dragging_; }
  bool wantsDrag() const override { return true; }
  void dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  void wheeled(Vec2 notches);
  void step() override;
  void hidden() override;

 protected:
  Vec2 velocity_;
  bool dragging_ = false;

 private:
  struct View;
  View view() const;
  void moveTo(Vec2 place);
  Vec2 grip_, wanted_;     // where the drag began, and where the content would be without its ends
  Vec2 place_, reported_;  // of the last step
  bool settled_ = false;
};

class InputField : public Control {
 public:
  Ref<Text> label;
  Ref<Object> hint;        // shown while it is empty
  int limit = 0;           // characters; 0 = any
  bool manyLines = false;  // return begins a new line instead of ending the entry
  std::vector<Handler> onChange, onEnd;
  Callback<const std::string&> changed, ended;
  const std::string& text() const { return text_; }
  void set(std::string text);  // the caret goes to the end
  void focus();
  bool isFocused() const;
  void clicked(const PointerEvent& event) override;
  void started() override;
  void step() override;
  std::string text_;

 private:
  void show();
  bool focused_ = false;
};

// A list of choices that opens below a label.
class DropDown : public Control {
 public:
  std::vector<std::string> options;
  Ref<Text> label;   // shows the choice
  Ref<Object> list;  // shown while open
  Ref<Button> item;  // inside the list; one copy is made for each option
  std::vector<Handler> onChange;
  Callback<int> changed;  // also when set by code
  int value() const { return value_; }
  void set(int value);
  void started() override;
  void clicked(const PointerEvent& event) override;
  int value_ = 0;
};

// Places its children in a row, a column or a grid, whenever one is added, hidden or sized.
class Layout : public Component {
 public:
  enum class Kind { Row, Column, Grid };
  Kind kind = Kind::Row;
  Align align = Align::Left;    // where the whole stands when there is room left
  Vec2 padding, spacing, cell;  // cell: of a grid
  int columns = 1;
  bool fitsContent = false;  // the own rectangle follows
  void now();
  void shown() override;
  void step() override;

 private:
  std::size_t likeness() const;
  std::size_t arranged_ = 0;  // what the children were like then
};

// Who is hit, and what a tap does.
class Pointer {
 public:
  // Controls and pictures that take taps, top-most first.
  static std::vector<Ref<Object>> hits(Vec2 position);
  static Ref<Object> selected();  // set before the click listeners run
  static void select(Object* object);
  static void setOn(bool on);  // off = no touch at all
  static bool on();
  static void setDragThreshold(float inches);  // how far a finger may slip and still tap
  static void step();                          // turns this frame's touches into events

 private:
  static void press(const Touch& touch);
  static void move(std::size_t press, const Touch& touch);
  static void release(std::size_t press, const Touch& touch);
};

}  // namespace engine
