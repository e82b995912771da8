# From a ranking to a player and back, and a ranking that doesn't come.

until shown "SIGN IN" within 30
wait 1
tap "SIGN IN"
greet
tap "Leaders"
until shown "PersonIcon" within 10
wait 1
shot build/shots/rankings.png
tap "LeaderFront/Yesterday"
until shown "Content/RankPerson" within 10
wait 1
shot build/shots/rankings-page.png
tap "Content/RankPerson"
until shown "PROFILE" within 5
wait 1
tap "CloseBtn(Bg)"
until shown "Text_Yesterday01" within 5
wait 1
tap "DCLeaderMore/RankPerson"
until shown "SIGN OUT" within 5
tap "CloseBtn(Bg)"
until shown "Text_Yesterday01" within 5

server fault "rank.php" timeout
tap "Return"
tap "LeaderFront/BiggestWin"
wait 1
expect "DCLeaderMore/RankPerson/Rank/rank(Text)" "---th"
tap "CloseBtn(Bg)"
until gone "DCLeaderMore" within 5
tap "Leaders"
until shown "LeaderFront" within 5
quit
