// levelsim [-g GAMES] JOURNEY [LEVEL...]
//
// Tells how hard the levels of a journey are. JOURNEY is the file that lists them, such as
// block3dLevelList1.json. Two simulated players play each level GAMES times. They only look for full lines
// and a smooth board, and never continue a lost game.
// - The first player weighs all shapes before placing one. The program prints how often this player won, and
//   after how many shapes.
// - The second player takes the shapes from left to right and stops after six. The program prints how often
//   this player had lost by then, and how often with the first three shapes.
//
// Fails when the second player loses too often, or when a player crashes.

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>
#include <thread>
#include <vector>

#include "Classes/level/data/LevelFile.h"
#include "GameScreen.h"
#include "engine/files/FileUtils.h"
#include "players/Processes.h"
#include "players/Progress.h"

namespace {

struct Options {
    int games = 200;
    std::string journey;
    std::vector<int> levels;
};

[[noreturn]] void explain() {
    std::fputs("usage: levelsim [-g GAMES] JOURNEY [LEVEL...]\n", stderr);
    std::exit(2);
}

Options readOptions(int count, char** arguments) {
    Options options;
    for (int option; (option = getopt(count, arguments, "g:")) != -1;) {
        if (option != 'g') explain();
        options.games = std::max(1, std::atoi(optarg));
    }
    if (optind == count) explain();
    options.journey = arguments[optind];
    for (int i = optind + 1; i < count; ++i) options.levels.push_back(std::atoi(arguments[i]));
    engine::FileUtils::getInstance()->addSearchPath("res");
    const int last = static_cast<int>(levelfile::readJson(options.journey)["关卡列表"].array_items().size());
    if (options.levels.empty())
        for (int level = 1; level <= last; ++level) options.levels.push_back(level);
    const auto isListed = [last](int level) { return level >= 1 && level <= last; };
    if (last == 0 || !std::ranges::all_of(options.levels, isListed)) {
        std::fprintf(stderr, "levelsim: %s has %d levels\n", options.journey.c_str(), last);
        std::exit(2);
    }
    return options;
}

constexpr int gamesOfPlayer = 20;

struct Results {
    int played = 0;
    std::vector<int> shapes;  // the number of shapes in each game that was won
    int lostAtOnce = 0, lostSoon = 0;
    std::string fault;
};

json11::Json live(const std::string& journey, int level, int games) {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    GameScreen* const screen = GameScreen::show();
    constexpr int longGame = 600, start = 6;
    std::vector<int> shapes;
    int lostAtOnce = 0, lostSoon = 0;
    for (int i = 0; i < games; ++i) {
        const auto whole = screen->play(journey, level, Temper::LooksAhead, longGame);
        if (whole.won) shapes.push_back(whole.shapes);
        const auto begun = screen->play(journey, level, Temper::BestPlace, start);
        lostAtOnce += !begun.won && begun.shapes < 3;
        lostSoon += !begun.won && begun.shapes < start;
    }
    return json11::Json::object{{"shapes", shapes}, {"lostAtOnce", lostAtOnce}, {"lostSoon", lostSoon}};
}

void add(Results& results, const json11::Json& played) {
    for (const json11::Json& shapes : played["shapes"].array_items())
        results.shapes.push_back(shapes.int_value());
    results.lostAtOnce += played["lostAtOnce"].int_value();
    results.lostSoon += played["lostSoon"].int_value();
}

// Prints in one line how hard a level is. Returns false when the beginning of the level is too hard, or when
// a player crashed.
bool print(int level, int games, Results& results) {
    if (!results.fault.empty()) {
        std::printf("%3d  a player %s\n", level, results.fault.c_str());
        return false;
    }
    std::ranges::sort(results.shapes);
    const size_t won = results.shapes.size();
    const bool isHard = 100 * results.lostAtOnce > games || 10 * results.lostSoon > games;
    std::printf(
        "%3d  won %3zu%%, after %2d shapes; from left to right lost %2d with three shapes, %2d with six%s\n",
        level, 100 * won / games, won ? results.shapes[won / 2] : 0, results.lostAtOnce, results.lostSoon,
        isHard ? ": TOO HARD" : "");
    return !isHard;
}

// Plays all levels and prints how hard they are, in the order of the levels. Returns false when the beginning
// of a level is too hard or a player crashed.
bool playAll(const Options& options) {
    std::vector<Results> all(options.levels.size());
    size_t printed = 0;
    bool isFair = true;
    Progress progress(std::ssize(all) * options.games);
    Processes processes(static_cast<int>(std::thread::hardware_concurrency()));
    for (size_t i = 0; i < all.size(); ++i) {
        for (int begun = 0; begun < options.games; begun += gamesOfPlayer) {
            const int games = std::min(gamesOfPlayer, options.games - begun);
            const auto play = [&, i, games] { return live(options.journey, options.levels[i], games); };
            processes.start(play, [&, i, games](const json11::Json& played, const std::string& fault) {
                add(all[i], played);
                if (!fault.empty()) all[i].fault = fault;
                all[i].played += games;
                progress.clear();
                for (; printed < all.size() && all[printed].played == options.games; ++printed)
                    isFair &= print(options.levels[printed], options.games, all[printed]);
                std::fflush(stdout);
                progress.add(games);
            });
        }
    }
    processes.awaitAll();
    return isFair;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        return playAll(readOptions(count, arguments)) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "levelsim: %s\n", error.what());
        return 2;
    }
}
