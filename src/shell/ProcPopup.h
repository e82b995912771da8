#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Static.h"
#include "engine/Value.h"

#include "foundation/InfoProcQue.h"

namespace tessarine {

struct InfoProcPopup {
  std::string type;  // a name of PopupTable
  engine::Arguments args;
  int number = 0;  // tells whose template arrives
};

// The queue of named popups: one is shown at a time, in the first frame in which nothing modal is up.
// Every name with its arguments stands in PopupTable.cpp.
class ProcPopup {
 public:
  static constexpr float TIME_SCALE = 0.12f, TIME_UNPACK = 0.25f;
  enum Mode {
    MODE_WAIT_TIME,
    MODE_SCALE_UP,
    MODE_SCALE_DOWN,
    MODE_NORMAL,
    MODE_CLOSE,
    MODE_PROCESS,
    MODE_WAIT_PREFAB,
  };
  // Of a polled popup: true once it is finished. Copies share what the popup remembers.
  class Done {
   public:
    Done(std::nullptr_t = nullptr) {}
    template <class F>
    requires std::is_invocable_r_v<bool, F&> Done(F step)
        : step_(std::make_shared<std::function<bool()>>(std::move(step))) {}
    explicit operator bool() const { return step_ != nullptr; }
    bool operator()() const { return (*step_)(); }

   private:
    std::shared_ptr<std::function<bool()>> step_;
  };

  static void Init();
  static void Process();

  // A name that is queued already keeps its first arguments. Every insert closes the hosted popup, which is
  // settled like one that can't open: a popup that has paid must owe nothing more.
  static void Insert(const std::string& type, engine::Arguments args = {});
  static void InsertFront(const std::string& type, engine::Arguments args = {});
  static void InsertFrontAlways(const std::string& type, engine::Arguments args = {});
  static void CloseHosted();   // and settles it: a machine may wait for its end
  static void LeaveMachine();  // what the machine has opened, or still wants to, goes with it
  static bool isShown(const std::string& type) { return is_process && *name_popup == type; }
  static bool IsHavePopup() { return !lst->empty(); }
  static void ClosePopup();
  static void Withdraw(const std::string& type);  // closes, or never opens
  static void ClearPopup();
  static void ForcePopup();  // starts the request at the head

  // Display steps of the popup on the screen, used by those that open it.
  static void SetMode(int m, float t);
  static void InsertQue(int m, float t);
  static void Next();
  static void PopupOnce(bool is_scale);
  static void FrontPopup(const std::string& type, const engine::Arguments& args);

  static inline engine::Static<std::vector<InfoProcPopup>> lst;
  static inline engine::Static<bool> is_process{false};  // a popup of the queue is on the screen
  static inline engine::Static<bool> is_download{false};
  static inline engine::Static<engine::Ref<engine::Object>> obj_prefab;  // the copy of its template
  static inline engine::Static<std::string> name_popup;
  static inline engine::Static<engine::Ref<engine::Object>> go_once;     // where small popups are shown
  static inline engine::Static<engine::Ref<engine::Object>> go_current;  // the small popup
  static inline engine::Static<Done> popup_process;
  static inline engine::Static<std::int64_t> add_chip{
      std::int64_t{0}};  // what an interrupt popup's button credits

 private:
  static bool startsAnew(const std::string& type);
  static std::string templateName(const std::string& type);
  static void unpack(int number, const std::string& name, engine::Ref<engine::Object> prefab);
  static void CompleteDownload(int number, engine::Ref<engine::Object> prefab);
  static void StartPopup();
  static bool toFront(int number);
  static void drop(int number, const std::string& why);  // it can't be shown
  static void giveUp(const std::string& type, engine::Arguments args);
  static void settle(const std::string& type, engine::Arguments args);  // what it owes
  static void stepDisplay();
  static void SetScrollSensitive();

  static inline engine::Static<std::vector<InfoProcQue>> proc_que;
  static inline engine::Static<int> mode{static_cast<int>(MODE_NORMAL)};
  static inline engine::Static<float> time{0.0f};
  static inline engine::Static<float> time_wheel{0.0f};
  static inline engine::Static<engine::Arguments> arguments;  // of the popup on the screen
  static inline engine::Static<int> numbers{0};
  static inline engine::Static<int> loading{0};  // the request whose template is on its way
  static inline engine::Static<engine::Ref<engine::Object>> unpacked;  // the template, when it is there
  static inline engine::Static<double> time_unpacked{0.0};             // when its pictures are
  static inline engine::Static<bool> is_scale_up{false};
  static inline engine::Static<bool> is_once{false};
};

}  // namespace tessarine
