/*
 * Lays out the keys for the catalogue, for entering a machine and for the jackpots of others.
 * usable() states what an answer must hold before its fill() can work, and fill() then passes the
 * lists on. The jackpot answer has neither and overrides OnResponse() instead.
 */
#pragma once
#include "protocol/IWebResponse.h"

// The catalogue of machines, the entry into one, and other players' jackpots.
namespace tessarine {

struct WebSlotList {
  using Request = NoKeys;
  struct Response : IWebResponse {
    List<int> DP, DX, DY, OP, SL, SC, LN;
    List<std::uint64_t> BT, JL, LV;
    std::uint64_t FC = 0;
    List<int> JP;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("DP", DP)("DX", DX)("DY", DY)("OP", OP)("SL", SL)("SC", SC)("LN", LN)("BT", BT);
      v("JL", JL)("LV", LV)("FC", FC)("JP", JP);
    }

   protected:
    const CodeRule& rule() const override;
    // A catalogue without machines or without JL is refused, even when its code reports success.
    bool usable() const override { return !SL.empty() && !JL.empty(); }  // the list is built once a run
    void fill() override;
  };
};

struct WebSlotSelect {
  struct Request {
    int SI = 0;
    std::uint64_t BT = 0;
    int OS = 0, WS = 0, JR = 0;
    template <class V>
    void fields(V& v) {
      v("SI", SI)("BT", BT)("OS", OS)("WS", WS)("JR", JR);
    }
    Request& SetRush();
  };
  struct Response : IWebResponse {
    int AV = 0;
    List<std::uint64_t> BT;
    List<int> BL;
    // Unlike a plain List, these tell a key that is absent from a list that is empty.
    MaybeList<double> JD, JC;
    MaybeList<std::uint64_t> PD;
    List<int> BW;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("AV", AV)("BT", BT)("BL", BL)("JD", JD)("JC", JC)("PD", PD)("BW", BW);
    }

   protected:
    // Each bet needs a level limit at its index: five bets with four limits are refused, while
    // spare limits do no harm. PD may be missing, and fill() tests for it.
    bool usable() const override { return !BT.empty() && BL.size() >= BT.size() && JD && JC; }
    void fill() override;
  };
};

struct WebCheckInfo {
  struct Request {
    int SI = 0;
    template <class V>
    void fields(V& v) {
      v("SI", SI);
    }
  };
  struct Response : IWebResponse {
    List<int> TH;
    List<std::string> NK, FB;
    List<int> JK;
    List<std::uint64_t> JW;
    List<int> SL;
    List<std::string> SN, JN;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("TH", TH)("NK", NK)("FB", FB)("JK", JK)("JW", JW)("SL", SL)("SN", SN)("JN", JN);
    }

    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;
  };
};

}  // namespace tessarine
