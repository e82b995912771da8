/*
 * Declares the messages for listing and collecting gifts and for listing and answering notices.
 * The list answers carry parallel arrays, which fill moves into the game's records.
 */
#pragma once
#include "protocol/IWebResponse.h"

// The gift inbox and the server's notices.
namespace tessarine {

struct WebInBoxList {
  struct Request {
    std::uint64_t IB = 0;  // the last number held; 0 = all
    template <class V>
    void fields(V& v) {
      v("IB", IB);
    }
  };
  struct Response : IWebResponse {
    // Under the same key the request has a single number and the answer a list.
    MaybeList<std::uint64_t> IB;
    // Entry i of these lists belongs to number i in IB.
    List<std::string> NK;
    List<int> IK;
    List<std::uint64_t> IC;
    List<std::int64_t> IT;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("IB", IB)("NK", NK)("IK", IK)("IC", IC)("IT", IT);
    }

   protected:
    // No rule is named, so the standard one holds and -9999 asks for a rejoin.
    void fill() override;
  };
};

struct WebInBox {
  struct Request {
    std::uint64_t IB = 0;
    int AL = 0;
    template <class V>
    void fields(V& v) {
      v("IB", IB)("AL", AL);
    }
  };
  struct Response : IWebResponse {
    std::uint64_t CH = 0, IC = 0;
    int IN = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("IC", IC)("IN", IN);
    }

   protected:
    // Even -109 ends as a server error here.
    const CodeRule& rule() const override { return CodeRule::alwaysServer; }
    void fill() override;
  };
};

struct WebNoticeList {
  using Request = NoKeys;
  struct Response : IWebResponse {
    // The numbers of the notices; the other lists are brought to this length before use.
    List<std::uint32_t> NS;
    List<std::string> NC;
    List<int> NT, RT;
    List<std::uint64_t> RN;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("NS", NS)("NC", NC)("NT", NT)("RT", RT)("RN", RN);
    }

   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
    void fill() override;
  };
};

struct WebNotice {
  struct Request {
    std::uint32_t NS = 0;
    template <class V>
    void fields(V& v) {
      v("NS", NS);
    }
  };
  struct Response : IWebResponse {
    // fill takes only CH. The callback gets an IWebResponse and reaches the rest through
    // as<WebNotice::Response>(), which throws std::bad_cast for another type of answer.
    std::uint64_t CH = 0;
    std::uint32_t NS = 0;
    int RT = 0;
    std::uint64_t RN = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("CH", CH)("NS", NS)("RT", RT)("RN", RN);
    }

   protected:
    const CodeRule& rule() const override { return CodeRule::withData; }
    void fill() override;
  };
};

}  // namespace tessarine
