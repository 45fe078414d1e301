// The level's own screen around a board.

#include "Classes/level/screen/CVexaGameLayerLv.h"

#include "../board/LevelGame.h"
#include "engine/labels/Label.h"
#include "engine/scene/ColorLayer.h"
#include "engine/widgets/ProgressTimer.h"
#include "support/SearchedFolder.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using engine::Label;
using engine::Node;
using engine::ProgressTimer;
using engine::Vec2;

namespace {

// Puts the level's screen on the layer of a LevelGame and checks goals, score bar, tags for
// clears, victory, defeat and the guide. The constructor hands the screen its services, skin and
// theme before initData() and onLayerDidLoad(), then makes it the game layer of the parameters.
// begin() starts a board and gives it to the screen, while addMember() supplies nodes that the
// screen finds by name. Leaving is counted in exits.
class LevelScreenTest : public LevelGame {
protected:
    LevelScreenTest() {
        qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", engine::createObject<QCoreLayerLoader>()}});
        level->services = &services;
        level->skin = layer->skin;
        level->themeAni = theme;
        layer->addChild(level);
        level->initData(json11::Json::object{{"_isTecLevel", true}});
        level->onLayerDidLoad();
        params.gameLayer = level;
        services.params.exitGameLayerFn = [this] { ++exits; };
    }
    void begin(const Rows& drawing) {
        start(drawing);
        level->board = board;
    }
    template <class T = Node>
    T* addMember(const char* name, T* node) {
        level->addChild(node);
        level->members[name] = node;
        return node;
    }

    CVexaGameLayerLv* const level = CVexaGameLayerLv::create();
    int exits = 0;
};

}  // namespace

TEST_F(LevelScreenTest, GoalsShowWhatIsLeftOfThem) {
    theme->level.goals = {{"Normal", 5}, {"score", 90}, {"mail", 1}};
    begin({"1"});
    Node* const bar = addMember("bar", Node::create());
    Node* const mail = addMember("mailGoal", Node::create());
    bar->setContentSize({300, 80});
    bar->addChild(Node::create());
    // Twice, because building the targets has to replace what the bar holds: the stray child and
    // the first three go, and three remain.
    for (int game = 0; game < 2; ++game) level->createTargetsToNode(bar, true, 0.5f);

    ASSERT_EQ(bar->getChildren().size(), 3u) << "what was there has gone";
    for (int goal = 0; goal < 3; ++goal) {
        const Node* const shown = bar->getChildren()[static_cast<size_t>(goal)];
        // Three goals share a width of 300, so each has 100 and stands in its middle: x is 50, 150
        // and 250, y half of 80.
        EXPECT_EQ(shown->getPosition(), Vec2(50 + 100 * static_cast<float>(goal), 40));
        EXPECT_EQ(level->getGoalPos2World(goal), bar->convertToWorldSpace(shown->getPosition()));
    }
    EXPECT_EQ(mail->getPosition(), Vec2(250, 40));

    const auto amount = [&](size_t goal) {
        return static_cast<QCoreLayer*>(bar->getChildren()[goal])->getMember<Label>("lbTarget")->getString();
    };
    const auto collect = [this](int tiles) {
        board->goalAchieved(eEleNormal, tiles, true);
        board->goalAchieved(eEleNormal, tiles, false);
    };
    collect(2);
    EXPECT_EQ(amount(0), "3");
    // 5 - 2 leaves 3. Nine more would take the goal below zero; the label keeps its last number
    // instead.
    collect(9);
    EXPECT_EQ(amount(0), "3") << "a sign takes its place";
    level->updateScore(30);
    EXPECT_EQ(amount(1), "90");
}

TEST_F(LevelScreenTest, TheScoreBarFills) {
    auto* const bar = addMember("scoreProgress", ProgressTimer::create(engine::Sprite::create()));
    bar->setContentSize({200, 20});
    Node* const marker = addMember("scoreFeature", Node::create());
    auto* const now = addMember("progressNow", Label::create());

    // 30 of 120 is a quarter, so the marker stands at 200 * 0.25 = 50, half way up the bar.
    CVexaGameLayerLv::fillProgressArea(30, 120, level, false);
    EXPECT_EQ(bar->getPercentage(), 25);
    EXPECT_EQ(marker->getPosition(), Vec2(50, 10));
    // With animation the call answers how long it takes, 0.3 seconds, and the number still reads
    // 30 right afterwards.
    EXPECT_EQ(CVexaGameLayerLv::fillProgressArea(150, 120, level, true), 0.3f);
    EXPECT_EQ(now->getString(), "30");
    wait(0.4f);
    EXPECT_EQ(bar->getPercentage(), 100);
    EXPECT_EQ(marker->getPosition(), Vec2(200, 10));
    // More than the target counts as the target: 150 is written as 120.
    CVexaGameLayerLv::fillProgressArea(150, 120, level, false);
    EXPECT_EQ(now->getString(), "120");
    CVexaGameLayerLv::fillProgressArea(0, 0, level, false);
    EXPECT_EQ(bar->getPercentage(), 100);
}

