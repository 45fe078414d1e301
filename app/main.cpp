// Hosts the game on the desktop as a phone would: window, input, life cycle, frame loop and the app's Java
// side.

#include <SDL.h>
#include <jni.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "Classes/level/EnterBlock3dLevelParams.h"
#include "FullScreenAd.h"
#include "Options.h"
#include "TouchScript.h"
#include "WindowEvents.h"
#include "engine/base/Random.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Folders.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"
#include "jvm/StartJava.h"
#include "kvstore/MappedFile.h"

using namespace engine;
using MonotonicClock = std::chrono::steady_clock;

// The game's own start: makes the application object.
extern "C" void gameEntry(JNIEnv* env);

namespace {

// False when nothing can be kept there. Static objects of the game may have asked for the folder before
// `main`, so the program starts again.
bool useDataFolder(const std::string& folder, char** arguments) {
    const std::string path = std::filesystem::absolute(folder);
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (!std::filesystem::is_directory(path, error) || access(path.c_str(), W_OK) != 0) {
        fprintf(stderr, "play: cannot keep data in %s\n", folder.c_str());
        return false;
    }
    const char* present = std::getenv("GAME_DATA");
    if (present && path == present) return true;
    setenv("GAME_DATA", path.c_str(), 1);
    execv("/proc/self/exe", arguments);
    return true;
}

// Two games would each save over the other's progress. A run that ends by itself has nothing to lose, and a
// game that was just closed may need some seconds to finish its work.
bool isPlayedAlready(const Options& options) {
    const std::string& folder = folders::data();
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    const auto end = MonotonicClock::now() + std::chrono::seconds(5);
    while (true) {
        static std::unique_ptr<WriterLock> lock;
        lock = WriterLock::take(folder + "play.lock");
        if (lock || options.frames || access(folder.c_str(), W_OK) != 0) return false;
        if (MonotonicClock::now() > end) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    fprintf(stderr, "play: the game is running already, with its data in %s\n", folder.c_str());
    return true;
}

bool hasDisplay() {
    const std::string driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

bool isOnDesktop() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

// A driver that was asked for by name may well be one that shows nothing.
bool findsWindow() {
    if (std::getenv("SDL_VIDEODRIVER")) return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    return isOnDesktop() && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && hasDisplay();
}

// The home page stands for all resources, unless they are in a pack.
bool hasResources() {
    std::error_code error;
    for (const std::string& file :
         {"res/" + EnterBlock3dLevelParams().controlFile, std::string("bin/Data/mainData")})
        if (std::filesystem::exists(folders::package() + file, error)) return true;
    return false;
}

// A run of some frames needs nobody who sees it.
bool canBeSeen(const Options& options) {
    if (!hasResources()) {
        fprintf(stderr, "play: the game's resources are missing in %s\n", folders::package().c_str());
        return false;
    }
    if (options.frames || findsWindow()) return true;
    fprintf(stderr, "play: there is no display to open a window on\n");
    return false;
}

JNIEnv* startPhone() {
    JNIEnv* env = startJava();
    const std::string folder = folders::data() + "phone";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (env) Java::call<void>("phone/Phone", "start", folder, isOnDesktop());
    return env;
}

// Keeps the director's frame interval, however long the frame itself took.
class Pace {
public:
    void wait() {
        const std::chrono::duration<double> interval(Director::getInstance()->getAnimationInterval());
        next_ += std::chrono::duration_cast<MonotonicClock::duration>(interval);
        const auto now = MonotonicClock::now();
        if (next_ < now) next_ = now;
        std::this_thread::sleep_until(next_);
    }

private:
    MonotonicClock::time_point next_ = MonotonicClock::now();
};

void playFrames(const Options& options, TouchScript& script) {
    Director* director = Director::getInstance();
    const bool inRealTime = !options.step || hasDisplay();
    int frame = 0;
    auto last = MonotonicClock::now();

    // Comes at its place in each frame; while the game's frames stand it goes on alone.
    const auto followWorld = [&] {
        readWindowEvents();
        script.play(frame);
        const auto now = MonotonicClock::now();
        const std::chrono::duration<double> passed = now - std::exchange(last, now);
        Java::call<void>("phone/Phone", "tick", options.step ? double{*options.step} : passed.count());
        FullScreenAd::follow();
    };
    director->setEventReader(followWorld);

    for (Pace pace; !director->isEnding() && (!options.frames || frame < *options.frames);) {
        ++frame;
        if (!director->isAnimating()) {
            followWorld();
            if (FullScreenAd::isShown()) FullScreenAd::drawCard();
        } else if (options.step) {
            director->runFrame(*options.step);
        } else {
            director->runFrame();
        }
        if (inRealTime) pace.wait();
    }
    director->setEventReader(nullptr);
}

// A picture that cannot be written is named in the log.
bool savePicture(const std::string& file) {
    Director* director = Director::getInstance();
    bool saved = false;
    director->getRenderer()->capture(std::filesystem::absolute(file),
                                     [&saved](bool written, const std::string&) { saved = written; });
    director->drawScene();
    director->getScheduler()->update(0);  // brings the answer
    return saved;
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions({arguments + 1, arguments + count});
    TouchScript script;
    if (options.touches && !script.load(*options.touches)) return 2;
    if (options.data && !useDataFolder(*options.data, arguments)) return 2;
    if (!canBeSeen(options) || isPlayedAlready(options)) return 1;
    if (options.seed) Random::seed(*options.seed);

    gameEntry(startPhone());
    Application* application = Application::getInstance();
    Application::setUrlOpener([](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; });
    GLView::setDefaultFrameSize(options.width, options.height);
    if (!application->launch("Blocks")) return 1;

    playFrames(options, script);
    const bool saved = !options.picture || savePicture(*options.picture);
    application->enterBackground();
    application->terminate();
    SDL_HideWindow(SDL_GL_GetCurrentWindow());  // work under way is finished unseen
    return saved ? 0 : 1;
}
