# An evening with points and a wheel: a jackpot at Neon Nights, then free spins and the wheel at Ferris
# Fortune.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
tap "Slot37"
greet

# A locked bet says which level it asks for, and the lowest one follows.
tap "BetUp"
wait 0.5
expect "Level/Number" "2"
expect "Total/Value" "1,000"
server "next window" machine=37 "value=jackpot"
tap "SpinButton"
until log "me_congratulation" within 20
wait 1
shot build/shots/points-jackpot.png
until shown "COLLECT" within 20
wait 3
tap "COLLECT"
greet
hold "SpinButton" 1.2
wait 30
until shown "AutoButton" within 20
tap "AutoButton"
until shown "SpinButton" within 30
wait 6
tap "Home"
greet

tap "Slot1"
greet
server "next window" machine=1 "value=wheel"
server fault "slot_pick.php" status value=500
tap "SpinButton"
until shown "RETRY" within 30
wait 1
tap "RETRY"
until shown "Swipe" within 30
wait 1
shot build/shots/wheel.png
remember before "Credits"
drag "Swipe" 0 -150
until log "winType=" within 30
wait 6
dismiss "COLLECT" within 8
wait 8
server "next window" machine=1 "value=free games"
tap "SpinButton"
until log "bgm_freegame" within 30
wait 6
shot build/shots/free-spins.png
until log "bgm_basic" within 400
wait 12
until shown "SpinButton" within 30
quit
