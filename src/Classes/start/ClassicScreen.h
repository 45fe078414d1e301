#pragma once
// The classic mode's screen with its entrance and its pause menu. There is no game on the board yet.

#include "ui/core/QGameLayer.h"

namespace engine {
class Scene;
}

class ClassicScreen : public QGameLayer {
public:
    // Null when the scene file cannot be read.
    static engine::Scene* createScene();

    static ClassicScreen* create() { return engine::createObject<ClassicScreen>(); }

    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;

protected:
    void _initUI() override;

private:
    void enter();
    void onPause(engine::Ref* sender, engine::Control::EventType event);
    void onModeExchange(engine::Ref* sender, engine::Control::EventType event);
    void onChoice(const std::string& choice);

    engine::WeakPtr<engine::Node> pauseMenu;
};
