#pragma once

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

// Runs the game frame by frame, holds the stack of scenes, and leads to the engine's services. In each frame
// the Director reads the window's events, runs timers and actions, changes the scene, draws, sends the custom
// event "director_after_draw" and empties the release pool. There is only one Director, which is never
// destroyed.
class Director {
public:
    static Director* getInstance();

    Scheduler* getScheduler() const;
    EventDispatcher* getEventDispatcher() const;
    ActionManager* getActionManager() const;
    Renderer* getRenderer() const;
    GLView* getView() const;  // null until `setView` is called
    void setView(GLView* view);

    // `runWithScene`, `pushScene`, `replaceScene` and `popScene` change the stack of scenes at once. The
    // running scene is replaced later in the frame, by the last scene that was asked for.
    void runWithScene(Scene* scene);
    void pushScene(Scene* scene);     // keeps the present scene on the stack, below the new one
    void replaceScene(Scene* scene);  // replaces the scene on top of the stack
    void popScene();
    Scene* getRunningScene() const;
    Scene* getPendingScene() const;  // the scene that will enter next, or null

    // Returns how many seconds passed between the last frame and the present one. The scheduler's time scale
    // does not change this number.
    float getDeltaTime() const;
    double getTotalTime() const;  // returns the sum of the seconds of all frames so far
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

    // Runs one frame. `seconds` is the time that passes in this frame; if it is not given, the time since the
    // last frame counts. Does nothing after `stopAnimation`.
    void runFrame();
    void runFrame(float seconds);

    // Draws the running scene without running a frame, so no time passes.
    void drawScene();

    // Installs the function that reads the window's events. It is called at the start of each frame.
    void setEventReader(std::function<void()> reader);

    void setDisplayStats(bool /*show*/) {}  // has no effect: there are no statistics to show

    Size getWindowSize() const;  // the size of the picture in design points; (0, 0) without a view
    float getContentScaleFactor() const { return 1; }  // a pixel of a picture is a design point

    // `pushMatrix`, `popMatrix` and `loadMatrix` change the stack of model-view matrices, which is used while
    // nodes are drawn.
    void pushMatrix();
    void popMatrix();
    void loadMatrix(const Mat4& matrix);
    Mat4 getMatrix() const;  // returns a copy of the top matrix, because the stack may change

    // Returns whether the calling thread is the main thread. Can be called from any thread.
    bool isMainThread() const;

private:
    Director();
    void changeScene();

    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
