/*
 * Turns the command line into a running server and keeps it up until a signal ends it. Options are
 * first gathered as text with defaults, and only then checked against the disk and handed to the
 * server. The deployment, the starter, the seed and the faults are all in place before the port
 * opens, so that the first request already meets them. The exit code is 0 for a normal end, 1 for
 * a failure and 2 for a command line that can't be understood.
 */
#include "engine/base/Calendar.h"
#include "game/base/SourceFile.h"
#include "game/base/leadingNumber.h"
#include "server/Server.h"

#include <fmt/format.h>

#include <csignal>

namespace {

constexpr const char* USAGE = R"(Usage: korvan-server [OPTION VALUE]...
Plays the game server, the content host and the log host on 127.0.0.1 until it is interrupted.

  --port NUMBER       8080 unless given; 0 takes a free one. The first line printed names it.
  --home FOLDER       holds deployment.json and data/; "server" unless given
  --content FOLDER    what the content host serves
  --tables FOLDER     the master tables that the content builder has written for the server
  --state FILE        keeps the players between runs
  --player NAME       what those who register start as: a folder of data/players; "new" unless given
  --seed NUMBER       plays the same each time: begins at noon on 10 June 2026, with chances drawn from that number
  --logs FILE         takes the uploaded logs
  --require VERSION   tells older clients to update
  --fault PATH=KIND   misbehaves on a path ("user_data", "assets/*", "*"); may be given several times.
                      KIND: slow, no-answer, cut, silence, never-ending, wrong-signature, wrong-bytes, not-found,
                      maintenance, or an error code
)";

struct Options {
    // The keys are also the list of accepted names: addOption takes an option only if it stands
    // here. An empty value means that the option wasn't given.
    std::map<std::string, std::string> values = {
        { "--port", "8080" },
        { "--home", "server" },
        { "--content", "" },
        { "--tables", "" },
        { "--state", "" },
        { "--player", "new" },
        { "--seed", "" },
        { "--logs", "" },
        { "--require", "0" },
    };
    std::vector<std::pair<std::string, server::Fault>> faults;
};

// Empty for a name that means nothing.
server::Fault faultNamed(const std::string& name)
{
    using namespace server::fault;
    std::map<std::string, server::Fault> kinds = {
        { "slow", slow(std::chrono::seconds(2)) },
        { "no-answer", noAnswer() },
        { "cut", cut() },
        { "silence", silence() },
        { "never-ending", neverEnding() },
        { "wrong-signature", wrongSignature() },
        { "wrong-bytes", wrongBytes() },
        { "not-found", notFound() },
        { "maintenance", maintenance() },
    };
    // A number above 0 is an error code. Other text is looked up, where an unknown name yields an
    // empty fault, which addOption refuses.
    int code = korvan::leadingNumber(name);
    return code > 0 ? error(code) : kinds[name];
}

bool isNumberUpTo(int most, const std::string& text)
{
    // Only digits pass, so a sign, a blank or an empty text is refused. Reading in 64 bits lets a
    // number just beyond an int be compared: 2147483648 as a seed is found to be one too large.
    return !text.empty() && text.find_first_not_of("0123456789") == std::string::npos
        && korvan::leadingNumber<int64_t>(text) <= most;
}

bool addOption(Options& options, const std::string& name, const std::string& value)
{
    if ((name == "--port" && !isNumberUpTo(UINT16_MAX, value)) || (name == "--seed" && !isNumberUpTo(INT_MAX, value)))
        return false;
    if (options.values.contains(name)) {
        // When an option is repeated, the last value wins; faults add up instead.
        options.values[name] = value;
        return true;
    }

    size_t equals = value.find('=');
    if (name != "--fault" || equals == std::string::npos)
        return false;
    options.faults.emplace_back(value.substr(0, equals), faultNamed(value.substr(equals + 1)));
    return options.faults.back().second != nullptr;
}

std::optional<Options> readOptions(int count, char** words)
{
    Options options;
    // Words are taken in pairs of name and value, so a last name without its value fails just as
    // an unknown one does. The message then quotes everything from the first bad pair on.
    for (int at = 1; at < count; at += 2) {
        if (at + 1 < count && addOption(options, words[at], words[at + 1]))
            continue;
        fmt::print(stderr, "This can't be understood: {}. See korvan-server --help.\n",
            fmt::join(words + at, words + count, " "));
        return std::nullopt;
    }
    return options;
}

// Blocked before any thread starts, so that they reach only the thread that waits for them.
sigset_t blockEndingSignals()
{
    sigset_t signals;
    sigemptyset(&signals);
    for (int signal : { SIGINT, SIGTERM, SIGHUP })
        sigaddset(&signals, signal);
    // Threads inherit the mask of the thread that starts them, so this one call covers those that
    // come later.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    return signals;
}

int fail(const std::string& message)
{
    fmt::print(stderr, "{}\n", message);
    return 1;
}

int serve(Options options)
{
    auto& values = options.values;
    for (const char* folder : { "--content", "--tables" }) {
        if (!values[folder].empty() && !std::filesystem::is_directory(values[folder]))
            return fail(fmt::format("{}: there is no folder {}", folder, values[folder]));
    }
    std::filesystem::path home = values["--home"];
    korvan::sourceFile::readJson(home / "deployment.json"); // names the line of a mistake
    auto deployment = korvan::Deployment::read(home / "deployment.json");
    if (!deployment)
        return fail("There is no usable deployment.json in " + home.string());

    // Comes before the server is constructed, so that any time its constructor reads is already
    // the fixed one.
    if (!values["--seed"].empty())
        engine::beginAtFixedNoon();
    server::Server server({ *deployment, home / "data", values["--state"], values["--logs"], values["--tables"] });
    if (!server.game.setStarter(values["--player"]))
        return fail("There is no player " + values["--player"] + " in " + (home / "data/players").string());
    if (!values["--seed"].empty())
        server.game.seed(korvan::leadingNumber(values["--seed"]));
    server.serveFolder(values["--content"]);
    server.game.setRequiredClientVersion(values["--require"]);
    for (const auto& [pattern, fault] : options.faults)
        server.faults.add(pattern, fault);

    // A signal that comes while the server is starting stays pending until sigwait takes it, so it
    // isn't lost.
    sigset_t endingSignals = blockEndingSignals();
    if (!server.start(korvan::leadingNumber(values["--port"])))
        return fail("Port " + values["--port"] + " is taken");
    fmt::print("Listening on 127.0.0.1:{}\n", server.getPort());
    // Output to a pipe is buffered, and the thread now goes to sleep. Without the flush, a program
    // that waits for this line to learn the port wouldn't get it.
    std::fflush(stdout);

    int signal = 0;
    // Gives 0 once one of the signals has come, which becomes the exit code. Returning also
    // destroys the server.
    return sigwait(&endingSignals, &signal);
}

}

int main(int count, char** words)
{
    if (count > 1 && std::string_view(words[1]) == "--help") {
        fmt::print("{}", USAGE);
        return 0;
    }
    auto options = readOptions(count, words);
    // Errors of the file system are runtime errors as well, so they too end as one line on stderr
    // and exit code 1.
    try {
        return options ? serve(*options) : 2;
    } catch (const std::runtime_error& failure) {
        return fail(failure.what());
    }
}
