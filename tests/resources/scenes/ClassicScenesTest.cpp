/*
 * Loads the classic screen and its popups from their scene files and checks that the names the
 * game relies on can be found in them. The fixture registers the loaders first, then reads the
 * game layer through them and puts it on a screen, so each test starts with a fresh one. Popups
 * read later get that layer as their owner, and so their nodes and handlers are looked up on it
 * rather than on the popup. Other tests drive the pause menu by its named functions, measure a
 * label and compare a picture. Animations advance only while the fixture's wait shows frames.
 */
#include <map>
#include <set>
#include <sstream>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/Sprite.h"
#include "engine/labels/Label.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/widgets/ControlButton.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ZUBReader.h"
#include "support/GamePictures.h"
#include "support/Screen.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/core/QGameLayer.h"
#include "ui/qj/ccb.h"

using namespace engine;

namespace {

// The classic screen without its game. It notes which handlers its buttons ask for.
class Game : public QGameLayer {
public:
    static Game* create() { return createObject<Game>(); }
    lumora::ControlSelector onResolveZUBCCControlSelector(Ref* target, const std::string& name) override {
        // Requests aimed at another target are passed on without a note. The name is noted before
        // the base class answers, so it counts whatever that answer is.
        if (target == this) handlers.insert(name);
        return QGameLayer::onResolveZUBCCControlSelector(target, name);
    }
    std::set<std::string> handlers;
};

class GameLoader : public lumora::LayerLoader {
public:
    static GameLoader* create() { return createObject<GameLoader>(); }
    // The scene's own class name leads here, which is how the recording subclass takes the place
    // of the plain layer.
    Node* createNode(Node* /*parent*/, lumora::ZUBReader* /*reader*/) override { return Game::create(); }
};

class ClassicScenes : public testing::Test {
protected:
    ClassicScenes() {
        EngineConfig::setIgnoreCCBPath(true);
        EngineConfig::setAutoAddSingleImage2Cache(true);
        useGamePictures({"tecVexa_menuLayer.plist"});
        // Pictures and loaders must be in place before the scene is read below, because its nodes
        // are made during the reading.
        const qj::ccb::NodeLoaders loaders = {{"QCoreLayer", createObject<QCoreLayerLoader>()},
                                              {"CVexaGameLayer", GameLoader::create()}};
        // Both libraries need the same loaders: the main screen comes through CompoZintra, the
        // popups through qj::ccb.
        qj::ccb::registerNodeLoaderLibrary(loaders);
        CompoZintra::registerNodeLoaderLibrary(loaders);
        game = CompoZintra::safeLoadFromZintra<Game*>("gameLayer.lumora");
        screen.scene->addChild(game);
    }

    // Plays in steps of 0.05 seconds, so 0.4 takes about 8 frames. A remainder, even one left by
    // rounding, costs one more whole frame, and zero or less shows none.
    void wait(float seconds) {
        for (constexpr float frame = 0.05f; seconds > 0; seconds -= frame) screen.show(frame);
    }

    ScreenOf<360, 640> screen;
    Game* game;
};

// The kinds from Place to Nested are members of a layer, and Place accepts one of whatever node
// type. Press is a handler that a button asked for, Timeline an animation.
enum Kind { Place, Text, Picture, Button, Nested, Press, Timeline };

// Pointers turn into true when something was found.
bool has(const QCoreLayer& layer, Kind kind, const std::string& name) {
    switch (kind) {
        case Place:
            return layer.getMember(name);
        case Text:
            return layer.getMember<Label>(name);
        case Picture:
            return layer.getMember<Sprite>(name);
        case Button:
            return layer.getMember<ControlButton>(name);
        case Nested:
            return layer.getMember<QCoreLayer>(name);
        case Press:
            // Only a Game notes handlers. The cast to a reference throws for another layer, so
            // this kind must be asked of the game layer.
            return dynamic_cast<const Game&>(layer).handlers.contains(name);
        case Timeline:
            // A timeline that lasts no time counts as missing.
            return layer.getAnimationTime(name) > 0;
    }
    return false;
}

}  // namespace

