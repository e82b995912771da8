# A new player's first two days: whatever comes free of charge is taken, and the coins are the server's.

until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
greet
paid

# The green bag: a stamp, the reserve that fills, a video, and the wheel again.
tap "Bag"
until shown "DAILY STAMPS" within 10
wait 1
shot build/shots/hub-due.png
tap "DAILY STAMPS"
until shown "btn_Collect" within 10
wait 1
tap "btn_Collect"
until shown "TIME BONUS" within 10
wait 3
paid
later 3600
wait 1
shot build/shots/hub-waiting.png
tap "TIME BONUS"
until shown "Time_Bonus" within 10
wait 1
shot build/shots/time-bonus.png
tap "COLLECT"
until shown "VIDEO COINS" within 10
wait 3
paid
phone video none
until shown "NO VIDEO NOW" within 5
phone video finish
until gone "NO VIDEO NOW" within 5
tap "VIDEO COINS"
until shown "FreeCoinReceive" within 20
until shown "COLLECT" within 10
wait 2
tap "COLLECT"
until shown "LUCKY WHEEL" within 10
wait 3
paid
wait 1
tap "LUCKY WHEEL"
until shown "btn_1spin" within 10
wait 4
tap "btn_X"
until shown "FREEBIES" within 10
wait 1
tap "FREEBIES"
until shown "CONNECT" within 10
wait 1
shot build/shots/freebies-connect.png
tap "btn_close"
until shown "LUCKY WHEEL" within 10
greet

# The coin in the top bar.
until shown "BonusHour" within 30
wait 1
shot build/shots/bonus-coin.png
tap "BonusHour"
wait 4
greet
paid

# A link from the fan page, and one of no use.
phone says UniLink "Type=fan&LinkToken=monday"
until shown "OK" within 10
greet
phone says UniLink "Type=fan&LinkToken=monday"
until shown "OK" within 10
greet
phone says RealLink "[nonsense"
phone says Command "{}"
paid

# The second day.
later 86400
restart
greet
paid
tap "Bag"
until shown "STAMP!" within 10
wait 1
tap "STAMP!"
until shown "btn_Collect" within 10
wait 1
tap "btn_Collect"
wait 3
greet
paid

# Whoever closes too early loses nothing: before the answer, and while coins wait.
later 7200
tap "Bag"
until shown "TIME BONUS" within 10
wait 1
server fault "bonus.php" delay value=3
tap "TIME BONUS"
key back
wait 5
greet
paid
quit
