# The engine's own small scene: reels, a list, a win that is counted up.

scene demo/demo
until shown "SPIN" within 5
expect "Credits" "10,000"
shot build/shots/demo-1-start.png
tap "SPIN"
wait 0.7
shot build/shots/demo-2-turning.png
until shown "BIG WIN" within 5
wait 0.5
shot build/shots/demo-3-win.png
until gone "BIG WIN" within 5
drag "Players" 0 300
wait 1
shot build/shots/demo-4-list.png
quit
