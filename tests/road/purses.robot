# Every purse of Clover Purse, while the line is slow or broken: nothing is lost, nothing is played twice.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
machine 24
greet

server "next window" machine=24 "value=free games"
tap "SpinButton"
until shown "Pick0" within 30
key back
server fault "slot_pick.php" delay 8
tap "Pick0"
wait 3
server fault "slot_free_spin.php" drop
rounds 1
paid

server "next window" machine=24 "value=free games"
tap "SpinButton"
until shown "Pick1" within 30
server fault "slot_pick.php" status value=500
tap "Pick1"
until shown "RETRY" within 30
wait 1
tap "RETRY"
rounds 1
paid

server "next window" machine=24 "value=free games"
tap "SpinButton"
until shown "Pick2" within 30
tap "Pick2"
server fault "slot_free_spin.php" delay 8
rounds 1
paid

server "next window" machine=24 "value=free games"
tap "SpinButton"
until shown "Pick3" within 30
tap "Pick3"
rounds 1
paid

# What lines pay beside a jackpot isn't in the balance before it is seen.
server "next window" machine=24 "value=jackpot"
tap "SpinButton"
rounds 1
server "next window" machine=24 "value=[43,1,2,3,42,6,6,6,0,1,2,3,4,5,7]"
tap "SpinButton"
until shown "COLLECT" within 30
remember balance "Credits"
tap "COLLECT"
wait 1.5
expect "Credits" $balance
rounds 1
paid

# A gift comes with the answer of a spin that wins nothing, here and on a machine of another kind.
server account set={"balance":2000000000}
server "next window" machine=24 "value=loss"
tap "SpinButton"
wait 12
paid
tap "Home"
greet
machine 6
greet
server account set={"balance":3000000000}
server "next window" machine=6 "value=loss"
tap "SpinButton"
wait 12
paid
quit
