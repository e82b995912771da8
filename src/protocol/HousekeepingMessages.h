/*
 * Declares small messages as pairs of a request and an answer. Their fields templates hand a
 * visitor the key and the member together, so one list ties the wire names to the data. The
 * answers build on IWebResponse, which turns a result code into a callback with the help of
 * rule().
 */
#pragma once
#include "protocol/IWebResponse.h"

// Statistics, options, developer devices, the return from the background, probes.
namespace tessarine {

struct WebStatistics {
  struct Request {
    int SI = 0, KD = 0;
    template <class V>
    void fields(V& v) {
      // The visitor's result is called again, which makes the chain. The quoted key is what the
      // visitor sees, so a member can be renamed but its key can't.
      v("SI", SI)("KD", KD);
    }
  };
  // Most numbers come in pairs, an int and a 64-bit sum: BWC goes to BigWin and BW to BigWinChips,
  // FI to Free and FW to FreeChips.
  struct Response : IWebResponse {
    std::uint64_t CH = 0, WC = 0, UC = 0;
    int SP = 0, WN = 0, BWC = 0;
    std::uint64_t BW = 0;
    int SWC = 0;
    std::uint64_t SW = 0;
    int MWC = 0;
    std::uint64_t MW = 0;
    int GRC = 0;
    std::uint64_t GR = 0;
    int MJC = 0;
    std::uint64_t MJ = 0;
    int MNC = 0;
    std::uint64_t MN = 0;
    int FI = 0;
    std::uint64_t FW = 0;
    int PI = 0;
    std::uint64_t PW = 0;
    float UP = 0;
    template <class V>
    void fields(V& v) {
      // This template hides the one in IWebResponse, so EC and DS must be listed again. Without EC
      // the code would stay 0 and a failure would pass for a success.
      v("EC", EC)("DS", DS)("CH", CH)("WC", WC)("UC", UC)("SP", SP)("WN", WN)("BWC", BWC)("BW", BW)("SWC",
                                                                                                    SWC);
      v("SW", SW)("MWC", MWC)("MW", MW)("GRC", GRC)("GR", GR)("MJC", MJC)("MJ", MJ)("MNC", MNC)("MN", MN);
      v("FI", FI)("FW", FW)("PI", PI)("PW", PW)("UP", UP);
    }

   protected:
    // Only -109 has a key of its own here; -9999 ends as a server error and not as a rejoin.
    const CodeRule& rule() const override { return CodeRule::loginOnly; }
    void fill() override;
  };
};

struct WebGameOption {
  struct Request {
    int PS = 0;
    template <class V>
    void fields(V& v) {
      v("PS", PS);
    }
  };
  // Adds no keys, so the inherited fields with EC and DS serve it.
  struct Response : IWebResponse {
   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
  };
};

struct WebClientIP {
  using Request = NoKeys;
  struct Response : IWebResponse {
    std::string IP;
    int OF = 0;  // 1: a developer's address
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("IP", IP)("OF", OF);
    }

   protected:
    const CodeRule& rule() const override { return CodeRule::loginOnly; }
  };
};

struct WebResume {
  using Request = NoKeys;
  struct Response : IWebResponse {
    int BD = 0, BT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("BD", BD)("BT", BT);
    }

   protected:
    const CodeRule& rule() const override { return CodeRule::loginOnly; }
  };
};

struct WebPing {
  using Request = NoKeys;
  struct Response : IWebResponse {
    double T = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("T", T);
    }
    // Replaces the shared path, so neither rule() nor fill() plays a part for a ping.
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;
  };
};

struct WebClientLog {
  struct Request {
    std::string KY, VL;
    template <class V>
    void fields(V& v) {
      v("KY", KY)("VL", VL);
    }
  };
  struct Response : IWebResponse {
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;
  };
};

}  // namespace tessarine
