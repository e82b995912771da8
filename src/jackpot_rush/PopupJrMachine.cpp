/*
 * Lists the rooms that the lobby socket delivers and takes the player into one. Process() applies
 * a new list, turns button names into picks and listens to the room's socket. An entry runs from
 * pick() through enter(), hear() and select(), with select_lv and select_room in info_rush
 * carrying the choice. Close() notes why the popup ends, and goOn() acts on that once the closing
 * is over. info_rush::slots must hold a machine beforehand, since its front is read throughout.
 */
#include "jackpot_rush/PopupJrMachine.h"

#include <charconv>
#include <fmt/format.h>

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/RoomEntry.h"
#include "jackpot_rush/RushEvent.h"
#include "jackpot_rush/info_rush.h"
#include "protocol/NetManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/PopupClosing.h"
#include "shell/ProcCmmPopup.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Ref;

constexpr engine::Vec2 view{620, 680};
constexpr float rowHeight = 191;
constexpr std::uint64_t bets = 50;  // so many least bets a player must have, and a jackpot worth the visit

// Names a level and the fields of a machine that hold its bets. The table below is indexed by
// room.lv, so its order must match the numbers that takeRooms() gives: 0, 1, 2.
struct Level {
  const char* name;
  std::uint64_t info_rush_slot::*min_bet;    // a line's
  std::uint64_t info_rush_slot::*min_bet_x;  // a spin's
};
constexpr std::array<Level, 3> levels{{
    {"BEGINNER", &info_rush_slot::min_bet_beginner, &info_rush_slot::min_bet_beginner_x},
    {"REGULAR", &info_rush_slot::min_bet_regular, &info_rush_slot::min_bet_regular_x},
    {"EXPERT", &info_rush_slot::min_bet_expert, &info_rush_slot::min_bet_expert_x},
}};

constexpr std::pair<const char*, const char*> grades[] = {
    {"", "txt_jackpot"},  // of no other grade
    {"GRAND", "txt_grand"},
    {"MEGA", "txt_mega"},
    {"MAJOR", "txt_major"},
};

const RoomEntry::Notice noAccess{
    "", "You don't have access to\nthis slot game.Please choose\na different game.", "OK"};

// With a least line bet of 100 on 20 lines, min_bet_x is 2000 and the player needs 100,000 coins.
std::uint64_t neededFor(const info_jr_room& room) {
  return bets * info_rush::slots->front().*levels[room.lv].min_bet_x;
}

// A row as it shows its room. Whether it is marked stays as it is.
void Modify(const Object& row, const info_jr_room& room) {
  const Level& level = levels[room.lv];
  write(row, "txt_num_jackpot", Util::ShortFormatNumber(room.chip_jackpot, 15));
  write(row, "txt_num_person", fmt::format("{} / 10", room.num_user));
  write(row, "txt_prot_progress", fmt::format("{}%", room.prot_progress));
  row.find("gage_progress")->get<engine::Image>()->filled = static_cast<float>(room.prot_progress) / 100;
  write(row, "txt_lv", fmt::format("{} {}", level.name, room.idx_room));
  write(row, "txt_min_bet",
        "Min Total Bet     " + Util::ShortFormatNumber(info_rush::slots->front().*level.min_bet_x, 15));
  // The search skips the first entry, so an empty or unknown grade finds nothing and falls back to
  // txt_jackpot.
  const auto grade = std::find_if(std::begin(grades) + 1, std::end(grades),
                                  [&](const auto& grade) { return grade.first == room.room_eff; });
  const char* shown = grade == std::end(grades) ? grades[0].second : grade->second;
  // All the labels are set, not just the shown one, because a row is reused when its room's grade
  // changes.
  for (const auto& [word, name] : grades) row.find("Jackpot_Grade")->find(name)->setActive(name == shown);
}

class RoomList : public std::enable_shared_from_this<RoomList> {
 public:
  explicit RoomList(const Object& popup);
  bool Process();

 private:
  enum Act { Left, Entered, LobbyLost };  // why it closes

  void Apply();
  void makeRows();
  void clearRows();
  void hear();
  void press(const std::string& button);
  void pick(const info_jr_room& room);
  void enter(const info_jr_room& room);
  void refused();
  void select();
  void Close(Act act);
  void goOn() const;

