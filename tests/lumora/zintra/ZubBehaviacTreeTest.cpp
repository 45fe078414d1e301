#include "lumora/zintra/ZubBehaviacTree.h"

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine_ext/ZubAd.h"
#include "engine_ext/ZubAudio.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/TreeTest.h"

using namespace engine;
using namespace lumora;

TEST_F(TreeTest, TreesComputeAndRemember) {
    const std::string stored = R"(
<do call="storageTemporaryVariables('x', -2.5)"/>
<do call="storageTemporaryVariables('two', 2.0)"/>
<do call="storageTemporaryVariables('three', 3.0)"/>
<do call="storageTemporaryVariables('minus7', -7.0)"/>
<do call="storageTemporaryVariablesString('word', 'behold')"/>
<do call="storageTemporaryVariablesString('part', 'hol')"/>
<do call="storageTemporaryVariablesString('city', '北京')"/>
<do call="setGlobalDataVar('', 'score', '3.5 points')"/>
<do call="setCustomDataVar('', 'gold', '1.5')"/>
<do call="addCustomDataVar('', 'gold', 2.25)"/>
<do call="addCustomDataVar('', 'new', 0.0000014)"/>
<do call="setCoderDataVar('', 'name', 'Ada')"/>
<do call="globalListVarDeleteAll('', 'list')"/>
<do call="globalListVarAdd('', 'list', 'b')"/>
<do call="globalListVarAdd('', 'list', 'd')"/>
<do call="globalListVarAdd('', 'list', 'x')"/>
<do call="globalListVarInsertBefore('', 'list', 0, 'a')"/>
<do call="globalListVarReplace('', 'list', 2, 'c')"/>
<do call="globalListVarDeleteOne('', 'list', 3)"/>
)";
    for (const char* fact : {
             "numberOperator('x', 0) eq 2.5",
             "numberOperator('x', 1) eq -3.0",
             "numberOperator('x', 2) eq -2.0",
             "numberOperator('two', 13) eq 100.0",
             "numModOperator('minus7', 'three') eq -1.0",
             "numRandOperator('x') eq '-2'",
             "randOperator('two', 'two') eq 2.0",
             "randOperator('three', 'two') ge 2.0",
             "randOperator('three', 'two') le 3.0",
             "stringLen('city') eq 6.0",
             "stringLink('part', 'word') eq 'holbehold'",
             "stringLinkMoreOperator('part', 'part', 'city', 'part', 'word') eq 'holhol北京holbehold'",
             "findSubString('word', 'part')",
             "findSubString('none', 'none')",
             "stringEqual('none', 'other')",
             "stringToFloat(' 3.5 points') eq 3.5",
             "stringToFloat('points') eq 0.0",
             "stringToFloat('1e99') eq 0.0",
             "floatToString(2.5) eq '2.500000'",
             "floatFormat(3.14159, 2) eq '3.14'",
             "floatFormat(1.999, 2) eq '1.99'",
             "floatFormat(2.5, 0) eq '2'",
             "floatFormat(1.0, 8) eq '1.00000000'",
             "getGlobalFloat('score') eq 3.5",
             "getCustomString('gold') eq '3.750000'",
             "getCustomString('new') eq '0.000001'",
             "getCoderString('name') eq 'Ada'",
             "globalListVarCount('list') eq 3.0",
             "globalListVarIndexValue('list', 2) eq 'c'",
             "globalListVarFindValueID('list', 'b') eq 1.0",
             "globalListVarHasValue('list', 'd') eq false",
         }) {
        EXPECT_EQ(run(stored + "<check test=\"" + fact + "\"/>"), TreeStatus::Success) << fact;
    }
}

