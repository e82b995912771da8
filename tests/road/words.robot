# What is rare in other evenings: popups and dialogs that have no button, an entry by keyboard, hours that pass
# at once.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
server account set={"balance":1000000}
restart
greet
expect "MyInfo/Chips" "1,000,000"

# Two popups wait for each other; both are closed.
open "LoginPopup"
open "InterruptPurchase" 5000
until shown "PLAY WITH FRIENDS" within 5
greet
until gone "PLAY WITH FRIENDS" within 1
expect "MyInfo/Chips" "1,005,000"
open DCLogin
until shown "Play with your friends and keep your coins on every device." within 5
greet
until gone "Play with your friends and keep your coins on every device." within 1

# The offer runs for 99 minutes.
until shown "OFFER" within 1
later 5940
until gone "OFFER" within 2
shot build/shots/words-later.png

scene demo/demo
tap "You"
type "Ann"
expect "You" "Ann"
shot build/shots/words-type.png
quit
