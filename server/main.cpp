/*
 * Runs the program in one of three ways, chosen on the command line: it serves the game on this
 * machine, records the answers of a machine into a folder, or deals rounds and tells what they
 * return. To serve, it first takes hold of the data folder, then builds the game, the mailbox, the
 * live rooms and the switches, and last the network, whose callbacks lead back into them. Requests
 * for scripts pass the switches before and after the game answers; other paths end at the content.
 * What fails on the way is thrown up to main, which prints one line and returns 1.
 */
#include <csignal>
#include <fcntl.h>
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <sys/file.h>
#include <sys/prctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "Content.h"
#include "Control.h"
#include "Recorder.h"
#include "Rooms.h"

namespace {

constexpr const char* help =
    R"(The other end of the game on this machine: game server, content server, live events and mail,
on 127.0.0.1 only.

  server [options]                    serve until asked to end
    --port N          port for scripts and files (0: a free one, the default)
    --socket-port N   port for live events, secure WebSocket (0: a free one, the default)
    --content DIR     files to ship, as the packer writes them
    --data DIR        accounts and certificate (default: build/server-data)
    --source DIR      machines and tables (default: content)
    --seed N          seed of everything left to chance (default: another one each time)
    --log FILE        takes what it has to say once it listens; until then it speaks where it was started
    --ready FILE      gets {"process":N,"http":N,"socket":N,"authority":"FILE"} once it listens, and
                      the game's settings for mail
    --with-parent     end when the program that started it ends
    --control         obey POST /control.php, see below: whoever reaches the port may then change any account
  server --record SOURCE CODE DIR     write the recorded answers and tables of a machine, for example S002
  server --deal SOURCE CODE ROUNDS    tell what so many dealt rounds return; --seed N picks which, --answers prints
                                      each answer as a line of JSON instead

With --control, tests, robots and developers turn its switches by POST /control.php with a JSON body:
  {"do":"fault","script":"slot_spin.php","kind":K,"value":V,"times":N}   K: timeout drop delay status garbage
                                                                         shape empty code text, or short: the
                                                                         true answer with its windows cut short
                                     Script "mail" knows timeout, drop, certificate (one that nobody signed),
                                     open (no safe line is offered) and code (the log-in is refused)
  {"do":"mails"}                     the letters to the support team
  {"do":"fault rate","value":0.02}   {"do":"no faults"}   {"do":"forget keys"}   {"do":"sign in elsewhere"}
  {"do":"maintenance","value":1 or 0}
  {"do":"clock","value":SECONDS}     {"do":"push","value":FRAME}                 {"do":"requests","clear":true}
  {"do":"account","id":7,"set":{"balance":1000,"videos":2,"videosAt":"+60"}}
                                     tells all fields of an account, and changes them; a time may be told from now
                                     on. Some decide what comes: "nextPrize" of either wheel, "nextBooster" (10, 11
                                     or 12) with the next big win
  {"do":"billing"}                   all orders; with "value":"cancel" or "fail" the next purchase ends so, "refund"
                                     gives back the latest
  {"do":"replay","machine":2,"value":{"0":ANSWER,"1":ANSWER}}   recorded answers in order; without value: deal again
  {"do":"next window","machine":2,"value":WORD or [15 symbols]}
                                     at a poker table, 901 to 908: the cards of the next hand, [110,111,112,113,101]
  {"do":"words","machine":2}         those that its next window understands
  {"do":"machines"}                  all that can be played
  {"do":"live","value":0.5}          the rooms of live events go on by so many seconds, and from then on only so;
                                     tells how many texts have come and frames have left since the last such order,
                                     and how many clients there are
  {"do":"cut live"}                  everybody's live connection breaks
  {"do":"room","level":1,"number":1,"set":{"progress":100,"jackpot":5000000,"people":10,"won":1000000},
   "lands":"player"}                 won: by the players in it, whose first turns the wheel; it lands on a slice of a
                                     "player", an "other" or "nobody"
)";

// An empty path or list means that the option was not given; serve and main decide by that, so no
// separate flags are kept.
struct Options {
  std::uint16_t port = 0, socketPort = 0;
  std::filesystem::path content, data = "build/server-data", source = "content", ready, log;
  // Drawn anew for each Options, and then replaced if --seed names one.
  std::uint64_t seed = std::random_device()();
  bool withParent = false, control = false;
  // Each holds either nothing or exactly three words: source folder, machine code, and then the
  // target folder or the number of rounds.
  std::vector<std::string> record, deal;
  bool answers = false;
};

