// The desktop program: checks whether the game can be played here, and plays it.

#include <SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>

#include "Classes/level/EnterBlock3dLevelParams.h"
#include "Desktop.h"
#include "Options.h"
#include "TouchScript.h"
#include "engine/base/Random.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/services/Folders.h"
#include "engine/services/WholeFile.h"
#include "engine/services/startSdl.h"
#include "kvstore/StoreFile.h"

using namespace engine;
using MonotonicClock = std::chrono::steady_clock;

namespace {

// Makes the game keep its data in `folder`. Static objects of the game may have asked for the data folder
// before `main`, so the program starts itself again, with GAME_DATA set.
void useDataFolder(const std::string& folder, char** arguments) {
    const std::string path = std::filesystem::absolute(folder);
    const char* present = std::getenv("GAME_DATA");
    if (present && path == present) return;
    setenv("GAME_DATA", path.c_str(), 1);
    execv("/proc/self/exe", arguments);
}

// Tells whether the data folder holds files but no data of this game. The game would take these files for
// those of an older version and move them into its own folder.
bool holdsOtherFiles() {
    const std::filesystem::path folder = folders::writable();
    std::error_code error;
    if (!std::filesystem::exists(folder, error) || std::filesystem::exists(folder / "_game_data", error) ||
        std::filesystem::is_empty(folder, error)) {
        return false;
    }
    fprintf(stderr, "play: %s holds other files than the game's; choose another folder with --data\n",
            folder.c_str());
    return true;
}

// Returns true if `problem`, a value of errno, is 0. Otherwise tells the player that progress cannot be kept
// in this place, and returns false.
bool canKeepIn(const std::filesystem::path& place, int problem) {
    if (problem)
        fprintf(stderr, "play: your progress cannot be kept in %s: %s; choose another folder with --data\n",
                place.c_str(), strerror(problem));
    return !problem;
}

// Checks that the game can use the stores in a folder, even if they belong to another user, for example after
// a start by `sudo`. A finished store must be readable, and an unfinished one, which a killed game has left,
// writable. The folder of each must be writable.
bool canKeepStores(const std::string& folder) {
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; entry != end;
         entry.increment(error)) {
        const std::filesystem::path& file = entry->path();
        const bool isStore = file.extension() == ".kv", isUnfinished = file.extension() == unfinishedSuffix;
        if (!isStore && !isUnfinished) continue;
        const bool isOurs = access(file.c_str(), isStore ? R_OK : W_OK) == 0 &&
                            access(file.parent_path().c_str(), W_OK | X_OK) == 0;
        // ENOENT means that the file has just disappeared. That is no problem: another run of the game, which
        // was being closed, has finished this store and renamed it.
        if (!isOurs && errno != ENOENT) return canKeepIn(file, errno);
    }
    return canKeepIn(folder, error == std::errc::no_such_file_or_directory ? 0 : error.value());
}

// Checks that the data folder can be written and has room for the game's progress. To find out, reserves 1 MB
// there for a moment.
bool canKeepProgress() {
    constexpr off_t enough = 1 << 20;
    const std::string& folder = folders::data();
    std::error_code error;
    std::filesystem::create_directories(folder.substr(0, folder.size() - 1), error);  // without the last "/"
    int problem = error.value();
    if (!problem) {
        std::string name = folder + "trialXXXXXX";
        const int file = mkstemp(name.data());
        problem = file < 0 ? errno : posix_fallocate(file, 0, enough);
        if (file >= 0) unlink(name.c_str()), close(file);
    }
    return canKeepIn(folder, problem) && canKeepStores(folders::writable()) &&
           canKeepStores(folders::stores());
}

