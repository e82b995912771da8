# Every way to play each machine, and two hundred rounds as luck deals them, on line and off.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
until shown "COLLECT" within 40
wait 1
tap "COLLECT"
wait 5

drag "Machines" -300 0
wait 1
tap "Slot2"
until shown "GOT IT" within 60
tap "GOT IT"
wait 1
ways
rounds 200
rounds 200 offline
tap "Home"
until shown "Slot22" within 60
wait 3

tap "Slot22"
until shown "SpinButton" within 60
wait 2
ways
rounds 200
rounds 200 offline
tap "Home"
until shown "Slot22" within 60
wait 3

drag "Machines" -300 0
wait 1
tap "Slot37"
until shown "SpinButton" within 60
wait 2
ways
rounds 200
rounds 200 offline
tap "Home"
until shown "Slot1" within 60
wait 3

tap "Slot1"
until shown "SpinButton" within 60
wait 2
ways
rounds 200
rounds 200 offline
quit
