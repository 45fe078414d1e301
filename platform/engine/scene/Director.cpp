/*
 * Runs the frames and owns the engine's shared parts, such as the scheduler, the renderer and the
 * scene stack. Scene calls only change the stack and note a pending scene; `changeScene` makes the
 * switch once a frame, after the timers and before drawing, so a scene can ask for its own
 * replacement while it is being updated. On the first frame, and after a pause or a scene change,
 * 0 seconds are counted.
 */
#include "engine/scene/Director.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>
#include <vector>

#include "engine/actions/ActionManager.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"

namespace engine {

using MonotonicClock = std::chrono::steady_clock;

struct Director::Data {
    Scheduler scheduler;
    EventDispatcher dispatcher;
    ActionManager actions;
    Renderer renderer;
    RefPtr<GLView> view;
    std::atomic<std::thread::id> mainThread;  // the thread that opened the window; no thread before that

    std::vector<RefPtr<Scene>> stack;
    RefPtr<Scene> running;
    RefPtr<Scene> pending;

    MonotonicClock::time_point lastFrame;
    bool timeStartsAnew = true;  // whether the next frame counts 0 seconds
    float deltaTime = 0;
    double totalTime = 0;
    unsigned totalFrames = 0;
    float interval = 1.0f / 60;
    bool animating = true;
    bool ending = false;
    std::function<void()> eventReader;

    std::vector<Mat4> matrices{Mat4()};
};

Director* Director::getInstance() {
    static Director* const only = new Director;
    return only;
}

Director::Director() : data_(std::make_unique<Data>()) {
    data_->scheduler.scheduleUpdate(&data_->actions, Scheduler::firstUserPriority - 1, false);
}

Scheduler* Director::getScheduler() const {
    return &data_->scheduler;
}

EventDispatcher* Director::getEventDispatcher() const {
    return &data_->dispatcher;
}

ActionManager* Director::getActionManager() const {
    return &data_->actions;
}

Renderer* Director::getRenderer() const {
    return &data_->renderer;
}

GLView* Director::getView() const {
    return data_->view;
}

// Passing null removes the view but leaves the main thread as it was.
void Director::setView(GLView* view) {
    if (view) data_->mainThread = std::this_thread::get_id();
    data_->view = view;
    data_->renderer.forgetPicture();
}

// ---- Scenes

void Director::runWithScene(Scene* scene) {
    pushScene(scene);
}

// The scene enters at the next `changeScene`. Of two scenes pushed within one frame both stay on
// the stack, but only the second enters.
void Director::pushScene(Scene* scene) {
    if (!scene) {
        log("There is no scene to show");
        return;
    }
    data_->stack.push_back(scene);
    data_->pending = scene;
}

void Director::replaceScene(Scene* scene) {
    if (!scene) {
        log("There is no scene to show");
        return;
    }
    // Popping could release the scene if it is itself on top of the stack.
    const RefPtr<Scene> kept(scene);
    if (!data_->stack.empty()) data_->stack.pop_back();
    pushScene(scene);
}

void Director::popScene() {
    if (data_->stack.size() < 2) {
        log("There is no scene below to go back to");
        return;
    }
    // If the popped scene is the running one, `running` keeps it alive until the change.
    data_->stack.pop_back();
    data_->pending = data_->stack.back();
}

Scene* Director::getRunningScene() const {
    return data_->running;
}

Scene* Director::getPendingScene() const {
    return data_->pending;
}

// Replaces the running scene by the pending one. If the old scene is still on the stack it will come back, so
// its timers and actions only wait. Otherwise the old scene is cleaned up and released before the new one
// enters.
void Director::changeScene() {
    // A push and a pop within one frame make the running scene pending again; then nothing exits
    // or enters.
    if (data_->pending && data_->running && data_->pending != data_->running) {
        Scene* old = data_->running;
        old->onExit();
        const auto& stack = data_->stack;
        if (std::find(stack.begin(), stack.end(), old) == stack.end()) old->cleanup();
    }
    // Read only after `onExit`, so a scene requested there wins. One requested in `onEnter` below
    // waits for the next frame.
    const RefPtr<Scene> next = std::move(data_->pending);
    if (!next || next == data_->running) return;
    data_->running = next;
    next->onEnter();
    // The time spent in `onEnter`, perhaps on loading, must not count as one long step.
    data_->timeStartsAnew = true;
}

// ---- Frames

float Director::getDeltaTime() const {
    return data_->deltaTime;
}

double Director::getTotalTime() const {
    return data_->totalTime;
}

unsigned Director::getTotalFrames() const {
    return data_->totalFrames;
}

void Director::setAnimationInterval(float seconds) {
    data_->interval = seconds;
}

float Director::getAnimationInterval() const {
    return data_->interval;
}

void Director::stopAnimation() {
    data_->animating = false;
}

void Director::startAnimation() {
    data_->renderer.forgetPicture();
    data_->animating = true;
    // Otherwise the whole pause would count as one step.
    data_->timeStartsAnew = true;
}

bool Director::isAnimating() const {
    return data_->animating;
}

void Director::end() {
    data_->ending = true;
}

bool Director::isEnding() const {
    return data_->ending;
}

void Director::runFrame() {
    const auto now = MonotonicClock::now();
    // `lastFrame` starts at the clock's epoch, so the first difference has no meaning;
    // `timeStartsAnew` replaces it with 0 below.
    const std::chrono::duration<float> passed = now - data_->lastFrame;
    data_->lastFrame = now;
    runFrame(data_->timeStartsAnew ? 0 : passed.count());
}

void Director::runFrame(float seconds) {
    if (!data_->animating) return;
    // Cleared before `changeScene`, which may set it again for the next frame.
    data_->timeStartsAnew = false;
    data_->deltaTime = seconds;
    data_->totalTime += seconds;
    if (data_->eventReader) data_->eventReader();
    if (!data_->animating) return;  // an event has sent the game to the background
    data_->scheduler.update(seconds);
    changeScene();
    drawScene();
    ++data_->totalFrames;
    // Comes last, so that objects in the pool survive until the frame is drawn.
    ReleasePool::drain();
}

void Director::setEventReader(std::function<void()> reader) {
    data_->eventReader = std::move(reader);
}

void Director::drawScene() {
    if (data_->view) {
        data_->renderer.beginFrame();
        if (data_->running) data_->running->visit(&data_->renderer, Mat4(), 0);
        if (data_->renderer.endFrame()) data_->view->swapBuffers();
    }
    // Sent even without a view, so listeners do not depend on a window.
    data_->dispatcher.dispatchCustomEvent("director_after_draw");
}

// ---- Sizes

Size Director::getWindowSize() const {
    return data_->view ? data_->view->getDesignResolutionSize() : Size();
}

// ---- Matrices

void Director::pushMatrix() {
    // Pushes a copy of the top, so that `loadMatrix` leaves the matrix below untouched.
    data_->matrices.push_back(Mat4(data_->matrices.back()));
}

void Director::popMatrix() {
    // The lowest matrix stays, since `getMatrix` and `loadMatrix` need one.
    if (data_->matrices.size() > 1) data_->matrices.pop_back();
}

void Director::loadMatrix(const Mat4& matrix) {
    data_->matrices.back() = matrix;
}

Mat4 Director::getMatrix() const {
    return data_->matrices.back();
}

// False on each thread until a view is set, because an empty id equals that of no running thread.
bool Director::isMainThread() const {
    return data_->mainThread == std::this_thread::get_id();
}

}  // namespace engine
