#pragma once
// The scene stack, the frame loop and the way to the engine's services.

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

    // The stack changes at once, the picture at the frame's scene change.
    void runWithScene(Scene* scene);
    void pushScene(Scene* scene);
    void replaceScene(Scene* scene);
    void popScene();
    Scene* getRunningScene() const;
    Scene* getPendingScene() const;  // the one about to take over, or null

    float getDeltaTime() const;  // of this frame, without time scale
    unsigned getTotalFrames() const;
    void setAnimationInterval(float seconds);
    float getAnimationInterval() const;

    // While stopped no frame runs: timers, actions and posted functions wait.
    void stopAnimation();
    void startAnimation();
    bool isAnimating() const;

    // The loop returns after the current frame.
    void end();
    bool isEnding() const;

    // One frame with the time that has passed, or with a given time.
    void runFrame();
    void runFrame(float seconds);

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
    const Mat4& getMatrix() const;

    // From any thread.
    bool isMainThread() const;

private:
    Director();
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
