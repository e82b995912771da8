#pragma once
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace engine {

// What can be referred to weakly. The last reference frees the small record, not the object.
class Watched {
 public:
  Watched() = default;
  Watched(const Watched&) = delete;
  Watched& operator=(const Watched&) = delete;

 protected:
  ~Watched() {
    if (life_) {
      life_->alive = false;
      release(life_);
    }
  }

 private:
  template <class T>
  friend class Ref;
  friend class Owner;
  struct Life {
    int users = 1;
    bool alive = true;
  };
  static void release(Life* life) {
    if (life && --life->users == 0) delete life;
  }
  Life* hold() const {
    if (!life_) life_ = new Life;
    ++life_->users;
    return life_;
  }
  mutable Life* life_ = nullptr;
};

[[noreturn]] void throwNone(const char* type);

// A weak reference: reads as none once its object is destroyed. Using one that is none throws, and
// the frame loop logs that and goes on; look-ups return it for that reason.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), life_(object ? static_cast<const Watched*>(object)->hold() : nullptr) {}
  Ref(const Ref& other) : object_(other.object_), life_(other.life_) {
    if (life_) ++life_->users;
  }
  Ref(Ref&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
  template <class D>
  requires(!std::is_same_v<D, T> && std::is_convertible_v<D*, T*>) Ref(const Ref<D>& other)
      : Ref(static_cast<T*>(other.get())) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    std::swap(life_, other.life_);
    return *this;
  }
  ~Ref() { Watched::release(life_); }

  T* get() const { return life_ && life_->alive ? object_ : nullptr; }
  explicit operator bool() const { return get() != nullptr; }
  T* operator->() const {
    T* object = get();
    if (!object) throwNone(__PRETTY_FUNCTION__);
    return object;
  }
  T& operator*() const { return *operator->(); }
  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }

 private:
  T* object_ = nullptr;
  Watched::Life* life_ = nullptr;
};

}  // namespace engine
