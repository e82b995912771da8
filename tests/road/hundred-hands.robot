# The fullest screen of the game: a poker table with 100 hands, with and without a skip.
until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
server account set={"balance":50000000}
restart
greet
machine 905
greet
tap "HandsDown"
tap "HandsDown"
tap "SpinButton"
until shown "DrawButton" within 10
tap "Card2"
tap "DrawButton"
until shown "SpinButton" within 90
wait 1
tap "SpinButton"
until shown "DrawButton" within 10
tap "DrawButton"
wait 3
tap "SkipButton"
until shown "SpinButton" within 20
wait 2
paid
quit
