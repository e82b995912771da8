#pragma once
#include <cstdint>
#include <string>

#include "engine/Ui.h"

#include "shell/DialogContent.h"

namespace tessarine {

struct IWebResponse;

// A player's card: his own, which he may change, or somebody else's. The second page holds his records.
class DCUserInfo : public DialogContent {
 public:
  // Whose profile; its close button leads back to the dialog of class `back`.
  struct Whose {
    std::string name;
    std::uint64_t code = 0;  // 0 = the player's own
    engine::Picture face;
    std::string back;
  };
  static void Open(const Whose& whose);
  static void Open() { Open(Whose()); }
  static void SetUserInfo(const std::string& name, std::uint64_t code, engine::Picture face);
  static bool IsNullOrSpace(const std::string& text);

  void started() override;
  void step() override;
  void OnBackButton() override;

  void OnToggle(int page);
  void ShowVipclub();
  void ShowEditPhoto();
  void EditNickName();
  void ChangeNickName();  // the entry has ended
  void OnShowDetailVip();

  engine::Ref<engine::Object> profile, record;           // the pages
  engine::Ref<engine::Object> btn_Profile, btn_Records;  // their tabs while lit
  engine::Ref<engine::Object> btn_Photo, btn_Name, btn_pancil;
  engine::Ref<engine::InputField> nickName;
  engine::Ref<engine::Image> userImage;

 private:
  void fill(IWebResponse& answer);
  bool isOwn = false;
};

}  // namespace tessarine
