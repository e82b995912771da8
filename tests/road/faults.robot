# The server and the line fail all evening. Every failure can be left, and no bet is taken twice.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
server account set={"balance":1000000}
restart
greet

# A machine that can't be entered leaves the player in the lobby.
server fault "slot_select.php" status 500
tap "Slot2"
until shown "btn_ConnectionLost" within 20
wait 1
tap "btn_ConnectionLost"
wait 1
tap "Slot2"
greet
expect "Credits" "1,000,000"

# A line that breaks once is mended without a word: the second attempt gets the same window.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" drop
tap "SpinButton"
wait 6
expect "Credits" "992,500"

# Whatever else goes wrong asks the player, and his Retry plays the round.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" garbage
tap "SpinButton"
until shown "SLOT_SPIN:ERR_JSON_PARSINGERROR" within 10
wait 1
tap "RETRY"
wait 6
expect "Credits" "985,000"

server "next window" machine=2 "value=loss"
server fault "slot_spin.php" status 503
tap "SpinButton"
until shown "SLOT_SPIN:ERR_HTTP_SERVERBUSY" within 10
wait 1
tap "RETRY"
wait 6
expect "Credits" "977,500"

server "next window" machine=2 "value=loss"
server fault "slot_spin.php" code -100
tap "SpinButton"
until shown "SLOT_SPIN:ERR_SERVER_ERROR" within 10
wait 1
tap "RETRY"
wait 6
expect "Credits" "970,000"

# Silence: 25 seconds, then the second attempt.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" timeout
tap "SpinButton"
wait 40
expect "Credits" "962,500"

# A slow answer is waited for.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" delay 8
tap "SpinButton"
wait 14
expect "Credits" "955,000"

# What a lost round has cost, the next one shows.
server account set={"balance":900000}
server "next window" machine=2 "value=loss"
tap "SpinButton"
wait 6
expect "Credits" "892,500"
greet

# A server that has started anew asks the player to come in again.
server "forget keys"
tap "SpinButton"
until shown "OK" within 10
wait 1
tap "OK"
until shown "Machines" within 60
quit
