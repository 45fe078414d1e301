#pragma once

#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/board/LevelScreen.h"
#include "engine/drawing/Sprite.h"
#include "ui/core/QCoreLayer.h"

// The screen of a level: it holds the board, shows goals and score, opens the result, and leads through guide
// levels.
class CVexaGameLayerLv : public QCoreLayer, public LevelScreen, public BlockShapeDelegate {
public:
    static CVexaGameLayerLv* create() { return engine::createObject<CVexaGameLayerLv>(); }

    QCoreLayer* getScreenLayer() override { return this; }
    void onLayerDidLoad() override;

    // ---- Touches, which the screen passes on to the board.

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchMoved(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;

    // ---- Goals.

    virtual engine::Node* createGoalCcb(const std::string& element, int count);
    // Shows the goals side by side in the node, in place of what it held before. With `keep`,
    // `updateGoalByIdx` can later change their amounts.
    void createTargetsToNode(engine::Node* node, bool keep, float scale);
    void updateGoalByIdx(int goal) override;
    engine::Vec2 getGoalPos2World(int goal) override;

    // ---- Score.

    // Fills the score bar of the layer and returns how many seconds that takes.
    static float fillProgressArea(int value, int target, QCoreLayer* layer, bool animate);
    void updateScore(int add) override;
    void playScorePluseAni(bool scored) override;
    void playEraseTip(engine::Vec2 position, int lines) override;

    // ---- The end of a level.

    void openSuccessLayer() override;
    void openFailLayer(bool noShapesLeft) override;
    virtual void _openOverLvlLayer(bool victory);
    void _closeOverLvlLayer(const Callback& closed);
    void dailyChallengeFinish();
    void _boardReleaseWhenQuit();  // stores the game and removes the board

    // ---- Guide levels.

    bool beGuideOver() const;
    void onGuideStart() override;
    void onNextGuide() override;
    virtual void onGuideFinish();
    void controlFingerHide(bool hide) override;
    void tmpHideTeachLayer() override;
    void playShouZhiTouchBegin(engine::Touch* touch) override;
    void updateShouZhiMoving(engine::Vec2 delta) override;
    void playShouZhiTouchEnd() override;

    // ---- Functions that derived screens override to show more.

    virtual void resetShapeGuang() {}
    virtual engine::Node* getCovers(int /*slot*/) { return nullptr; }
    virtual void updateZintraVarOnNormal() {}
    virtual void updateZintraVarOnFinish() {}

    // ---- Functions that the code in Classes/dealing calls.

    int getFirstLaunchSec() override { return 0; }
    bool maxLevelGreaterThan(int /*level*/) override { return false; }

    // ---- The animations of falling wood, "xiaochu_1" to "xiaochu_60".

    static void cacheWoodDropAni();
    static void uncacheWoodDropAni();

    engine::RefPtr<CVexaBoardLv> board;  // the board of the present level; null between levels
    engine::WeakPtr<QCoreLayer> fingerLayer;
    bool showEraseTip = false;

protected:
    // Darkens `parent` except for the next shape and its place on the board, and shows a finger that moves
    // from the shape to that place.
    void showGuideStep(engine::Node* parent, uint8_t darkness);

    bool scorePulse = false;  // whether the best score was beaten in this game
    engine::WeakPtr<engine::Node> teachLayer;
    // A hint that derived screens show with the guide. It is removed when the guide ends.
    engine::WeakPtr<engine::Node> guideTipNode;

private:
    // Called when the result page has finished its entrance. Leaves the screen after a victory, and shows an
    // ad after a defeat.
    void leaveAfterResult();

    std::vector<engine::WeakPtr<QCoreLayer>> goalNodes;  // for each goal, the node that shows it
    engine::WeakPtr<QCoreLayer> overLayer;               // the open result page
    bool isVictory = false;                              // whether the result page shows a victory

    engine::WeakPtr<engine::Sprite> spFinger, spFingerDi, spBottom;
};
