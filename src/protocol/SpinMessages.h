/*
 * Lays out the requests and answers of paid and free spins, each as data with one list of its
 * keys. A fields template hands every key and member to a visitor, so the list is written once for
 * whichever visitor is passed. Paid answers derive from SpinAnswer and pass on to its list after
 * their own; free ones derive straight from IWebResponse and name EC and DS themselves. Each outer
 * struct pairs a Request with a Response, whose fill() override is the step that differs between
 * the forms.
 */
#pragma once
#include "protocol/IWebResponse.h"

// The outcomes of paid and free spins. Three forms of each: flat fields, records ("ex"), and one
// result with extras ("ex2").
namespace tessarine {

// What every spin answer tells of the player.
struct SpinAnswer : IWebResponse {
  std::uint64_t CH = 0;  // the true balance
  int LV = 0;
  MaybeList<std::uint64_t> XP;
  MaybeList<std::uint64_t> LC;  // coins for level-ups
  MaybeList<double> JD, JC;     // base and current jackpots
  std::uint64_t PB = 0;
  int BWKD = 0;  // big-win kind
  int WBIT = 0;  // win-booster kind
  int VLV = 0;
  MaybeList<std::uint64_t> VXP, VLC;
  int IBWC = 0;  // boosters left

  // The visitor must return something callable with the next pair, or the chain does not compile.
  // Members go in as non-const, so a visitor may write them as well as read them. The quoted keys
  // stand apart from the member names: renaming a member must leave its key as it is.
  template <class V>
  void fields(V& v) {
    v("EC", EC)("DS", DS)("CH", CH)("LV", LV)("XP", XP)("LC", LC)("JD", JD)("JC", JC)("PB", PB)("BWKD", BWKD);
    v("WBIT", WBIT)("VLV", VLV)("VXP", VXP)("VLC", VLC)("IBWC", IBWC);
  }

 protected:
  void check() const;  // before anything is filled
  void fillPlayer();
};

// The constructor rules out both a default and a braced member list, so all four values have to be
// given. AT is a text, though it has only the bool isAuto to come from.
struct SpinRequest {
  int SI = 0;
  std::uint64_t BT = 0;
  int BD = 0;
  std::string AT;
  SpinRequest(int slotIndex, std::uint64_t bet, int betIndex, bool isAuto);
  template <class V>
  void fields(V& v) {
    v("SI", SI)("BT", BT)("BD", BD)("AT", AT);
  }
};

struct FreeSpinRequest {
  int SI = 0;
  template <class V>
  void fields(V& v) {
    v("SI", SI);
  }
};

struct WebSpin {
  using Request = SpinRequest;
  struct Response : SpinAnswer {
    double DV = 0;
    MaybeList<int> SB, WL;
    List<int> CD;
    int BG = 0, FC = 0;
    template <class V>
    void fields(V& v) {
      v("DV", DV)("SB", SB)("WL", WL)("CD", CD)("BG", BG)("FC", FC);
      // The qualifier is needed: this fields hides the one of the base, and an unqualified call
      // would call itself without end. Without the line the player's keys would never be visited.
      SpinAnswer::fields(v);
    }

   protected:
    void fill() override;
  };
};

struct WebSpinEx {
  using Request = SpinRequest;
  struct Response : SpinAnswer {
    List<engine::Json> SP;
    int FC = 0;
    template <class V>
    void fields(V& v) {
      v("SP", SP)("FC", FC);
      SpinAnswer::fields(v);
    }

   protected:
    void fill() override;
  };
};

struct WebSpinEx2 {
  using Request = SpinRequest;
  struct Response : SpinAnswer {
    // A whole number here, a double in WebSpin: a double holds each whole number only up to
    // 9007199254740992, so the two are not interchangeable for large values.
    std::uint64_t DV = 0;
    MaybeList<int> SB, WL, CD;
    int BG = 0, FC = 0, DV2 = 0, SK = 0, MT = 0, LE = 0;
    MaybeList<int> IO;
    template <class V>
    void fields(V& v) {
      v("DV", DV)("SB", SB)("WL", WL)("CD", CD)("BG", BG)("FC", FC)("DV2", DV2)("SK", SK)("MT", MT)("LE", LE);
      v("IO", IO);
      SpinAnswer::fields(v);
    }

   protected:
    void fill() override;
  };
};

struct WebFreeSpin {
  using Request = FreeSpinRequest;
  struct Response : IWebResponse {
    MaybeList<engine::Json> FS;
    std::uint64_t CH = 0;
    MaybeList<double> JD;
    int BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("FS", FS)("CH", CH)("JD", JD)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

struct WebFreeSpinEx {
  using Request = FreeSpinRequest;
  struct Response : IWebResponse {
    int FK = 0;
    MaybeList<engine::Json> FS;
    std::uint64_t CH = 0;
    int RF = 0, BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("FK", FK)("FS", FS)("CH", CH)("RF", RF)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

struct WebFreeSpinEx2 {
  using Request = FreeSpinRequest;
  struct Response : IWebResponse {
    std::uint64_t DV = 0;
    // DV2 is a list here and a single int in WebSpinEx2; the same key does not promise the same
    // type.
    MaybeList<int> DV2, SB, WL, CD, WP;
    MaybeList<double> JD;
    int BG = 0, FC = 0;
    std::uint64_t CH = 0;
    List<engine::Json> IO;  // {"IC":[...]}
    int BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("DV", DV)("DV2", DV2)("SB", SB)("WL", WL)("CD", CD)("WP", WP)("JD", JD)("BG", BG);
      v("FC", FC)("CH", CH)("IO", IO)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

}  // namespace tessarine
