/*
 * Lays out a dealer's deal as the JSON answer to one request. The form named in the machine's data
 * picks a list key and a record of default values; each result is laid over those defaults and
 * goes into that list, or the first one goes straight beside the deal's own fields. A deal without
 * results is answered with its fields alone.
 */
#include "Answer.h"

namespace {

// Read by the number of Asked, so the order here has to follow that enumeration.
constexpr const char* requests[] = {"spin", "free", "pick"};

struct Form {
  const char* list;  // of records, one for each result; none: the first one's fields stand beside the others
  Json record;       // what each record must have
};

Form shapeOf(Asked asked, const std::string& form) {
  const Json none = Json::array();
  if (asked == Asked::Spin && form == "ex")
    return {"SP", {{"DV", 0}, {"SB", none}, {"WL", none}, {"MT", 0}, {"FS", 0}}};
  if (asked == Asked::FreeSpin && form == "ex")
    return {"FS", {{"DV", 0}, {"SB", none}, {"WL", none}, {"MT", 0}, {"FC", 0}}};
  if (asked == Asked::FreeSpin && form.empty()) return {"FS", {{"DV", 0}, {"SB", none}, {"WL", none}}};
  if (asked == Asked::Pick && form == "ex2")
    return {"PK", {{"DV", 0}, {"MT", 0}, {"SB", nullptr}, {"WL", nullptr}}};
  return {nullptr, asked == Asked::Pick ? Json::object() : Json{{"DV", 0}, {"SB", none}, {"WL", none}}};
}

}  // namespace

std::optional<std::string> formOf(const Machine& machine, Asked asked) {
  const Json& forms = machine.data.contains("requests") ? machine.data["requests"] : Json::object();
  const char* request = requests[static_cast<int>(asked)];
  if (!forms.contains(request)) return std::nullopt;
  return forms[request].get<std::string>();
}

Json inForm(const Machine& machine, Asked asked, const Deal& deal) {
  Json answer = deal.fields.is_null() ? Json::object() : deal.fields;
  if (deal.results.empty()) return answer;
  const Form form = shapeOf(asked, formOf(machine, asked).value_or(""));
  const auto whole = [&](const Json& result) {
    Json record = form.record;
    // The result goes over the defaults: its own values win, and a key it lacks keeps the default.
    record.update(result);
    return record;
  };
  if (form.list) {
    for (const Json& result : deal.results) answer[form.list].push_back(whole(result));
  } else {
    answer.update(whole(deal.results.front()));
  }
  return answer;
}
