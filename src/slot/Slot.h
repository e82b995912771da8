#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Json.h"
#include "engine/Static.h"

#include "slot/MonoState.h"

namespace tessarine {

class UIButton;
class UINumber;
enum class ResponseType;
struct IWebResponse;

// Base of every machine's root component. Most operations are empty here: the base fixes their names
// and who calls them, each machine fills those it needs.
class Slot : public MonoState {
 public:
  using Success = engine::Callback<IWebResponse&>;
  using Failure = engine::Callback<ResponseType>;
  enum class Press { Spin, Stop, Auto, Bet, Shop, Info };

  void created() override;
  void started() override;
  void destroyed() override;

  virtual void Init();
  virtual void ChangeBetting(int) {}
  virtual void UpdateCredits() {}  // the shown balance counts up to the true one
  virtual void SetCredits() {}     // and is set to it at once
  virtual void CheckAutoPlay() {}  // while the spin button is held

  virtual void ShowPopup() {}
  virtual void HidePopup() {}
  virtual void HideNeonsign() {}
  virtual void BetDisbleComponent() {}  // hide, and show again, what would draw over the bet list
  virtual void BetEnableComponent() {}
  virtual void PayTableDisbleComponent() {}
  virtual void PayTableEnableComponent() {}
  virtual void ResolutionSet() {}
  virtual bool goesBack() { return false; }  // the back key closes what the machine has opened itself
  virtual int GetLimitBet();                 // the highest bet the player may choose and can afford
  virtual void ShowLevelPopup() {}
  virtual void HideLevelPopup() {}
  virtual void ChangeBetIndex(bool plus);
  virtual void OnSpinResponseSuccess(IWebResponse&) {}
  virtual void OnSpinResponseError(ResponseType) {}
  virtual void OnLocalSpinResponseSuccess() {}

  // Buttons. All but those of the spin panel are deaf while auto-play is being armed.
  virtual void OnClickUserInfoButton();
  virtual void OnClickInfoButton();
  virtual void OnClickShopButton();
  virtual void OnClickLobbyButton();
  virtual void OnClickBetUpButton();
  virtual void OnClickBetDownButton();
  virtual void OnClickMexBetButton();
  virtual void OnClickMenuButton();
  virtual void OnClickBetButton() {}
  virtual void OnClickSpinButton() {}
  virtual void OnSpinButtonDown() {}
  virtual void OnSpinButtonDownEnd() {}
  virtual void OnClickAutoButton() {}
  virtual void OnClickStopButton() {}
  virtual void sound(Press button) const;  // of a press

  // The open machine's symbols: server ids in the order in which they were added. A symbol's place
  // is its client index, which picks the picture of a cell.
  static inline engine::Static<std::vector<int>> dicSymbolMapping;
  static inline engine::Static<int> normalSymbolCount{
      0};                                  // those that fillers may use: normal ones and the wild
  static void AddNormalSymbol(int count);  // starts a new map
  static void AddSpecialSymbol(int specialSymbolIndex);
  static int GetClientSymbolIndex(int serverSymbolIndex);  // -1 and a log line when unknown
  static int GetServerSymbolIndex(int clientSymbolIndex);

  // Off line: the next recorded answer of this machine, read as T (WebSpin, ...), takes the road of a live
  // one. The callback runs inside this call. Without an answer the round ends as after a failed request.
  template <class T>
  void LocalJsonSpin(const Success& successCallback, const Failure& responseCallback) {
    replay(
        [&](const engine::Json& line, const engine::Callback<const std::string&>& failed) {
          typename T::Response answer;
          engine::readJson(line, answer);
          answer.OnResponse(successCallback, failed);
        },
        responseCallback);
  }
  static void GetLocalJsonFile();
  static inline engine::Static<std::map<int, engine::Json>> dicLocalSymbol;
  static inline engine::Static<int> JsonDataLine{0};

  int reelSets = 0;  // that one spin plays
  int payLines = 0;
  int BetButtonSpin = 0;  // spins until the highlight of the bet button goes
  engine::Ref<UINumber> uiNumber;
  engine::Ref<UIButton> uiButton;
  bool isWin = false;         // a win is being counted up: no spin may start
  bool IsPlayReady = false;   // the machine has finished its own start
  bool IsWideSlot = false;    // wide screen layout
  bool JackpotWheel = false;  // a jackpot wheel covers the machine

 protected:
  // For ResolutionSet(): a light that reaches further on long screens, with its size on those of 18:9
  // and 18.5:9.
  static void fitToScreen(const engine::Object& light, float long18, float long18Half);
  bool opens(const char* what, Press button);  // clicks, unless auto-play is being armed

 private:
  using Answer =
      std::function<void(const engine::Json& line, const engine::Callback<const std::string&>& failed)>;
  void replay(const Answer& answer, const Failure& responseCallback);
  bool offLine(Press button);  // said with a popup; the button only clicks
  bool acts();
};

}  // namespace tessarine
