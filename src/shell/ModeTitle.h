#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Scene.h"
#include "engine/Static.h"

#include "foundation/IContainerMode.h"
#include "shell/LobbyQueries.h"

namespace tessarine {

// The first screen: asks the content server how things stand, signs the player in, fetches what the
// lobby needs, and opens it.
class ModeTitle : public IContainerMode {
 public:
  enum Mode {
    MODE_LOAD_BALANCE,
    MODE_WAIT_100 = 4,
    MODE_READY_COMPLETE,
    MODE_WAIT_USER_CHOICE = 7,
    MODE_READY_EXIT,
    MODE_NO_INTERNET = 15,
    MODE_CONNECTION_LOST,
  };
  enum Login { MODE_LOGIN_READY_DATA, MODE_LOGIN_QUERYING = 2, MODE_LOGIN_SUCCESS, MODE_LOGIN_WAIT_FACEBOOK };
  enum Query { MODE_QUERY_READY, MODE_QUERY_QUERYING, MODE_QUERY_SUCCESS };

  ModeTitle() { instance_ = this; }
  static ModeTitle* Instance() { return *instance_; }  // none before the processors start

  void Init() override;
  void Process() override;
  void Close() override {}
  void SetMode(int m);
  void ConnectionLost();  // something that the title needs has failed
  void Login();           // as a guest, or with the stored account
  void LoginFacebook();
  void SuccessLogin();
  void EnterLobby();
  static void RegistSound();  // the built-in ones

  int m_iMode() const { return iMode; }
  int mode_login() const { return m_iMode_login; }
  int mode_query() const { return m_iMode_query; }

 private:
  void m_iMode(int value);
  void mode_login(int value);
  void mode_query(int value);
  void SendQuery();
  void ProgressOn(std::size_t idx);
  void AccessLog(int total);
  void GetUUID();  // the advertising id, once the phone has given it
  void ProcLogin();
  void ProcMultyQuery();
  void loadBalance();
  void readyComplete();

  int iMode = MODE_LOAD_BALANCE;
  int m_iMode_login = MODE_LOGIN_READY_DATA;
  int m_iMode_query = MODE_QUERY_READY;
  ScreenQuery login{"login.php"};
  bool afterLoginFacebook = false;  // the social sign-in goes on once the guest account is there
  LobbyQueries queries;
  std::array<bool, 4> is_on{};  // steps of the loading bar that are done
  int progress = 0;
  std::vector<int> que_progress;  // totals still to be reported
  bool is_stop_input = false;     // until the splash screen has gone
  double waitsForIds = 0;         // since when, game clock
  engine::Ref<engine::Object> goBtnStart;
  static inline engine::Static<ModeTitle*> instance_{nullptr};
};

}  // namespace tessarine
