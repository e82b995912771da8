#pragma once
#include "protocol/IWebResponse.h"

// Free coins: timed and daily bonuses, videos, reward links, shares, and the offer on leaving a machine.
namespace tessarine {

struct WebBonus {
  struct Request {
    int BK = 0;  // Def::BONUS_TYPE_...
    template <class V>
    void fields(V& v) {
      v("BK", BK);
    }
  };
  struct Request2 {  // earned by a video
    int BK = 0;
    std::string VI;
    int SI = 0, BM = 0;
    template <class V>
    void fields(V& v) {
      v("BK", BK)("VI", VI)("SI", SI)("BM", BM);
    }
  };
  struct Response : IWebResponse {
    int BK = 0;
    std::uint64_t CH = 0, BC = 0;  // balance, coins of this bonus
    int BM = 0;
    std::uint64_t LC = 0, FR = 0;  // comeback and friend coins
    int BP = 0, BD = 0;            // bought wheel spins left; seconds to the next wheel
    int DX = 0, DT = 0;            // stamps; seconds to the next
    int SX = 0, ST = 0;            // starter bonuses; seconds to the next
    int SH = 0;                    // seconds to the next hourly bonus
    float WBM = 0;                 // the win-booster wheel's target
    int WB = 0;
    std::uint64_t VP = 0;  // what the VIP level adds
    int SH2 = 0;           // seconds to the next store gift
    std::int64_t BT = 0;   // start of the time bonus
    int VT = 0, VN = 0;    // videos: seconds to the refill, left
    int IBWC = 0;
    std::uint64_t total() const { return BC + LC + FR + VP; }
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("BK", BK)("CH", CH)("BC", BC)("BM", BM)("LC", LC)("FR", FR)("BP", BP)("BD", BD);
      v("DX", DX)("DT", DT)("SX", SX)("ST", ST)("SH", SH)("WBM", WBM)("WB", WB)("VP", VP)("SH2", SH2)("BT",
                                                                                                      BT);
      v("VT", VT)("VN", VN)("IBWC", IBWC);
    }

   protected:
    void fill() override;
  };
};

struct WebAdReward {
  struct Request {
    int TK = 0, AK = 0;
    template <class V>
    void fields(V& v) {
      v("TK", TK)("AK", AK);
    }
  };
  struct Response : IWebResponse {
    std::uint64_t CH = 0;
    int PP = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("PP", PP);
    }
  };
};

struct WebLinkReward {
  struct Request {
    std::string LI;
    template <class V>
    void fields(V& v) {
      v("LI", LI);
    }
  };
  struct Response : IWebResponse {
    std::uint64_t CH = 0;
    std::string LI, LT;
    std::uint64_t RC = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("LI", LI)("LT", LT)("RC", RC);
    }
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;

   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
    void fill() override;
  };
};

struct WebFacebookShareReward {
  struct Request {
    std::string LK;
    int BT = 0;
    template <class V>
    void fields(V& v) {
      v("LK", LK)("BT", BT);
    }
  };
  struct Response : IWebResponse {
    std::uint64_t CH = 0, RC = 0;
    int RN = 0;  // not 0: the reward is granted
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("RC", RC)("RN", RN);
    }
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;

   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
    void fill() override;
  };
};

struct WebRecoup {
  using Request = NoKeys;
  struct Response : IWebResponse {
    std::string PIS;
    float PPS = 0;
    std::uint64_t PCS = 0;
    std::string PID;
    float PPD = 0;
    std::uint64_t PCD = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("PIS", PIS)("PPS", PPS)("PCS", PCS)("PID", PID)("PPD", PPD)("PCD", PCD);
    }

   protected:
    const CodeRule& rule() const override;
  };
};

}  // namespace tessarine