// Walks the arguments once, from left to right, so of an option given twice the last one counts.
// Unknown names and missing values are thrown as invalid_argument; a number that cannot be read
// throws from the standard conversion.
Options readOptions(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    // Moves the loop's own index on to the value, so the loop does not take that value for an
    // option next. Where three are wanted, the braces guarantee that the calls run from left to
    // right: "--record content S002 out" gives {"content", "S002", "out"}.
    const auto value = [&] {
      if (++i >= count) throw std::invalid_argument(name + " needs a value");
      return std::string(arguments[i]);
    };
    if (name == "--port")
      options.port = static_cast<std::uint16_t>(std::stoul(value()));
    else if (name == "--socket-port")
      options.socketPort = static_cast<std::uint16_t>(std::stoul(value()));
    else if (name == "--content")
      options.content = value();
    else if (name == "--data")
      options.data = value();
    else if (name == "--source")
      options.source = value();
    else if (name == "--seed")
      options.seed = std::stoull(value());
    else if (name == "--ready")
      options.ready = value();
    else if (name == "--log")
      options.log = value();
    else if (name == "--with-parent")
      options.withParent = true;
    else if (name == "--control")
      options.control = true;
    else if (name == "--record")
      options.record = {value(), value(), value()};
    else if (name == "--answers")
      options.answers = true;
    else if (name == "--deal")
      options.deal = {value(), value(), value()};
    else
      throw std::invalid_argument("unknown option " + name);
  }
  return options;
}

// What fails names the machine: the packer records many at once.
template <class F>
void withMachine(const std::filesystem::path& source, const std::string& code, F&& work) {
  // The machines live only as long as this call, so the work must not keep a reference to the one
  // it gets.
  const auto machines = loadMachines(source / "machines");
  const auto found = std::find_if(machines.begin(), machines.end(),
                                  [&](const auto& entry) { return entry.second.code() == code; });
  if (found == machines.end()) throw std::invalid_argument("no machine " + code + " in " + source.string());
  // Only the work stands inside the try: the error above names the code already and would
  // otherwise carry it twice.
  try {
    work(found->second);
  } catch (const std::exception& failure) {
    throw std::runtime_error(code + ": " + failure.what());
  }
}

// Turns an order into a reply and every standard exception into status 400 with the reason as
// JSON, so that a mistyped order is told to its sender instead of leaving the handler. The Refusal
// carries no text that is used here, hence the fixed words.
Reply controlled(Control& control, const Request& request) {
  Reply reply;
  try {
    reply.body = control.order(parseSent(request.body), control.now(request)).dump();
  } catch (const Refusal&) {
    reply.status = 400;
    reply.body = Json{{"error", "no such machine"}}.dump();
  } catch (const std::exception& error) {
    reply.status = 400;
    reply.body = Json{{"error", error.what()}}.dump();
  }
  return reply;
}

// Two servers would each write over what the other has saved. The lock lasts as long as the program, however
// that ends.
void claim(const std::filesystem::path& folder) {
  // The descriptor is deliberately left open when this returns: closing it would give up the lock.
  // O_CLOEXEC keeps it out of programs started from here, which could otherwise hold the lock
  // after this one has ended.
  const int lock = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return;
  // LOCK_NB makes flock fail at once instead of waiting, and this error then means that another
  // process holds the lock. Nothing may be called between flock and here that could change errno.
  if (errno == EWOULDBLOCK)
    throw std::runtime_error("the game runs already with the files in " + folder.string());
  throw std::system_error(errno, std::generic_category(), "cannot lock " + folder.string());
}

void needRoom(const std::filesystem::path& folder) {
  // 32 << 20 is 33554432 bytes; shifted back by 20 it reads as 32 MB in the message.
  constexpr std::uintmax_t least = 32 << 20;  // more than a first evening's accounts, logs and packages
  if (std::filesystem::space(folder).available < least)
    throw std::runtime_error(
        fmt::format("there is no room in {}: the game needs {} MB", folder.string(), least >> 20));
}

// Sends both outputs of the process into the file, emptied first. As both share one open file with
// O_APPEND, neither writes over what the other has written.
void speakInto(const std::filesystem::path& file) {
  const int log = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0600);
  if (log < 0) throw std::system_error(errno, std::generic_category(), "cannot write " + file.string());
  // The copies made by dup2 do not inherit O_CLOEXEC, and they stay open when the first descriptor
  // is closed below.
  dup2(log, STDOUT_FILENO);
  dup2(log, STDERR_FILENO);
  close(log);
}

