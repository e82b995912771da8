# Who is asked says nothing. The player goes on all the same, and what comes late is not lost.

# The line, while the first lobby's pictures are on their way.
until shown "PLAY AS GUEST" within 30
wait 1
tap "PLAY AS GUEST"
until log "ProcCacheImg::Download File Named" within 20
device online no
until shown "RETRY" within 20
wait 1
device online yes
tap "RETRY"

# The social network, as he signs in: he may choose again, and is signed in when it speaks at last.
until shown "SIGN IN" within 30
wait 1
phone network silent
tap "SIGN IN"
until shown "OK" within 12
wait 1
shot build/shots/silence-title.png
tap "OK"
until shown "SIGN IN" within 5
wait 1
phone network speaks
until log "friends - 60" within 30
greet
server account set={"balance":1000000,"goal":100000}
restart
greet

# A shared win, and its bonus in the middle of the next spin.
tap "Slot2"
greet
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_onoff" within 30
wait 2
phone network silent
tap "btn_collect"
wait 16
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 1
phone network speaks
wait 7
paid

# A shared level-up.
server account set={"experience":99999}
server "next window" machine=2 "value=loss"
tap "SpinButton"
until shown "UserLvUp" within 20
wait 1
phone network silent
tap "COLLECT"
until gone "UserLvUp" within 14
wait 2
paid

# The session is lost as he opens a link. Both links bring their coins when he is back.
tap "Home"
until shown "Machines" within 60
greet
server fault "link_reward.php" code -9999
phone says UniLink "Type=fan&LinkToken=first-link"
phone says UniLink "Type=fan&LinkToken=second-link"
until shown "OK" within 10
wait 1
tap "OK"
until log "ProcJackpotInfo::Restart()" within 1
until shown "Machines" within 60
greet
until log "first-link" within 10
until log "second-link" within 10
greet
paid
quit
