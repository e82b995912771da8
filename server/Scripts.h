#pragma once

#include "Game.h"

// The answers of the game's scripts, each without its code: 0 is added, others are thrown as a Refusal.
Json login(Game& game, const Json& in, std::int64_t now);
Json billing(Game& game, const Json& in, std::int64_t now);
Json socialLogin(Call& call);

Json slotList(Call& call);
Json slotSelect(Call& call);
Json slotSpin(Call& call);
Json slotFreeSpin(Call& call);
Json slotPick(Call& call);
Json statistics(Call& call);
// What a paid round has done to the player: its experience, and his account under CH to IBWC.
Json progress(Call& call);

bool isPokerTable(int machine);
// The next hand of a table, [110,111,112,113,101] or "110 111 112 113 101"; false when it can't be dealt
// there.
bool orderHand(Game& game, int table, const Json& cards);
Json pokerSelect(Call& call);
// A hand that was dealt and never drawn is drawn as it lies; its coins wait in the inbox.
void pokerSettle(Call& call);
Json pokerDeal(Call& call);
Json pokerDraw(Call& call);

Json bonus(Call& call);
Json adReward(Call& call);
Json linkReward(Call& call);
Json shareReward(Call& call);
Json purchase(Call& call);
Json recoupCheck(Call& call);
Json winBooster(const Game& game, const Account& account);  // the bought wheel that still waits: WB to WBL

Json friends(Call& call);
Json friendsGift(Call& call);
Json friendsInvite(Call& call);
Json socialUser(Call& call);
Json playerInfo(Call& call);
Json rank(Call& call);
Json thumbnailChange(Call& call);
Json inboxList(Call& call);
Json inboxCollect(Call& call);

Json noticeList(Call& call);
Json notice(Call& call);
Json checkInfo(Call& call);
Json clientIp(Call& call);
Json resume(Call& call);
Json ping(Call& call);
Json nothing(Call& call);
