/*
 * Declares the device login and the social sign-in with their keys. WebLogin's answer is one flat
 * set of values and parallel arrays, which fill and fillProducts sort into the account and the
 * shop. Both answers override OnResponse, because some of their codes are more than plain errors.
 */
#pragma once
#include "protocol/IWebResponse.h"

// Signing in: the device's account, and the social account that belongs to it.
namespace tessarine {

struct WebLogin {
  // What the device tells of itself; read when the request is made.
  struct Request {
    int OS = 0;
    std::string CV;
    int CM = 0;
    std::string DI, PI, DV, DL, DM, DC, CT;
    int PS = 0;
    std::string DN;
    Request();
    template <class V>
    void fields(V& v) {
      v("OS", OS)("CV", CV)("CM", CM)("DI", DI)("PI", PI)("DV", DV)("DL", DL)("DM", DM)("DC", DC)("CT", CT);
      v("PS", PS)("DN", DN);
    }
  };
  // Everything the plain login sends, with the social account added.
  struct Request2 : Request {
    std::string FB, TK;  // the social account's id and token
    Request2();
    template <class V>
    void fields(V& v) {
      v("FB", FB)("TK", TK);
      // The template above hides the base's, so without this call only FB and TK would be listed.
      Request::fields(v);
    }
  };

  struct Response : IWebResponse {
    // Account
    std::uint32_t ID = 0;
    std::string CK, AK;
    std::uint64_t CH = 0;
    int LV = 0;
    // May come with any length; fill brings XP and VXP to two entries.
    List<std::uint64_t> XP;
    std::uint64_t MC = 0;
    std::string NK;
    int TM = 0;
    std::string CO;
    int VLV = 0;
    List<std::uint64_t> VXP;
    // Products: coins, boosters, deals, new machines, low balance, VIP, offers. Parallel arrays.
    List<std::string> NIP;
    List<float> NPE;
    // NIR feeds RealChip.
    List<std::uint64_t> NIC, NIR;
    List<int> NAI;
    List<std::uint64_t> NVP;
    // For coins, boosters, low balance and VIP the list of product ids, NIP, IIP, AIP and VIP,
    // gives the number of items.
    List<std::string> IIP;
    List<float> IPE;
    List<std::uint64_t> IIC, IIR;
    List<int> IAI;
    List<std::uint64_t> IVP;
    // Deals are counted by DII and new machines by SII; their product ids are in DIP and SIP.
    List<int> DII;
    // Start and end of a deal. The end is compared with Util's epoch time, and a deal whose end
    // has been reached doesn't enter the shop.
    List<std::int64_t> DST, DET;
    List<int> DAN;
    List<std::string> DIP;
    List<float> DPE;
    List<std::uint64_t> DIC;
    List<int> DBF;
    List<std::uint64_t> DIR;
    List<int> DAI;
    List<std::uint64_t> DVP;
    List<int> SII;
    List<std::int64_t> SST, SET;
    List<int> SAN;
    List<std::string> SIP;
    List<float> SPE;
    List<std::uint64_t> SIC;
    List<int> SBF;
    List<std::uint64_t> SIR, SVP;
    List<std::string> AIP;
    List<float> APE;
    List<std::uint64_t> AIC;
    // ABF, like VBF, DBF, SBF and EBF in the other groups, becomes the item's Percent.
    List<int> ABF;
    List<std::uint64_t> AIR, AVP;
    List<std::string> VIP;
    List<float> VPE;
    List<std::uint64_t> VIC;
    List<int> VBF;
    List<std::uint64_t> VIR, VVP;
    // Offers are counted by EIP, though this list stands first. ETP becomes the item's Type.
    List<int> ETP;
    List<std::string> EIP;
    // EPO is the Price and EPE the LocalPrice; the BasePrice comes from EEP further down.
    List<float> EPO, EPE;
    List<int> EBF;
    // The BaseChip, the RealChip and the AddDayChip of an offer, in this order.
    List<std::uint64_t> ECB, ECP, EAC;
    List<int> EAD, EMT, EUI;
    List<float> EEP;
    // Bonuses and offers; times in seconds from now
    std::uint64_t WC = 0;
    int WL = 0, BD = 0;
    // Has nothing to do with DC in the request, which is the country code; the answer brings that
    // in CO.
    List<int> DC;
    int BP = 0, BM = 0;
    List<std::uint64_t> BC;
    std::int64_t BT = 0;
    int BS = 0, BX = 0, SH = 0, SH2 = 0;
    std::uint64_t SH2C = 0;
    int DX = 0;
    List<std::uint64_t> DB;
    int DT = 0, SX = 0;
    List<std::uint64_t> SB;
    int ST = 0;
    std::uint64_t RV = 0;
    std::string FB;  // one character in front of the social id
    int FC = 0, FN = 0, FG = 0, SO = 0;
    std::uint64_t IM = 0;
    int FR = 0;
    // The server's time, which fill passes to Util::SetCorrectionTime.
    std::int64_t STM = 0;
    int WB = 0;
    std::uint64_t WBC = 0, WBP = 0;
    std::string WBI;
    List<float> WBL;
    int RBC = 0, RBD = 0, RBS = 0, RBT = 0, RBR = 0;
    float PMX = 0;
    // Plain text here; info_vip::Parsing takes it apart during fill.
    std::string VID;
    std::uint64_t FRC = 0, VUC = 0;
    int VT = 0, VN = 0;
    std::string JRLIP;
    int JRLPO = 0, IBWC = 0;

