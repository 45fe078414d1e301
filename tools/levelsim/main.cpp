// levelsim [-g GAMES] JOURNEY [LEVEL...]
//
// Plays each level of a journey, such as block3dLevelList1.json, so many times with each of two players who
// only look for lines and a smooth board, and never go on after a defeat. One weighs all shapes before he
// places the first: prints how often he won, and after how many shapes. The other takes the shapes from left
// to right, and ends after six: prints how often he had lost by then, and with the first three. Fails when
// that is too often.

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "Classes/level/data/LevelFile.h"
#include "GameScreen.h"
#include "engine/files/FileUtils.h"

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

// Prints a line. False when the start is too hard.
bool playLevel(const Options& options, int level) {
    GameScreen* const screen = GameScreen::show();
    constexpr int longGame = 600, start = 6;
    std::vector<int> shapes;  // of each game that was won
    int lostAtOnce = 0, lostSoon = 0;
    for (int i = 0; i < options.games; ++i) {
        const auto whole = screen->play(options.journey, level, Temper::LooksAhead, longGame);
        if (whole.won) shapes.push_back(whole.shapes);
        const auto begun = screen->play(options.journey, level, Temper::BestPlace, start);
        lostAtOnce += !begun.won && begun.shapes < 3;
        lostSoon += !begun.won && begun.shapes < start;
    }
    std::ranges::sort(shapes);
    const size_t won = shapes.size();
    const bool isHard = 100 * lostAtOnce > options.games || 10 * lostSoon > options.games;
    std::printf(
        "%3d  won %3zu%%, after %2d shapes; from left to right lost %2d with three shapes, %2d with six%s\n",
        level, 100 * won / options.games, won ? shapes[won / 2] : 0, lostAtOnce, lostSoon,
        isHard ? ": TOO HARD" : "");
    return !isHard;
}

// A level has a process of its own, since the engine has one main thread, which mostly waits for searches.
struct Process {
    pid_t id;
    std::string folder;  // its data
    FILE* output;
};

Process start(const Options& options, int level) {
    std::string folder = (std::filesystem::temp_directory_path() / "levelsimXXXXXX").string();
    int ends[2];
    if (!mkdtemp(folder.data()) || pipe(ends) != 0) throw std::runtime_error("no temporary folder or pipe");
    const pid_t id = fork();
    if (id < 0) throw std::runtime_error("no process");
    if (id == 0) {
        dup2(ends[1], STDOUT_FILENO);
        setenv("GAME_DATA", folder.c_str(), true);
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        setenv("SDL_AUDIODRIVER", "dummy", true);
        const bool isFair = playLevel(options, level);
        std::fflush(nullptr);
        _exit(isFair ? 0 : 1);  // searches may still be running
    }
    close(ends[1]);
    return {id, folder, fdopen(ends[0], "r")};
}

// Copies what it printed. False when a start is too hard, or the process crashed.
bool finish(const Process& process) {
    for (int letter; (letter = std::getc(process.output)) != EOF;) std::putchar(letter);
    std::fflush(stdout);
    std::fclose(process.output);
    int status = 0;
    waitpid(process.id, &status, 0);
    std::filesystem::remove_all(process.folder);
    if (WIFSIGNALED(status)) std::printf("     a level crashed\n");
    return status == 0;
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions(count, arguments);
    std::vector<Process> processes;
    bool isFair = true;
    try {
        for (const int level : options.levels) processes.push_back(start(options, level));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "levelsim: %s\n", error.what());
        isFair = false;
    }
    for (const Process& process : processes) isFair &= finish(process);
    return isFair ? 0 : 1;
}
