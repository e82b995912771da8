# A developer orders his cards at the poker table, and sees them dealt.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
tap "Slot900"
wait 1
tap "Table901"
greet
tap "Console"
wait 0.5
tap "Line"
type "cards 103 203 303 107 207"
key return
type "cards 110 111 112 113 101"
key return
key up
key up
shot build/shots/console.png
tap "btn_send"
tap "Console"
tap "SpinButton"
until shown "Full House" within 5
until shown "DrawButton" within 5
tap "DrawButton"
until shown "SpinButton" within 60
wait 2
paid
quit
