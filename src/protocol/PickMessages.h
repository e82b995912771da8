/*
 * Describes the messages of three pick scripts. The fields templates pair each JSON key with its
 * member for reading and writing, and each Response has a fill that moves what was read into the
 * game's records.
 */
#pragma once
#include "protocol/IWebResponse.h"

// The prizes of pick bonuses.
namespace tessarine {

// Shared by pick and pickex; SI is filled with the account's SlotIndex.
struct PickRequest {
  int SI = 0;
  template <class V>
  void fields(V& v) {
    v("SI", SI);
  }
};

struct WebPick {
  using Request = PickRequest;
  struct Response : IWebResponse {
    // A list that may be missing, which fill has to settle before using it.
    MaybeList<std::uint64_t> DV;
    int JK = 0;
    MaybeList<double> JD;
    std::uint64_t CH = 0;
    int BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("DV", DV)("JK", JK)("JD", JD)("CH", CH)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

struct WebPickEx {
  using Request = PickRequest;
  struct Response : IWebResponse {
    MaybeList<std::uint64_t> DV;
    MaybeList<int> PK;
    std::uint64_t CH = 0;
    int BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("DV", DV)("PK", PK)("CH", CH)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

struct WebPickEx2 {
  struct Request {
    // BG is filled from DataManager's bonusGame.
    int SI = 0, BG = 0;
    template <class V>
    void fields(V& v) {
      v("SI", SI)("BG", BG);
    }
  };
  struct Response : IWebResponse {
    // Kept as raw JSON, because fill reads DV, MT, SB and WL out of each record itself.
    MaybeList<engine::Json> PK;
    MaybeList<std::uint64_t> PL;
    MaybeList<double> JD;
    std::uint64_t CH = 0;
    int BWKD = 0, WBIT = 0;
    template <class V>
    void fields(V& v) {
      v("EC", EC)("DS", DS)("PK", PK)("PL", PL)("JD", JD)("CH", CH)("BWKD", BWKD)("WBIT", WBIT);
    }

   protected:
    void fill() override;
  };
};

}  // namespace tessarine
