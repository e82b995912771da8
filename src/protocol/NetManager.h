#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "foundation/MonoSingleton.h"
#include "protocol/IWebResponse.h"
#include "protocol/Protocol.h"

namespace tessarine {

enum class NETState { None, Request };
enum class PopupType;
enum class TitleType;

// One queued request.
struct Param {
  std::string protocol;
  bool hasHeader = false;    // the account's id and key go in front
  std::string param = "{}";  // the request message as JSON
  SuccessCallback successCallback;
  ResponseCallback responseCallback;  // hears Error, and Retry when the player tries again
  int number = 0;                     // tells an answer whether its request still waits
  bool hasLeft = false;               // the player, before the answer came
};

// The request queue: one exchange with the game server at a time. A failed request stays at the head
// until the player retries or closes. The answers' handlers fill the game's records before the
// success callback runs.
class NetManager : public MonoSingleton<NetManager> {
 public:
  void Init() override;
  void step() override;

  void AddRequestList(const std::string& protocol, std::string param, bool hasHeader, SuccessCallback success,
                      ResponseCallback response);
  void NetRequest();
  static std::string GetURL(const std::string& protocol);
  void ShowLoading();
  void HideLoading();
  void Next();
  void OnResponseSuccess(IWebResponse& response);
  void OnResponseError(const std::string& error);
  void ClearRequest(const std::string& protocol);  // what waits of a script, but not the one in flight
  void AllClearRequest();                          // an answer that still comes is dropped

  void OnResponseErrorCustom(const std::string& protocol, const std::string& error);
  void ShowErrorPopup(PopupType type, TitleType title, const std::string& message,
                      const std::string& errorCode, const std::string& button1,
                      const std::string& button2 = {});
  void ShowRejoinPopup();
  void LeaveMachine();  // rounds that fail aren't asked for again
  void OnClickRetryButton();
  void OnClickCloseButton();

  // Spins and picks of the open machine
  void SpinREQ(SuccessCallback success, ResponseCallback response);
  void SpinExREQ(SuccessCallback success, ResponseCallback response);
  void SpinEx2REQ(SuccessCallback success, ResponseCallback response);
  void FreeSpinREQ(SuccessCallback success, ResponseCallback response);
  void FreeSpinExREQ(SuccessCallback success, ResponseCallback response);
  void FreeSpinEx2REQ(SuccessCallback success, ResponseCallback response);
  void DealREQ(SuccessCallback success, ResponseCallback response);
  void DrawREQ(SuccessCallback success, ResponseCallback response);
  void PickREQ(SuccessCallback success, ResponseCallback response);
  void PickExREQ(SuccessCallback success, ResponseCallback response);
  void PickEx2REQ(SuccessCallback success, ResponseCallback response);

  // Bonuses and rewards
  void BonusREQ(int bonusKind, SuccessCallback success, ResponseCallback response = {});
  void BonusREQReward(int bonusKind, const std::string& video, int slotIndex, int multiple,
                      SuccessCallback success, ResponseCallback response = {});
  void AdReward(int tk, int ak, SuccessCallback success);
  void LinkRewardREQ(const std::string& link, SuccessCallback success);
  void FacebookShareReward(const std::string& linkToken, int shareKind, SuccessCallback success,
                           ResponseCallback response = {});
  void Recoup(SuccessCallback success, ResponseCallback response);

  // Social features and profile
  void FacebookFriends(const std::string& fb, const std::string& tk, List<std::string> friends,
                       SuccessCallback success, ResponseCallback response = {});
  void FacebookUserInfo(const std::string& fb, SuccessCallback success, ResponseCallback response = {});
  void FacebookFriendsInvite(List<std::string> invited, SuccessCallback success = {},
                             ResponseCallback response = {});
  void SendGiftREQ(List<std::uint64_t> friendCodes, SuccessCallback success);
  void PlayerInfoREQ(std::uint64_t friendCode, SuccessCallback success);
  void RankREQ(int kind, List<std::string> friends, SuccessCallback success);
  void ThumbnailREQ(SuccessCallback success, ResponseCallback response = {});

  // Inbox and notices
  void InBoxListREQ(std::uint64_t number, SuccessCallback success = {});
  void InBoxREQ(std::uint64_t number, bool isAll, SuccessCallback success);
  void NoticeListREQ(SuccessCallback success);
  void NoticeREQ(std::uint32_t number, SuccessCallback success);

  // Purchases
  void SendReceipt(const std::string& receipt, int slotIndex, int dealIndex, SuccessCallback success,
                   ResponseCallback response);
  void SendReceiptLog(const std::string& productId, int state, const std::optional<std::string>& failure,
                      SuccessCallback success = {}, ResponseCallback response = {});
  void SendShopLog(int storeKind, int entryPoint);

  // Machines
  void SlotListREQ(SuccessCallback success);
  void SlotSelectREQ(SuccessCallback success, ResponseCallback response);
  void SlotSelectJrREQ(SuccessCallback success, ResponseCallback response);
  void CheckInfoREQ(SuccessCallback success, ResponseCallback response);

  // Housekeeping
  void StatisticsREQ(SuccessCallback success);
  void GameOptionREQ();
  void ClientIP(SuccessCallback success, ResponseCallback response = {});
  void ResumeREQ(SuccessCallback success);
  void PingREQ(SuccessCallback success, ResponseCallback response);
  void ClientLogREQ(const std::string& key, const std::string& value, SuccessCallback success);

  // Signing in
  void LoginREQ(SuccessCallback success);
  void LoginFacebook(SuccessCallback success);
  void FacebookLogin(const std::string& fb, const std::string& tk, int requestCode, int os,
                     SuccessCallback success, ResponseCallback response = {});

  // A one-way report beside the queue; the answer is not read.
  using Texts = std::vector<std::pair<std::string, std::string>>;
  void SendLog(const std::string& protocol, Texts texts);

  int RetryCount = 0;  // how often in a row the same script was sent
  std::string ApiProtocol;
  int CurrentRetryCount = 0, MaxRetryCount = 0;
  bool IsSuccess = false;
  std::string ErrorCode;
  bool IsShowErrorPopup = false;
  std::deque<Param> requestList;
  NETState netState = NETState::None;

 private:
  template <class Message>
  void add(const char* protocol, Message message, SuccessCallback success, ResponseCallback response = {}) {
    AddRequestList(protocol, engine::writeJson(message), true, std::move(success), std::move(response));
  }
  template <class Message>
  void playRound(const char* protocol, Message message, SuccessCallback success, ResponseCallback response) {
    if (isLeaving()) return;
    RetryCount = 0;
    add(protocol, std::move(message), std::move(success), std::move(response));
  }
  static bool isLeaving();  // the machine's screen; none of its rounds is asked for any more
  void RequestRetryCount(const std::string& protocol);
  bool isHead(int number) const { return !requestList.empty() && requestList.front().number == number; }
  static std::string bodyOf(const Param& request);
  bool endUnreadableRound(const std::string& answer);  // false: nothing says that the server has played one

  int lastNumber_ = 0;
};

}  // namespace tessarine