TEST_F(TreeTest, MistakesOfStepsAreReportedAndTheTreeGoesOn) {
    const struct {
        std::string step;
        int type;
        std::string block, text;
    } cases[] = {
        {"getLocalTreeFloat('x')", 1, "", "数字临时变量[x]没有被储存"},
        {"getFunStringVar('x')", 1, "", "字符串函数参数[x]没有被储存"},
        {"numberOperator('one', -1)", 1, "", "数学处理类型[-1]，我不认识"},
        {"numModOperator('x', 'zero')", 1, "", "被除数不能是0，亲"},
        {"updateSubZintraVariables('b', 'panel', 'P')", 1, "b",
         "没有找到更新子zintra的所有程序变量的代理:displayNameP"},
        {"showNode('b', 'x')", 2, "b", "没找到【】中的【x】节点"},
        {"setButtonEnable('b', 'box', true)", 2, "b", "没找到【】中的【box】节点"},
        {"hiddenZubNode('b', 'x', 'box')", 2, "b", "找不到这个路径[x]对应的zub文件"},
        {"setSubzubButtonEnable('b', 'x', 'button', true)", 2, "b", "[x] 子zub不存在"},
        {"setSpriteImage('b', 'picture', 'text')", 2, "b", "[none.png] 没有找到这个纹理"},
        {"setSpritePlist('b', 'picture', 'text', 'text')", 2, "b", "[none.png] [none.png] 没有找到这个纹理"},
        {"getGlobalFloat('x')", 2, "", "没有找到全局变量[x]"},
        {"getCustomString('x')", 2, "", "[]中的没有找到[x]变量"},
        {"globalListVarDeleteOne('b', 'list', -1)", 2, "b",
         "删除的下标【-1】超出的全局数组【list】的上限【0】"},
        {"globalListVarIndexValue('list', 0)", 2, "", "取值时下标【0】超出的全局数组【list】的上限【0】"},
        {"globalListVarInsertBefore('b', 'list', 0, 'a')", 2, "b",
         "插入时，下标【0】超出的全局数组【list】的上限【0】"},
        {"globalListVarReplace('b', 'list', 1, 'a')", 2, "b",
         "替换时，下标【1】超出的全局数组【list】的上限【0】"},
        {"globalListVarFindValueID('list', 'a')", 2, "", "数组【list】中没有找到【a】"},
    };
    for (const auto& [step, type, block, text] : cases) {
        errors.clear();
        const std::string stored =
            "<do call=\"storageTemporaryVariables('one', 1.0)\"/><do "
            "call=\"storageTemporaryVariables('zero', "
            "0.0)\"/><do call=\"storageTemporaryVariablesString('text', 'none.png')\"/>";
        EXPECT_EQ(run(stored + "<do call=\"" + step + "\"/>"), TreeStatus::Success);
        EXPECT_EQ(errors, std::vector<std::string>{"{\"blockId\": \"" + block + "\", \"errorDes\": \"" +
                                                   text + "\", \"errorType\": " + std::to_string(type) +
                                                   ", \"treeName\": \"" + last + "\"}"});
    }
}

// Each step once for the tree's own file and once for the panel.
TEST_F(TreeTest, StepsChangeNodesOfTheFileAndOfThoseBelow) {
    const auto find = [](ZintraZubManager& file, const char* key) { return file.getNode(key); };
    const struct {
        std::string own, below, arguments;
        std::function<bool(ZintraZubManager&)> isDone;
    } cases[] = {
        {"hiddenNode", "hiddenZubNode", "'box'", [&](auto& file) { return !find(file, "box")->isVisible(); }},
        {"showNode", "showZubNode", "'box'", [&](auto& file) { return find(file, "box")->isVisible(); }},
        {"nodeSetPos", "sceneNodeSetPos", "'box', 'one', 'none'",
         [&](auto& file) { return find(file, "box")->getPosition() == Vec2(1, 0); }},
        {"setNodeScale", "setSubzubNodeScale", "'box', 'one', 'two'",
         [&](auto& file) {
             return find(file, "box")->getScaleX() == 1 && find(file, "box")->getScaleY() == 2;
         }},
        {"setNodeRotation", "setSubzubNodeRotation", "'box', 30.0",
         [&](auto& file) { return find(file, "box")->getRotation() == 30; }},
        {"setButtonEnable", "setSubzubButtonEnable", "'button', false",
         [&](auto& file) { return !dynamic_cast<Control&>(*find(file, "button")).isEnabled(); }},
        {"setLabelTitle", "setSceneLabelTitle", "'label', 'Hi'",
         [&](auto& file) { return dynamic_cast<Label&>(*find(file, "label")).getString() == "Hi"; }},
        {"labelNumberIncrease", "sceneLabelNumberIncrease", "'label', 'one', 'two', 'ten'",
         [&](auto& file) { return dynamic_cast<Label&>(*find(file, "label")).getString() == "2"; }},
        {"zubProgressBar", "sceneProgressBar", "'bar', 40.0",
         [&](auto& file) { return dynamic_cast<ProgressTimer&>(*find(file, "bar")).getPercentage() == 40; }},
        {"setSpriteImage", "setSubzubSpriteImage", "'picture', 'file'",
         [&](auto& file) { return find(file, "picture")->getContentSize() == Size(3, 2); }},
        {"setSpritePlist", "setSubzubSpritePlist", "'picture', 'sheet', 'frame'",
         [&](auto& file) { return find(file, "picture")->getContentSize() == Size(2, 1); }},
    };
    const Color4 pixels[6] = {};
    Image image;
    image.init(3, 2, pixels, false);
    image.save(FileUtils::getInstance()->searchPaths().front() + "dot.png");
    save(R"(<plist version="1.0"><dict>
<key>frames</key><dict><key>half.png</key><dict>
    <key>frame</key><string>{{0,0},{2,1}}</string><key>offset</key><string>{0,0}</string>
    <key>rotated</key><false/><key>sourceColorRect</key><string>{{0,0},{2,1}}</string>
    <key>sourceSize</key><string>{2,1}</string></dict></dict>
<key>metadata</key><dict><key>format</key><integer>2</integer>
    <key>textureFileName</key><string>dot.png</string></dict></dict></plist>)",
         "dots.plist");
    const std::string stored = R"(
