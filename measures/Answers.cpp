/*
 * Compares how long a spin answer takes to become a WebSpin::Response with how long parsing its
 * JSON alone takes, and allows twice as long.
 */
#include "Measure.h"
#include "protocol/SpinMessages.h"

namespace tessarine {
namespace {

constexpr const char* answer =
    R"({"EC":0,"DV":5,"SB":[4,1,0,6,2,3,3,3,7,1,5,0,2,4,6],"WL":[1],"FC":0,"CH":998000,"LV":1,"XP":[10,500],"LC":[],)"
    R"("JD":[5000.0],"JC":[1234.0],"BWKD":0,"WBIT":0,"VLV":0,"VXP":[0,1000],"VLC":[],"IBWC":0})";

}  // namespace

MEASURE("spin answers read, against their JSON alone", 2.0) {
  return ratio(
      [] {
        // Two thousand answers make one run long enough to time.
        for (int i = 0; i < 2000; ++i) {
          WebSpin::Response read;
          engine::readJson(answer, read);
          used(read);
        }
      },
      [] {
        for (int i = 0; i < 2000; ++i) used(engine::Json::parse(answer));
      });
}

}  // namespace tessarine
