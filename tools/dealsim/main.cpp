// dealsim [-g GAMES] [-s SEED] [-j PROCESSES] [-d] [GROUP...]
//
// Plays GAMES games with each strategy group, several players at a time, and prints how they went, first by
// group and then by strategy. Fails when a player crashed, or when a request for shapes was not answered
// exactly once with three shapes.
//
// -d also prints each game, deal by deal: how many cells were filled, and which searches were asked for.

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>
#include <thread>
#include <vector>

#include "Results.h"
#include "engine/base/Random.h"
#include "engine/files/FileUtils.h"
#include "players/Player.h"
#include "players/Processes.h"
#include "players/Progress.h"

namespace {

constexpr int gamesOfPlayer = 10;

struct Options {
    int games = 200;
    int seed = 1;
    // How many players play at the same time. With more than two for each core, searches would exceed their
    // time limits.
    int processes = 2 * static_cast<int>(std::thread::hardware_concurrency());
    bool showsDeals = false;
    std::vector<int> groups;
};

[[noreturn]] void explain() {
    std::fputs("usage: dealsim [-g GAMES] [-s SEED] [-j PROCESSES] [-d] [GROUP...]\n", stderr);
    std::exit(2);
}

Options readOptions(int count, char** arguments) {
    Options options;
    for (int option; (option = getopt(count, arguments, "g:s:j:d")) != -1;) {
        switch (option) {
            case 'g':
                options.games = std::atoi(optarg);
                break;
            case 's':
                options.seed = std::atoi(optarg);
                break;
            case 'j':
                options.processes = std::atoi(optarg);
                break;
            case 'd':
                options.showsDeals = true;
                break;
            default:
                explain();
        }
    }
    for (int i = optind; i < count; ++i) {
        options.groups.push_back(std::atoi(arguments[i]));
        if (options.groups.back() < 1) explain();
    }
    if (options.groups.empty()) options.groups.assign(std::begin(strategyGroups), std::end(strategyGroups));
    return options;
}

json11::Json live(int strategyGroup, int number, int games, int seed) {
    engine::FileUtils::getInstance()->addSearchPath("res");
    engine::Random::seed(seed + number);
    Player player(strategyGroup, number);
    for (int i = 0; i < games; ++i) player.play();
    return player.result();
}

void printDeals(int strategyGroup, const json11::Json& result) {
    for (const json11::Json& game : result["games"].array_items())
        std::printf("%d %s:%s\n", strategyGroup, game["strategy"].string_value().c_str(),
                    game["course"].string_value().c_str());
    std::fflush(stdout);
}

Results simulate(const Options& options) {
    Results results;
    Progress progress(std::ssize(options.groups) * options.games);
    Processes processes(options.processes);
    for (const int group : options.groups) {
        for (int number = 0; number * gamesOfPlayer < options.games; ++number) {
            const int games = std::min(gamesOfPlayer, options.games - number * gamesOfPlayer);
            const auto play = [=, &options] { return live(group, number, games, options.seed); };
            processes.start(play, [&, group, games](const json11::Json& result, const std::string& fault) {
                if (options.showsDeals) {
                    progress.clear();
                    printDeals(group, result);
                }
                progress.add(games);
                if (fault.empty()) return results.add(group, result);
                results.addFault(group, "a player " + fault);
            });
        }
    }
    processes.awaitAll();
    return results;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        const Results results = simulate(readOptions(count, arguments));
        results.print();
        return results.hasFaults() ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "dealsim: %s\n", error.what());
        return 2;
    }
}
