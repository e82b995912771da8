# The same evening, when others fail. The player always sees what has happened, and can go on.

# The pages that can be shared are gone: a big win is celebrated without them.
server fault "info_feed.json" status 404 times=200
restart
until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
greet
tap "Slot2"
greet
server "next window" machine=2 "value=big win"
tap "SpinButton"
until shown "btn_collect" within 30
wait 2
until gone "SHARE" within 1
shot build/shots/mishap-no-feed.png
tap "btn_collect"
greet
rounds 2
paid
tap "Home"
greet

# A gift's answer is lost, another is refused at first: each comes in once.
server account set={"lastGift":2,"inbox":[{"number":1,"kind":1,"from":"Maya","coins":1000,"until":"+90000"},{"number":2,"kind":1,"from":"Li","coins":2000,"until":"+90000"}]}
tap "Btn_Giftbox"
until shown "Maya" within 10
server fault "inbox.php" drop
tap "COLLECT"
until shown "COLLECTED" within 30
wait 2
paid
server fault "inbox.php" code -1
tap "COLLECT"
until shown "INBOX:ERR_SERVER_ERROR" within 10
wait 1
tap "RETRY"
until shown "Btn_CollectAllOff" within 10
wait 2
paid
tap "btn_Close"
until gone "Inbox" within 5

# The network says nothing about the first friend's face: another one stands for it, and the next ones come.
phone network silent
tap "Btn_Friends"
wait 40
shot build/shots/mishap-silent-face.png

# Gifts that are refused at first go out once, and their friends wait for the next.
server fault "facebook_friends_chip_gift.php" code -1
tap "SEND GIFTS"
until shown "FACEBOOK_FRIENDS_CHIP_GIFT:ERR_SERVER_ERROR" within 10
wait 1
tap "RETRY"
until shown "Anouk" within 10
wait 1
tap "SEND GIFTS"
until shown "NEXT GIFT" within 10
until shown "Btn_SendGiftOff" within 1
quit
