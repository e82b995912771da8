/*
 * Plays a text script against a game session. Each line is split into words, the first word picks
 * a handler from a table, and the handler drives or questions the Evening. A handler tells that a
 * line doesn't hold by throwing; playScript then stops, prints the line with the texts on the
 * screen and the end of the log, and returns false. One Player serves the whole script, so
 * remembered texts, the place reached in the log and the count of flashes carry over from line to
 * line.
 */
#include "Script.h"

#include <cstdio>
#include <fmt/ranges.h>
#include <fstream>
#include <set>

#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Ui.h"

#include "Money.h"
#include "Popups.h"
#include "Rounds.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/RushEvent.h"
#include "jackpot_rush/info_rush.h"
#include "lobby/SocialNetwork.h"
#include "rewards/VideoCard.h"
#include "shell/GUIManager.h"
#include "shell/PopupTable.h"
#include "shell/ProcPopup.h"

using namespace engine;
using namespace tessarine;

namespace {

using Words = std::vector<std::string>;

// Thrown by a command whose line doesn't hold. playScript catches std::exception, so a bad number
// in std::stof or an error out of playRounds ends the script in the same way.
struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Quotes and # count only where a word begins: set={"balance":5000} stays one word with its
// quotes, and a#b is a word too. An empty pair of quotes gives an empty word.
Words split(const std::string& line) {
  Words words;
  for (std::size_t i = 0; i < line.size();) {
    if (line[i] == ' ' || line[i] == '\t') {
      ++i;
    } else if (line[i] == '#') {
      break;
    } else if (line[i] == '"') {
      // Without a closing quote, find gives npos and the word takes the rest of the line; i then
      // stands past the end, which ends the loop.
      const std::size_t end = std::min(line.find('"', i + 1), line.size());
      words.push_back(line.substr(i + 1, end - i - 1));
      i = end + 1;
    } else {
      // A blank ends the word even between quotes further in: a="b c" gives a="b and c".
      const std::size_t end = std::min(line.find_first_of(" \t", i), line.size());
      words.push_back(line.substr(i, end - i));
      i = end;
    }
  }
  return words;
}

// Turns a word into JSON: an object or array by its first character, a whole number if every
// character belongs to it, else text. So 12 is a number, while 12a and 1.5 stay text, as stoll
// stops before their end.
Json valueOf(const std::string& word) {
  if (word.starts_with('{') || word.starts_with('[')) return Json::parse(word);
  std::size_t used = 0;
  // stoll throws where no number begins and where it doesn't fit 64 bits; such words are text, not
  // errors.
  try {
    const std::int64_t number = std::stoll(word, &used);
    if (used == word.size()) return number;
  } catch (const std::exception&) {
  }
  return word;
}

// Holds what must last between the lines of one script. It only borrows the Evening, which has to
// outlive it.
class Player {
 public:
  explicit Player(Evening& evening) : evening_(evening) {}

  void play(const Words& words) {
    // There must be a first word; playScript passes over lines that have none.
    const auto command = commands().find(words[0]);
    if (command == commands().end()) throw Failure("there is no command \"" + words[0] + "\"");
    // These may run while no game does, so that a script can go on after quit, for instance with
    // restart. A new command that needs no running game has to be added here as well as to the
    // table.
    static const std::set<std::string> always = {"quit", "restart", "wait", "server", "scene"};
    if (!always.contains(words[0]) && !evening_.running()) throw Failure("the game has ended");
    (this->*command->second)(words);
  }

  // Called after every command, also one that failed. The count grows until calm takes it, so a
  // flash counts against the next calm however many lines lie between.
  void tellFlashes() {
    for (const std::string& flash : evening_.flashes()) {
      std::printf("%s\n", flash.c_str());
      ++flashes_;
    }
  }

 private:
  using Command = void (Player::*)(const Words&);
  // Built once, at the first command. The names are what a script writes, and each handler gets
  // the whole line, its own name at index 0.
  static const std::map<std::string, Command>& commands() {
    static const std::map<std::string, Command> table = {
        {"until", &Player::until}, {"tap", &Player::tap},           {"dismiss", &Player::dismiss},
        {"hold", &Player::hold},   {"expect", &Player::expect},     {"key", &Player::key},
        {"wait", &Player::wait},   {"remember", &Player::remember}, {"server", &Player::server},
        {"shot", &Player::shot},   {"restart", &Player::restart},   {"list", &Player::list},
        {"drag", &Player::drag},   {"quit", &Player::quit},         {"device", &Player::device},
        {"ways", &Player::ways},   {"rounds", &Player::rounds},     {"scene", &Player::scene},
        {"greet", &Player::greet}, {"type", &Player::type},         {"open", &Player::open},
        {"later", &Player::later}, {"machine", &Player::machine},   {"tour", &Player::tour},
        {"paid", &Player::paid},   {"phone", &Player::phone},       {"letter", &Player::letter},
        {"rush", &Player::rush},   {"watch", &Player::watch},       {"calm", &Player::calm},
    };
    return table;
  }

