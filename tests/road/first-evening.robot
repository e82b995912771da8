# A new player's first evening: sign in, play, win, level up, come back.
until shown "PLAY AS GUEST" within 30
shot build/shots/01-title.png
tap "PLAY AS GUEST"
until log "set game mode 0 -> 1" within 40
until shown "COLLECT" within 10
wait 1
shot build/shots/02-welcome.png
tap "COLLECT"
wait 4
shot build/shots/03-lobby.png
quit
