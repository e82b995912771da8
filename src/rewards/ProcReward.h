#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

struct dataReward {
  std::string type;
  std::string linktoken;
  std::optional<std::string> seq;
};

// Says whether anything modal is up, and claims reward links one at a time while the lobby is quiet.
class ProcReward {
 public:
  static constexpr const char* nameEventReward = "EventReward2";

  static bool IsPopup();
  static void Link();
  static void Init();  // the queue starts; a link that was kept comes first
  static void Process();
  static void ReceiveEvent(const std::string& type, const std::string& linktoken,
                           const std::optional<std::string>& seq);
  static void ClickEvent(const std::string& type, const std::string& linktoken,
                         const std::optional<std::string>& seq);
  static std::optional<std::string> GetEvent();  // the claim of the oldest link
  static std::string MakeJsonData(const dataReward& reward);
  static void Resume();
  static void Restart();  // a claim whose answer will never come is made again

 private:
  using Object = engine::Static<engine::Ref<engine::Object>>;
  static inline Object go_popup, go_once, go_modal, go_content, go_paytable, tf_custompopup;
  static inline engine::Static<std::vector<dataReward>> listDataReward;
  static inline engine::Static<std::optional<dataReward>> asked;  // its claim is under way
  static inline engine::Static<float> time{0.0f};
  static inline engine::Static<bool> is_init{false};
  static inline engine::Static<bool> is_process{false};
};

}  // namespace tessarine
