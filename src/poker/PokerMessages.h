#pragma once
#include "protocol/IWebResponse.h"

// A round of video poker: the deal shows the player's hand, the draw ends every hand that was played.
namespace tessarine {

struct WebDeal {
  struct Request {
    int SI = 0;
    std::uint64_t BT = 0;  // a hand
    int BD = 0, HN = 0;
    std::string CH;  // a developer's command
    template <class V>
    void fields(V& v) {
      v("SI", SI)("BT", BT)("BD", BD)("HN", HN)("CH", CH);
    }
  };
  struct Response : IWebResponse {
    MaybeList<engine::Json> HL;
    std::uint64_t CH = 0;
    int LV = 0;
    MaybeList<std::uint64_t> XP, LC;
    int VLV = 0;
    MaybeList<std::uint64_t> VXP, VLC;
    std::uint64_t JC = 0;
    int IBWC = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("HL", HL)("CH", CH)("LV", LV)("XP", XP)("LC", LC)("VLV", VLV)("VXP", VXP)("VLC",
                                                                                                      VLC);
      v("JC", JC)("IBWC", IBWC);
    }

   protected:
    void fill() override;
  };
};

struct WebDraw {
  struct Request {
    int SI = 0;
    MaybeList<int> HI;  // places of the held cards, from 1; none when no card is held
    template <class V>
    void fields(V& v) {
      v("SI", SI)("HI", HI);
    }
  };
  struct Response : IWebResponse {
    MaybeList<engine::Json> HL;
    std::uint64_t CH = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("HL", HL)("CH", CH);
    }

   protected:
    void fill() override;
  };
};

void needHands();  // throws when no answer has brought any: the round can't be shown

}  // namespace tessarine
