#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace tessarine {

// Notices that the server sends after sign-in, those the player doesn't want to see again, and the
// dates on which store and game will close.
class NoticeInfo {
 public:
  NoticeInfo();
  // Entry i of each list belongs to one notice.
  void SetInfo(std::vector<std::uint32_t> numbers, std::vector<std::string> texts, std::vector<int> types,
               std::vector<int> rewardKinds, std::vector<std::uint64_t> rewards);
  bool isExistNotice();  // moves on to the next one to show

  // The current notice, once isExistNotice said yes.
  std::uint32_t GetNoticeNum() const { return NoticeNum.at(CurrentNoticeidx); }
  const std::string& GetMessage() const { return Message.at(CurrentNoticeidx); }
  int GetNoticeType() const { return NoticeType.at(CurrentNoticeidx); }
  int TypeOfNotice() const { return GetNoticeType(); }
  bool isOwn() const;  // the client's own: the server knows nothing of it
  int GetRewardType() const { return RewardType.at(CurrentNoticeidx); }
  std::uint64_t GetRewardNum() const { return RewardNum.at(CurrentNoticeidx); }

  void AddSkipNotice();
  bool isSkipNotice(std::uint32_t number) const;
  bool IsShopStop() const;  // the store closes within a month, or has closed

  std::uint32_t CurrentNoticeidx = 0;

 private:
  void RemoveSkipList();
  void AppStopNoti();
  void keepSkipList() const;

  std::vector<std::uint32_t> NoticeNum;
  std::vector<std::string> Message;
  std::vector<int> NoticeType, RewardType;
  std::vector<std::uint64_t> RewardNum;
  std::vector<int> SkipNoniceList;
  bool m_bOnce = true;
};

}  // namespace tessarine
