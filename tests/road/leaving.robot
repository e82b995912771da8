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

# A question takes the menu's place, and stays until it is answered.
tap "Menu"
until shown "btn_paytable" within 5
key back
until shown "LEAVE MACHINE?" within 10
until gone "btn_paytable" within 1
wait 1
tap "STAY"
until gone "LEAVE MACHINE?" within 5
tap "Menu"
wait 1
until gone "LEAVE MACHINE?" within 1
tap "btn_lobby"

# Who opens his profile while he leaves doesn't meet it again in the lobby.
until shown "Machines" within 60
greet
tap "Slot2"
greet
server fault "recoup_check.php" delay 6
tap "Home"
wait 1
tap "Menu"
wait 1
tap "btn_user"
until shown "FRIEND CODE" within 5
until shown "Machines" within 60
greet
tap "Btn_Giftbox"
until shown "Inbox" within 10
wait 1
until gone "FRIEND CODE" within 1
quit