  // For words that a command can't do without; what may be left out is tested by words.size()
  // instead. The reference points into the line's words and is good as long as they are.
  static const std::string& word(const Words& words, std::size_t index) {
    if (index >= words.size()) throw Failure("a word is missing");
    return words[index];
  }

  // Answers for this moment and lets no time pass. Asking for the log moves read_ past every line
  // it looks at, so none is searched twice.
  bool holds(const std::string& kind, const std::string& what) {
    if (kind == "shown") return static_cast<bool>(evening_.seen(what));
    if (kind == "gone") return !evening_.seen(what);
    if (kind != "log") throw Failure("\"until\" knows shown, gone and log");
    for (; read_ < evening_.log().size(); ++read_) {
      // The return skips the loop's own step, so read_ is moved here: found at index 5, the next
      // search begins at 6. Two equal "until log" lines therefore need two such entries.
      if (evening_.log()[read_].text.find(what) != std::string::npos) return ++read_, true;
    }
    return false;
  }

  // Asks before the first frame, so what holds already costs no time, and asks once more after the
  // last one before it gives up.
  void until(const Words& words) {
    const std::string& kind = word(words, 1);
    const std::string& what = word(words, 2);
    // The word at 3 is "within" and isn't looked at: in until shown "ConnectWindow" within 60, the
    // number stands at 4. Without it the limit is 10 s of game time.
    const float within = words.size() > 4 ? std::stof(words[4]) : 10;
    const double end = evening_.time() + within;
    while (!holds(kind, what)) {
      if (evening_.time() > end)
        throw Failure("not within " + std::to_string(static_cast<int>(within)) + " s");
      evening_.frame();
    }
  }

  // Shared by tap and hold. It scrolls first, then tries the press once a frame for up to 5 s, so
  // a script needn't wait for a thing that is about to come within reach.
  void press(const std::string& name, float seconds) {
    // scrollTo is called again while it returns true, but fifty times at most, so a list that
    // never gets there can't keep the script here.
    for (int drags = 0; drags < 50 && evening_.scrollTo(name); ++drags) {
    }
    for (const double end = evening_.time() + 5; !evening_.press(name, seconds);) {
      if (evening_.time() > end) throw Failure("\"" + name + "\" can't be reached");
      evening_.frame();
    }
  }
  void tap(const Words& words) { press(word(words, 1), 0.05f); }
  // What comes only now and then: taps it when it does. A tap on what is still opening may not count.
  void dismiss(const Words& words) {
    const std::string& name = word(words, 1);
    // One limit serves for the coming and later another for the going. In dismiss "COLLECT" within
    // 5 the number is at index 3.
    double end = evening_.time() + (words.size() > 3 ? std::stof(words[3]) : 5);
    while (!evening_.press(name, 0.05f)) {
      // Not having come is no failure here, unlike in press.
      if (evening_.time() > end) return;
      evening_.frame();
    }
    // One press went through, but the line is done only when the name is no longer seen. Until
    // then it is pressed again every frame, and after 5 s it fails.
    for (end = evening_.time() + 5; evening_.seen(name); evening_.frame()) {
      if (evening_.time() > end) throw Failure("\"" + name + "\" stays");
      evening_.press(name, 0.05f);
    }
  }
  void hold(const Words& words) { press(word(words, 1), std::stof(word(words, 2))); }

  // The :: reaches the free function; a plain greet would find this method.
  void greet(const Words&) { ::greet(evening_); }

  void paid(const Words&) {
    // Both checks run before the loop looks at either. An empty text means that nothing is wrong,
    // and the first that isn't empty becomes the failure.
    for (const std::string& fault : {wrongBalance(evening_), missingPurchase(evening_)}) {
      if (!fault.empty()) throw Failure(fault);
    }
  }

  // Needs a field that is selected already, usually by a tap on the line before.
  void type(const Words& words) {
    const auto selected = Pointer::selected();
    if (!selected || !selected->get<InputField>()) throw Failure("no input field has the focus");
    Input::feedText(word(words, 1));
    // Gives the game one frame with the new text before the next line looks at it.
    evening_.frame();
  }

