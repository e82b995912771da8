#include "foundation/ListDownload.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "protocol/ProcQuery.h"
#include "shell/ModeTitle.h"

namespace tessarine {

void ListDownload::start(const std::string& address) {
  if (query_) ProcQuery::Cancel(*query_);
  query_ = ProcQuery::LoadQuery(address);
}

std::optional<std::string> ListDownload::take() {
  if (!query_ || !ProcQuery::IsComplete(*query_)) return std::nullopt;
  const int query = *std::exchange(query_, std::nullopt);
  if (!ProcQuery::IsError(query)) {
    auto text = ProcQuery::GetResultUtf8(query);
    if (text && !ProcUtil::IsErrorRespons(*text)) return text;
  }
  Debug::LogError("A list of the content server can't be read");
  ModeTitle::Instance()->ConnectionLost();
  return std::nullopt;
}

}  // namespace tessarine
