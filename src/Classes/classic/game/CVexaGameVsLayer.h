#pragma once

#include "Classes/classic/game/CVexaGameLayer.h"

// Two boards side by side: the player's own, and a recorded game that is dealt the same shapes.
class CVexaGameVsLayer : public CVexaGameLayer {
public:
    static CVexaGameVsLayer* create() { return engine::createObject<CVexaGameVsLayer>(); }

    void _onStart(bool restart, const std::string& replay) override;
    void updateScore() override;

protected:
    void _initUI() override;

private:
    engine::RefPtr<CVexaBoard> _vsBoard;
    engine::WeakPtr<engine::Label> _lbVsCurScore;
};
