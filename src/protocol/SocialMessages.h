/*
 * Lays out the keys of the social requests and their answers. In each pair the request's fields()
 * names what is sent and the response's what is read, and both list the members by hand. Apart
 * from the invitation, the answers here add no handling of their own: they keep the rule and the
 * fill of IWebResponse and leave the data to the success callback. The same short key can have
 * another type in another message, so a member can't be carried over by its name.
 */
#pragma once
#include "protocol/IWebResponse.h"

// Friends, gifts, invitations, the leaderboard and the player's card.
namespace tessarine {

struct WebFacebookFriends {
  struct Request {
    std::string FB, TK;
    // Filled by position from FacebookFriends(), so the order FB, TK, FL has to match the call
    // there.
    List<std::string> FL;
    template <class V>
    void fields(V& v) {
      v("FB", FB)("TK", TK)("FL", FL);
    }
  };
  struct Response : IWebResponse {
    std::uint32_t ID = 0;
    std::string CK;
    List<std::string> FB, NK;  // ids carry one character in front
    List<int> LV;
    List<std::uint64_t> CH, FC, GC;  // balances, friend codes, codes that got a gift
    List<std::int64_t> GT;           // when
    List<std::string> IC;
    List<std::int64_t> IT;
    template <class V>
    void fields(V& v) {
      // EC is declared in the base but has to be listed here, since this fields() hides the one of
      // the base.
      v("EC", EC)("ID", ID)("CK", CK)("FB", FB)("NK", NK)("LV", LV)("CH", CH)("FC", FC)("GC", GC)("GT", GT);
      v("IC", IC)("IT", IT);
    }
  };
};

struct WebFacebookInfo {
  struct Request {
    std::string FB;
    template <class V>
    void fields(V& v) {
      v("FB", FB);
    }
  };
  struct Response : IWebResponse {
    std::uint32_t ID = 0;
    std::string FB, NK, PU;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("ID", ID)("FB", FB)("NK", NK)("PU", PU);
    }
  };
};

struct WebFriendInvite {
  struct Request {
    List<std::string> FL;
    template <class V>
    void fields(V& v) {
      v("FL", FL);
    }
  };
  // The one answer here with its own rule() and fill(); the fill hands IN and IR to the analytics.
  struct Response : IWebResponse {
    List<std::string> FL;
    int IN = 0;
    std::uint32_t IR = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("FL", FL)("IN", IN)("IR", IR);
    }

   protected:
    const CodeRule& rule() const override { return CodeRule::alwaysServer; }
    void fill() override;
  };
};

struct WebSendGift {
  struct Request {
    // Friend codes are 64-bit numbers here, while WebFriendInvite sends its friends as texts under
    // FL.
    List<std::uint64_t> FC;
    template <class V>
    void fields(V& v) {
      v("FC", FC);
    }
  };
  struct Response : IWebResponse {
    List<std::uint64_t> FC;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("FC", FC);
    }
  };
};

struct WebPlayerInfo {
  struct Request {
    // PlayerInfoREQ() puts the 0 in when the code asked for is the player's own.
    std::uint64_t FC = 0;  // 0 = the player himself
    template <class V>
    void fields(V& v) {
      v("FC", FC);
    }
  };
  struct Response : IWebResponse {
    std::uint64_t CH = 0;
    int LV = 0;
    List<std::uint64_t> XP;
    int VL = 0;
    List<std::uint64_t> VX;
    std::uint64_t WC = 0, JP = 0, BG = 0, SP = 0, FC = 0;
    int VLV = 0;
    List<std::uint64_t> VXP;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("LV", LV)("XP", XP)("VL", VL)("VX", VX)("WC", WC)("JP", JP)("BG", BG);
      v("SP", SP)("FC", FC)("VLV", VLV)("VXP", VXP);
    }
  };
};

struct WebRank {
  struct Request {
    // One number in the request, the kind of ranking asked for; the answer uses the same key for a
    // list.
    int RK = 0;
    List<std::string> FL;
    template <class V>
    void fields(V& v) {
      v("RK", RK)("FL", FL);
    }
  };
  // Holds single values and lists together: KD, MK and MC come once, the rest as lists.
  struct Response : IWebResponse {
    int KD = 0, MK = 0;
    std::uint64_t MC = 0;
    List<int> RK;
    List<std::uint64_t> CH;
    List<int> LV;
    List<std::string> FB;
    List<std::uint64_t> FC;
    List<int> TM;
    List<std::string> NK;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("KD", KD)("MK", MK)("MC", MC)("RK", RK)("CH", CH)("LV", LV)("FB", FB)("FC", FC);
      v("TM", TM)("NK", NK);
    }
  };
};

struct WebThumbnail {
  struct Request {
    int TM = 0;
    std::string NK;
    template <class V>
    void fields(V& v) {
      v("TM", TM)("NK", NK);
    }
  };
  // Adds no keys, so nothing is read beyond what IWebResponse reads itself.
  struct Response : IWebResponse {};
};

}  // namespace tessarine
