# A new player's first evening: he signs in, plays, wins, levels up, tries another machine, leaves, and
# finds everything as he left it.

watch
until shown "PLAY AS GUEST" within 30
wait 1
shot build/shots/01-title.png
tap "PLAY AS GUEST"
until shown "COLLECT" within 40
wait 1
expect "WelcomeBonus" "COLLECT"
shot build/shots/02-welcome.png
greet
paid
shot build/shots/03-lobby.png

# He begins with a round sum.
server account set={"balance":1000000}
restart
greet

tap "Slot2"
until shown "LoadSlot" within 20
wait 1
shot build/shots/04-loading.png
until shown "GOT IT" within 60
wait 1
shot build/shots/05-guide.png
greet
expect "Credits" "1,000,000"

# A spin that loses, and one that is stopped by hand.
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 0.5
shot build/shots/06-spinning.png
wait 6
expect "Credits" "992,500"
server "next window" machine=2 "value=loss"
tap "SpinButton"
until shown "StopButton" within 3
tap "StopButton"
until shown "SpinButton" within 3
wait 2
expect "Credits" "985,000"

server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
shot build/shots/07-big-win.png
tap "btn_collect"
dismiss "NO THANKS" within 6  # some big wins make him like the game
wait 2

server "next window" machine=2 "value=free games"
tap "SpinButton"
until log "bgm_freegame" within 30
wait 6
shot build/shots/08-free-games.png
until log "bgm_basic" within 300
until shown "SpinButton" within 30
wait 6

# A held button plays on by itself until it is pressed again, here while the second round's reels turn. A big
# win would wait for its button.
server "next window" machine=2 "value=loss"
hold "SpinButton" 1.2
until log "S002SlotMachines.OnClickSpinButton" within 1
server "next window" machine=2 "value=loss"
until log "S002SlotMachines.OnClickSpinButton" within 20
wait 1
shot build/shots/09-auto.png
tap "AutoButton"
until shown "SpinButton" within 60
wait 6

# The next round fills the level.
server account set={"experience":499}
server "next window" machine=2 "value=loss"
tap "SpinButton"
until shown "btn_Collect" within 30
wait 1
shot build/shots/10-level-up.png
tap "btn_Collect"
wait 5

key back
until shown "LEAVE MACHINE?" within 5
wait 1
shot build/shots/11-leave.png
tap "LEAVE"
greet
tap "Slot37"
greet
server "next window" machine=37 "value=win"
tap "SpinButton"
wait 6
shot build/shots/12-neon.png
tap "Home"
greet
remember balance "MyInfo/Chips"
shot build/shots/13-lobby.png
key back
until shown "SEE YOU SOON?" within 5
wait 1
tap "btn_exitgame"
wait 1

restart
greet
expect "MyInfo/Chips" $balance
calm
quit
