# Every way to play each machine, and two hundred rounds as luck deals them, on line and off.

until shown "PLAY AS GUEST" within 30
tap "PLAY AS GUEST"
greet
tour 200
quit
