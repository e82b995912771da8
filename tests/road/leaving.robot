# Who opens the pay table while he waits for another machine, and is cut off then, still gets there.
until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
greet
tap "Slot2"
until shown "SpinButton" within 60
greet
tap "Menu"
tap "btn_moregame"
wait 2
server fault "recoup_check.php" delay 8
tap "Slot22"
wait 1
tap "Menu"
wait 1
tap "btn_paytable"
wait 2
device online no
wait 12
device online yes
tap "btn_ConnectionLost"
until shown "s022" within 60
greet
rounds 2
