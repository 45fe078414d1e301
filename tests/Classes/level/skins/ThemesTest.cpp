// How the themes move, sound and read their levels.

#include "Classes/level/skins/BlockBaseAni_Gem.h"
#include "Classes/level/skins/BlockBaseAni_Tec.h"
#include "Classes/shapes/blockShapeslv.h"
#include "engine/sound/AudioEngine.h"
#include "lumora/reader/SceneTest.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "ui/compo/CompoZintra.h"

using engine::Node;
using engine::Vec2;

// Runs two themes, tec and gem, through their moves, sounds, lights, shakes and level files. A
// hook on the sound engine writes each file name into heard and hands it back unchanged, so a test
// reads sounds as text. Nodes go to a theme through setParams() before lights or shakes are asked
// for, and wait() shows frames of a sixtieth of a second to let actions run.
class Themes : public lumora::SceneTest {
protected:
    Themes() {
        engine::AudioEngine::setFileNameHook([this](const std::string& file) {
            heard += file + " ";
            return file;
        });
    }
    // The hook holds this, so it must not outlive the fixture.
    ~Themes() override { engine::AudioEngine::setFileNameHook(nullptr); }

    Node* shapeAt(Vec2 place) const {
        Node* const shape = Node::create();
        shape->setPosition(place);
        shape->setScale(0.5f);
        screen.scene->addChild(shape);
        return shape;
    }
    void wait(float seconds) {
        for (constexpr float frame = 1.0f / 60; seconds > 0; seconds -= frame) screen.show(frame);
    }

    std::string heard;
    const std::shared_ptr<BlockBaseAni_Tec> tec = BlockBaseAni_Tec::create();
    const std::shared_ptr<BlockBaseAni_Gem> gem = BlockBaseAni_Gem::create();
};

TEST_F(Themes, BringInShapes) {
    Node* const rising = shapeAt({100, 300});
    tec->onAppearByMove({nullptr, rising});
    // The shape starts 111 points lower, 300 - 111 = 189, is hidden while it waits there, and is
    // back at its own place within 0.8 seconds. Null slots are passed over.
    EXPECT_EQ(rising->getPosition(), Vec2(100, 189));
    Node* const growing = shapeAt({200, 300});
    gem->onAppearByMove({growing, nullptr});
    EXPECT_EQ(growing->getScale(), 0.01f);
    wait(0.3f);
    EXPECT_EQ(rising->getPosition(), Vec2(100, 189)) << "it waits below first";
    EXPECT_FALSE(rising->isVisible());
    wait(0.5f);
    EXPECT_TRUE(rising->isVisible());
    EXPECT_NEAR(rising->getPosition().distance({100, 300}), 0, 0.01f);
    // It grows to the scale it had before, 0.5, not to 1.
    EXPECT_EQ(growing->getScale(), 0.5f);
}

TEST_F(Themes, Sound) {
    for (BlockBaseAni* const theme :
         {static_cast<BlockBaseAni*>(tec.get()), static_cast<BlockBaseAni*>(gem.get())}) {
        theme->onPlayEnterSound();
        theme->onPlayShapeRefreshSound();
        theme->onPlayPutUpSound();
        theme->onPlayPutDownSound();
        theme->onPlayEraseSound();
    }
    // Ten calls leave nine names, four from tec and then five from gem; the order of the loop is
    // part of the expected text.
    EXPECT_EQ(heard,
              "block3dLevel刷新块音效.mp3 block3dLevel抬起块音效.mp3 block3dLevel放置块音效.mp3 "
              "科技BLOCK_消除.mp3 "
              "shiban.mp3 appear.mp3 put2.mp3 put1.mp3 be1.mp3 ");
    // Only the text is cleared, not the count in gem, which has cleared once above: five more
    // clears give 2 to 6, and the one after that repeats the last sound.
    heard.clear();
    for (int clear = 0; clear < 6; ++clear) {
        wait(0.01f);  // a sound plays once a frame
        gem->onPlayEraseSound();
    }
    EXPECT_EQ(heard, "be2.mp3 be3.mp3 be4.mp3 be5.mp3 be6.mp3 be6.mp3 ")
        << "each clear is higher than the last";
}

