# A player gives himself another name and picture, though his line is poor, and finds both when he comes back.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
greet
watch
tap "Face"
until shown "Pencil" within 5
wait 0.5
calm
tap "Pencil"
type " Hood"
server fault "thumbnail_change.php" code -1
key return
until shown "THUMBNAIL_CHANGE:ERR_SERVER_ERROR" within 10
expect "Text_ID" "Robin"
wait 1
tap "RETRY"
wait 1
expect "Text_ID" "Robin Hood"

server fault "thumbnail_change.php" delay 2
tap "BTN_EditPhoto"
wait 1
tap "7"
shot build/shots/picker.png
tap "USE THIS"
tap "USE THIS"
until shown "Pencil" within 5
tap "btn_vip"
until shown "VipInfo" within 5
wait 1
key back
until shown "Pencil" within 5
shot build/shots/profile.png

restart
until log TM":7 within 30
greet
tap "Face"
until shown "Pencil" within 5
expect "Text_ID" "Robin Hood"
tap "RECORDS"
wait 1
shot build/shots/records.png
tap "CloseBtn(Bg)"
until gone "Pencil" within 5
quit
