# An evening among people: gifts to friends and from them, a new name and face, the rankings, the options, and
# a letter to the support team.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
until log "friends - 60" within 20
greet
paid

# Fifty of sixty are chosen; one gets nothing.
tap "Btn_Friends"
until shown "Big Björn" within 10
wait 2
shot build/shots/people-friends.png
tap "Big Björn"
tap "SEND GIFTS"
until shown "Anouk" within 10
wait 1
drag "List" 0 700
wait 1
until shown "NEXT GIFT" within 1
shot build/shots/people-gifts-sent.png
tap "btn_close"
until gone "FriendsPopup" within 5

# All who got a gift have sent one back.
tap "Btn_Giftbox"
until shown "COLLECT ALL" within 10
wait 1
shot build/shots/people-inbox.png
tap "COLLECT"
until shown "COLLECTED" within 10
wait 2
paid
tap "COLLECT ALL"
until shown "You Have Won 48 gifts" within 10
wait 1
tap "COLLECT"
until shown "NO GIFTS RIGHT NOW" within 10
wait 2
paid
tap "btn_Close"
until gone "Inbox" within 5

# A new name and a new face.
tap "MyInfo/Face"
until shown "SIGN OUT" within 10
wait 1
shot build/shots/people-profile.png
tap "Pencil"
type " the Lucky"
key return
wait 1
tap "BTN_EditPhoto"
until shown "USE THIS" within 5
wait 2
tap "Content/7"
tap "USE THIS"
until shown "FRIEND CODE" within 10
wait 1
expect "Text_ID" "Robin the Lucky"
shot build/shots/people-new-face.png
tap "CloseBtn(Bg)"
wait 1

# From a ranking to a player, and back to the same page.
tap "Leaders"
until shown "JACKPOTS" within 10
wait 1
tap "LeaderFront/Jackpots"
until shown "Content/RankPerson" within 10
wait 1
shot build/shots/people-ranking.png
tap "Content/RankPerson"
until shown "PROFILE" within 10
wait 1
tap "RECORDS"
wait 0.5
shot build/shots/people-records.png
tap "CloseBtn(Bg)"
until shown "JACKPOTS WON" within 10
wait 1
tap "CloseBtn(Bg)"
wait 1

# No music, and a letter to the support team.
tap "Options"
until shown "GAME OPTIONS" within 5
wait 1
tap "Frame0/Switch"
until log "StopBGM" within 1
shot build/shots/people-options.png
tap "CONTACT US"
wait 1
tap "Body"
type "Thank you for the gifts!"
shot build/shots/people-letter.png
tap "SEND"
until log "Mail Send Success" within 5
letter "Technical Issue" "Thank you for the gifts!"
wait 1
tap "OK"
wait 1
tap "CloseBtn(Bg)"
wait 1

# Everything is as he left it.
restart
until shown "Machines" within 60
greet
paid
expect "MyInfo" "Robin the Lucky"
shot build/shots/people-back.png
tap "Options"
until shown "Frame1/Switch/On" within 5
until gone "Frame0/Switch/On" within 1
quit
