# A new player's first evening: sign in, play, win, level up, come back.

until shown "PLAY AS GUEST" within 30
shot build/shots/01-title.png
tap "PLAY AS GUEST"
until shown "COLLECT" within 40
shot build/shots/02-welcome.png
wait 1
tap "COLLECT"
wait 5
shot build/shots/03-lobby.png

drag "Machines" -300 0
wait 1
tap "Slot2"
until shown "GOT IT" within 60
tap "GOT IT"
wait 1
expect "Credits" "1,000,000"

# A spin that loses, and one that is stopped by hand.
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 0.5
shot build/shots/04-spinning.png
wait 3
until shown "SpinButton" within 15
wait 1
server "next window" machine=2 "value=win"
tap "SpinButton"
wait 1
shot build/shots/05-stop.png
wait 6
shot build/shots/06-win.png

server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
shot build/shots/07-big-win.png
tap "btn_collect"
wait 5

server "next window" machine=2 "value=free games"
tap "SpinButton"
wait 9
shot build/shots/08-gate.png
wait 8
shot build/shots/09-free-games.png
wait 30
shot build/shots/10-after.png
quit