<do call="storageTemporaryVariables('one', 1.0)"/>
<do call="storageTemporaryVariables('two', 2.0)"/>
<do call="storageTemporaryVariables('ten', 10.0)"/>
<do call="storageTemporaryVariablesString('file', 'dot.png')"/>
<do call="storageTemporaryVariablesString('sheet', 'dots.plist')"/>
<do call="storageTemporaryVariablesString('frame', 'half.png')"/>
)";
    for (const auto& [own, below, arguments, isDone] : cases) {
        EXPECT_EQ(run(stored + "<do call=\"" + own + "('a', " + arguments + ")\"/>"), TreeStatus::Success);
        EXPECT_TRUE(isDone(*manager)) << own;
        EXPECT_FALSE(own != "showNode" && isDone(*panel)) << own;
        EXPECT_EQ(run(stored + "<do call=\"" + below + "('b', 'panel', " + arguments + ")\"/>"),
                  TreeStatus::Success);
        EXPECT_TRUE(isDone(*panel)) << below;
    }
    SpriteFrameCache::getInstance()->removeSheet("dots.plist");

    pass(1.1f);
    EXPECT_EQ(dynamic_cast<Label&>(*manager->getNode("label")).getString(), "10");
    for (const char* fact : {"nodeGetPosX('picture') eq 1.0", "nodeGetGlobalPosX('picture') eq 11.0",
                             "sceneNodeGetGlobalPosY('panel', 'picture') eq 2.0",
                             "isHiddenNode('none') eq false", "isHiddenZubNode('panel', 'box') eq false"}) {
        run(std::string("<do call=\"hiddenSelf('')\"/><check test=\"") + fact + "\"/>");
        EXPECT_EQ(statusOf(last), TreeStatus::Success) << fact;
    }
    EXPECT_FALSE(root->isVisible());
}

// ---- Waiting

TEST_F(TreeTest, TreesWaitForTimelines) {
    run(R"(<do call="playTimeLineWait('', '0')" / > <do call = "getTimeLineState('0')" />
        <do call = "showNode('end', 'box')" />) ");
        const std::string first = last;
    pass(0.4f);
    EXPECT_EQ(statusOf(first), TreeStatus::Running);
    pass(0.15f);
    EXPECT_EQ(statusOf(first), TreeStatus::Success);

    // One that is stopped or missing fails.
    run(R"(<do call="playSubzubTimeLineWait('', 'panel', '1')" / >
        <do call = "getSubzubTimeLineState('panel', '1')" />) ");
        const std::string second = last;
    EXPECT_EQ(statusOf(second), TreeStatus::Running);
    run(R"(<do call="stopSubzubTimeLine('', 'panel')" / >) ");
        EXPECT_EQ(statusOf(second), TreeStatus::Failure);
    EXPECT_EQ(run(R"(<do call="playSubzubTimeLineWait('', 'none', '1')" / >
                  <do call = "getTimeLineState('1')" />) "),
              TreeStatus::Failure);
    EXPECT_EQ(run(R"(<do call="playTimeLineWait('', 'idle')" / > <do call = "getTimeLineState('1')" />) "),
              TreeStatus::Failure);
}

