/*
 * Registers the ticker's calls by name and adds the line for the total win, which counts to the
 * sum with fixed time and text.
 */
#include "poker/S900UIInformation.h"

#include "engine/Class.h"

namespace tessarine {

void S900UIInformation::CountTotal(std::uint64_t win) {
  TotalWin({.to = win, .seconds = 0.7f, .text = "TOTAL : {}"});
}

// Three names differ from their methods: SpinWin, FreeWin and TotalWin lead to CountWin,
// CountFreeWin and CountTotal, which take the win alone and fill in the rest.
static const engine::Class<S900UIInformation, TitleInformation> declared("S900UIInformation", [](auto& c) {
  c.method("HideAll", &S900UIInformation::HideAll);
  c.method("Welcome", &S900UIInformation::Welcome);
  c.method("TitleInfo", &S900UIInformation::TitleInfo);
  c.method("FreeSpinInfo", &S900UIInformation::FreeSpinInfo);
  c.method("SpinWin", &S900UIInformation::CountWin);
  c.method("SkipInformation", &S900UIInformation::SkipInformation);
  c.method("FreeWin", &S900UIInformation::CountFreeWin);
  c.method("SkipFreeWin", &S900UIInformation::SkipFreeWin);
  c.method("TotalWin", &S900UIInformation::CountTotal);
  c.method("ShowSkipPopup", &S900UIInformation::ShowSkipPopup);
  c.method("HideSkipPopup", &S900UIInformation::HideSkipPopup);
});

}  // namespace tessarine
