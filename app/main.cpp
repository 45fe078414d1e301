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
#include "jni/Java.h"
#include "jvm/StartJava.h"

using namespace engine;
using MonotonicClock = std::chrono::steady_clock;

// The game's own start: makes the application object.
extern "C" void gameEntry(JNIEnv* env);

namespace {

// Static objects of the game may have asked for the folder before `main`, so the program starts again.
void useDataFolder(const std::string& folder, char** arguments) {
    const std::string path = std::filesystem::absolute(folder);
    const char* present = std::getenv("GAME_DATA");
    if (present && path == present) return;
    setenv("GAME_DATA", path.c_str(), 1);
    execv("/proc/self/exe", arguments);
}

bool hasDisplay() {
    const std::string driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

JNIEnv* startPhone() {
    JNIEnv* env = startJava();
    const std::string folder = folders::data() + "phone";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    const bool seen = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    if (env) Java::call<void>("phone/Phone", "start", folder, seen);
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

bool savePicture(const std::string& file) {
    const std::filesystem::path path = std::filesystem::absolute(file);
    std::error_code error;
    std::filesystem::remove(path, error);
    Director::getInstance()->getRenderer()->capture(path, nullptr);
    Director::getInstance()->drawScene();
    if (std::filesystem::exists(path, error)) return true;
    fprintf(stderr, "play: cannot write %s\n", file.c_str());
    return false;
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions({arguments + 1, arguments + count});
    TouchScript script;
    if (options.touches && !script.load(*options.touches)) return 2;
    if (options.data) useDataFolder(*options.data, arguments);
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