TEST_F(Themes, LightUpTheSlots) {
    lumora::SceneBuilder light;
    // Every node gets all five timelines, so a wrong call shows as a wrong name and not as a
    // missing timeline.
    for (const char* name : {"xiaoguo_changtai", "xiaoguo_in", "xiaoguo_out", "donghua", "dongtai"})
        light.addTimeline(light.file.sequences_size(), name, 1);
    BlockBaseAniParams nodes;
    const auto addLight = [&] {
        Node* const node = read(light);
        screen.scene->addChild(node);
        return node;
    };
    for (int slot = 0; slot < 3; ++slot) {
        nodes.glowNodes.push_back(addLight());
        nodes.appearNodes.push_back(addLight());
    }
    nodes.appearAllNode = addLight();
    tec->setParams(nodes);
    const auto playing = [](const Node* node) {
        return lumora::ZUBAnimationManager::fromNode(node)->getRunningSequenceName();
    };

    // Sets the slots to xiaoguo_changtai first; the calls below then change 1 and 2, and slot 0
    // shows that it was left alone.
    tec->resetShapeGuang();
    tec->controlGuangShow(1, true);
    tec->controlGuangShow(2, false);
    tec->controlGuangShow(3, true);  // the daily challenge has four slots
    tec->playShapeAppearEfx(0);
    EXPECT_EQ(playing(nodes.glowNodes[0]), "xiaoguo_changtai");
    EXPECT_EQ(playing(nodes.glowNodes[1]), "xiaoguo_in");
    EXPECT_EQ(playing(nodes.glowNodes[2]), "xiaoguo_out");
    EXPECT_EQ(playing(nodes.appearNodes[0]), "donghua");
    EXPECT_EQ(playing(nodes.appearNodes[1]), "");
    EXPECT_EQ(playing(nodes.appearAllNode), "dongtai");
}

// A function's answer ends with how many have run.
TEST_F(Themes, LargeClearsShakeTheScreen) {
    lumora::SceneBuilder scene;
    scene.file.mutable_zintra()->set_hastrees(true);
    for (const char* name : {"树叶震动", "屏幕震动"}) {
        auto& tree = (*scene.file.mutable_zintra()->mutable_zintratrees())[name];
        tree.set_treetype("func");
        tree.set_treename(name);
        save("<tree/>", std::string(name) + ".xml");
    }
    save(scene, "screen.lumora");
    const engine::RefPtr<Node> node = CompoZintra::loadWithOneNotify("screen");
    BlockBaseAniParams nodes;
    nodes.screenNode = node;
    gem->setParams(nodes);
    // One line shakes nothing, two shake once, three and four twice each: 0 + 1 + 2 + 2 = 5. The
    // runFunc() below is the sixth, which its answer tells.
    for (const int lines : {1, 2, 3, 4}) gem->onPlayEraseTip({}, lines);
    EXPECT_EQ(CompoZintra::runFunc(node, "屏幕震动", {}, {}), "屏幕震动::6") << "0, 1, 2 and 2 times before";
}

TEST_F(Themes, ReadTheirLevels) {
    _blockShapeslv();  // it names the elements
    // No width is given, and a row has eight cells: index 8 holds the 7 and becomes column 0, row
    // 1. Zeros are skipped, 45 at index 1 becomes 301, and 102 in the second layer becomes the ice
    // cover. A goal without # counts 0, and goal3, not being text, is dropped.
    const std::string level = R"({"properties": {"goal1": "ball1#12", "goal2": "Ice", "goal3": 5,
                                                 "BlockColors": "Red#Blue", "RandomTypes": "Star"},
                                  "layers": [{"data": [0, 45, 44, 42, 46, 41, 43, 0, 7]},
                                             {"data": [0, 102]}]})";
    save(level, "one.json");
    save(R"({"关卡数据列表": [{}, )" + level + "]}", "many.json");
    for (BlockBaseAni* const theme :
         {static_cast<BlockBaseAni*>(tec.get()), static_cast<BlockBaseAni*>(gem.get())}) {
        // Levels in a list count from 1, so 2 is the full one after the empty object.
        for (const BlockBaseAni_LevelConfig& config :
             {theme->onGetLevelConfig("one.json"), theme->onGetLevelConfig("many.json", 2)}) {
            EXPECT_EQ(
                config.tiles,
                (std::vector<std::vector<int>>{
                    {301, 1, 0}, {302, 2, 0}, {303, 3, 0}, {304, 4, 0}, {305, 5, 0}, {306, 6, 0}, {7, 0, 1}}))
                << "levels that players already have use these numbers";
            EXPECT_EQ(config.tileLists, (std::vector<std::vector<int>>(7, {0, 1, 2, 3})));
            EXPECT_EQ(config.goals, (std::vector<std::pair<std::string, int>>{{"ball1", 12}, {"Ice", 0}}));
            EXPECT_EQ(config.covers, (std::vector<std::vector<int>>{{eEleIce1, 1, 0}}));
            EXPECT_EQ(config.blockColors, (std::vector{eEleRed, eEleBlue}));
            EXPECT_EQ(config.randomTypes, std::vector<std::string>{"Star"});
        }
        // 0 lies before the list, 1 is its empty object and 3 lies behind its end; none of them
        // gives tiles.
        for (const int missing : {0, 1, 3})
            EXPECT_TRUE(theme->onGetLevelConfig("many.json", missing).tiles.empty());
        EXPECT_TRUE(theme->onGetLevelConfig("missing.json", 1).goals.empty());
    }
}
