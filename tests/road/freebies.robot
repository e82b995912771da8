# A friend of the game's page: its gifts of the day are shared for coins, each once.

until shown "SIGN IN" within 60
tap "SIGN IN"
greet
tap "Bag"
until shown "OPEN!" within 10
wait 1
tap "FREEBIES"
until shown "SHARE" within 10
wait 1
shot build/shots/freebies-post.png
tap "SHARE"
wait 1
shot build/shots/freebies-coins.png
wait 3
paid
tap "SHARE"
wait 4
paid
until shown "EventNone" within 5
shot build/shots/freebies-none.png
tap "OK"
until shown "NO GIFT TODAY" within 10

# They stay used after a new start. Who has signed out is led to the network.
restart
greet
tap "Bag"
until shown "NO GIFT TODAY" within 10
wait 1
tap "btn_X"
wait 1
tap "Options"
until shown "GAME OPTIONS" within 5
tap "SIGN OUT"
until shown "GuestLogin" within 60
wait 1
tap "GuestLogin"
greet
tap "Bag"
until shown "OPEN!" within 10
wait 1
tap "FREEBIES"
until shown "CONNECT" within 10
wait 1
tap "CONNECT"
wait 3
greet
tap "Bag"
until shown "NO GIFT TODAY" within 10
wait 1
tap "btn_X"
wait 1
paid
quit