TEST_F(TreeTest, AnotherTreeFollowsATimelineThatReachesItsEnd) {
    saveTree("after", "");
    const auto playThen = [this](const char* id) {
        run(std::string("<do call=\"playTimeLineWithCallBack('', '") + id + "', 'after')\"/>");
        EXPECT_EQ(statusOf(last), TreeStatus::Success);
        return manager->asyncWaiters.size();
    };
    EXPECT_EQ(playThen("1"), 1u);
    EXPECT_EQ(playThen("0"), 1u) << "the first has gone";
    pass(1.2f);
    EXPECT_EQ(started.back().substr(0, 7), "after::");
    EXPECT_EQ(started.size(), 3u);
    EXPECT_TRUE(manager->asyncWaiters.empty());
}

TEST_F(TreeTest, RecordedMovementsAreReplayedAlone_WaitedForAndFollowed) {
    save(
        "timeline fly 0.5s\nCCNode\n    CCNode\n        position: 0 0\n        position@fly: 0s 0 0, 0.5s 10 "
        "0\n",
        "scenes/fly.scene");
    makeScene(FileUtils::getInstance()->searchPaths().front(), "fly.scene", "fly.zubanim");
    saveTree("after", "");
    const std::string points = R"(<do call="storageTemporaryVariables('a', 110.0)"/>
<do call="storageTemporaryVariables('b', 130.0)"/>)";
    const Node* const picture = manager->getNode("picture");

    run(points + R"(<do call="nodeSetAnimWaitAction('', 'picture', 'fly.zubanim', 'a', 'a', 'b', 'b')" / >
        <do call = "getNodeAnimState('picture', 'fly')" />) ");
        pass(0.25f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
    pass(0.35f);
    EXPECT_EQ(statusOf(last), TreeStatus::Success);
    EXPECT_LT(picture->getPosition().distance({120, 110}), 1e-3);  // in its parent

    run(points +
            R"(<do call="nodeSetAnimActionWithCallBack('', 'picture', 'fly', 'after', 'b', 'a', 'a', 'a')" /
        >) ");
        pass(0.6f);
    EXPECT_LT(picture->getPosition().distance({100, 90}), 1e-3);
    EXPECT_EQ(started.back().substr(0, 7), "after::");

    EXPECT_EQ(run(R"(<do call="nodeSetAnimWaitAction('', 'none', 'fly', 'a', 'a', 'a', 'a')" / >
                  <do call = "getNodeAnimState('none', 'fly')" />) "),
              TreeStatus::Success)
        << "there is nothing to wait for";
}

TEST_F(TreeTest, TreesCallOthersWithArguments) {
    saveTree("atOnce", R"(<check test="getFunStringVar('name') eq 'Ada'"/><check test="getFunBoolVar('on')"/>
<do call="setCustomDataVar('', 'heard', 'yes')"/><check test="false"/>)");
    saveTree("later", R"(<do call="playTimeLineWait('', '0')"/><do call="getTimeLineState('0')"/>)");
    const std::string arguments =
        R"(<do call="addFunLocalStringToMap('name', 'Ada')"/><do call="addFunLocalBoolToMap('on', true)"/>)";
    ZintraErrorInfo error;

    EXPECT_EQ(run(arguments + R"(<do call="customFunc('', 'atOnce')" / > <do call = "getTreeState()" />) "),
              TreeStatus::Success)
        << "however the other one ends";
    EXPECT_EQ(manager->getCustomString("heard", error), "yes");
    EXPECT_EQ(run(arguments + R"(<do call="zubCustomFunc('', 'panel', 'atOnce')" / >
                  <do call = "getSubZubTreeState('panel')" />) "),
              TreeStatus::Success);
    EXPECT_EQ(panel->getCustomString("heard", error), "yes");

    run(R"(<do call="customFunc('', 'later')" / > <do call = "getTreeState()" />
        <do call = "showNode('', 'box')" />) ");
        const std::string father = last;
    pass(0.4f);
    EXPECT_EQ(statusOf(father), TreeStatus::Running);
    pass(0.15f);
    EXPECT_EQ(statusOf(father), TreeStatus::Success);

    EXPECT_EQ(run(R"(<do call="customFunc('', 'none')"/><do call="getTreeState()"/>)"), TreeStatus::Failure);
    EXPECT_EQ(run(R"(<do call="zubCustomFunc('', 'x', 'atOnce')"/><do call="getTreeState()"/>)"),
              TreeStatus::Failure);
}

