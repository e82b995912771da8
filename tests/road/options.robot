# The player's options stay as he left them, and his letter to the support team arrives, though not at once.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
greet
tap "Options"
until shown "GAME OPTIONS" within 5
wait 0.5
tap "Frame0/Switch"
until log "StopBGM" within 1
tap "Frame4/Switch"
shot build/shots/options.png

# The social network knows his address.
tap "CONTACT US"
wait 0.5
expect "Email" "robin@example.test"
tap "SEND"
until shown "Not enough data." within 1
tap "OK"
wait 0.5
tap "Body"
type "Where are my coins? — Ünal"
server fault mail code
tap "SEND"
until log "Mail Send Error : the mail server refuses the account" within 1
wait 0.5
shot build/shots/letter-refused.png
tap "OK"

wait 0.5
tap "CONTACT US"
wait 0.5
tap "Body"
type "Again?"
server fault mail timeout
tap "SEND"
wait 15
shot build/shots/letter-waits.png
until log "Mail Send Error : the mail server is silent" within 20
wait 0.5
tap "OK"

wait 0.5
tap "CONTACT US"
wait 0.5
tap "Body"
type "Is anybody there?"
server fault mail certificate
tap "SEND"
until log "Mail Send Error : couldn't connect" within 5
wait 0.5
tap "OK"

wait 0.5
tap "CONTACT US"
wait 0.5
tap "Issue"
tap "Purchasing"
tap "Body"
type "Where are my coins? — Ünal"
shot build/shots/letter.png
tap "SEND"
until log "Mail Send Success" within 1
letter "Purchasing Issue" "Where are my coins? — Ünal"
wait 0.5
tap "OK"
wait 0.5
tap "CloseBtn(Bg)"
wait 1

restart
until shown "Machines" within 60
greet
tap "Options"
until shown "Frame1/Switch/On" within 2
until gone "Frame0/Switch/On" within 1
until gone "Frame4/Switch/On" within 1
quit
