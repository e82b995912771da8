# A player who signs in with the social network keeps his account and his name when he comes back.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
until log "friends - 60" within 20
greet
restart
until shown "Machines" within 60
until log "ProcAccount::IsAutoLogin() - KEY_AUTO_LOGIN hasKey" within 5
until shown "Robin" within 5
quit
