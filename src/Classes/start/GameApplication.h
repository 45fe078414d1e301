#pragma once

#include "engine/scene/Application.h"

// Launches the game, pauses it when the app goes to the background, and resumes it afterwards.
class GameApplication : public engine::Application {
public:
    static void setUpEngine();  // tells the engine how to read and draw scenes

    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
