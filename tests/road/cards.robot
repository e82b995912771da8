# A new player's first three days, and a full stamp card: what a day shows is paid, and once.

until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
until shown "COLLECT" within 20
wait 1
tap "COLLECT"
until shown "StarterBonus_NEW2" within 20
until shown "btn_OK" within 5
wait 1
shot build/shots/starter-day-1.png
greet
paid
later 86400
restart
until shown "StarterBonus_NEW2" within 60
wait 1.45
shot build/shots/starter-day-2.png
greet
paid
later 86400
restart
until shown "StarterBonus_NEW2" within 60
greet
paid

# The third stamp, and the seventh of a VIP player.
server account set={"stamps":2,"stampAt":0}
restart
greet
open "DailyStamp_NEW2" 2 1 0
wait 1
expect "btn_Collect" "COLLECT"
tap "COLLECT"
wait 0.5
shot build/shots/stamp-3.png
greet
paid
server account set={"stamps":6,"stampAt":0,"vipLevel":2}
restart
greet
open "DailyStamp_NEW2" 6 1 0
wait 1
shot build/shots/stamp-7.png
tap "COLLECT"
greet
paid
open "DailyStamp_NEW2" 7 0 0
wait 1
shot build/shots/stamp-waits.png
tap "btn_Close"
greet

# Who stays away is welcomed back.
later 432000
restart
until shown "WelcomeBack" within 60
wait 1
shot build/shots/welcome-back.png
greet
paid
quit
