#pragma once
// Launches the game. Also takes the game into the background and back.

#include "engine/scene/Application.h"

class GameApplication : public engine::Application {
public:
    static void setUpEngine();  // tells the engine how to read and draw scenes

    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