// Popups hand their nodes and buttons to the screen that opens them, but those with a "." they keep.
TEST_F(ClassicScenes, HaveAllThatTheGameLooksFor) {
    // Each row holds a scene, what to look for in it and the names, parted by spaces. A scene may
    // have several rows.
    const struct {
        std::string file;
        Kind kind;
        std::string names;
    } cases[] = {
        {"gameLayer", Place,
         "lyBoard lnShape nShape0 nShape1 nShape2 lnShapeAll lnTopUi lnReward lnCoinInfo"},
        {"gameLayer", Place, "nDgicon spDi"},
        {"gameLayer", Text, "lbCurScore lbHighScore lbGameScore lbGameHiScore lbCoin lbTrashCoin"},
        {"gameLayer", Text, "lbCurLvl lbVideoType lbHint lbAlgType"},
        {"gameLayer", Picture, "spFingerPlay"},
        {"gameLayer", Button, "btnMode btnTrash"},
        {"gameLayer", Nested, "boardEfx eraseEfx ccbShapeGuangXian ccbShapeGuang0 ccbShapeGuang1"},
        {"gameLayer", Nested, "ccbShapeGuang2 ccbShapeDi0 ccbShapeDi1 ccbShapeDi2"},
        {"gameLayer", Press, "onPause onModeExchange onUseTrash"},
        {"gameLayer", Timeline, "come out come_contiune defen labelPulse"},
        {"boardEfx", Timeline, "come out changtai"},
        {"eraseEfx", Timeline, "zhendong"},
        {"ccbShapeGuangXian", Timeline, "dongtai"},
        {"ccbShapeGuang2", Timeline, "xiaoguo_changtai xiaoguo_in xiaoguo_out"},
        {"ccbShapeDi2", Timeline, "donghua"},
        {"overLayer", Place, "lnAll"},
        {"overLayer", Text, "lbCurScoreO lbCurScoreOC lbHighScoreO lbOverTitle lbCurScoreOT lbHighScoreOT"},
        {"overLayer", Text, "lbOverDonateCoin lbBeatStr"},
        {"overLayer", Button, "btnOverRelive"},
        {"overLayer", Press, "onRestartOver onReliveOverOk onShare onRank"},
        {"overLayer", Timeline, "come come_best contiune_come contiune_come_best come_shuijing"},
        {"overLayer", Timeline, "come_best_shuijing out out_best contiune_out contiune_out_best"},
        {"overLayer", Timeline, "out_shuijing out_best_shuijing"},
        {"contiune", Text, "lbContinueScore"},
        {"contiune", Press, "onReliveOk onReliveClose"},
        {"contiune", Timeline, "come out"},
        {"teach", Place, "lyTechBk"},
        {"teach", Picture, "spFinger spFingerDi"},
        {"texiao", Timeline, "bomb1 bomb2 bomb3 bomb4 bomb5 bomb6 bomb7"},
        {"rateLayer", Text, "lbRateContent"},
        {"rateLayer", Press, "onRateGoClick onRateCloseClick"},
        {"rateLayer", Timeline, "inAni closeAni"},
        {"rateLayer_2", Text, ".lbTitle .lbTip .lbRateTitle"},
        {"rateLayer_2", Button, ".btnRate .btnStar1 .btnStar2 .btnStar3 .btnStar4 .btnStar5"},
        {"rateLayer_2", Press, "onStarClick onRateGoClick2 onRateCloseClick2"},
        {"rateLayer_2", Timeline, "inAni closeAni"},
        {"gift_result", Text, "lbGiftResult"},
        {"gift_result", Timeline, "in"},
        {"videoplay_warning", Picture, "spRewardRotate"},
        {"videoplay_warning", Button, "btnRewarRefresh"},
        {"videoplay_warning", Press, "onRewardRefresh"},
        {"videoplay_warning", Timeline, "in out"},
        {"videoplay_btn_zuhe", Timeline, "in out"},
        {"video_gift", Timeline, "in out"},
    };
    std::map<std::string, QCoreLayer*> layers = {{"gameLayer", game}};
    for (const auto& [file, kind, names] : cases) {
        // A reference into the map, so that whatever is found below is kept for later rows. A file
        // not seen yet starts as null, and the rows of overLayer share one loaded popup.
        QCoreLayer*& layer = layers[file];
        // Effects such as boardEfx already stand inside the game layer and are taken from there.
        if (!layer) layer = game->getMember<QCoreLayer>(file);
        // The others are loaded with the game as owner, which is what gives it their members and
        // makes their buttons ask it for handlers. The cast yields null for a root of another
        // type, and the check below then ends the test.
        if (!layer) layer = dynamic_cast<QCoreLayer*>(qj::ccb::loadFromCCB(file, game));
        ASSERT_NE(layer, nullptr) << file;
        std::istringstream words(names);
        for (std::string name; words >> name;) {
            // This has to be decided before the dot is cut off. In rateLayer_2, ".btnStar1" is
            // sought as btnStar1 on the popup itself, while onStarClick is sought on the game.
            // Timelines belong to their own layer, with or without a dot.
            const bool isKept = kind == Timeline || name.starts_with('.');
            if (name.starts_with('.')) name.erase(0, 1);
            EXPECT_TRUE(has(isKept ? *layer : *game, kind, name)) << file << " " << name;
        }
    }
}

TEST_F(ClassicScenes, ABurstHasSparksToBeColoured) {
    // No owner is given here, as only the node tagged 1 matters. Its first child has to be a
    // particle system, and the cast gives null for anything else.
    const Node* const sparks = qj::ccb::loadFromCCB("texiao")->getChildByTag(1);
    ASSERT_NE(sparks, nullptr);
    EXPECT_NE(dynamic_cast<ParticleSystem*>(sparks->getChildren().front()), nullptr);
}

