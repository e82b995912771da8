# An evening of shopping: whatever goes wrong on the way, what is paid for arrives, and once.

watch
until shown "PLAY AS GUEST" within 60
tap "PLAY AS GUEST"
greet

# Coins: the row, the popup and the balance have one number.
tap "BonusHour"   # free coins, which lead to the store
until shown "TO THE STORE" within 10
wait 1
tap "TO THE STORE"
until shown "Buy" within 5
wait 1
shot build/shots/store-coins.png
expect "item_3" "3,500,000"
tap "Buy"
until shown "COLLECT" within 10
expect "Coin_TEXT" "3,500,000"
tap "COLLECT"
until shown "TO THE STORE" within 5
wait 1
shot build/shots/store-bonus-hours.png
tap "TO THE STORE"
until shown "Buy" within 5
wait 1
expect "item_3" "4,200,000"

# He changes his mind, and then his card is empty.
server billing value=cancel
tap "Buy"
wait 2
server billing value=fail
tap "Buy"
wait 2
tap "item_0"
tap "Buy"
until shown "COLLECT" within 10
expect "Coin_TEXT" "240,000"
greet
paid

# A booster is there at once.
tap "Booster/Buy"
until shown "BuyBooster" within 5
wait 1
shot build/shots/store-boosters.png
tap "BuyBooster"
until gone "BuyBooster" within 10
greet
expect "Booster" "30 spins"
paid

# An offer, which ends with it.
tap "Offer"
until shown "TO THE STORE" within 5
wait 1
shot build/shots/store-offer.png
tap "Txt2/Btn_Getchip"
until shown "COLLECT" within 10
greet
paid

# The store has sold, and the game hears nothing of it; at the next start it does.
tap "Btn_Buycoins"
until shown "Buy" within 5
wait 1
server fault "billing.php" drop
tap "Buy"
wait 5
restart
until shown "COLLECT" within 60
greet
paid

# The game's server doesn't answer, and is asked again.
tap "Btn_Buycoins"
until shown "Buy" within 5
wait 1
server fault "purchase.php" drop times=2
tap "Buy"
until shown "RETRY" within 70
wait 1
tap "RETRY"
until shown "COLLECT" within 20
greet
paid

# The game ends while a purchase runs.
tap "Btn_Buycoins"
until shown "Buy" within 5
wait 1
server fault "purchase.php" delay 8
tap "Buy"
wait 1
restart
greet
wait 10
greet
paid

# The session expires during one.
tap "SALE"
until shown "Buy" within 5
wait 1
server "forget keys"
tap "Buy"
until shown "OK" within 20
wait 1
tap "OK"
wait 5
greet
wait 10
greet
paid

# Who loses in a machine may win it back as he leaves, and then plays on, perhaps a VIP level higher.
machine 2
greet
server account set={"lost":50000000,"vipPoints":999}
tap "Home"
until shown "NO THANKS" within 10
wait 1
shot build/shots/store-recoup.png
server billing value=cancel
tap "btn_Recoup1"
wait 3
tap "btn_Recoup2"
until shown "COLLECT" within 10
expect "Coin_TEXT" "100M"
tap "COLLECT"
greet
tap "SpinButton"
greet
paid

# Closed with the back key, the coins wait in the lobby.
server account set={"lost":500000000}
tap "Home"
until shown "NO THANKS" within 10
tap "btn_Recoup1"
until shown "COLLECT" within 10
wait 1
key back
greet
server account set={"lost":0}
tap "Home"
until shown "NewSlotSale" within 20
tap "btn_Close"
until shown "btn_InterruptPurchase" within 20
expect "value_coin" "500,000,000"
greet
paid
calm
quit
