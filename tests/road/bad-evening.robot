# Whatever goes wrong, the player sees what happened and can go on, and no coin is lost.

# The title without a server.
server fault "info_qa.json" status 503
restart
until shown "CONNECTION LOST" within 40
wait 1
shot build/shots/bad-title.png
tap "RETRY"
until shown "PLAY AS GUEST" within 60
wait 1

# It stumbles as he signs in.
server fault "login.php" status 500
tap "PLAY AS GUEST"
until shown "CONNECTION LOST" within 20
wait 1
tap "RETRY"
until shown "PLAY AS GUEST" within 60
wait 1

# A full disk: no machine fits.
tap "PLAY AS GUEST"
greet
device storage 1000
tap "Slot2"
until shown "STORAGE IS FULL" within 20
wait 1
shot build/shots/bad-storage.png
tap "btn_HaveNoSpaceLobby"
wait 2
server account set={"balance":1000000}
restart
greet
expect "MyInfo/Chips" "1,000,000"
tap "Slot2"
greet

# Silence, a broken line and rubbish in answer to spins.
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" garbage
tap "SpinButton"
until shown "RETRY" within 30
wait 1
shot build/shots/bad-spin.png
tap "RETRY"
wait 6
expect "Credits" "992,500"
server "next window" machine=2 "value=loss"
server fault "slot_spin.php" timeout times=2
tap "SpinButton"
until shown "RETRY" within 70
wait 1
tap "RETRY"
wait 6
expect "Credits" "985,000"

# Back to the lobby while its lists don't come.
until shown "Press Spin to Play" within 20
server fault "slot_list.php" status 500
tap "Home"
until shown "CONNECTION LOST" within 40
wait 1
shot build/shots/bad-loading.png
tap "RETRY"
greet
expect "MyInfo/Chips" "985,000"

# The network goes away for a while.
device online no
tap "Slot2"
until shown "CONNECTION LOST" within 10
wait 1
tap "btn_ConnectionLost"
device online yes
wait 1

# The session is lost in the middle of the evening, and then the server is under maintenance.
server fault "slot_select.php" code -9999
tap "Slot2"
until shown "OK" within 30
wait 1
server maintenance value=1
tap "OK"
until log "ErrorServerCheck" within 60
wait 1
shot build/shots/bad-maintenance.png
tap "OK"
wait 3
server maintenance value=0
restart
greet

# Another device takes the session over.
server "sign in elsewhere"
tap "Slot2"
until shown "OK" within 30
wait 1
shot build/shots/bad-elsewhere.png
tap "OK"
wait 3
restart
until shown "PLAY AS GUEST" within 60
wait 1
tap "PLAY AS GUEST"
greet
expect "MyInfo/Chips" "985,000"
quit
