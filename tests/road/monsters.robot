# An evening at the monsters' table: they stay while the bet does, leave with a higher one, and come again.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
machine 15
greet
tap "BetButton"
wait 1
tap "Buttons/Content/1"
wait 1
server "next window" machine=15 value=[0,41,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,42,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,43,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,44,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,45,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
tap "BetButton"
wait 1
tap "Buttons/Content/2"
wait 2
shot build/shots/monsters-left.png
tap "BetButton"
wait 1
tap "Buttons/Content/1"
wait 3
shot build/shots/monsters-back.png

# One that lands at the higher bet sits there alone, for the server as well.
tap "BetButton"
wait 1
tap "Buttons/Content/2"
wait 2
server "next window" machine=15 value=[0,46,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,41,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,42,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,43,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,44,2,3,4,5,6,7,0,1,2,3,4,5,6]
tap "SpinButton"
wait 8
server "next window" machine=15 value=[0,45,2,3,4,5,6,7,0,1,2,3,4,5,6]
server fault "slot_pick.php" status value=500
tap "SpinButton"
until shown "RETRY" within 30
wait 1
shot build/shots/monsters-gifts.png
tap "RETRY"
until log "WebPickEx.Response" within 10
rounds 5
quit
