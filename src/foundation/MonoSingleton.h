#pragma once
#include <string>

#include "engine/Scene.h"
#include "engine/Static.h"

#include "foundation/Debug.h"

namespace tessarine {

std::string typeName(const std::type_info& type);

// Base of the managers that live for the whole run, one of each kind:
//
//   class SoundManager : public MonoSingleton<SoundManager> { void Init() override; ... };
//   SoundManager::Instance().Play("se_button", false);
template <class T>
class MonoSingleton : public engine::Component {
 public:
  // Found in the scene or made when there is none. Registered before Init runs, because Init uses
  // other managers and even the new one.
  static T& Instance() {
    if (!*_instance) {
      if (auto placed = engine::Scene::find<T>()) {
        enlist(*placed);
      } else {
        const std::string name = typeName(typeid(T));
        Debug::LogWarning("MonoSingleton::No instance of " + name + ", a temporary one is created.");
        engine::Object::create(name)->template add<T>();
      }
    }
    return **_instance;
  }
  static bool exists() { return static_cast<bool>(*_instance); }

  virtual void Init() {}  // once, whichever comes first: the look-up or the creation
  virtual void Dispose() {}

  void created() override {
    if (!*_instance) enlist(static_cast<T&>(*this));
  }
  void destroyed() override {
    if (!*_instance || engine::Scene::destroying()) return;
    Debug::Log("MonoSingleton::OnDestroy():: instance=" + (*_instance)->object().name());
    const engine::Ref<T> instance = std::exchange(*_instance, nullptr);
    instance->Dispose();
    instance->object().destroy();
  }
  // The scene goes next, and the manager with it: what else ends there still finds this one, not a new one.
  void quitting() override {
    if ((*_instance).get() == this) (*_instance)->Dispose();
  }

 private:
  static void enlist(T& instance) {
    _instance = engine::Ref<T>(&instance);
    instance.Init();
  }
  static inline engine::Static<engine::Ref<T>> _instance;
};

}  // namespace tessarine
