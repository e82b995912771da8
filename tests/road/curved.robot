# Curved Luck turns for nothing: whatever the player does there, no coin moves.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
paid
remember balance "MyInfo/Chips"
machine 55
expect "Foot" "JUST FOR FUN"
shot build/shots/curved.png

# The reels stop by themselves, or when he says so.
tap "SpinButton"
until shown "StopButton" within 1
wait 0.6
shot build/shots/curved-spinning.png
until shown "SpinButton" within 5
wait 2
tap "SpinButton"
wait 0.4
tap "StopButton"
until shown "SpinButton" within 1
wait 2

# A held button plays on by itself.
hold "SpinButton" 1.2
until shown "AutoButton" within 1
wait 8
tap "AutoButton"
until shown "SpinButton" within 6
wait 4

tap "Home"
greet
paid
expect "MyInfo/Chips" $balance
quit
