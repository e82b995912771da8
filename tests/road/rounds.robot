# Every way to play each machine, and two hundred rounds as luck deals them, on line and off.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet

drag "Machines" -300 0
wait 1
tap "Slot2"
greet
ways
rounds 200
rounds 200 offline
tap "Home"
greet

tap "Slot22"
greet
ways
rounds 200
rounds 200 offline
tap "Home"
greet

drag "Machines" -300 0
wait 1
tap "Slot37"
greet
ways
rounds 200
rounds 200 offline
tap "Home"
greet

tap "Slot1"
greet
ways
rounds 200
rounds 200 offline
quit
