# A big win can be multiplied. Whatever the player does with the offer, his machine goes on, and his coins
# are the server's.

until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
greet
machine 2
greet

# He changes his mind at the store, and then about the offer.
server account set={"nextBooster":11}
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
tap "btn_collect"
until shown "btn_buy" within 10
wait 1
shot build/shots/booster-offer.png
expect "Text_1" "150,000"
server billing value=cancel
tap "btn_buy"
wait 2
tap "btn_X"
greet
rounds 1

# He doesn't look.
server account set={"nextBooster":12}
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
tap "btn_collect"
until shown "btn_buy" within 10
wait 18
expect "Text_1" "375,000"
until gone "btn_buy" within 5
greet
rounds 1

# He buys, and the server is slow to tell what he has won.
server account set={"nextBooster":10}
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
tap "btn_collect"
until shown "btn_buy" within 10
wait 1
tap "btn_buy"
until shown "btn_spin" within 10
wait 1
shot build/shots/booster-bought.png
server fault "bonus.php" drop times=2
tap "btn_spin"
until shown "RETRY" within 70
wait 1
tap "RETRY"
until shown "btn_collect" within 20
wait 1
shot build/shots/booster-won.png
tap "btn_collect"
greet
paid
rounds 1

# He buys, and the game ends: the turn waits in the lobby.
server account set={"nextBooster":11}
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
tap "btn_collect"
until shown "btn_buy" within 10
wait 1
tap "btn_buy"
until shown "btn_spin" within 10
restart
greet
paid
restart
greet
paid
