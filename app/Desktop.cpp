#include "Desktop.h"

#include <SDL.h>
#include <locale.h>

#include <cstdlib>
#include <filesystem>
#include <thread>
#include <utility>

#include "FullScreenAd.h"
#include "WindowEvents.h"
#include "WindowPlace.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Folders.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"
#include "jvm/StartJava.h"

using namespace engine;

// The game's entry point: makes the application object.
extern "C" void gameEntry(JNIEnv* env);

// Starts the Java virtual machine and, in it, the simulated phone. `logs` is the folder for the log that the
// machine writes when the game crashes.
static void startPhone(const std::string& logs) {
    if (!startJava({"-XX:ErrorFile=" + logs + "hs_err_pid%p.log"})) return;
    const std::string folder = folders::data() + "phone";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    Java::call<void>("phone/Phone", "start", folder, Desktop::hasDesktop());
    Java::vm()->DetachCurrentThread();
}

// Fits the open window into the display. The frame that the desktop puts around a window can be measured only
// once the window is open.
static void placeWindow() {
    GLView* const view = Director::getInstance()->getView();
    SDL_PumpEvents();
    const SDL_Rect place = windowOnDisplay(view->getWindow());
    view->setFrameSize(place.w, place.h);
    SDL_SetWindowPosition(view->getWindow(), place.x, place.y);
}

// Opens the window, while the phone's Java side starts on a thread of its own. Launches the game when both
// are ready.
bool Desktop::launch(int width, int height) {
    constexpr char title[] = "Blocks";
    gameEntry(nullptr);
    const bool hasSize = width > 0;
    const SDL_Rect place = windowOnDisplay(nullptr);
    GLView::setDefaultFrameSize(hasSize ? width : place.w, hasSize ? height : place.h);
    useUtf8();
    // Java sets the user's locale for the whole process while it starts, and some locales write 1.5 as "1,5".
    // This thread keeps the locale "C".
    uselocale(newlocale(LC_ALL_MASK, "C", nullptr));
    const std::string logs = FileUtils::getInstance()->writablePath() + "logs/";
    FileUtils::getInstance()->createFolder(logs);
    std::thread phone(startPhone, logs);
    const bool hasWindow = Application::getInstance()->openWindow(title);
    if (hasWindow && !hasSize) placeWindow();
    if (hasWindow) {
        GLView* const view = Director::getInstance()->getView();
        SDL_SetWindowResizable(view->getWindow(), SDL_TRUE);
        view->followWindow();
        GLProgramState::getStock();
    }
    phone.join();
    if (!hasWindow || !Application::getInstance()->launch(title)) return false;
    Director::getInstance()->setEventReader([this] { followWorld(); });
    return true;
}

Desktop::~Desktop() {
    Director::getInstance()->setEventReader(nullptr);
}

void Desktop::playFrame() {
    Director* director = Director::getInstance();
    if (!director->isAnimating()) {
        followWorld();
        showWhatStands();
        ReleasePool::drain();  // frees unused objects; the director does so only after a frame
    } else if (step_) {
        director->runFrame(*step_);
    } else {
        director->runFrame();
    }
    if (!step_ || isSeen()) keepPace();
}

// Draws the game, or the card that covers it, unless the window already shows it. Called while no frames run.
void Desktop::showWhatStands() {
    Director* const director = Director::getInstance();
    if (FullScreenAd::isShown()) {
        FullScreenAd::drawCard();
    } else if (!director->getRenderer()->hasPicture()) {
        director->drawScene();
    }
}

// Reads the window's events, moves the simulated phone's clock on and finds out whether an ad covers the
// game. The director calls this function in each frame; `playFrame` calls it while no frames run.
void Desktop::followWorld() {
    readWindowEvents();
    const auto now = Clock::now();
    const std::chrono::duration<double> passed = now - std::exchange(last_, now);
    Java::call<void>("phone/Phone", "tick", step_ ? double{*step_} : passed.count());
    FullScreenAd::follow();
}

// Waits until the next frame is due, one interval of the director after the previous one. Does not wait if
// that moment has passed.
void Desktop::keepPace() {
    const std::chrono::duration<double> interval(Director::getInstance()->getAnimationInterval());
    next_ += std::chrono::duration_cast<Clock::duration>(interval);
    const auto now = Clock::now();
    if (next_ < now) next_ = now;
    std::this_thread::sleep_until(next_);
}

void Desktop::close() {
    Director::getInstance()->setEventReader(nullptr);
    Application::getInstance()->enterBackground();
    Application::getInstance()->terminate();
    // Hides the window at once, though the game may still have work to finish.
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
}

bool Desktop::hasDesktop() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

bool Desktop::isSeen() {
    const char* const driver = SDL_GetCurrentVideoDriver();
    return driver && driver != std::string("offscreen") && driver != std::string("dummy");
}

bool Desktop::savePicture(const std::string& file) {
    Director* director = Director::getInstance();
    bool saved = false;
    director->getRenderer()->capture(std::filesystem::absolute(file),
                                     [&saved](bool written, const std::string&) { saved = written; });
    director->drawScene();
    director->getScheduler()->update(0);  // calls the function above, which sets `saved`
    return saved;
}