  // What the queue's table tells to be arguments may follow a popup's name.
  void open(const Words& words) {
    const std::string& name = word(words, 1);
    const PopupRow* row = PopupRow::find(name);
    // Rows of another kind than Dialog go through the popup queue. Dialogs, and names that have no
    // row, are shown by the GUIManager, and words after the name are not passed on to them.
    if (row && row->kind != PopupRow::Dialog) {
      if (!row->open) throw Failure("isn't built yet");
      if (name == "jr_machine" && !*info_rush::sock_lobby)
        throw Failure("there are no rooms without the rush");
      Arguments arguments;
      for (std::size_t i = 2; i < words.size(); ++i) {
        const Json value = valueOf(words[i]);
        // Only whole numbers arrive as numbers: 50000 does, while 1.5 or a word in brackets is
        // handed over as it was written.
        arguments.push_back(value.isNumber() ? Value(value.asLong()) : Value(words[i]));
      }
      ProcPopup::Insert(name, std::move(arguments));
    } else if (!GUIManager::Instance().ShowDialog(name)) {
      throw Failure("is neither a popup nor a dialog");
    }
  }

  void rush(const Words&) { RushEvent::Start(); }

  void later(const Words& words) { evening_.later(std::stod(word(words, 1))); }

  // Neither waits nor scrolls: the object must be seen at this moment, so an "until shown" may
  // have to come first.
  void drag(const Words& words) {
    const auto object = evening_.seen(word(words, 1));
    if (!object) throw Failure("isn't there");
    evening_.drag(*object, {std::stof(word(words, 2)), std::stof(word(words, 3))});
  }

  // Looks once, without waiting. It is enough that one of the object's texts equals the wanted
  // one, but it must be equal as a whole.
  void expect(const Words& words) {
    std::string wanted = word(words, 2);
    if (wanted.starts_with('$')) wanted = remembered_[wanted.substr(1)];
    const auto shown = evening_.textsOf(word(words, 1));
    if (std::find(shown.begin(), shown.end(), wanted) != shown.end()) return;
    // The separator closes one quote and opens the next, so texts 2K and 3K read as "2K", "3K".
    throw Failure("shows \"" + fmt::format("{}", fmt::join(shown, "\", \"")) + "\", wanted \"" + wanted +
                  "\"");
  }
  // The name to remember comes first, the object second. Using a name again replaces its text.
  void remember(const Words& words) {
    const auto shown = evening_.textsOf(word(words, 2));
    if (shown.empty()) throw Failure("shows no text");
    remembered_[word(words, 1)] = shown.back();
  }

  void key(const Words& words) {
    static const std::map<std::string, Key> keys = {
        {"back", Key::Back},   {"space", Key::Space}, {"return", Key::Return}, {"left", Key::Left},
        {"right", Key::Right}, {"up", Key::Up},       {"down", Key::Down}};
    const auto key = keys.find(word(words, 1));
    if (key == keys.end()) throw Failure("there is no key \"" + words[1] + "\"");
    // Without a third word the key is pressed for 0 seconds.
    evening_.press(key->second, words.size() > 2 ? std::stof(words[2]) : 0);
  }
  void wait(const Words& words) { evening_.play(std::stof(word(words, 1))); }

  // Builds the order for the server's control script. Words without = fill script, kind and value
  // in turn: fault "slot_spin.php" status 500 becomes do=fault, script=slot_spin.php, kind=status,
  // value=500.
  void server(const Words& words) {
    Json order = Json::object({{"do", word(words, 1)}});
    static const char* const places[] = {"script", "kind", "value"};
    std::size_t place = 0;
    for (std::size_t i = 2; i < words.size(); ++i) {
      const std::size_t equals = words[i].find('=');
      // Only the first = divides, so the value may hold others. A named word uses up none of the
      // three places, wherever it stands.
      if (equals != std::string::npos) {
        order[words[i].substr(0, equals)] = valueOf(words[i].substr(equals + 1));
      } else if (place < std::size(places)) {
        order[places[place++]] = valueOf(words[i]);
      }
    }
    evening_.ask(order);
  }

  void letter(const Words& words) {
    const Json letters = evening_.ask(Json::object({{"do", "mails"}}));
    // Must come before back(), which has no meaning for an empty list.
    if (letters.size() == 0) throw Failure("no letter has come");
    const Json& last = letters.entries().back();
    const std::string& subject = last.at("subject").asText();
    // The subject has to match as a whole, the text below only in part.
    if (subject != word(words, 1)) throw Failure("the letter is about \"" + subject + "\"");
    const std::string& text = last.at("text").asText();
    if (text.find(word(words, 2)) == std::string::npos) throw Failure("the letter says \"" + text + "\"");
  }

  void device(const Words& words) {
    const std::string& fact = word(words, 1);
    if (fact == "online") {
      // Just "yes" puts the device on line; every other word takes it off.
      Device::facts().online = word(words, 2) == "yes";
    } else if (fact == "storage") {
      Device::facts().freeStorage = std::stoll(word(words, 2));
    } else {
      throw Failure("\"device\" knows online and storage");
    }
  }