TEST_F(TreeTest, LoopsRunATreeUntilItEndsThem) {
    const std::string loop = R"(<do call="startLoop('body')"/><do call="getLoopState('body')"/>)";
    const std::string endAtThree = R"(<do call="addCustomDataVar('', 'sum', getLoopTimes())"/>
<if test="getLoopTimes() ge 3.0"><do call="onLoopEnd()"/></if><do call="addCustomDataVar('', 'sum', 0.5)"/>)";
    ZintraErrorInfo error;

    saveTree("body", endAtThree);
    EXPECT_EQ(run(loop), TreeStatus::Success);
    EXPECT_EQ(manager->getCustomFloat("sum", error), 7.5f);

    // Runs that take time.
    TreeWorkspace::getInstance()->cleanup();
    saveTree("body", R"(<do call="playTimeLineWait('', '0')" / >
                         <do call = "getTimeLineState('0')" />) " + endAtThree);
        run(loop);
    const std::string father = last;
    pass(1.4f);
    EXPECT_EQ(statusOf(father), TreeStatus::Running);
    pass(0.2f);
    EXPECT_EQ(statusOf(father), TreeStatus::Success);
    EXPECT_EQ(manager->getCustomFloat("sum", error), 15);

    // Without an end the game still goes on.
    TreeWorkspace::getInstance()->cleanup();
    saveTree("body", "");
    run(loop);
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
}

TEST_F(TreeTest, TreesShowAdsAndLearnOfTheReward) {
    struct Ads : zubprotocol::ZubAdImpl {
        void show(const std::string&, Callback done) override { done(); }
        bool hasVideo(const std::string& placement) override { return placement == "gift"; }
        void showVideo(const std::string&, Callback reward, Callback noReward) override {
            callbacks = {reward, noReward};
        }
        std::vector<Callback> callbacks;
    };
    const auto ads = std::make_shared<Ads>();
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(ads);

    EXPECT_EQ(
        run(R"(<check test="rewardVideoIsLoad('gift')" / > <do call = "showInterstitialAds('', 'end')" />
            <do call = "getInterstitialAdsState('end')" />) "),
        TreeStatus::Success);
    for (const bool isEarned : {true, false}) {
        run(R"(<do call="showRewardVideoAds('', 'gift')" / > <do call = "getRewardVideoAdsState('gift')" />
            <check test = "videoIsSuccess" />) ");
            pass(0.1f);
        EXPECT_EQ(statusOf(last), TreeStatus::Running);
        ads->callbacks[isEarned ? 0 : 1]();
        EXPECT_EQ(statusOf(last), TreeStatus::Running) << "until the next tick";
        pass(0.1f);
        EXPECT_EQ(statusOf(last), isEarned ? TreeStatus::Success : TreeStatus::Failure);
    }

    // Nobody hears of an ad that outlives its screen.
    run(R"(<do call="showRewardVideoAds('', 'gift')" / > <do call = "getRewardVideoAdsState('gift')" />) ");
        root->removeFromParent();
    root.reset();
    manager.reset();
    ReleasePool::drain();
    ads->callbacks[0]();
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(std::make_shared<zubprotocol::ZubAdImpl>());
}

