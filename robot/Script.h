#pragma once
#include <string>
#include <vector>

#include "Evening.h"

// A robot script: a command a line, words in quotes may hold blanks, # begins a remark.
//
//   until shown "ConnectWindow" within 60    also: until gone NAME, until log "text"
//                                            (a line after the last one that was found)
//   tap "GuestLogin"                         by object name, path or text; in a list it scrolls there
//   greet                                    closes what opens by itself, collects what pays, until all rests
//   dismiss "COLLECT" within 5               taps what may come, or not, until it has gone
//   type "Ann"                               into the input field that has the focus
//   open "LoginPopup"                        a popup by its name in the queue, a dialog by its class;
//                                            its arguments may follow: open "ReviewPopUp" 4 50000
//   hold "spin" 1.2                          seconds of game time
//   drag "Machines" -400 0                   from an object's middle, so far to the right and up
//   expect "TotalBet" "2K"                   text shown by an object
//   remember balance "Credits"               its last text; later: expect "Credits" $balance
//   paid                                     the screen shows the server's coins, and whatever was bought
//                                            has been granted
//   key back                                 back, space, return, left, right, up, down
//   wait 2
//   later 3600                               so many seconds pass at once, for game and servers
//   server fault "slot_spin.php" timeout     the next answer: timeout, drop, status N, garbage, code N,
//                                            short (three symbols of each window, no poker hand);
//                                            a file ("info_feed.json", "s022") knows status and garbage
//   letter "Bug Issue" "some words"          the support team's latest letter: its subject, and a part of its text
//   device online no                        also: device storage 5000000 (free bytes)
//   phone video skip                         what becomes of the next video: finish, skip, fail, silent
//                                            (no end is told), none (there is none until another order)
//   phone network silent                     the social network's next answer: refuse, fail, silent
//   phone network speaks                     what it has been silent to it answers now, with yes
//   phone says UniLink "Type=..&LinkToken=.."  any message of the phone's side
//   server account set={"balance":5000}      any other order of the server's control script
//   machine 27                               enters it from the lobby, also one that has no tile
//   rounds 100                               so many at the open machine, each checked; "offline" may follow
//   ways                                     every way to play the open machine (Rounds.h)
//   tour 200                                 both at every machine in turn, rounds also off line
//   rush                                     starts the Jackpot Rush event, in the lobby
//   shot build/shots/s002.png                a picture of the screen
//   watch                                    tells, from now on, what shows for one to three frames and
//                                            shouldn't (Eye.h)
//   calm                                     there was no such thing since
//   list                                     prints what a finger can reach
//   scene demo/demo                          a built-in scene, in place of the game
//   restart                                  the program ends and begins again
//   quit
//
// Returns false, and says why with the line, when one does not hold.
bool playScript(Evening& evening, const std::string& file);