  void phone(const Words& words) {
    using enum VideoCard::Order;
    static const std::map<std::string, VideoCard::Order> orders = {
        {"finish", Finish}, {"skip", Skip}, {"fail", Fail}, {"silent", Silent}, {"none", None}};
    if (word(words, 1) == "video") {
      const auto order = orders.find(word(words, 2));
      if (order == orders.end()) throw Failure("a video can't \"" + words[2] + "\"");
      VideoCard::next(order->second);
    } else if (words[1] == "network") {
      // The cast throws when another network is in use, and that fails the line like any other
      // exception.
      auto& network = dynamic_cast<SocialNetwork&>(SocialSdk::current());
      if (word(words, 2) == "speaks") return network.speak();
      using enum SocialNetwork::Answer;
      // Fail is the network's own here: the using enum in this block hides the video's of the same
      // name.
      static const std::map<std::string, SocialNetwork::Answer> answers = {
          {"refuse", Refuse}, {"fail", Fail}, {"silent", Silence}};
      const auto answer = answers.find(word(words, 2));
      if (answer == answers.end()) throw Failure("the network can't \"" + words[2] + "\"");
      network.next(answer->second);
    } else if (words[1] == "says") {
      // Asking for the word at 3 first also makes sure that there is one at 2, which is used
      // unchecked below.
      const std::string& text = word(words, 3);
      // Digits alone are sent as a number. A sign makes it text: 12 is a number, -5 is not.
      const bool isNumber = !text.empty() && text.find_first_not_of("0123456789") == std::string::npos;
      if (!info_obj::gp->call(words[2], isNumber ? Value(std::stoll(text)) : Value(text)))
        throw Failure("there is no such message");
    } else {
      throw Failure("\"phone\" knows video, network and says");
    }
  }

  void rounds(const Words& words) {
    playRounds(evening_, std::stoi(word(words, 1)), words.size() > 2 && words[2] == "offline");
  }
  void ways(const Words&) { playEveryWay(evening_); }
  void machine(const Words& words) { enterMachine(evening_, std::stoi(word(words, 1))); }
  void tour(const Words& words) { playTour(evening_, std::stoi(word(words, 1))); }
  void shot(const Words& words) { evening_.shot(word(words, 1)); }
  void watch(const Words&) { evening_.watch(); }
  void calm(const Words&) {
    // Reading and clearing are one step, so the next calm counts from here.
    if (const int count = std::exchange(flashes_, 0)) throw Failure(fmt::format("{} things flashed", count));
  }
  void list(const Words&) {
    for (const auto& target : evening_.targets()) {
      std::printf("%6.0f %6.0f  %s\n", target.position.x, target.position.y, target.object->path().c_str());
    }
  }
  void scene(const Words& words) { evening_.show(word(words, 1)); }
  // The same Evening and Player go on, so a text remembered before can be compared with what the
  // game shows after it has begun again.
  void restart(const Words&) {
    evening_.quit();
    evening_.start();
  }
  void quit(const Words&) { evening_.quit(); }

  Evening& evening_;
  int flashes_ = 0;       // since it was calm
  std::size_t read_ = 0;  // log lines that earlier commands have passed
  // By the name that a script puts after $ in expect.
  std::map<std::string, std::string> remembered_;
};

}  // namespace

// Ends at the first line that doesn't hold; the lines after it are not played.
bool playScript(Evening& evening, const std::string& file) {
  std::ifstream script(file);
  if (!script) {
    std::fprintf(stderr, "can't read %s\n", file.c_str());
    return false;
  }
  Player player(evening);
  std::string line;
  // Counts empty lines and remarks too, so the number told is the one an editor shows.
  for (int number = 1; std::getline(script, line); ++number) {
    const Words words = split(line);
    if (words.empty()) continue;
    evening.did(line);
    try {
      player.play(words);
      player.tellFlashes();
    } catch (const std::exception& failure) {
      player.tellFlashes();
      std::fprintf(stderr, "%s:%d: %s\n  %s\n", file.c_str(), number, line.c_str(), failure.what());
      // A line can also fail after quit, and then there is no screen to tell of.
      if (evening.running()) {
        evening.shot("build/shots/failed.png");
        std::string texts;
        for (const auto& text : evening.allTexts()) texts += "  " + text + "\n";
        std::fprintf(stderr, "on the screen (build/shots/failed.png):\n%slast log lines:\n", texts.c_str());
        const auto& log = evening.log();
        // Twelve lines at most: of 40 it begins at 28. The test comes first because the sizes are
        // unsigned, and 5 - 12 would wrap to a huge number.
        for (std::size_t i = log.size() > 12 ? log.size() - 12 : 0; i < log.size(); ++i) {
          std::fprintf(stderr, "  %.2f %s\n", log[i].time, log[i].text.c_str());
        }
      }
      return false;
    }
  }
  std::printf("%s holds, %.0f s of game time\n", file.c_str(), evening.time());
  return true;
}
