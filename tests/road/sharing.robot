# The pages that can be shared arrive damaged. The title asks for them again, and a big win is shared.

server fault "info_feed.json" garbage
restart
until shown "RETRY" within 30
wait 1
tap "RETRY"
until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
greet
tap "Slot2"
greet
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_onoff" within 30
wait 2
tap "btn_collect"
until shown "Share_bonus" within 20
wait 0.9
shot build/shots/share-bonus.png
until gone "Share_bonus" within 3
rounds 3
quit