// Tells whether another game is running with the same data. Two games would overwrite each other's progress.
// Waits up to 5 seconds for a game that was just closed and still finishes its work. Returns false for a run
// that ends after a number of frames, because such a run has no progress to lose.
bool isPlayedAlready(const Options& options) {
    const std::string& folder = folders::data();
    const auto end = MonotonicClock::now() + std::chrono::seconds(5);
    while (true) {
        static std::unique_ptr<WriterLock> lock;
        lock = WriterLock::take(folder + "play.lock");
        if (lock || options.frames) return false;
        if (MonotonicClock::now() > end) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    fprintf(stderr, "play: the game is already running, with its data in %s; close it first\n",
            folder.c_str());
    return true;
}

// Tells whether the game can open a window that the player sees. A video driver that the player has chosen
// for SDL is accepted even if it shows nothing.
bool findsWindow() {
    if (std::getenv("SDL_VIDEODRIVER")) return startSdl(SDL_INIT_VIDEO);
    return Desktop::hasDesktop() && startSdl(SDL_INIT_VIDEO) && Desktop::isSeen();
}

// Tells whether the game's resources are there. Looks only for the home page and for the pack that may hold
// it.
bool hasResources() {
    std::error_code error;
    for (const std::string& file :
         {"res/" + EnterBlock3dLevelParams().controlFile, std::string("bin/Data/mainData")})
        if (std::filesystem::exists(folders::package() + file, error)) return true;
    return false;
}

// Tells whether the game has its resources and a display. A run that ends after a number of frames needs no
// display.
bool canBeSeen(const Options& options) {
    if (!hasResources()) {
        fprintf(stderr, "play: the game's resources are missing in %s; ./play builds them\n",
                folders::package().c_str());
        return false;
    }
    if (options.frames || findsWindow()) return true;
    fprintf(stderr, "play: there is no display to open a window on; start the game from a desktop\n");
    return false;
}

// Set when Ctrl-C, a closed terminal or a shutdown asks the game to end.
std::atomic<bool> isAskedToEnd = false;

// Lets Ctrl-C, a closed terminal and a shutdown end the game as the window's close button does: everything is
// stored. Signals that were ignored from the start, for example because of `nohup`, stay ignored.
void listenToSignals() {
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, [](int) { isAskedToEnd = true; }) == SIG_IGN) std::signal(signal, SIG_IGN);
}

}  // namespace

int main(int count, char** arguments) {
    // Asks for a sound buffer of 40 ms. With SDL's own choice, 23 ms, the sound has gaps on a busy machine.
    setenv("PULSE_LATENCY_MSEC", "40", 0);
    // Programs written for SDL 2, such as this one, may run on SDL 3. Without this setting SDL 3 measures
    // their windows in pixels, so that they are tiny on a dense display.
    setenv("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", 0);
    // Sets the names that the desktop shows for the window, also on Wayland, and for the game's sound.
    // Without them SDL takes the name of the program's file.
    setenv("SDL_VIDEO_X11_WMCLASS", "Blocks", 0);
    setenv("SDL_APP_NAME", "Blocks", 0);
    const Options options = readOptions({arguments + 1, arguments + count});
    if (options.data) useDataFolder(*options.data, arguments);
    // The script is read only now, because the program may have started itself again above, and a pipe can be
    // read only once.
    TouchScript script;
    if (options.touches && !script.load(*options.touches)) return 2;
    if (!canBeSeen(options) || !canKeepProgress() || holdsOtherFiles() || isPlayedAlready(options)) return 1;
    if (options.seed) Random::seed(*options.seed);

    Application::setUrlOpener([](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; });
    Desktop desktop(options.step);
    if (!desktop.launch(options.width, options.height)) {
        fprintf(stderr,
                "play: the game cannot open a window to draw in; check that the graphics driver offers "
                "OpenGL ES 2, or start the game on another display\n");
        return 1;
    }
    listenToSignals();
    for (int frame = 0; !isAskedToEnd && !Director::getInstance()->isEnding() && frame != options.frames;) {
        script.play(++frame);
        desktop.playFrame();
    }
    const bool saved = !options.picture || Desktop::savePicture(*options.picture);
    desktop.close();
    return saved ? 0 : 1;
}
