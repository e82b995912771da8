/*
 * Creates the player's records in Init() and keeps the current spin's results and a key-value file
 * beside them. The file is read into tempDic when a key is first used, and each change writes the
 * whole of it back. IsAbleReview() and LastSlotIndex() combine a stored key with a record, so
 * Init() has to come before them.
 */
#include "foundation/DataManager.h"

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/Log.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/FileIO.h"
#include "foundation/JackpotInfo.h"
#include "foundation/LogSender.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "foundation/Statistics.h"
#include "foundation/Util.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SlotList.h"
#include "slot/SpinInfo.h"
#include "store/ShopInfo.h"

namespace tessarine {
namespace {

constexpr const char* file = "localtemp.sav";

}  // namespace

// Defined here because unique_ptr needs the complete record types to delete them, and the header
// only declares those.
DataManager::DataManager() = default;
DataManager::~DataManager() = default;

void DataManager::Init() {
  SetLogEnable(false);
  myInfo = std::make_unique<MyInfo>();
  myInfo->Platform = 2;
  // An unknown country leaves the header's "ETC" in place.
  if (!engine::Device::facts().country.empty()) CountryCode = engine::Device::facts().country;
  myInfo->LocalDataLoad(1);
  // Comes after the load, so the index is 1 whatever was loaded.
  myInfo->SlotIndex = 1;
  shopInfo = std::make_unique<ShopInfo>();
  slotInfo = std::make_unique<SlotInfo>();
  slotList = std::make_unique<SlotList>();
  jackpotInfo = std::make_unique<JackpotInfo>();
  noticeInfo = std::make_unique<NoticeInfo>();
  pickInfo = std::make_unique<PickInfo>();
  statistics = std::make_unique<Statistics>();
}

void DataManager::SetLogEnable(bool enable) {
  Debug::ToggleShowDebugMessages(true);
  LogSender::SetShowWarningMessage(false);
  // A deployment text "log" of "on" wins over false, which is what Init() passes.
  engine::Log::setEnabled(enable || Deployment::text("log") == "on");
}

std::string DataManager::BuildServer() {
  static constexpr const char* words[] = {"DEV", "QA", "QA", "BETA", "LIVE"};
  const int type = static_cast<int>(Config::a().urlType);
  return type >= 0 && type < static_cast<int>(std::size(words)) ? words[type] : "Error";
}

bool DataManager::EqualsCountryCode(const std::string& code) const {
  // Given both ends, equal() compares lengths, too: "us" matches "US" but not "USA". The unsigned
  // char keeps tolower() defined for bytes above 127.
  return std::equal(CountryCode.begin(), CountryCode.end(), code.begin(), code.end(),
                    [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

SpinInfo& DataManager::GetSpinInfo(int index) {
  // With two results held, index 2 appends a third; 3 or -1 makes at() throw.
  if (index == static_cast<int>(spinInfoList.size())) spinInfoList.push_back(std::make_unique<SpinInfo>());
  return *spinInfoList.at(index);
}

void DataManager::AddSpinInfo(const SpinInfo& info) {
  spinInfoList.push_back(std::make_unique<SpinInfo>(info));
}

void DataManager::SetTempData() {
  if (tempDic) return;
  tempDic = FileIO::Deserialize(file);
  // Anything but an object, such as a list, gives way to an empty object, so that keys can be
  // found and set.
  if (tempDic->kind() != engine::Json::Kind::Object) tempDic = engine::Json::object();
}

const engine::Json* DataManager::GetKeyData(const std::string& key) {
  SetTempData();
  const engine::Json* value = tempDic->find(key);
  // A stored null counts as missing. The pointer leads into tempDic: use it before the next change
  // of a key.
  return value && !value->isNull() ? value : nullptr;
}

// A file that can't be written is logged where that happens; the value holds until the game ends.
void DataManager::SetKeyData(const std::string& key, engine::Json value) {
  SetTempData();
  (*tempDic)[key] = std::move(value);
  FileIO::Serialize(file, *tempDic);
}

void DataManager::RemoveKeyData(const std::string& key) {
  SetTempData();
  tempDic->remove(key);
  FileIO::Serialize(file, *tempDic);
}

bool DataManager::IsAbleReview() {
  const engine::Json* date = GetKeyData("ReviewDate");
  // Without a numeric date, 0 is subtracted and the wait has long passed.
  const std::int64_t since = Util::GetUnixEpochTime() - (date && date->isNumber() ? date->asLong() : 0);
  // At 86,400 seconds, exactly one day, the answer is still no.
  return since >= 86401 && myInfo->ReviewPrice != 0;
}

int DataManager::LastSlotIndex() {
  const engine::Json* last = GetKeyData("LastSlot");
  if (!last || !last->isNumber()) return -1;
  for (int i = 0; i < static_cast<int>(slotList->m_listSlotInfo.size()); ++i) {
    // Compares the machine's own index but returns its position in the list.
    if (slotList->GetLobbySlotIndex(i) == last->asLong()) return i;
  }
  return -1;
}

static const engine::Class<DataManager> declared("DataManager");

}  // namespace tessarine
