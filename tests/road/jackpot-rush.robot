# Jackpot Rush, which no screen opens: rooms, ranking and wheel, lost lines, and a player who does nothing.

until shown "SIGN IN" within 30
tap "SIGN IN"
until shown "COLLECT" within 40
greet
server account set={"balance":1000000}
restart
greet
rush
until shown "ENTER" within 20
wait 1
shot build/shots/rush-01-rooms.png

# Fifty of this room's least bets are more than he has.
tap "btn_3"
until shown "OK" within 5
wait 0.5
shot build/shots/rush-02-poor.png
tap "OK"
wait 1
tap "btn_6"
until shown "GOT IT" within 60
tap "GOT IT"
until shown "PLAY TOGETHER" within 5
wait 1
shot build/shots/rush-03-info.png
greet
paid

# His wins carry him up the ranking.
server "next window" machine=1 "value=win"
tap "SpinButton"
wait 8
paid
tap "btn_detail"
wait 1
shot build/shots/rush-04-ranking.png
tap "btn_close"
wait 1

# The line breaks while he plays: he comes back.
server "cut live"
until shown "RETRY" within 5
wait 0.5
shot build/shots/rush-05-lost.png
tap "RETRY"
until log "connect room success" within 5
wait 3

# As a guest he picks, and somebody else wins.
server room level=1 number=1 set={"progress":100} lands=other
until shown "RANDOM PICK" within 20
wait 0.5
shot build/shots/rush-06-guest.png
tap "RANDOM PICK"
wait 40
shot build/shots/rush-07-guest.png
until gone "JackpotRush_Wheel" within 60
wait 2
paid
shot build/shots/rush-08-back.png

# As the host he turns the wheel, and wins.
server room level=1 number=1 set={"progress":100,"won":5000000} lands=player
until shown "RANDOM PICK" within 20
tap "RANDOM PICK"
until shown "btn_spin" within 40
wait 1.5
shot build/shots/rush-09-host.png
tap "btn_spin"
until shown "btn_Collect" within 40
wait 0.5
shot build/shots/rush-10-won.png
tap "Share_folder"
wait 0.5
tap "btn_Collect"
until gone "JackpotRush_Wheel" within 20
wait 3
shot build/shots/rush-11-paid.png
paid
server "next window" machine=1 "value=win"
tap "SpinButton"
wait 8
paid

# He wins again, and shares it.
server room level=1 number=1 set={"progress":100} lands=player
until shown "btn_Collect" within 120
wait 0.5
shot build/shots/rush-12-share.png
tap "btn_Collect"
until gone "JackpotRush_Wheel" within 20
wait 3
paid
server "next window" machine=1 "value=win"
tap "SpinButton"
wait 8
paid

# The line breaks under the wheel: he stands in the lobby, with the rooms before him.
server room level=1 number=3 set={"progress":0}
server room level=1 number=1 set={"progress":100}
until shown "RANDOM PICK" within 20
server "cut live"
until shown "ENTER" within 30
wait 1
paid

# He enters another room, and does nothing until the room lets him go.
tap "btn_8"
until shown "SpinButton" within 60
until shown "StillPlaying" within 70
wait 30
shot build/shots/rush-13-idle.png
until shown "ENTER" within 60
wait 1
tap "jr_machine/btn_close"
wait 2
paid
shot build/shots/rush-14-lobby.png
