/*
 * Joins three roles in one object: a layer that is loaded from a scene file and takes touches, the
 * screen that the board reports to, and the delegate that the dealing layer asks. The board
 * reaches the shape system through `getShapeSystem`. The button methods are private and are handed
 * out by name through `onResolveZUBCCControlSelector`.
 */
#pragma once
// The classic mode's screen with its board and its pause menu.

#include <memory>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/dealing/BlockShapeDelegate.h"
#include "ui/core/QGameLayer.h"

namespace engine {
class Scene;
}

class ClassicScreen : public QGameLayer, public BoardScreen, public BlockShapeDelegate {
public:
    // Null when the scene file cannot be read.
    static engine::Scene* createScene();

    static ClassicScreen* create() { return engine::createObject<ClassicScreen>(); }

    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;
    void onLayerDidLoad() override;

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;

    // ---- For the board.
    QCoreLayer* getScreenLayer() override { return this; }
    // Lends a bare pointer: the screen keeps its share in the system, and the result is null while
    // `shapeSystem` is empty.
    BlockShapeSystem* getShapeSystem() override { return shapeSystem.get(); }
    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override;
    int shapeSystemMsgDealPutShape(sGameInfo& info) override;
    void updateScore(bool levelUp, int score, bool animate) override;
    void playScorePluseAni(bool scored) override;
    void playEraseTip() override;
    void openOver() override;
    void palyShapeAppearEfx(int slot) override;

    // ---- For the dealing layer.
    int getFirstLaunchSec() override { return 0; }
    bool maxLevelGreaterThan(int /*level*/) override { return false; }

protected:
    void _initUI() override;

private:
    void startGame(bool restart);
    void onPause(engine::Ref* sender, engine::Control::EventType event);
    void onModeExchange(engine::Ref* sender, engine::Control::EventType event);
    void onChoice(const std::string& choice);

    std::shared_ptr<BlockShapeSystem> shapeSystem;
    engine::RefPtr<CVexaBoard> board;
    // Weak, so it does not keep the menu alive; the screen's list of children does. It turns null
    // when the menu is gone, and `onPause` then loads a new one.
    engine::WeakPtr<engine::Node> pauseMenu;
};
