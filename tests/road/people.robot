# An evening among people: gifts that friends have sent are collected.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
until log "friends - 60" within 20
greet
paid

server account set={"lastGift":9,"inbox":[{"number":4,"kind":1,"from":"Maya","coins":1000,"until":"+90000"},{"number":7,"kind":3,"from":"Invitations","coins":60000,"until":"+3700"},{"number":9,"kind":1,"from":"Maximiliana-Wollweber-Mo","coins":1000,"until":"+500000"}]}
tap "Btn_Giftbox"
until shown "Maya" within 10
wait 1
shot build/shots/people-inbox.png
tap "COLLECT"
until shown "COLLECTED" within 10
wait 2
paid
tap "COLLECT ALL"
until shown "You Have Won 2 gifts" within 10
wait 1
tap "COLLECT"
until shown "NO GIFTS RIGHT NOW" within 10
wait 2
shot build/shots/people-no-gifts.png
paid
tap "btn_Close"
until gone "Inbox" within 5
quit
