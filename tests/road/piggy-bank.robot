# Coins and free games of Piggy Vault, while the line is slow or broken: every round leads to the next, and the
# balance is right.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
machine 52
greet

server "next window" machine=52 "value=coins"
server fault "slot_spin.php" garbage
tap "SpinButton"
until shown "RETRY" within 30
wait 1
tap "RETRY"
until shown "COIN BONUS" within 30
greet
paid

server "next window" machine=52 "value=free games"
tap "SpinButton"
until shown "FREE GAMES" within 30
until log "WebFreeSpinEx.Response" within 60
server fault "slot_free_spin.php" garbage
until shown "RETRY" within 30
wait 1
tap "RETRY"
wait 1
greet
paid

server "next window" machine=52 "value=free games"
tap "SpinButton"
until log "WebFreeSpinEx.Response" within 60
server fault "slot_free_spin.php" short
until shown "OK" within 30
wait 1
tap "OK"
wait 1
greet
rounds 5
paid
quit
