# An evening at the gates: big win, jackpot, free games and lost connections at the Temple of Fire.

watch
until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
tap "Slot2"
greet

server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "COLLECT" within 20
wait 3
tap "COLLECT"
greet

server "next window" machine=2 "value=jackpot"
tap "SpinButton"
until shown "COLLECT" within 40
wait 3
tap "COLLECT"
greet

server "next window" machine=2 "value=free games"
tap "SpinButton"
until log "bgm_freegame" within 30
wait 6
shot build/shots/gate-free-games.png
until log "bgm_basic" within 300
until shown "SpinButton" within 30
wait 8

# The spin whose answer was lost is sent again, and paid once.
remember before "Credits"
server fault "slot_spin.php" status 500 times=1
tap "SpinButton"
until shown "RETRY" within 30
wait 2
expect "Credits" $before
tap "RETRY"
wait 12
calm
quit
