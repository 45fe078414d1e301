// dealsim [-g GAMES] [-s SEED] [-j PROCESSES] [GROUP...]
//
// Plays so many games with each strategy group, several players at a time, and prints how they went, first by
// group and then by strategy. Fails when a player's request was not answered by three shapes, once.

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "Results.h"
#include "engine/base/Random.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "tools/players/Player.h"

namespace {

constexpr int gamesOfPlayer = 10;
constexpr unsigned longestLife = 3600;  // seconds; a player that takes longer hangs

struct Options {
    int games = 200;
    int seed = 1;
    int processes = 8 * static_cast<int>(std::thread::hardware_concurrency());  // they mostly wait
    std::vector<int> groups;
};

Options readOptions(int count, char** arguments) {
    Options options;
    for (int option; (option = getopt(count, arguments, "g:s:j:")) != -1;) {
        switch (option) {
            case 'g':
                options.games = std::atoi(optarg);
                break;
            case 's':
                options.seed = std::atoi(optarg);
                break;
            case 'j':
                options.processes = std::max(1, std::atoi(optarg));
                break;
            default:
                std::exit(2);
        }
    }
    for (int i = optind; i < count; ++i) options.groups.push_back(std::atoi(arguments[i]));
    if (options.groups.empty()) options.groups.assign(std::begin(strategyGroups), std::end(strategyGroups));
    return options;
}

// In a process of its own, since the engine has one main thread and one store. Leaves the result in the
// folder.
[[noreturn]] void live(const std::string& folder, int strategyGroup, int number, int games, int seed) {
    alarm(longestLife);
    setenv("GAME_DATA", folder.c_str(), true);
    engine::FileUtils::getInstance()->addSearchPath("res");
    engine::Random::seed(seed + number);
    Player player(strategyGroup, number);
    for (int i = 0; i < games; ++i) player.play();
    std::ofstream(folder + "/result.json") << player.result().dump() << std::flush;
    _exit(0);
}

json11::Json readResult(const std::string& folder) {
    std::ostringstream text;
    text << std::ifstream(folder + "/result.json").rdbuf();
    return json11::parseOrNull(text.str());
}

class Simulation {
public:
    explicit Simulation(const Options& options) : options(options) {}

    Results run() {
        for (const int group : options.groups) {
            for (int number = 0; number * gamesOfPlayer < options.games; ++number) {
                while (std::ssize(players) >= options.processes) awaitOne();
                start(group, number, std::min(gamesOfPlayer, options.games - number * gamesOfPlayer));
            }
        }
        while (!players.empty()) awaitOne();
        return results;
    }

private:
    struct Process {
        int group;
        std::string folder;
    };

    void start(int group, int number, int games) {
        std::string folder = (std::filesystem::temp_directory_path() / "dealsimXXXXXX").string();
        if (!mkdtemp(folder.data())) throw std::runtime_error("no temporary folder");
        const pid_t process = fork();
        if (process < 0) throw std::runtime_error("no process");
        if (process == 0) live(folder, group, number, games, options.seed);
        players[process] = {group, folder};
    }

    void awaitOne() {
        int status = 0;
        const auto ended = players.extract(wait(&status));
        if (ended.empty()) return;
        const auto& [group, folder] = ended.mapped();
        const json11::Json result = readResult(folder);
        if (WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM) {
            results.addFault(group, "a player hangs");
        } else if (result.is_null()) {
            results.addFault(group, "a player crashed");
        } else {
            results.add(group, result);
        }
        std::filesystem::remove_all(folder);
    }

    const Options options;
    std::map<pid_t, Process> players;
    Results results;
};

}  // namespace

int main(int count, char** arguments) {
    try {
        const Results results = Simulation(readOptions(count, arguments)).run();
        results.print();
        return results.hasFaults() ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "dealsim: %s\n", error.what());
        return 2;
    }
}