TEST_F(TreeTest, TreesAskTheGameAndWaitForIt) {
    struct Game : NotifyDevelopmentDelegate {
        void onNotifyDevelopment(ZintraZubManager*, NotifyDevelopmentWaiter* waiter, const std::string& key,
                                 const std::string& param, bool wait, Node* node) override {
            heard = key + "," + param + "," + (wait ? "wait" : "go") + "," + (node ? "node" : "");
            last = waiter;
        }
        void onNotifyUpdateSubZintraVariables(const UpdateSubZintraVarsNotifyData& data) override {
            heard = data.displayName + (data.subManager ? " there" : " missing");
        }
        std::string heard;
        RefPtr<NotifyDevelopmentWaiter> last;
    } game;
    EXPECT_EQ(run(R"(<do call="notifyDevelopmentWait('', 'k')" / >
                  <do call = "getNotifyDevelopmentState('k')" />) "),
              TreeStatus::Running)
        << "nobody is there to answer";
    manager->setNotifyDevelopmentDelegate4AllChildren(&game);
    EXPECT_EQ(panel->getNotifyDevelopmentDelegate(), &game);

    const std::string stored = R"(<do call="storageTemporaryVariablesString('k', 'buy')"/>
<do call="storageTemporaryVariablesString('p', 'gem')"/>)";
    const std::pair<const char*, const char*> cases[] = {
        {"notifyDevelopment('', 'k')", "buy,,go,"},
        {"notifyDevelopmentWait('', 'k')", "buy,,wait,"},
        {"notifyDevelopmentWithParam('', 'k', 'p')", "buy,gem,go,"},
        {"notifyDevelopmentWithParamWait('', 'k', 'p')", "buy,gem,wait,"},
        {"notifyDevelopmentWithParamAndNode('', 'k', 'p', 'box')", "buy,gem,go,node"},
        {"notifyDevelopmentWithParamAndNodeWait('', 'k', 'p', 'none')", "buy,gem,wait,"},
        {"notifyDevelopmentWithParamAndSubzubNode('', 'k', 'p', 'panel', 'box')", "buy,gem,go,node"},
        {"notifyDevelopmentWithParamAndSubzubNodeWait('', 'k', 'p', 'panel', 'box')", "buy,gem,wait,node"},
        {"updateSubZintraVariables('', 'panel', 'Panel')", "Panel there"},
        {"updateSubZintraVariables('', 'x', 'Panel')", "Panel missing"},
    };
    for (const auto& [call, heard] : cases) {
        EXPECT_EQ(run(stored + "<do call=\"" + call + "\"/>"), TreeStatus::Success);
        EXPECT_EQ(game.heard, heard) << call;
    }

    // The tree goes on inside the game's answer.
    run(stored + R"(<do call="notifyDevelopmentWait('', 'k')" / >
        <do call = "getNotifyDevelopmentState('k')" />) ");
        pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
    game.last->notifyDevelopmentEnd();
    EXPECT_EQ(statusOf(last), TreeStatus::Success);

    // An answer that comes when the tree waits for something else is not taken for that.
    run(stored + R"(<do call="notifyDevelopmentWait('', 'k')" / > <do call = "playTimeLineWait('', '0')" />
        <do call = "getTimeLineState('0')" />) ");
        game.last->notifyDevelopmentEnd();
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
}

TEST_F(TreeTest, ATreeMayCloseItsOwnScreen) {
    struct Game : NotifyDevelopmentDelegate {
        void onNotifyDevelopment(ZintraZubManager*, NotifyDevelopmentWaiter*, const std::string&,
                                 const std::string&, bool, Node*) override {
            close();
        }
        std::function<void()> close;
    } game;
    game.close = [this] {
        root->removeFromParent();
        root.reset();
        manager.reset();
    };
    manager->setNotifyDevelopmentDelegate(&game);
    saveTree("close", R"(<do call="storageTemporaryVariablesString('k', 'close')" / >
                          <do call = "notifyDevelopment('', 'k')" />
                          <do call = "showNode('last', 'box')" />) ");
        ZintraZubManager* const file = manager;
    ReleasePool::drain();

    file->runBehaviacTree("close", {}, {});

    EXPECT_EQ(steps.back(), "last");
}

TEST_F(TreeTest, SoundsGoToTheSoundService) {
    struct Sounds : zubprotocol::ZubAudioImpl {
        void playAudio(const std::string& event, const std::string& bank) override {
            heard = event + " " + bank;
        }
        std::string heard;
    };
    const auto sounds = std::make_shared<Sounds>();
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(sounds);
    run(R"(<do call="storageTemporaryVariablesString('e', 'bell')" / >
        <do call = "storageTemporaryVariablesString('b', 'ui.bnk')" />
        <do call = "playWiseSound('', 'e', 'b')" />) ");
        EXPECT_EQ(sounds->heard, "bell ui.bnk");
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(nullptr);
}