// Builds everything in the order in which the parts need each other and then runs the network
// until it ends. The objects refer to one another, so they all live in this function and go in the
// reverse order, the network before what its callbacks use.
void serve(const Options& options) {
  umask(077);  // keys and passwords are for this user alone, in whatever file they stand
  std::filesystem::create_directories(options.data);
  // The folder must exist before the lock file can be made in it, and the lock must be held before
  // anything else in the folder is opened.
  claim(options.data);
  needRoom(options.data);
  const Authority authority = openAuthority(options.data);
  Game game(options.source, options.data, options.seed);
  const Content content(options.content, options.source, game);

  // The rooms need a way to send before the network exists, and the network needs the rooms for
  // its callbacks. This pointer closes the circle: the lambda below holds it by reference and may
  // be called only once it has been set.
  Net* live = nullptr;
  Mailbox mailbox(options.data);
  Rooms rooms(game, [&](int client, const std::string& frame) { live->send(client, frame); });
  Control control(game, mailbox, rooms);
  // Decides who answers a request. The order counts: first the orders to the switches, then files,
  // then scripts.
  const auto answer = [&](const Request& request) -> Reply {
    if (options.control && request.path == "/control.php") return controlled(control, request);
    const std::string script = Game::scriptName(request.path);
    if (script.empty()) {
      // A reply set by the switches goes before the file that is really there.
      const auto reply = control.insteadOfFile(request.path);
      return reply ? *reply : content.file(request.path);
    }
    // The time is asked for once, so that the note and the script work with the same one.
    const std::int64_t now = control.now(request);
    // Noted before anything can answer in the game's place, so such requests are on record too.
    if (options.control) control.note(request, now);
    // If this yields a reply, the game never sees the request and no account changes. What befalls
    // the reply further down comes after the script has run, when its changes are made already.
    if (auto reply = control.instead(script)) return *reply;
    Reply reply = game.script(request, now);
    control.befall(request, script, reply);
    return reply;
  };
  Net net(
      options.port, options.socketPort, authority,
      {answer, [&](int client, const std::string& text) { rooms.text(client, text); },
       [&](int client) { rooms.closed(client); }, [&] { return MailTalk(mailbox, control.faultOfMail()); }});
  // From here on the rooms and the switches can reach the clients. It has to stand before run().
  live = control.net = &net;
  net.every(Rooms::beat, [&] { rooms.ownBeat(); });
  // The option may have been 0 for a free port, so the game is told the one that was really taken.
  game.socketPort = net.socketPort();

  // Gathered while relative paths and ports are settled: the certificate is given as an absolute
  // path, because the reader may work in another folder.
  const Json ready{{"process", getpid()},
                   {"http", net.port()},
                   {"socket", net.socketPort()},
                   {"authority", std::filesystem::absolute(authority.certificate).string()},
                   {"mail.host", "127.0.0.1"},
                   {"mail.port", net.mailPort()},
                   {"mail.user", mailbox.user},
                   {"mail.password", mailbox.password}};
  // Not earlier, so that whatever fails before this point is still seen where the program was
  // started.
  if (!options.log.empty()) speakInto(options.log);
  if (options.ready.empty() || !options.log.empty()) {
    // In a log, this first line also keeps a block of the disk for what is to be said when that is full.
    fmt::print("listening: http {}, live events {}, mail {}\n", net.port(), net.socketPort(), net.mailPort());
    // Output into a file is held back in a buffer; without this the line would not be there yet
    // for whoever waits for it.
    std::fflush(stdout);
  }
  if (!options.ready.empty()) {
    // Written under another name and then renamed, which replaces the target in one step: whoever
    // waits for the file finds either none of it or all of it.
    const std::filesystem::path draft = options.ready.string() + ".new";
    // The unnamed stream closes at the end of this statement, so the text has left its buffer
    // before the rename.
    std::ofstream(draft) << ready.dump() << "\n";
    std::filesystem::rename(draft, options.ready);
  }
  net.run();
}

}  // namespace

// The try encloses the whole function, reading the options included, so a wrong option ends in the
// same single line as a failed start.
int main(int count, char** arguments) try {
  if (count > 1 && (arguments[1] == std::string("--help") || arguments[1] == std::string("-h"))) {
    std::cout << help;
    return 0;
  }
  const Options options = readOptions(count, arguments);
  if (options.withParent) {
    // The signal is sent only for a parent that ends after prctl. If it ended between the two
    // calls, the process has got another parent by now, which the second getppid shows, and the
    // program ends by itself.
    const pid_t parent = getppid();
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    if (getppid() != parent) return 0;
  }
  // The poker tables are not among the machines that withMachine searches; this code stands for
  // all of them and reads their own file.
  if (!options.record.empty() && options.record[1] == "S900")
    recordPoker(readJson(std::filesystem::path(options.record[0]) / "server/poker.json"), options.record[2]);
  else if (!options.record.empty())
    withMachine(options.record[0], options.record[1],
                [&](const Machine& machine) { record(machine, options.record[2]); });
  else if (!options.deal.empty())
    withMachine(options.deal[0], options.deal[1], [&](const Machine& machine) {
      dealRounds(machine, std::stoi(options.deal[2]), options.seed, options.answers, std::cout);
    });
  else
    serve(options);
  return 0;
} catch (const std::exception& error) {
  std::cerr << "server: " << error.what() << "\n";
  return 1;
}
