/*
 * Lays out the keys of the receipt check and of the purchase log. In each message fields() pairs a
 * key with its member, and a member left out there is neither sent nor read. The purchase answer
 * overrides rule() and fill() and adds OnResponse2() as a second way in, with ProcSuccess() as the
 * part both share.
 */
#pragma once
#include "protocol/IWebResponse.h"

// Store purchases: the receipt check that grants them, and their log.
namespace tessarine {

struct WebPurchase {
  struct Request {
    std::string RC;
    int SI = 0;
    std::string PK;
    int II = 0;
    template <class V>
    void fields(V& v) {
      v("RC", RC)("SI", SI)("PK", PK)("II", II);
    }
  };
  struct Response : IWebResponse {
    std::string DC;
    // The whole balance after the purchase, not the coins gained.
    std::uint64_t CH = 0;
    int BP = 0;
    List<std::string> PI;
    List<float> PP;
    // Runs beside PI: the entry at an index is the coins of the product at that index.
    List<std::uint64_t> PCL;
    int II = 0;
    std::uint64_t PC = 0;
    int SO = 0;
    std::string OI;
    // RBT counts seconds from the arrival of the answer.
    int RBT = 0, RBR = 0;
    float PMX = 0;
    int VLV = 0;
    List<std::uint64_t> VXP;
    std::uint64_t VLC = 0;
    int WB = 0;
    std::uint64_t WBC = 0, WBP = 0;
    std::string WBI;
    List<float> WBL;
    int IBWC = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DC", DC)("CH", CH)("BP", BP)("PI", PI)("PP", PP)("PCL", PCL)("II", II)("PC", PC)("SO", SO);
      v("OI", OI)("RBT", RBT)("RBR", RBR)("PMX", PMX)("VLV", VLV)("VXP", VXP)("VLC", VLC)("WB", WB)("WBC",
                                                                                                    WBC);
      v("WBP", WBP)("WBI", WBI)("WBL", WBL)("IBWC", IBWC);
    }
    void OnResponse2();           // the billing bridge's own query
    std::uint64_t ProcSuccess();  // the coins that come without a popup

   protected:
    const CodeRule& rule() const override;
    void fill() override;
  };
};

struct WebPurchaseLog {
  struct Request {
    std::string PK;
    int SI = 0;
    std::string PI;
    int ST = 0;  // 0 a purchase starts, 4 it failed
    // Optional, so that a log without a failure differs from one with an empty text.
    std::optional<std::string> EM;
    template <class V>
    void fields(V& v) {
      v("PK", PK)("SI", SI)("PI", PI)("ST", ST)("EM", EM);
    }
  };
  struct Response : IWebResponse {
   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
  };
};

}  // namespace tessarine
