#pragma once
// Launches the game and shows its first scene: the classic mode's screen.

#include "engine/scene/Application.h"

class StartApplication : public engine::Application {
public:
    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
