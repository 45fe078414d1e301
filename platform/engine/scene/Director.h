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

// Made on first use and never destroyed. One frame: window events; scheduler; scene change; drawing; the
// custom event "director_after_draw"; the release pool.
class Director {
public:
    static Director* getInstance();

    Scheduler* getScheduler() const;
    EventDispatcher* getEventDispatcher() const;
    ActionManager* getActionManager() const;
    Renderer* getRenderer() const;
    GLView* getView() const;  // null before one is set
    void setView(GLView* view);

    // The stack changes at once, the picture at the frame's scene change. Of two calls before one change the
    // last wins; a scene skipped that way never enters.
    void runWithScene(Scene* scene);
    void pushScene(Scene* scene);     // keeps the present one alive underneath
    void replaceScene(Scene* scene);  // drops it
    void popScene();
    Scene* getRunningScene() const;
    Scene* getPendingScene() const;  // the one about to take over, or null

    // Of this frame, without time scale.
    float getDeltaTime() const;
    double getTotalTime() const;  // of all frames so far
    unsigned getTotalFrames() const;
    void setAnimationInterval(float seconds);
    float getAnimationInterval() const;

    // While stopped no frame runs: timers, actions and posted functions wait. The next frame's time is 0.
    void stopAnimation();
    void startAnimation();
    bool isAnimating() const;

    // The loop returns after the current frame.
    void end();
    bool isEnding() const;

    // One frame with the time that has passed, or with a given time. Nothing while stopped.
    void runFrame();
    void runFrame(float seconds);

    // The drawing part of a frame alone; no time passes.
    void drawScene();

    // Reads the window's events at their place in each frame.
    void setEventReader(std::function<void()> reader);

    // Kept; nothing is shown.
    void setDisplayStats(bool show);
    bool isDisplayStats() const;

    Size getWindowSize() const;  // design size; before one is set, the frame size in pixels
    Size getVisibleSize() const;
    Vec2 getVisibleOrigin() const;
    float getContentScaleFactor() const { return 1; }
    Vec2 convertToGL(Vec2 point) const;
    Vec2 convertToUI(Vec2 point) const;

    // The model-view matrices of the drawing pass.
    void pushMatrix();
    void popMatrix();
    void loadMatrix(const Mat4& matrix);
    Mat4 getMatrix() const;  // a copy: visiting moves the stack

    // From any thread.
    bool isMainThread() const;

private:
    Director();
    void changeScene();

    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
