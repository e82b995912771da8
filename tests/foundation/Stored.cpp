// What has to survive a restart: the key-value file, the journal of uncollected coins, skipped notices.
#include "engine/Clock.h"
#include "engine/Storage.h"

#include "Game.h"
#include "foundation/DataManager.h"
#include "foundation/Md5Hash.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_balance.h"
#include "slot/SpinInfo.h"

namespace tessarine {
namespace {

// Loads first, so the checks see what was stored and not what the last call left in memory.
std::string journal() {
  ProcInterrupt::Load();
  std::string text;
  for (const auto& [type, value] : *ProcInterrupt::lst) text += type + " " + std::to_string(value) + ", ";
  return text;
}

// Entries are stored as base64 over JSON pairs, with the amount as a string. Equal types aren't
// merged, and minus_cash adds up unknown ones too: 2000 + 10,000,000,000 + 5 + 1. Remove then
// drops both purchases at once, RemoveETC the unknown type, and the key itself goes with the last
// entry.
TEST(ProcInterrupt, KeepsWhatIsNotCollected) {
  Game game;
  ProcInterrupt::Insert("purchase", 2000);
  EXPECT_EQ(engine::fromBase64(engine::Settings::text("Interrupt")), R"([["purchase","2000"]])");
  ProcInterrupt::Insert("winbooster", 10'000'000'000);
  ProcInterrupt::Insert("purchase", 5);
  ProcInterrupt::Insert("unknown", 1);
  EXPECT_EQ(journal(), "purchase 2000, winbooster 10000000000, purchase 5, unknown 1, ");
  EXPECT_EQ(ProcInterrupt::minus_cash(), 10'000'002'006u);
  ProcInterrupt::RemoveETC();
  ProcInterrupt::Remove("purchase");
  EXPECT_EQ(journal(), "winbooster 10000000000, ");
  ProcInterrupt::Remove("winbooster");
  EXPECT_FALSE(engine::Settings::has("Interrupt"));
}

// The three kinds of damage are text that isn't base64, JSON that breaks off, and an amount that
// isn't a number. Each gets a Game of its own, so that no case inherits the journal of the one
// before.
TEST(ProcInterrupt, ADamagedJournalIsDroppedAndANewOneBegins) {
  for (const std::string& damaged :
       {std::string("%%%"), engine::base64("{"), engine::base64(R"([["purchase","x"]])")}) {
    Game game;
    engine::Settings::set("Interrupt", damaged);
    ProcInterrupt::RemoveETC();
    EXPECT_EQ(journal(), "");
    EXPECT_FALSE(engine::Settings::has("Interrupt"));
    ProcInterrupt::Insert("purchase", 1);
    EXPECT_EQ(journal(), "purchase 1, ");
  }
}

// The file is compared right after the calls, with no frame run between, so nothing may wait for a
// later save.
TEST(KeyValueFile, IsWrittenAtOnceAndAnUnreadableOneIsEmpty) {
  Game game;
  DataManager& data = DataManager::Instance();
  data.SetKeyData("LastSlot", 5);
  data.SetKeyData("IsFirstSlot5", true);
  data.RemoveKeyData("LastSlot");
  EXPECT_EQ(engine::Files::read("localtemp.sav"), R"({"IsFirstSlot5":true})");
  engine::Files::write("localtemp.sav", "{\"half");
  // A second manager is needed because the first still holds its values in memory and wouldn't
  // show what the broken file yields.
  DataManager second;
  EXPECT_EQ(second.GetKeyData("IsFirstSlot5"), nullptr);
  second.SetKeyData("a", 1);
  EXPECT_EQ(engine::Files::read("localtemp.sav"), R"({"a":1})");
}

TEST(KeyValueFile, KeepsInMemoryWhatTheDiskRefuses) {
  Game game;
  // Making a folder inside "localtemp.sav" turns that name into a folder, so writing the file must
  // fail.
  engine::Files::makeFolder("localtemp.sav/in the way");
  DataManager::Instance().SetKeyData("LastSlot", 5);
  EXPECT_EQ(DataManager::Instance().GetKeyData("LastSlot")->asInt(), 5);
  game.expectLog("localtemp.sav");
}

// Version 3 is recorded for "a", so a_3.ab stays; a_2.ab is superseded and "b" has no record at
// all. Files lie under the MD5 of their names, so a leftover can't be told by its file name and
// the names to keep have to be hashed for the comparison.
TEST(PackagesOfOld, GoWhenNoRecordedVersionNamesThem) {
  Game game;
  myInfo().localData.SetVersion("a", 3);
  for (const char* name : {"a_2.ab", "a_3.ab", "b_1.ab"}) ProcUtil::SaveAssetBundle(name, "bytes");
  ProcUtil::DelNotUseAssetBundle();
  EXPECT_EQ(engine::Files::list("Data"), std::vector<std::string>{Md5Hash::GetMd5Hash("a_3.ab")});
  EXPECT_EQ(ProcUtil::LoadAssetBundle("a_3.ab"), "bytes");
  EXPECT_TRUE(Md5Hash::VerifyMd5Hash("", "d41d8cd98f00b204e9800998ecf8427e"));
}

// Index 0 is the first result itself, not a copy, and a change made through a returned reference
// lasts. An index too far out throws rather than growing the list.
TEST(DataManager, HandsOutOneMoreResultThanItHas) {
  Game game;
  DataManager& data = DataManager::Instance();
  SpinInfo& first = data.GetFirstSpinInfo();
  data.GetSpinInfo(1).Dividend = 7;
  EXPECT_EQ(&data.GetSpinInfo(0), &first);
  EXPECT_EQ(data.GetSpinInfo(1).Dividend, 7u);
  EXPECT_THROW(data.GetSpinInfo(3), std::out_of_range);
}

// The day has to be exceeded: at exactly 86,400 seconds the answer is still no, and one second
// more makes it yes.
TEST(DataManager, AsksForAReviewADayAndASecondLater) {
  Game game;
  myInfo().ReviewPrice = 100;
  DataManager::Instance().SetKeyData("ReviewDate", Util::GetUnixEpochTime() - 86400);
  EXPECT_FALSE(DataManager::Instance().IsAbleReview());
  game.run(1);
  EXPECT_TRUE(DataManager::Instance().IsAbleReview());
}

class NoticesTest : public ::testing::Test {
 protected:
  // Numbers the notices from 1 and gives the five parallel arrays the same length, as the shortest
  // one limits how many notices result.
  void receive(int count) {
    std::vector<std::uint32_t> numbers;
    for (int i = 1; i <= count; ++i) numbers.push_back(i);
    notices().SetInfo(numbers, std::vector<std::string>(count, "text"), std::vector<int>(count),
                      std::vector<int>(count), std::vector<std::uint64_t>(count));
  }
  NoticeInfo& notices() { return *DataManager::Instance().noticeInfo; }
  // Sets the store's stop date relative to now, negative days lying in the past. The app's own
  // date stays fixed, so that a message naming it can be compared word for word.
  void stopsIn(double days) {
    info_balance::s_strShopStopDay =
        engine::Clock::text("yyyy-MM-dd HH:mm:ss", engine::Clock::utcNow() + days * 86400);
    info_balance::s_strAppStopDay = "2031-12-31";
  }
  Game game;
};

// AddSkipNotice marks the notice at the current index, here numbers 1 and 10. Fresh NoticeInfo
// objects are asked, since they can know the marks only from storage. A list of five leaves the
// mark of the absent 10 alone; a list of eleven without 10 removes it but keeps that of 1, and an
// empty list clears both.
TEST_F(NoticesTest, SkippedOnesStaySkippedUntilTheyAreGone) {
  receive(10);
  notices().AddSkipNotice();
  notices().CurrentNoticeidx = 9;
  notices().AddSkipNotice();
  receive(5);
  ASSERT_TRUE(notices().isExistNotice());
  EXPECT_EQ(notices().GetNoticeNum(), 2u);
  EXPECT_TRUE(NoticeInfo().isSkipNotice(10)) << "short lists prune nothing";
  receive(11);
  EXPECT_TRUE(NoticeInfo().isSkipNotice(10));
  notices().SetInfo({1, 2, 3, 4, 5, 6, 7, 8, 9, 20, 21}, std::vector<std::string>(11), std::vector<int>(11),
                    std::vector<int>(11), std::vector<std::uint64_t>(11));
  EXPECT_FALSE(NoticeInfo().isSkipNotice(10));
  EXPECT_TRUE(NoticeInfo().isSkipNotice(1));
  receive(0);
  EXPECT_FALSE(NoticeInfo().isSkipNotice(1));
  EXPECT_FALSE(notices().isExistNotice());
}

// The store closes once fewer than 31 days remain, and a date long past keeps it closed. Without a
// date it stays open.
TEST_F(NoticesTest, TheStoreStopsAMonthAhead) {
  EXPECT_FALSE(notices().IsShopStop());
  stopsIn(31.1);
  EXPECT_FALSE(notices().IsShopStop());
  stopsIn(30.9);
  EXPECT_TRUE(notices().IsShopStop());
  stopsIn(-100);
  EXPECT_TRUE(notices().IsShopStop());
}

TEST_F(NoticesTest, OperatorsWriteStopDatesInManyForms) {
  using engine::Clock;
  info_balance::s_strAppStopDay = "2031-12-31";
  constexpr std::int64_t monthBefore = 1930143600 - 31 * 86400;  // 2031-03-01 15:00 by the wall clock
  // Sets the clock to the UTC moment at which the local clock reads wallClock. Twice the time less
  // its local reading subtracts the zone's offset: nine hours ahead gives wallClock - 32,400. This
  // keeps the test independent of the machine's time zone.
  const auto stopsAt = [&](std::int64_t wallClock) {
    Clock::setUtc(static_cast<double>(2 * wallClock - Clock::secondsOf(Clock::local(wallClock))));
    return notices().IsShopStop();
  };
  // In the forms with slashes and the year last, the month comes first: 3/1/2031 is the first of
  // March. Each text must give the same moment to the second, so exactly 31 days before it the
  // store is open, and a second later it's closed.
  for (const char* text :
       {"2031-03-01 15:00:00", "2031-03-01T15:00:00", "2031/3/1 15:00", "2031.03.01T15:00",
        "3/1/2031 3:00:00 PM", "03/01/2031 03:00 pm", "March 01, 2031 15:00", "1 March 2031 3:00 PM"}) {
    SCOPED_TRACE(text);
    info_balance::s_strShopStopDay = text;
    EXPECT_FALSE(stopsAt(monthBefore));
    EXPECT_TRUE(stopsAt(monthBefore + 1));
  }
  // A date followed by words is refused as a whole instead of being read as far as it goes. An
  // unreadable date leaves the store open and is logged.
  for (const char* text : {"soon", "2031-03-01 at three"}) {
    info_balance::s_strShopStopDay = text;
    EXPECT_FALSE(stopsAt(monthBefore + 1));
    game.expectLog(std::string("Unreadable stop date - ") + text);
  }
}

// The shutdown notice takes the place of the received ones the first time. The next list shows its
// own first notice again, so the warning can't hide the others for good.
TEST_F(NoticesTest, AComingShutdownBecomesTheNotice) {
  stopsIn(10);
  receive(3);
  ASSERT_TRUE(notices().isExistNotice());
  EXPECT_EQ(notices().GetNoticeNum(), 91919191u);
  EXPECT_NE(notices().GetMessage().find("will be terminated on December 31, 2031.\n"), std::string::npos);
  receive(3);
  EXPECT_EQ(notices().GetNoticeNum(), 1u) << "once a run";
}

// The second array has two entries, so two notices result and index 2 lies past the end. That has
// to read as no notice, not as an access out of range.
TEST_F(NoticesTest, ShortArraysGiveFewerNotices) {
  notices().SetInfo({1, 2, 3}, {"a", "b"}, {1, 1, 1}, {0, 0, 0}, {0, 0, 0});
  notices().CurrentNoticeidx = 2;
  EXPECT_FALSE(notices().isExistNotice());
}

}  // namespace
}  // namespace tessarine
