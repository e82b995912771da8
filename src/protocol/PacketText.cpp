#include "protocol/PacketText.h"

#include <algorithm>
#include <array>

#include "engine/Json.h"

namespace tessarine {

namespace {

// Compared exactly, with capitals and small letters told apart.
constexpr std::array<std::string_view, 4> secrets{"CK", "TK", "AK", "purchaseToken"};

std::size_t skipBlanks(std::string_view text, std::size_t at) {
  return std::min(text.find_first_not_of(" \t\r\n", at), text.size());
}

// A quote, escaped or not: documents travel inside texts of others. Gives the place behind it.
std::size_t quoteAt(std::string_view text, std::size_t at) {
  const std::size_t quote = std::min(text.find_first_not_of('\\', at), text.size());
  return quote < text.size() && text[quote] == '"' ? quote + 1 : std::string_view::npos;
}

// Behind a key's closing quote: the place where its text value begins, if it has one.
std::size_t valueAt(std::string_view text, std::size_t at) {
  at = skipBlanks(text, at);
  if (at == text.size() || text[at] != ':') return std::string_view::npos;
  return quoteAt(text, skipBlanks(text, at + 1));
}

// Counts the backslashes before the opening quote. A quote with no more than that closes the
// value, one with more belongs to it: a value opened by \" goes on past \\\" and ends at the next
// \". The place returned lies before the closing backslashes, so they stay in the log.
std::size_t valueEnd(std::string_view text, std::size_t begin) {
  const std::size_t opening = begin - 1;
  std::size_t escapes = 0;
  while (escapes < opening && text[opening - 1 - escapes] == '\\') ++escapes;
  for (std::size_t at = begin; at < text.size(); ++at) {
    std::size_t here = 0;
    while (at < text.size() && text[at] == '\\') ++at, ++here;
    if (at < text.size() && text[at] == '"' && here <= escapes) return at - here;
  }
  // A value that is cut off has no closing quote, so all the rest is left out.
  return text.size();
}

}  // namespace

std::string packetLog(std::string_view json) {
  std::string shown;
  std::size_t shownTo = 0;
  for (std::size_t at = json.find('"'); at != std::string_view::npos; at = json.find('"', at + 1)) {
    const std::string_view rest = json.substr(at + 1);
    const auto secret =
        std::find_if(secrets.begin(), secrets.end(), [&](const auto& key) { return rest.starts_with(key); });
    if (secret == secrets.end()) continue;
    // The quote must follow the name directly, so a longer key such as "CKX" isn't taken for "CK".
    const std::size_t keyEnd = quoteAt(json, at + 1 + secret->size());
    const std::size_t value = keyEnd == std::string_view::npos ? keyEnd : valueAt(json, keyEnd);
    if (value == std::string_view::npos) continue;
    // Copies up to and including the opening quote: "CK":"abc" is shown as "CK":"".
    shown += json.substr(shownTo, value - shownTo);
    shownTo = valueEnd(json, value);
    // The search goes on at the value's end, so nothing inside the value is taken for a key.
    at = shownTo - 1;
  }
  return shown += json.substr(shownTo);
}

std::string unescaped(std::string_view json) {
  std::string text;
  std::size_t from = 0;
  for (std::size_t at = json.find("\\u"); at != std::string_view::npos; at = json.find("\\u", from)) {
    std::size_t end = at;  // neighbours are read together: one sign may take two of them
    while (json.substr(end, 2) == "\\u") end = std::min(end + 6, json.size());
    text += json.substr(from, at - from);
    try {
      text += engine::Json::parse('"' + std::string(json.substr(at, end - at)) + '"').asText();
    } catch (const engine::JsonError&) {
      // A run that can't be read, such as one cut short, stays as it was.
      text += json.substr(at, end - at);
    }
    from = end;
  }
  return text += json.substr(from);
}

std::string rawBody(std::string_view json) {
  std::string body = "params=";
  bool inText = false;
  for (std::size_t i = 0; i < json.size(); ++i) {
    const char c = json[i];
    // The character behind a backslash is copied along with it, so an escaped quote doesn't flip
    // inText.
    if (c == '\\') {
      body += c;
      if (++i < json.size()) body += json[i];
    } else if (c == '+' && !inText) {
      // Outside texts a plus can be left out without changing the number: 1e+5 becomes 1e5.
      continue;  // of an exponent
    } else if (c == '&') {
      body += "\\u0026";
    } else if (c == '+') {
      body += "\\u002b";
    } else if (c == '%') {
      body += "\\u0025";
    } else {
      if (c == '"') inText = !inText;
      body += c;
    }
  }
  return body;
}

}  // namespace tessarine
