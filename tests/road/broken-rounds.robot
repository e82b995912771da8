# Rounds that can't be shown, and leaves that come to nothing: the player is told, his balance is right, and
# the machine plays on.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
server account set={"balance":1000000}
restart
greet
tap "Slot2"
greet

# A paid spin whose window is too short.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" short
tap "SpinButton"
until shown "OK" within 10
wait 1
shot build/shots/broken-round.png
expect "Credits" "992,500"
tap "OK"
until gone "OK" within 2
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 6
expect "Credits" "985,000"

# It ends auto-play.
hold "SpinButton" 1.2
until shown "AutoButton" within 5
server fault "slot_spin.php" short
until shown "OK" within 60
wait 1
tap "OK"
until shown "SpinButton" within 5
wait 1

# Of five free games only the first can be shown. Each is asked for once.
server "next window" machine=2 value=[21,0,21,1,21,2,3,4,5,6,0,1,2,3,4]
tap "SpinButton"
until log "bgm_freegame" within 30
wait 2
server fault "slot_free_spin.php" short times=4
until shown "OK" within 30
wait 1
shot build/shots/broken-free-game.png
tap "OK"
until gone "OK" within 2
until shown "OK" within 10
wait 1
tap "OK"
until gone "OK" within 2
until shown "OK" within 10
wait 1
tap "OK"
until gone "OK" within 2
until shown "OK" within 10
wait 1
tap "OK"
dismiss "COLLECT" within 15
wait 2
greet
until log "bgm_basic" within 30
until shown "SpinButton" within 10
wait 6
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 8

# Another machine is chosen and doesn't come. No spin starts while the player waits for it.
remember balance "Credits"
tap "Menu"
tap "btn_moregame"
wait 2
server fault "slot_select.php" timeout
tap "Slot22"
wait 2
key space
wait 20
shot build/shots/failed-leave.png
expect "Credits" $balance
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 6

# The bet list doesn't outlive its machine.
remember balance "Credits"
server fault "recoup_check.php" delay 5
tap "Home"
wait 1
tap "BetButton"
until shown "BetPopup" within 2
until shown "Machines" within 30
greet
key back
until shown "SEE YOU SOON?" within 5
until gone "BetPopup" within 0
tap "btn_exitgame"
wait 1

restart
until shown "Machines" within 60
wait 3
expect "MyInfo/Chips" $balance
quit
