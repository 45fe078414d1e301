#pragma once
// Launches the game, and takes it into the background and back.

#include "engine/scene/Application.h"

class GameApplication : public engine::Application {
public:
    static void setUpEngine();  // sets how scenes are read and drawn

    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
