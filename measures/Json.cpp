/*
 * Times reading a spin answer into its message against nlohmann's parsing of the same text; the
 * reading may take twice as long.
 */
#include "engine/Json.h"

#include <nlohmann/json.hpp>

#include "Measure.h"
#include "protocol/SpinMessages.h"

MEASURE("a spin answer into its message, against parsing it alone", 2) {
  const std::string answer =
      R"({"EC":0,"DS":"","DV":25,"SB":[1,2,3,4,5,6,7,8,9,10,11,20,1,2,3],"WL":[1,4,9],"CD":[],"BG":0,"FC":0,)"
      R"("CH":123456789012,"LV":17,"XP":[123456,200000],"LC":[],"JD":[1000.5,2000.25,40000,100000],)"
      R"("JC":[1034.5,2011.75,40123.5,100456.25],"PB":0,"BWKD":0,"WBIT":0,"VLV":2,"VXP":[120,500],"VLC":[],"IBWC":3})";
  // Wraps a read into a run of a thousand, so that the clock's own grain hardly counts; read is
  // held by copy, as the returned function outlives the parameter.
  const auto thousand = [](auto read) {
    return [read] {
      for (int i = 0; i < 1000; ++i) read();
    };
  };
  return ratio(thousand([&] {
                 tessarine::WebSpin::Response message;
                 engine::readJson(answer, message);
                 used(message);
               }),
               thousand([&] { used(nlohmann::json::parse(answer)); }));
}