  PopupClosing closing_;
  const Ref<Object> tf_content, origin;
  std::vector<Ref<Object>> items;  // a row for each room
  bool is_connect = false;         // a room is being entered
  bool isTaken = false;            // it has let the player in; its machine is being selected
};

RoomList::RoomList(const Object& popup)
    : closing_(popup.get<engine::ClipPlayer>()),
      tf_content(popup.find("area_scroll/Content")),
      origin(tf_content->find("item")) {
  origin->setActive(false);
  info_rush::idx_slot = info_rush::slots->front().slot_idx;
  for (const auto& title : popup.find("area_title")->children())
    title->setActive(title->name() == std::to_string(info_rush::idx_slot));
  // idx_select_slot is a position in info_rush::slots, while idx_slot is the machine's own number.
  // The rows appear only when the answer to this request has come.
  ProcJrNetwork::LobbyRoomList2(info_rush::idx_select_slot);
  ProcCacheImg::DownSlotLoadingImg(info_rush::idx_slot);
}

bool RoomList::Process() {
  if (ProcUtil::IsEscape()) Close(Left);
  // goOn() runs just once, in the call that returns true.
  if (closing_.began()) return closing_.over() && (goOn(), true);
  // Once the room has let the player in, the lobby is no longer needed, so losing it must not
  // cancel the selection.
  if (!isTaken && !info_rush::sock_lobby->is_connect) return Close(LobbyLost), false;
  hear();
  if (info_rush::is_new_room_list) Apply();
  // Ignoring buttons during an entry keeps a second room from being requested over the first.
  if (!is_connect) press(ProcInput::nameButton);
  return false;
}

// ---- the list ----

void RoomList::Apply() {
  info_rush::is_new_room_list = false;
  // With an equal count the rows are rewritten in place, so the scroll position and the badge
  // stay. Otherwise they are rebuilt and the view jumps to the marked row.
  if (items.size() != info_rush::rooms->size()) return makeRows();
  for (std::size_t i = 0; i < items.size(); ++i) Modify(*items[i], info_rush::rooms->at(i));
}

void RoomList::makeRows() {
  clearRows();
  const std::vector<info_jr_room>& rooms = info_rush::rooms;
  const float height = std::max(rowHeight * static_cast<float>(rooms.size()), view.y);
  tf_content->setSize({view.x, height});
  int marked = -1;
  for (int i = 0; i < static_cast<int>(rooms.size()); ++i) {
    const auto row = items.emplace_back(origin->copy(tf_content));
    row->setName(fmt::format("item_{}", i + 1));
    // Counted from the content's middle: 4 rows make a height of 764, so the first lies at 286.5
    // and the next at 95.5.
    row->setPosition({0, (height - rowHeight) / 2 - rowHeight * static_cast<float>(i)});
    row->find("btn_enter")->setName(fmt::format("btn_{}", i));
    row->setActive(true);
    Modify(*row, rooms[i]);
    const std::uint64_t needed = neededFor(rooms[i]);
    // The first room that qualifies wins. As takeRooms() lists the highest level first, that is
    // one of the highest level the player can afford whose jackpot is also large enough.
    const bool isBest = marked < 0 && rooms[i].chip_jackpot >= needed && myInfo().Chip() >= needed;
    row->find("most_badge")->setActive(isBest);
    if (isBest) marked = i;
  }
  // The view holds the content at its ends.
  constexpr float fromTop = 485;  // where the marked row comes to lie
  // The position at which the content's upper edge meets the view's. With 8 rows it is -424;
  // marking row 4 then gives -424 + 764 - 485 = -145, which puts that row's upper edge 485 below
  // the view's.
  const float top = (view.y - height) / 2;
  tf_content->setY(marked < 0 ? -10000 : top + rowHeight * static_cast<float>(marked) - fromTop);
}

void RoomList::clearRows() {
  for (const auto& row : items) row->destroy();
  items.clear();
}

// ---- the way into a room ----

void RoomList::press(const std::string& button) {
  if (button == "close") Close(Left);
  if (button == "refresh") ProcJrNetwork::LobbyRoomList2(info_rush::idx_select_slot);
  std::size_t row = 0;
  const auto end = button.data() + button.size();
  // The whole name must be a number: "12" picks row 12, while "close" or "12a" ends here.
  if (button.empty() || std::from_chars(button.data(), end, row).ptr != end) return;
  Debug::LogWarning(fmt::format("idx_pick - {}", row));
  if (row < info_rush::rooms->size()) pick(info_rush::rooms->at(row));
}

