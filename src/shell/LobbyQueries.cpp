/*
 * Sends the three lobby queries, the inbox one with the inbox list's last number.
 */
#include "shell/LobbyQueries.h"

#include "foundation/MyInfo.h"
#include "lobby/InboxList.h"

namespace tessarine {

void LobbyQueries::send() {
  auto& [machines, inbox, notices] = list;
  machines.send();
  notices.send();
  inbox.send({myInfo().inboxList->LastNumber()});
}

}  // namespace tessarine