TEST_F(LevelScreenTest, ClearsGetATag) {
    const size_t before = level->getChildren().size();
    level->playEraseTip({100, 300}, 2);
    EXPECT_EQ(level->getChildren().size(), before) << "not on every screen";
    level->showEraseTip = true;
    // Even with tags switched on, a count of 0 adds no node.
    level->playEraseTip({100, 300}, 0);
    EXPECT_EQ(level->getChildren().size(), before);
    level->playEraseTip({180, 300}, 9);
    wait(0.5f);
    EXPECT_LOOKS_LIKE(screen, "tag");
    wait(1);
    EXPECT_EQ(level->getChildren().size(), before);
}

TEST_F(LevelScreenTest, AVictoryLeadsOut) {
    theme->level.goals = {{"Normal", 1}};
    begin({"1111111."});
    level->createTargetsToNode(addMember("bar", Node::create()), true, 1);
    board->goalAchieved(eEleNormal, 1, true);
    board->goalAchieved(eEleNormal, 1, false);
    wait(0.6f);
    EXPECT_TRUE(delegate.told.starts_with("start7 finish")) << delegate.told;
    EXPECT_LOOKS_LIKE(screen, "victory");
    EXPECT_EQ(exits, 0);
    // After 0.6 seconds the delegate has been told of the victory but the screen is still up; the
    // exit is called by 1.6.
    wait(1);
    EXPECT_EQ(exits, 1);
    EXPECT_FALSE(level->board);
    EXPECT_FALSE(level->onTouchBegan(nullptr, nullptr));
}

TEST_F(LevelScreenTest, ADefeatKeepsTheBoard) {
    begin({"1"});
    level->openFailLayer(true);
    wait(2);
    EXPECT_EQ(delegate.told, "start7 fail ");
    EXPECT_EQ(exits, 0);
    EXPECT_TRUE(level->board);
    // A defeat does not leave by itself: the exit is counted here only because this call is given
    // a callback that does so.
    level->_closeOverLvlLayer([this] { ++exits; });
    wait(0.5f);
    EXPECT_EQ(exits, 1);
}

TEST_F(LevelScreenTest, AGuideShowsTheMove) {
    const SearchedFolder folder;
    // Six tiles in a map eight wide leave two cells of that row open. The file has to exist before
    // start().
    folder.write(
        "group148_catlevel_level7_guide.json",
        R"({"width": 8, "height": 8, "properties": {"mapVer": 1, "guide": 1, "goal1": "Normal#9"}, "layers": [
            {"name": "块层", "data": [1, 1, 1, 1, 1, 1]},
            {"name": "出块1", "data": [)" +
            std::to_string(201 + pair()) +
            R"(], "properties": {"sBlanks": 2, "order": "1", "spos0": "44"}}]})");
    level->isTecLevel = false;
    params.skipGuide = false;
    start();
    level->board = board;
    screen.scene->addChild(engine::ColorLayer::create({90, 111, 208, 255}), -1);
    EXPECT_FALSE(level->beGuideOver());
    wait(2);
    EXPECT_LOOKS_LIKE(screen, "guide");

    ASSERT_TRUE(pickUp(1));
    carryTo({1, 6});
    // The finger is hidden while the shape is carried and comes back when it is let go at a place
    // that does not finish the guide.
    EXPECT_FALSE(level->getMember("spFinger")->isVisible());
    letGo();
    wait(1);
    EXPECT_TRUE(level->getMember("spFinger")->isVisible());
    put(1, board->getNextShapeArmTpos() + cornerOf(board->getShapes()[1]->getPosArr()));
    wait(1);
    EXPECT_TRUE(level->beGuideOver());
    EXPECT_EQ(level->getMember("spFinger"), nullptr) << "the guide has gone";
}
