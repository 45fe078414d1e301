#pragma once
// The scene stack, the frame loop and the way to the engine's services.

#include <functional>
#include <memory>

#include "engine/base/Geometry.h"

namespace engine {

class ActionManager;
class EventDispatcher;
class GLView;
class Renderer;
class Scene;
class Scheduler;

// Made on first use and never destroyed. In each frame it reads the window's events, runs timers and actions,
// changes the scene, draws, sends the custom event "director_after_draw" and empties the release pool.
class Director {
public:
    static Director* getInstance();

    Scheduler* getScheduler() const;
    EventDispatcher* getEventDispatcher() const;
    ActionManager* getActionManager() const;
    Renderer* getRenderer() const;
    GLView* getView() const;  // null until one is set
    void setView(GLView* view);

    // These change the stack of scenes at once, but the new scene enters later in the frame. When several are
    // called before that, only the last scene enters.
    void runWithScene(Scene* scene);
    void pushScene(Scene* scene);     // the present scene stays on the stack below it
    void replaceScene(Scene* scene);  // removes the present scene from the stack
    void popScene();
    Scene* getRunningScene() const;
    Scene* getPendingScene() const;  // the scene that will enter next, or null

    // Returns the seconds since the last frame. The time scale of the scheduler does not count.
    float getDeltaTime() const;
    double getTotalTime() const;  // seconds of all frames so far
    unsigned getTotalFrames() const;
    void setAnimationInterval(float seconds);
    float getAnimationInterval() const;

    // After `stopAnimation` no frame runs: timers, actions and posted functions wait. The first frame after
    // `startAnimation` counts 0 seconds.
    void stopAnimation();
    void startAnimation();
    bool isAnimating() const;

    // Asks the host to end its frame loop after the current frame.
    void end();
    bool isEnding() const;

    // Runs one frame with the time that has passed, or with the given time. Does nothing after
    // `stopAnimation`.
    void runFrame();
    void runFrame(float seconds);

    // Draws the running scene without running a frame, so no time passes.
    void drawScene();

    // Installs the function that reads the window's events. It is called at the start of each frame.
    void setEventReader(std::function<void()> reader);

    // The setting is only stored; no statistics are shown.
    void setDisplayStats(bool show);
    bool isDisplayStats() const;

    Size getWindowSize() const;  // in design points, or in pixels of the frame until a design size is set
    Size getVisibleSize() const;
    Vec2 getVisibleOrigin() const;
    float getContentScaleFactor() const { return 1; }
    Vec2 convertToGL(Vec2 point) const;
    Vec2 convertToUI(Vec2 point) const;

    // The stack of model-view matrices while nodes are drawn.
    void pushMatrix();
    void popMatrix();
    void loadMatrix(const Mat4& matrix);
    Mat4 getMatrix() const;  // a copy, because the stack changes while nodes are visited

    // Returns whether the calling thread is the main thread. Can be called from any thread.
    bool isMainThread() const;

private:
    Director();
    void changeScene();

    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