void RoomList::pick(const info_jr_room& room) {
  if (ProcUtil::IsDisConnect()) {
    return ProcCmmPopup::Popupconfirm("CONNECTION LOST", "The connection was lost,\nPlease try again", "OK",
                                      {});
  }
  const std::uint64_t needed = neededFor(room);
  if (myInfo().Chip() >= needed) return enter(room);
  ProcCmmPopup::Popupconfirm("",
                             fmt::format("A minimum balance of\n<color=yellow>{}</color> coins is required\n"
                                         "to join the <color=yellow>{}</color> group",
                                         Util::AddComma(needed), levels[room.lv].name),
                             "OK", {});
}

void RoomList::enter(const info_jr_room& room) {
  is_connect = true;
  // Levels count from 0 in the list but from 1 on the way into a room, so expert, 2, is kept as 3.
  // select() takes the 1 off again.
  info_rush::select_lv = room.lv + 1;
  info_rush::select_room = room.idx_room;
  GUIManager::Instance().ShowLoading();
  RoomEntry::ConnectRoom([] { ProcJrNetwork::RoomEnter(info_rush::select_lv, info_rush::select_room); },
                         [list = weak_from_this()] {
                           // Held weakly, since the popup may be gone by the time the connection
                           // fails.
                           const auto self = list.lock();
                           if (!self) return;
                           self->refused();
                           ProcCmmPopup::Popupconfirm(noAccess.title, noAccess.text, noAccess.button, {});
                         });
}

void RoomList::refused() {
  GUIManager::Instance().HideLoading();
  is_connect = false;
}

void RoomList::hear() {
  if (!info_rush::sock_game->is_connect) return;
  const auto text = info_rush::sock_game->Recv();
  // Process() has stored the packet's contents by now, whatever its type. An answer that comes
  // after the entry was given up is not acted on.
  if (!text || ProcJrNetwork::Process(*text) != "G2C_room_enter" || !is_connect) return;
  RoomEntry::End();
  if (ProcJrNetwork::result_ec == 0) return select();
  refused();
  RoomEntry::PopupError(noAccess, {});
}

void RoomList::select() {
  // is_connect stays true as well, which keeps the buttons off while the machine is being
  // selected.
  isTaken = true;
  MyInfo& my = myInfo();
  my.SlotIndex = info_rush::idx_slot;
  my.MinBet = info_rush::slots->front().*levels.at(info_rush::select_lv - 1).min_bet;
  my.Weekly = 0;
  Debug::Log(fmt::format("slot select - {}", *info_rush::idx_slot));
  NetManager::Instance().SlotSelectJrREQ(
      [list = weak_from_this()](IWebResponse&) {
        Debug::Log("on select");
        if (const auto self = list.lock()) self->Close(Entered);
      },
      {});
}

void RoomList::Close(Act act) {
  // The first reason counts; a later Escape or lost connection cannot replace it.
  if (closing_.began()) return;
  clearRows();
  if (act != Entered && is_connect) refused();
  closing_.press(act);
}

// The lobby's socket is closed in every case, the room's only if the player did not enter. On the
// way in, hear() has already ended the RoomEntry.
void RoomList::goOn() const {
  ProcJrNetwork::CloseLobbyNull();
  if (closing_.choice() == Entered) {
    return GUIManager::Instance().FadeInOut(engine::Callback<>([] {
      ProcPopup::ClearPopup();
      RushEvent::isInRoom = true;
      ModeLobby::Instance()->EnterSlot();
    }));
  }
  RoomEntry::End();
  ProcJrNetwork::CloseRoomNull();
  if (closing_.choice() == LobbyLost) ProcPopup::Insert("jr_connection_lost");
}

}  // namespace

ProcPopup::Done PopupJrMachine::Init() {
  ProcUtil::PlayShowPopup();
  // It must be owned by a shared_ptr, or weak_from_this() would give the callbacks an empty
  // pointer and their answers would be dropped.
  return [list = std::make_shared<RoomList>(**ProcPopup::go_current)] { return list->Process(); };
}

}  // namespace tessarine