    template <class V>
    void fields(V& v) {
      // A new value needs both a member and an entry in this chain. If the entry is forgotten, the
      // member just keeps its default and nothing complains. DS is not listed, so it stays empty
      // for a login.
      v("EC", EC)("ID", ID)("CK", CK)("AK", AK)("CH", CH)("LV", LV)("XP", XP)("MC", MC)("NK", NK)("TM", TM);
      v("CO", CO)("VLV", VLV)("VXP", VXP);
      v("NIP", NIP)("NPE", NPE)("NIC", NIC)("NIR", NIR)("NAI", NAI)("NVP", NVP);
      v("IIP", IIP)("IPE", IPE)("IIC", IIC)("IIR", IIR)("IAI", IAI)("IVP", IVP);
      v("DII", DII)("DST", DST)("DET", DET)("DAN", DAN)("DIP", DIP)("DPE", DPE)("DIC", DIC)("DBF", DBF);
      v("DIR", DIR)("DAI", DAI)("DVP", DVP);
      v("SII", SII)("SST", SST)("SET", SET)("SAN", SAN)("SIP", SIP)("SPE", SPE)("SIC", SIC)("SBF", SBF);
      v("SIR", SIR)("SVP", SVP);
      v("AIP", AIP)("APE", APE)("AIC", AIC)("ABF", ABF)("AIR", AIR)("AVP", AVP);
      v("VIP", VIP)("VPE", VPE)("VIC", VIC)("VBF", VBF)("VIR", VIR)("VVP", VVP);
      v("ETP", ETP)("EIP", EIP)("EPO", EPO)("EPE", EPE)("EBF", EBF)("ECB", ECB)("ECP", ECP)("EAC", EAC);
      v("EAD", EAD)("EMT", EMT)("EUI", EUI)("EEP", EEP);
      v("WC", WC)("WL", WL)("BD", BD)("DC", DC)("BP", BP)("BM", BM)("BC", BC)("BT", BT)("BS", BS)("BX", BX);
      v("SH", SH)("SH2", SH2)("SH2C", SH2C)("DX", DX)("DB", DB)("DT", DT)("SX", SX)("SB", SB)("ST", ST)("RV",
                                                                                                        RV);
      v("FB", FB)("FC", FC)("FN", FN)("FG", FG)("SO", SO)("IM", IM)("FR", FR)("STM", STM);
      v("WB", WB)("WBC", WBC)("WBP", WBP)("WBI", WBI)("WBL", WBL);
      v("RBC", RBC)("RBD", RBD)("RBS", RBS)("RBT", RBT)("RBR", RBR)("PMX", PMX)("VID", VID)("FRC", FRC);
      v("VUC", VUC)("VT", VT)("VN", VN)("JRLIP", JRLIP)("JRLPO", JRLPO)("IBWC", IBWC);
    }
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;

   protected:
    // Its fallback is null, which OnResponse takes as the sign of an unknown code.
    const CodeRule& rule() const override;
    void fill() override;

   private:
    // Reads the product lists above, so it belongs after they have been read from the answer; fill
    // calls it.
    void fillProducts();
  };
};

struct WebFacebookLogin {
  struct Request {
    std::string FB, TK;
    int RC = 0;  // 0 signs in, 1 switches to the account that owns the social id
    template <class V>
    void fields(V& v) {
      v("FB", FB)("TK", TK)("RC", RC);
    }
  };
  // The codes -301 to -303 are successes: the sign-in decides what follows.
  struct Response : IWebResponse {
    std::uint32_t ID = 0;
    std::string CK;
    // The bonus; 0 means none, and MyInfo then keeps the one it has.
    std::uint32_t BC = 0;
    // With -301 the name, CH and LV go into the popup that asks the player, and nothing is written
    // to MyInfo.
    std::string NK;
    std::uint64_t CH = 0;
    std::uint32_t LV = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("ID", ID)("CK", CK)("BC", BC)("NK", NK)("CH", CH)("LV", LV);
    }
    void OnResponse(const SuccessCallback& success, const ErrorCallback& error) override;

   protected:
    // Runs only when EC is 0; the codes -301 to -303 never get here.
    void fill() override;
  };
};

}  // namespace tessarine
