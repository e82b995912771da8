/*
 * Shows a player's profile and lets him edit it if it is his own. Whose it is travels through
 * fields of GUIManager: Open or SetUserInfo writes them, started() reads them, shows what is known
 * at once and asks the server, and fill() adds the rest when the answer comes. isOwn is settled in
 * started() and decides there and in fill() what can be edited. A new name goes out through
 * ProfileChange, a new picture through DCEditPhoto.
 */
#include "lobby/dialogs/DCUserInfo.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "lobby/dialogs/DCEditPhoto.h"
#include "lobby/dialogs/ProfileChange.h"
#include "lobby/social/SignInOut.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "protocol/SocialMessages.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "store/info_vip.h"
#include "store/popups/PopupVipInfo.h"

namespace tessarine {
namespace {

constexpr int longestName = 50;             // letters; the server keeps no more
constexpr engine::Vec2 nameAlone{430, 50};  // of a name without the pencil beside it

// The way to the next level, as the server tells it: how far, and how long it is. At the top it is over.
struct Way {
  // Entry 0 is how far, entry 1 the goal. goal has to be declared before done, since members are
  // initialised in that order and done is capped by it. The cap keeps goal - done from wrapping
  // below zero: {130, 100} gives done 100 and nothing left.
  explicit Way(const List<std::uint64_t>& list)
      : goal(entry(list, 1)), done(std::min(entry(list, 0), goal)) {}
  // A goal of 0 counts as full and is never divided by. {30, 120} gives 0.25.
  float part() const { return goal == 0 ? 1 : static_cast<float>(done) / static_cast<float>(goal); }
  std::uint64_t goal, done;
};

}  // namespace

void DCUserInfo::Open(const Whose& whose) {
  // The facts are written after the dialog is shown, but have to be there before its started()
  // reads them.
  GUIManager::Instance().ShowDialog<DCUserInfo>();
  SetUserInfo(whose.name, whose.code, whose.face);
  GUIManager::Instance().UserInfoPreState = whose.back;
}

void DCUserInfo::SetUserInfo(const std::string& name, std::uint64_t code, engine::Picture face) {
  GUIManager& gui = GUIManager::Instance();
  gui.UserInfoName = name;
  gui.UserInfoCode = code;
  gui.UserInfoFace = std::move(face);
}

// Whose it is stands there by now. The next one is the player's own unless it is told otherwise.
void DCUserInfo::started() {
  GUIManager& gui = GUIManager::Instance();
  // Taking the code leaves 0 behind. Name and face may stay, as they are not looked at for the own
  // profile.
  const std::uint64_t code = std::exchange(gui.UserInfoCode, 0);
  // The player's own code counts too, so he can edit his card even when it was opened from a list
  // of players.
  isOwn = code == 0 || code == myInfo().FriendCode;
  nickName->set(isOwn ? myInfo().NickName : gui.UserInfoName);
  if (!isOwn) nickName->object().setSize(nameAlone);
  // Without a face the picture of the layout stays.
  if (!isOwn && gui.UserInfoFace) userImage->picture = gui.UserInfoFace;
  // Stands in until the answer brings the points that are really left.
  write(*profile, "vip/txt_point", Util::AddComma(info_vip::row(0).point));
  NetManager::Instance().PlayerInfoREQ(code, {this, &DCUserInfo::fill});
}

void DCUserInfo::step() {
  DialogContent::step();
  if (isOwn) userImage->picture = myInfo().MyFace;  // it may change meanwhile
}

void DCUserInfo::fill(IWebResponse& response) {
  const auto& answer = response.as<WebPlayerInfo::Response>();
  write(*profile, "Chips(Text)", Util::ShortFormatNumber(answer.CH, 12));
  write(*profile, "Text(Level)", std::to_string(answer.LV));
  // Filled from 0 to 1.
  profile->find("Image(bar)")->get<engine::Image>()->filled = Way(answer.XP).part();
  write(*profile, "FriendCode", std::to_string(answer.FC));

  nickName->setEnabled(isOwn);
  nickName->limit = longestName;  // for what is typed: other names are shown as they are
  for (const auto& button : {btn_Photo, btn_Name, btn_pancil}) button->setActive(isOwn);
  profile->get<SignInOut>()->Show(isOwn);

  const auto vip = profile->find("vip");
  const Way points(answer.VXP);
  write(*vip, "txt_lv", std::to_string(answer.VLV));
  write(*vip, "txt_description", fmt::format("STATUS POINT TO VIP {} :", answer.VLV + 1));
  // What is still missing: points {30, 120} show 90 for the level named in the line above.
  write(*vip, "txt_point", Util::AddComma(points.goal - points.done));
  vip->find("vip_exp_gage/gage_cur")->get<engine::Image>()->filled = points.part();
  if (isOwn) vip->find("see_all")->get<engine::Image>()->color = {};
  vip->find("btn_vip")->setActive(isOwn);

  // The order is that of the fields Text0 to Text3.
  const std::uint64_t number[] = {answer.WC, answer.JP, answer.BG, answer.SP};
  for (int i = 0; i < 4; ++i) {
    write(*record, fmt::format("value/Text{}", i), Util::ShortFormatNumber(number[i], 20));
  }
}

void DCUserInfo::OnToggle(int page) {
  ProcUtil::PlayButtonSound();
  // Page and lit tab go together. A number other than 0 or 1 would hide both pages.
  for (const auto& part : {profile, btn_Profile}) part->setActive(page == 0);
  for (const auto& part : {record, btn_Records}) part->setActive(page == 1);
}

void DCUserInfo::EditNickName() {
  nickName->focus();
}

void DCUserInfo::ChangeNickName() {
  Debug::Log("ChangeNickName");
  // A blank entry is not sent; the field gets the present name back.
  if (IsNullOrSpace(nickName->text())) return nickName->set(myInfo().NickName);
  // The present picture goes along unchanged, because the request carries both.
  ProfileChange::Send(nickName->text(), myInfo().Thumbnail, {this, [this](bool) {
                                                               // A player who is typing again keeps what he types.
                                                               // Otherwise the field takes the name from myInfo(),
                                                               // which ProfileChange has set by now: the new one on
                                                               // success, the old one on failure.
                                                               if (nickName->isFocused()) return;
                                                               nickName->set(myInfo().NickName);
                                                             }});
}

bool DCUserInfo::IsNullOrSpace(const std::string& text) {
  // True for empty text as well. Only these six characters count as space, so a wider Unicode
  // space passes as a letter.
  return text.find_first_not_of(" \t\r\n\v\f") == std::string::npos;
}

void DCUserInfo::ShowEditPhoto() {
  ProcUtil::PlayButtonSound();
  DCEditPhoto::Open();
}

void DCUserInfo::ShowVipclub() {
  ProcUtil::PlayButtonSound();
}

void DCUserInfo::OnShowDetailVip() {
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().HideDialog();
  ProcPopup::Insert("VipInfo", {PopupVipInfo::ToProfile});
}

// The close button goes back to where the profile was opened; the back key closes it.
void DCUserInfo::OnBackButton() {
  SetPreContent(GUIManager::Instance().UserInfoPreState);
  DialogContent::OnBackButton();
}

static const engine::Class<DCUserInfo, DialogContent> declared("DCUserInfo", [](auto& c) {
  c.field("profile", &DCUserInfo::profile);
  c.field("record", &DCUserInfo::record);
  c.field("btn_Profile", &DCUserInfo::btn_Profile);
  c.field("btn_Records", &DCUserInfo::btn_Records);
  c.field("btn_Photo", &DCUserInfo::btn_Photo);
  c.field("btn_Name", &DCUserInfo::btn_Name);
  c.field("btn_pancil", &DCUserInfo::btn_pancil);
  c.field("nickName", &DCUserInfo::nickName);
  c.field("userImage", &DCUserInfo::userImage);
  c.method("OnToggle", &DCUserInfo::OnToggle);
  c.method("ShowVipclub", &DCUserInfo::ShowVipclub);
  c.method("ShowEditPhoto", &DCUserInfo::ShowEditPhoto);
  c.method("EditNickName", &DCUserInfo::EditNickName);
  c.method("ChangeNickName", &DCUserInfo::ChangeNickName);
  c.method("OnShowDetailVip", &DCUserInfo::OnShowDetailVip);
});

}  // namespace tessarine
