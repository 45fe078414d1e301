// Measures the whole game as a player meets it: how long the first page takes, how often a page waits for a
// picture, how much is drawn while nothing moves and while a shape is dragged, and how much memory the game
// needs.

#include <jni.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <string>

#include "Bench.h"
#include "Classes/classic/player/CDataCenter.h"
#include "KestroAd/layer/ZubInterstitialAdLayer.h"
#include "OwnMemory.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureCache.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"
#include "jvm/StartJava.h"
#include "players/Screen.h"
#include "programs/runProgram.h"

using namespace engine;
namespace fs = std::filesystem;

extern "C" void gameEntry(JNIEnv* env);

namespace {

double processorSeconds(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// Returns the processor time of all threads except this one, because those threads do the drawing.
double drawingSeconds() {
    glFinish();
    const double own = processorSeconds(CLOCK_THREAD_CPUTIME_ID);
    return processorSeconds(CLOCK_PROCESS_CPUTIME_ID) - own;
}

// Returns the seconds that drawing a frame takes, on average. Calls `prepare` before each frame.
template <class Prepare>
double drawingTime(int frames, Prepare prepare) {
    const double start = drawingSeconds();
    for (int frame = 0; frame < frames; ++frame) {
        prepare(frame);
        Director::getInstance()->runFrame(1.0f / 60);
    }
    return (drawingSeconds() - start) / frames;
}

void playFrames(int count) {
    drawingTime(count, [](int) {});
}

void touch(TouchPhase phase, Vec2 point) {
    Director::getInstance()->getView()->touch(phase, 1, point);
}

void press(Vec2 button) {
    touch(TouchPhase::Began, button);
    touch(TouchPhase::Ended, button);
}

void press(const std::string& text) {
    if (const Node* const found = screen::findText(text)) return press(screen::middleOf(found));
    std::fprintf(stderr, "bench: there is no button \"%s\"\n", text.c_str());
    std::_Exit(1);
}

void openWindow() {
    gameEntry(nullptr);
    Application::getInstance()->openWindow("bench");
}

void launchGame() {
    openWindow();
    Application::getInstance()->launch("bench");
}

// Opens the classic game as if the player had already played eight games, so that no guide is shown.
void openClassicGame() {
    launchGame();
    playFrames(100);
    g_data->setLevel(9);
    press("Play");
    playFrames(300);
}

// Returns how much processor time the main thread needs to show the first page in the open window. The result
// is a multiple of the time that it takes to decode the page's sprite sheet.
double measureFirstPage() {
    openWindow();
    const double start = processorSeconds(CLOCK_THREAD_CPUTIME_ID);
    Application::getInstance()->launch("bench");
    playFrames(3);
    const double launched = processorSeconds(CLOCK_THREAD_CPUTIME_ID);
    for (int i = 0; i < 10; ++i) Image().init("tecVexa_menuLayer.png");
    return (launched - start) / (processorSeconds(CLOCK_THREAD_CPUTIME_ID) - launched) * 10;
}

// Requests one more picture and waits for it. Pictures arrive in the order of the requests, so all earlier
// ones have been loaded by then. No time passes in the game meanwhile.
void awaitPictures() {
    bool done = false;
    TextureCache::getInstance()->loadAsync("background.png", [&done](Texture*) { done = true; });
    while (!done) Director::getInstance()->getScheduler()->update(0);
}

// Starts the Java side, which stands in for a phone. The phone's clock stands still, so answers that take
// time never come, and no network has an ad.
void startPhone() {
    const fs::path folder = fs::path(std::getenv("GAME_DATA")) / "phone";
    fs::create_directories(folder);
    startJava();
    Java::call<void>("phone/Phone", "start", folder.string(), false);
}

// Waits until ads have started, then leaves the game and comes back, which shows a house ad.
void leaveAndComeBack() {
    playFrames(1200);
    Application::getInstance()->enterBackground();
    Application::getInstance()->enterForeground();
}

// Opens one page after the other and returns how often a frame had to wait for a picture that nobody had
// requested earlier.
double countAwaitedPictures() {
    static int count = 0;
    setLogSink([](int, const std::string&, const std::string& text) {
        count += text.starts_with("A frame waits for picture");
    });
    startPhone();
    launchGame();
    const auto lookAround = [] {
        for (int frame = 0; frame < 120; ++frame) {
            awaitPictures();
            playFrames(1);
        }
    };
    lookAround();
    g_data->setLevel(9);
    const auto goOnBy = [&](const auto& button) {
        press(button);
        lookAround();
    };
    // Where to press: the pause button of a game, and the first level in the strip of levels on the home
    // page.
    const Vec2 pauseButton(60, 1077), firstLevel(78, 618);
    goOnBy("Play");
    goOnBy(pauseButton);
    goOnBy("Home");
    goOnBy(firstLevel);
    goOnBy(pauseButton);
    goOnBy("Journey");
    leaveAndComeBack();
    lookAround();
    if (!ZubInterstitialAdLayer::getInstance()) {
        std::fprintf(stderr, "bench: there is no ad\n");
        std::_Exit(1);
    }
    setLogSink(nullptr);
    return count;
}

// Returns the seconds that drawing a frame takes in the fastest of several runs, the one that other programs
// have disturbed least.
template <class Prepare>
double leastDrawingTime(Prepare prepare) {
    double least = drawingTime(60, prepare);
    for (int run = 1; run < 8; ++run) least = std::min(least, drawingTime(60, prepare));
    return least;
}

void forgetPicture(int /*frame*/) {
    Director::getInstance()->getRenderer()->forgetPicture();
}

double measureRest() {
    openClassicGame();
    return drawingTime(900, [](int) {}) / leastDrawingTime(forgetPicture);
}

// Returns how often each point of the window is painted in a frame, on average, while a shape is dragged.
double measureDrag() {
    openClassicGame();
    touch(TouchPhase::Began, {124, 137});
    playFrames(20);
    constexpr int frames = 60;
    double area = 0;
    for (int frame = 0; frame < frames; ++frame) {
        const float angle = static_cast<float>(frame) / 10;
        touch(TouchPhase::Moved, {320 + 200 * std::sin(angle), 420 + 180 * std::cos(angle)});
        playFrames(1);
        area += Director::getInstance()->getRenderer()->getPaintedArea();
    }
    const Size window = Director::getInstance()->getWindowSize();
    return area / frames / window.width / window.height;
}

// Returns how much memory the textures take. The texture cache tells it at the end of its description: "<n>
// textures, <kilobytes> KB".
double megabytesOfPictures() {
    const std::string list = TextureCache::getInstance()->describe();
    return std::stod(list.substr(list.rfind(", ") + 2)) / 1024;
}

double measurePictures() {
    openClassicGame();
    return megabytesOfPictures();
}

// Returns the megabytes of the pictures and of all else that the game has allocated. Draws with the slow
// driver softpipe, because the usual one allocates memory that would be counted as the game's.
double measureMemory() {
    setenv("GALLIUM_DRIVER", "softpipe", 1);
    openClassicGame();
    awaitPictures();
    return megabytesOfPictures() + static_cast<double>(ownMemory()) / (1 << 20);
}

// Runs `measure` in a new process with a data folder of its own. The game writes a lot to standard error, so
// the line with the result begins with BENCH_GAME.
Measured inNewGame(const std::string& name, double (*measure)(), double limit,
                   const std::string& unit = "x") {
    if (std::getenv("BENCH_GAME")) {
        std::fprintf(stderr, "BENCH_GAME %f\n", measure());
        std::_Exit(0);
    }
    const fs::path data = fs::path(std::getenv("GAME_DATA")) / name;
    const std::string program = fs::read_symlink("/proc/self/exe");
    const ProgramEnd end = runProgram({"env", "BENCH_GAME=1", "SDL_VIDEODRIVER=offscreen",
                                       "SDL_AUDIODRIVER=dummy", "GAME_DATA=" + data.string(), program, name});
    double value = NAN;
    const size_t result = end.told.rfind("BENCH_GAME ");
    if (result != end.told.npos) std::sscanf(end.told.c_str() + result, "BENCH_GAME %lf", &value);
    return {.value = value, .unit = unit, .limit = limit};
}

void measureGame(Bench& bench) {
    bench.measure("game.start", [] { return inNewGame("game.start", measureFirstPage, 25); });
    bench.measure("game.waits", [] { return inNewGame("game.waits", countAwaitedPictures, 0, ""); });
    bench.measure("game.rest", [] { return inNewGame("game.rest", measureRest, 0.1); });
    bench.measure("game.drag", [] { return inNewGame("game.drag", measureDrag, 2.2); });
    bench.measure("game.pictures", [] { return inNewGame("game.pictures", measurePictures, 16, "MB"); });
    bench.measure("game.memory", [] { return inNewGame("game.memory", measureMemory, 30, "MB"); });
}

const Family family(measureGame);

}  // namespace
