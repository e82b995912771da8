# A member of the VIP club: his purchases lift his level, and what the club gives him arrives once.

until shown "SIGN IN" within 60
tap "SIGN IN"
greet

# The first level. Who shares it gets more.
server account set={"vipPoints":999}
tap "BonusHour"   # free coins, which lead to the store
until shown "TO THE STORE" within 10
wait 1
tap "TO THE STORE"
until shown "Buy" within 5
wait 1
tap "btn_VipInfo"
until shown "ALL LEVELS" within 5
wait 1
tap "btn_Close"
until shown "Buy" within 5
wait 1
tap "Buy"
until shown "COLLECT" within 10
tap "COLLECT"
until shown "GOT IT" within 5
tap "GOT IT"
until shown "VipLvUp" within 5
wait 1
expect "txt_vip_lv" "1"
shot build/shots/vip-level-up.png
tap "btn_ShareOn"
expect "New_Vip_Benefits/txt_coin" "100,000"
shot build/shots/vip-level-up-alone.png
tap "btn_ShareOff"
wait 0.5
tap "COLLECT"

# The sale for members follows.
until shown "VipSale" within 10
wait 1
shot build/shots/vip-sale.png
expect "txt_get_coin" "5,687,500"
tap "btn_Purchase"
until shown "COLLECT" within 10
expect "Coin_TEXT" "5,687,500"
greet
paid

# On a machine the bar on top shows the next level while he still reads what he has bought.
server account set={"vipPoints":1999}
machine 2
greet
expect "Vip" "1"
open "NewStore"
until shown "Buy" within 5
wait 1
tap "Buy"
until shown "COLLECT" within 10
expect "Vip" "2"
greet
paid

# A gift waits while he looks at what the levels bring.
server account set={"vipUpdate":50000}
restart
until shown "VIP CLUB" within 60
wait 1
shot build/shots/vip-gift.png
tap "VIP CLUB"
until shown "ALL LEVELS" within 5
wait 1
shot build/shots/vip-info.png
tap "ALL LEVELS"
wait 0.5
shot build/shots/vip-levels.png
key back
tap "btn_Close"
until shown "VIP CLUB" within 5
wait 1
expect "Vip_Bonus/txt_coin" "50,000"
tap "COLLECT"
greet
paid
remember balance "MyInfo/Chips"
restart
greet
expect "MyInfo/Chips" $balance
quit
