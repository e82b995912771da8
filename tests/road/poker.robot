# Video poker: from its tile in the lobby to each of the eight tables, with every number of hands.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
tap "Slot900"
wait 1
shot build/shots/poker-tables.png
tap "Table901"
greet
shot build/shots/poker-901.png

# A royal flush is dealt, and held: every hand wins the jackpot.
server "next window" machine=901 "value=110 111 112 113 101"
tap "SpinButton"
until shown "DrawButton" within 5
tap "Card1"
tap "Card2"
tap "Card3"
tap "Card4"
tap "Card5"
wait 0.5
shot build/shots/poker-held.png
tap "DrawButton"
until shown "SkipButton" within 5
until shown "SpinButton" within 60
shot build/shots/poker-jackpot.png
wait 4
paid

# A level is gained by the deal; its coins come after the draw. Meanwhile he looks into the menu.
server account set={"experience":499}
tap "SpinButton"
until shown "DrawButton" within 5
tap "Menu"
wait 1
shot build/shots/poker-menu.png
tap "btn_paytable"
wait 2
shot build/shots/poker-pays.png
key back
wait 2
tap "DrawButton"
until shown "SkipButton" within 5
tap "SkipButton"
until shown "btn_Collect" within 30
tap "btn_Collect"
greet
paid

# A deal and a draw that can't be shown: he is told, and has what the server says.
server fault "Table_Game/Poker/deal.php" short
tap "SpinButton"
until shown "OK" within 10
wait 1
tap "OK"
until gone "OK" within 2
wait 2
paid
tap "SpinButton"
until shown "DrawButton" within 5
server fault "Table_Game/Poker/draw.php" short
tap "DrawButton"
until shown "OK" within 10
wait 1
shot build/shots/poker-broken.png
tap "OK"
until gone "OK" within 2
wait 2
paid

rounds 100
rounds 15 offline
shot build/shots/poker-901-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table902"
greet
shot build/shots/poker-902.png
rounds 100
rounds 15 offline
shot build/shots/poker-902-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table903"
greet
shot build/shots/poker-903.png
rounds 100
rounds 15 offline
shot build/shots/poker-903-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table904"
greet
shot build/shots/poker-904.png
rounds 100
rounds 15 offline
shot build/shots/poker-904-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table905"
greet
shot build/shots/poker-905.png
rounds 100
rounds 15 offline
shot build/shots/poker-905-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table906"
greet
shot build/shots/poker-906.png
rounds 100
rounds 15 offline
shot build/shots/poker-906-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table907"
greet
shot build/shots/poker-907.png
rounds 100
rounds 15 offline
shot build/shots/poker-907-played.png
tap "Home"
greet

tap "Slot900"
wait 1
tap "Table908"
greet
shot build/shots/poker-908.png
rounds 100
rounds 15 offline
shot build/shots/poker-908-played.png
tap "Home"
greet
quit
