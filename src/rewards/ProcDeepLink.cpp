/*
 * Cuts a link's text at each '&' into names and values and hands them to ProcReward::ReceiveEvent.
 * Type and LinkToken must both be present, while Seq may be missing.
 */
#include "rewards/ProcDeepLink.h"

#include <map>
#include <sstream>

#include "foundation/Debug.h"
#include "rewards/ProcReward.h"

namespace tessarine {

// "Type=..&LinkToken=..&Seq=..", among whatever else a link carries.
bool ProcDeepLink::Unilink(const std::string& query) {
  Debug::Log("unilink - " + query);
  std::map<std::string, std::string> values;
  std::istringstream pieces(query);
  for (std::string piece; std::getline(pieces, piece, '&');) {
    const std::size_t equals = piece.find('=');
    if (piece.starts_with("https") || piece.starts_with('$') || equals == std::string::npos) continue;
    const std::size_t begin = equals + 1;
    // The value stops at a second '=', a '?' or a '$', so "Seq=5?x=1" gives "5". When a name comes
    // twice, the later value wins.
    values[piece.substr(0, equals)] = piece.substr(begin, piece.find_first_of("=?$", begin) - begin);
  }
  const auto type = values.find("Type"), token = values.find("LinkToken"), seq = values.find("Seq");
  if (type == values.end() || token == values.end()) return false;
  Debug::Log("ok receive event");
  ProcReward::ReceiveEvent(type->second, token->second,
                           seq == values.end() ? std::nullopt : std::optional(seq->second));
  return true;
}

}  // namespace tessarine
