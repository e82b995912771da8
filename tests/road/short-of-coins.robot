# A machine asks for more than he has. Every way to play on leads back to a machine that spins.

until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
greet
server account set={"balance":14000}
restart
greet
machine 2
greet
tap "BetButton"
until shown "BetPopup" within 2
wait 1
tap "300"
wait 1
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 6

# The lower bet.
tap "SpinButton"
wait 0.15
shot build/shots/short-notice-in.png
wait 1
shot build/shots/short-notice.png
until shown "btn_LowerBet" within 5
wait 1
shot build/shots/short-popup.png
tap "btn_LowerBet"
greet
expect "Total/Value" "5,000"
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 6
greet
paid

# An offer brings what its row says, also in the bonus hours that it opens, and a VIP level higher.
server account set={"vipPoints":999}
tap "SpinButton"
until shown "btn_Buy" within 10
wait 1
tap "item2"
wait 0.3
shot build/shots/short-second.png
expect "item2/normal/txt_get_coin" "900,000"
tap "btn_Buy"
until shown "Coin_TEXT" within 10
expect "Coin_TEXT" "900,000"
greet
paid
open "AllinBonus" 1
until shown "btn_Buy" within 5
wait 1
tap "item1"
wait 0.3
shot build/shots/short-first.png
remember coins "item1/normal/txt_get_coin"
tap "btn_Buy"
until shown "Coin_TEXT" within 10
expect "Coin_TEXT" $coins
greet
paid

# Free coins: each way comes back here.
later 86400
open "AllinBonus"
until shown "btn_TimeBonus" within 5
wait 1
shot build/shots/short-due.png
tap "btn_TimeBonus"
until shown "COLLECT" within 10
wait 1
tap "COLLECT"
until shown "btn_FreeCoins" within 10
wait 1
phone video finish
tap "btn_FreeCoins"
until shown "Btn_collect" within 20
wait 3
tap "Btn_collect"
until shown "btn_DailyBonus" within 10
wait 1
tap "btn_DailyBonus"
until shown "btn_Collect" within 10
wait 1
tap "btn_Collect"
until shown "btn_SpinBonus" within 10
wait 1
tap "btn_SpinBonus"
until shown "Btn_Collect_Left" within 30
wait 2
tap "Btn_Collect_Left"
until shown "btn_1spin" within 15
wait 3
tap "btn_X"
until shown "btn_Store" within 15
wait 1
shot build/shots/short-waiting.png
tap "btn_Store"
until shown "Buy" within 10
wait 1
key back
until shown "btn_Store" within 10
wait 1
key back
greet
paid
rounds 3

# Two orchards are played on one bet, and both are paid for.
restart
greet
server account set={"balance":4000}
restart
greet
machine 47
greet
tap "BetUp"
wait 1
tap "BetUp"
wait 1
expect "Total/Value" "5,000"
tap "SpinButton"
until shown "btn_LowerBet" within 5
wait 1
tap "btn_LowerBet"
greet
expect "Total/Value" "2,000"
server "next window" machine=47 "value=loss"
tap "SpinButton"
wait 6
greet
paid
quit