TEST_F(ClassicScenes, ThePauseMenuShowsWhatItIsToldAndTellsWhatIsChosen) {
    // The empty map adds no loaders. The call is made for the library it returns, which the reader
    // needs.
    lumora::ZUBReader reader(CompoZintra::registerNodeLoaderLibrary({}));
    Node* const menu = reader.readNodeGraphFromFile("pauseLayer1.lumora");
    ASSERT_NE(menu, nullptr);
    // The menu must be in the scene for the frames shown later to reach it.
    screen.scene->addChild(menu);
    lumora::ZintraZubManager& logic = *reader.getZintraZubManager();
    // Keeps just the latest key, so each choice below overwrites the one before.
    struct : lumora::NotifyDevelopmentDelegate {
        void onNotifyDevelopment(lumora::ZintraZubManager*, lumora::NotifyDevelopmentWaiter*,
                                 const std::string& key, const std::string&, bool, Node*) override {
            heard = key;
        }
        std::string heard;
    } listener;
    logic.setNotifyDevelopmentDelegate(&listener);

    // Each row runs a function with one parameter and tells whether a node is visible afterwards.
    // With "0" the soundOff node shows and soundOn hides; with "1" it is the other way round. Both
    // values are tried for each node, so one that never changes is noticed.
    const struct {
        const char *function, *text, *value, *node;
        bool isShown;
    } told[] = {
        {"更新音效按钮开关状态", "开关状态", "0", "soundOff", true},
        {"更新音效按钮开关状态", "开关状态", "0", "soundOn", false},
        {"更新音效按钮开关状态", "开关状态", "1", "soundOff", false},
        {"更新音效按钮开关状态", "开关状态", "1", "soundOn", true},
        {"隐私政策显示隐藏", "是否显示", "是", "privacy", true},
        {"隐私政策显示隐藏", "是否显示", "否", "privacy", false},
        {"进入设置界面", "红点状态", "1", "badge", true},
        {"进入设置界面", "红点状态", "0", "badge", false},
    };
    for (const auto& [function, text, value, node, isShown] : told) {
        // An empty result would mean failure here, so some text must come back.
        EXPECT_NE(logic.runBehaviacWhitFunName(function, {}, {{text, value}}), "") << function;
        EXPECT_EQ(logic.getNode(node)->isVisible(), isShown) << text << " " << value;
    }

    // The button to press, the key that the listener must hear, and whether the menu hides then.
    // Going home is told but leaves the menu visible, unlike going on or restarting.
    const struct {
        const char *button, *choice;
        bool closes;
    } chosen[] = {
        {"soundOn", "音效关闭", false},         {"soundOff", "音效打开", false},
        {"privacy", "点击隐私政策按钮", false}, {"goOn", "点击关闭按钮", true},
        {"restart", "点击重玩按钮", true},      {"home", "点击返回主页按钮", false},
    };
    for (const auto& [button, choice, closes] : chosen) {
        // Every round enters the menu anew, because the rows for goOn and restart leave it hidden.
        logic.runBehaviacWhitFunName("进入设置界面", {}, {{"红点状态", "0"}});
        // The entrance gets its time before the press, and the answer gets some after it.
        wait(0.4f);
        // The event goes straight to the control, so neither its position nor what covers it plays
        // a part. A node that is no control makes the cast throw.
        dynamic_cast<Control&>(*logic.getNode(button)).sendEvent(Control::TouchUpInside);
        wait(0.3f);
        EXPECT_EQ(listener.heard, choice);
        // The first child stands for the whole menu: it is what disappears on closing.
        EXPECT_EQ(menu->getChildren().front()->isVisible(), !closes) << button;
    }
}

TEST_F(ClassicScenes, ThePrivacyPolicyHasRoomForItsLongestWords) {
    useGamePictures({"pGame.plist"});
    lumora::ZUBReader reader(CompoZintra::registerNodeLoaderLibrary({}));
    // This scene is not added to the screen, so the pointer has to hold it for the length of the
    // test.
    const RefPtr<Node> home(reader.readNodeGraphFromFile("level/pages/home.lumora"));
    ASSERT_NE(home, nullptr);
    Node* const button = reader.getZintraZubManager()->getNode("policy");
    // The label is expected as the last child of the button. The cast throws if something else
    // stands there.
    auto& label = dynamic_cast<Label&>(*button->getChildren().back());
    for (const char* const word : {"Datenschutzerklärung", "конфиденциальности"}) {
        label.setString(word);
        // A single word of 20 or 18 letters that is too wide would break onto a second line, and
        // the label would then be taller than one line.
        EXPECT_EQ(label.getContentSize().height, label.getLineHeight()) << word;
    }
}

TEST_F(ClassicScenes, TheScreenLooksTidyOnceItHasComeIn) {
    game->playAnimation("come");
    // About 42 frames go by before the picture is compared, so the entrance is not caught halfway.
    wait(2.1f);
    EXPECT_LOOKS_LIKE(screen, "ClassicScreen");
}
