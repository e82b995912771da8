# The wheel day after day, and turns that are paid for. However it is left, the coins are there.

until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
until shown "COLLECT" within 40
wait 1
tap "COLLECT"
until shown "btn_OK" within 20
wait 1
tap "btn_OK"

# The first day: a video doubles the prize.
until shown "Btn_Play_Right" within 30
wait 1
shot build/shots/wheel-result.png
phone video finish
tap "Btn_Play_Right"
until shown "Btn_Collect" within 20
wait 2
shot build/shots/wheel-doubled.png
tap "Btn_Collect"

# The other wheel's turns are sold.
until shown "btn_1spin" within 10
wait 4
paid
shot build/shots/wheel-shop.png
tap "btn_2spin"
until shown "Text_Spin_Number" within 10
wait 4
tap "BTN_Spin"
wait 1.5
shot build/shots/wheel-turning.png
until shown "Btn_Collect" within 10
wait 1
shot build/shots/wheel-won.png
tap "Btn_Collect"
wait 5
paid
tap "btn_X"
greet
paid

# The second day he doesn't wait for the wheel.
later 86400
restart
until shown "btn_OK" within 60
wait 1
tap "btn_OK"
until shown "btn_Leave" within 20
wait 1.5
tap "btn_Leave"
greet
paid

# The third day something else comes between.
later 86400
restart
until shown "btn_OK" within 60
wait 1
tap "btn_OK"
until shown "btn_Leave" within 20
wait 1.5
open "LoginPopup"
greet
paid

# The fourth day the game ends before he takes what a paid turn has won.
later 86400
restart
greet
open "Spin"
until shown "Text_Spin_Number" within 10
wait 1
tap "BTN_Spin"
until shown "Btn_Collect" within 10
restart
until shown "TO THE STORE" within 60   # an offer comes first
wait 1
tap "btn_Close"
until shown "btn_InterruptSpecialSpin" within 10
greet
paid

# Turns are sold in a machine too, and the coins that they bring are among its credits at once.
server account set={"boughtSpins":0}
restart
greet
machine 2
greet
open "Spin"
until shown "btn_1spin" within 10
wait 1
tap "btn_1spin"
until shown "Text_Spin_Number" within 10
wait 2
tap "btn_X"
until shown "LOWER BET" within 5
greet
paid
quit
