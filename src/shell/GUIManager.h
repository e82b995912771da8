#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Json.h"
#include "engine/Ui.h"

#include "foundation/MonoSingleton.h"
#include "shell/DialogContent.h"
#include "shell/PopupType.h"
#include "shell/RunPath.h"
#include "shell/UICoinDirection.h"

namespace tessarine {

class CustomPopup;
class Slot;
class UIBetPopup;
class UIDialog;
class UIFadeInOut;
class UIInfoPopMenu;
class UILoading;
class UIPayTable;
class UIPopup;
enum class WinType;

// The one entry to all shared pieces of the user interface. Popups share two dark backdrops and one
// callback that the next completed close runs.
class GUIManager : public MonoSingleton<GUIManager> {
 public:
  static constexpr float FadeDelay = 0.4f;
  using Action = engine::Callback<>;

  void Init() override;

  // ---- loading overlay and input ----
  void ShowLoading();
  void HideLoading();
  void ShowLoadingpercent();
  void HideLoadingpercent();
  void EventSystem(bool isShow);  // false: no touch at all
  bool IsShowPopup() const;       // is anything modal up?

  // ---- system popup ----
  void ShowPopup(PopupType type, TitleType title, const std::string& desc, const std::string& errorCode,
                 const std::string& buttonLabel1, const std::string& buttonLabel2 = {});
  void ShowCallbackPopup(PopupType type, TitleType title, const std::string& desc,
                         const std::string& errorCode, const std::string& buttonLabel1, Action okAction,
                         const std::string& buttonLabel2 = {}, Action cancelAction = {});
  void SimplePopup(const std::string& desc, PopupType type, Action okAction = {}, Action cancelAction = {});
  void ShowRoundError();  // the server has played one that can't be shown
  void HidePopup(bool isImmediate);
  void PopupCloseCallback(Action closeCallBack) { callbackClose = std::move(closeCallBack); }

  // ---- hosted popups ----
  engine::Ref<tessarine::CustomPopup> CustomPopup(engine::Ref<engine::Object> obj,
                                                  const std::string& prefabName);
  engine::Ref<tessarine::CustomPopup> CustomPopup(engine::Ref<engine::Object> obj,
                                                  const std::string& prefabName, RunPath runPath, bool sound);
  void CloseCustomPopup();
  void DestroyCustomPopup(bool isImmediate);
  void HideGUI();     // the common close: fades, then runs the callback
  void HideGUINow();  // at once, without callback
  bool IsFading() const;
  void EffectOn();
  void EffectOff();

  // ---- dialogs ----
  engine::Ref<DialogContent> ShowDialog(const std::string& type);  // none when there is no such dialog
  template <class T>
  engine::Ref<T> ShowDialog() {
    return dynamic_cast<T*>(ShowDialog(typeName(typeid(T))).get());
  }
  void HideDialog();
  void HideDialogNow();

  // ---- machine popups ----
  void BetPopup(Slot& slot, engine::Vec3 pos);
  void HideBetPopup();
  void InfoPopup(Slot& slot, engine::Vec3 pos);
  void ClassicInfoPopup(Slot& slot, engine::Vec3 pos);
  void HideInfoMenu();
  void HideInfoGUI();
  void ShowPayTablePopup(int tab);
  void HidePayTablePopup();

  // ---- win celebrations; the callback runs when the celebration has ended ----
  void ShowWinPopup(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, Action callback,
                    bool share);
  void ShowWinPopup(WinType winType, std::uint64_t winChip, Action callback, bool share);
  void ShowDirectWinPopup(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, Action callback);
  void ShowDirectWinPopup(WinType winType, std::uint64_t winChip, Action callback);

  // ---- store, coins, fade ----
  void Store(bool is_coin_tab = true);
  void OpenDirectStore(bool is_coin_tab = true);
  void ShowNoCredit();
  void CoinDirection(UICoinDirection::CoinDirection direction);
  void FadeInOut(Action darkest, Action closed = {});

  // ---- avatars ----
  void LoadThumbnailInfoFromJson();
  engine::Picture GetThumbnailSprite(int index) const;
  void UIFaceBookThumbnail(bool init);

  engine::Ref<UILoading> uiLoading;
  engine::Ref<UIFadeInOut> uiFadeInOut;
  engine::Ref<engine::Object> goPopup;  // the backdrop of hosted popups, dialogs, bet list, menus, pay table
  engine::Ref<engine::Object> goModal;  // the backdrop of the system popup
  engine::Ref<UIPopup> uiPopup;
  engine::Ref<UIDialog> uiDialog;
  engine::Ref<UIPayTable> uiPayTable;
  engine::Ref<UIBetPopup> uiBetPopup;
  engine::Ref<UIInfoPopMenu> uiInfoPop, uiClassicInfoPop;
  engine::Ref<UICoinDirection> uiCoinDirection;
  engine::Ref<engine::Object> eventSystem;
  engine::Ref<tessarine::CustomPopup> customPopup;  // the hosted one
  Action callbackClose;
  Action ActionWinPopupClose;  // of the current win celebration; whoever follows it runs and clears it
  WinType win_type{};          // of the last celebration asked for
  std::uint64_t win_chip = 0;
  std::string UserInfoName, UserInfoPreState;  // handed over to the profile dialog
  std::uint64_t UserInfoCode = 0;              // the same; 0 = the player's own
  engine::Picture UserInfoFace;
  std::vector<std::pair<int, engine::Json>> thumbnailSortList;
  engine::Ref<engine::Image> LoginFace;  // the player's picture of the social network

 private:
  engine::Ref<tessarine::CustomPopup> host(engine::Ref<engine::Object> obj, bool fades, RunPath runPath);
  void showModal();
  void clearBackdrop();
  void celebrate(WinType winType, std::uint64_t coins, Action callback);
};

}  // namespace tessarine
