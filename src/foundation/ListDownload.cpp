/*
 * Runs one download at a time through ProcQuery: start begins it, and take is polled until it
 * hands over the text or reports a failure.
 */
#include "foundation/ListDownload.h"

#include "engine/Json.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "protocol/ProcQuery.h"
#include "shell/ModeTitle.h"
#include "shell/ProcPopup.h"

namespace tessarine {

static bool isJson(const std::string& text) {
  try {
    engine::Json::parse(text);
    return true;
  } catch (const engine::JsonError&) {
    return false;
  }
}

void ListDownload::start(const std::string& address) {
  // The old query is given up, so its late answer can't be taken for the new one.
  if (query_) ProcQuery::Cancel(*query_);
  query_ = ProcQuery::LoadQuery(address);
}

std::optional<std::string> ListDownload::take() {
  if (!query_ || !ProcQuery::IsComplete(*query_)) return std::nullopt;
  // Cleared before the result is examined, so text or failure is reported once and later calls
  // return nothing until start runs again.
  const int query = *std::exchange(query_, std::nullopt);
  if (!ProcQuery::IsError(query)) {
    auto text = ProcQuery::GetResultUtf8(query);
    if (text && !ProcUtil::IsErrorRespons(*text) && isJson(*text)) return text;
  }
  Debug::LogError("A list of the content server can't be read");
  if (*ProcMode::mode == Def::MODE_TITLE) {
    ModeTitle::Instance()->ConnectionLost();
  } else {
    ProcPopup::Insert("ConnectionLostRetry");
  }
  return std::nullopt;
}

}  // namespace tessarine
