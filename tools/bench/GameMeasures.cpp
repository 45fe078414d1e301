// What the classic game costs the threads that draw: while nothing moves, against the same frames drawn each
// time, and while a shape is dragged, against frames of one picture that fills the window. And how much memory
// its pictures take.

#include <jni.h>

#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <string>

#include "Bench.h"
#include "Classes/classic/player/CDataCenter.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/TextureCache.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"

using namespace engine;
namespace fs = std::filesystem;

extern "C" void gameEntry(JNIEnv* env);

namespace {

double processorSeconds(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// All threads but this one, which only hands them their work.
double drawingSeconds() {
    glFinish();
    const double own = processorSeconds(CLOCK_THREAD_CPUTIME_ID);
    return processorSeconds(CLOCK_PROCESS_CPUTIME_ID) - own;
}

// Of a frame.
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

// A finger, at a point of the design.
void touch(Vec2 point, void (GLView::*send)(int, const intptr_t*, const float*, const float*)) {
    GLView* const view = Director::getInstance()->getView();
    const float x = point.x * view->getScaleX();
    const float y = view->getFrameSize().height - point.y * view->getScaleY();
    const intptr_t finger = 1;
    (view->*send)(1, &finger, &x, &y);
}

// The ninth game of a player, who sees no guide any more.
void openClassicGame() {
    gameEntry(nullptr);
    Application::getInstance()->launch("bench");
    playFrames(100);
    g_data->setLevel(9);
    const Vec2 playButton(320, 448);
    touch(playButton, &GLView::touchesBegin);
    touch(playButton, &GLView::touchesEnd);
    playFrames(300);
}

// The least of several runs: the others were disturbed.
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
    return drawingTime(900, [](int) {}) / leastDrawingTime(forgetPicture);
}

double measureDrag() {
    touch({124, 137}, &GLView::touchesBegin);
    playFrames(20);
    const double drag = leastDrawingTime([](int frame) {
        const float angle = static_cast<float>(frame) / 10;
        touch({320 + 200 * std::sin(angle), 420 + 180 * std::cos(angle)}, &GLView::touchesMove);
    });

    Scene* const scene = Scene::create();
    Sprite* const picture = Sprite::create("background.png");
    picture->setPosition({320, 568});
    picture->setScale(2);
    scene->addChild(picture);
    Director::getInstance()->replaceScene(scene);
    playFrames(20);
    return drag / leastDrawingTime(forgetPicture);
}

// The cache's list ends with "<n> textures, <kilobytes> KB".
double measurePictures() {
    const std::string list = TextureCache::getInstance()->describe();
    return std::stod(list.substr(list.rfind(", ") + 2)) / 1024;
}

// The game runs in a process of its own, on data that is nobody's progress. It writes a lot, so the result
// has a mark.
Measured inNewGame(const std::string& name, double (*measure)(), double limit,
                   const std::string& unit = "x") {
    if (std::getenv("BENCH_GAME")) {
        openClassicGame();
        std::fprintf(stderr, "BENCH_GAME %f\n", measure());
        std::_Exit(0);
    }
    const fs::path data = fs::temp_directory_path() / ("bench" + std::to_string(getpid()));
    const std::string program = fs::read_symlink("/proc/self/exe");
    const std::string command = "BENCH_GAME=1 SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy GAME_DATA='" +
                                data.string() + "' '" + program + "' " + name + " 2>&1 >/dev/null";
    FILE* const output = popen(command.c_str(), "r");
    double value = NAN;
    for (char line[256]; output && std::fgets(line, sizeof line, output);)
        std::sscanf(line, "BENCH_GAME %lf", &value);
    if (output) pclose(output);
    fs::remove_all(data);
    return {.value = value, .unit = unit, .limit = limit};
}

void measureGame(Bench& bench) {
    bench.measure("game.rest", [] { return inNewGame("game.rest", measureRest, 0.1); });
    bench.measure("game.drag", [] { return inNewGame("game.drag", measureDrag, 2.6); });
    bench.measure("game.pictures", [] { return inNewGame("game.pictures", measurePictures, 16, "MB"); });
}

const Family family(measureGame);

}  // namespace
