/*
 * Runs trees step by step and checks what they compute, change in scenes, report and wait for.
 * Nearly all tests write a few steps, let the fixture run them and read the status of the first
 * tick. For waits they then let frames pass or give an answer by hand, and look at the status
 * again. Values that steps take by name have to be stored by earlier steps of the same tree.
 * Services for ads and sounds are shared, so tests that replace them put something else in their
 * place at the end.
 */
#include "lumora/zintra/ZubBehaviacTree.h"

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine_ext/ZubAd.h"
#include "engine_ext/ZubAudio.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/AnimationWaiters.h"
#include "lumora/zintra/TreeTest.h"
#include "skeleton/SkeletonNode.h"

using namespace engine;
using namespace lumora;

TEST_F(TreeTest, TreesComputeAndRemember) {
    // Data of the manager outlives a run, and these steps run again before each fact. That is why
    // values are set before they are added to and the list is emptied first. The list grows to b,
    // d, x, then a, b, d, x, then a, b, c, x and ends as a, b, c.
    const std::string stored = R"(
storageTemporaryVariables('x', -2.5)
storageTemporaryVariables('two', 2.0)
storageTemporaryVariables('three', 3.0)
storageTemporaryVariables('minus7', -7.0)
storageTemporaryVariablesString('word', 'behold')
storageTemporaryVariablesString('part', 'hol')
storageTemporaryVariablesString('city', '北京')
setGlobalDataVar('', 'score', '3.5 points')
setCustomDataVar('', 'gold', '1.5')
addCustomDataVar('', 'gold', 2.25)
setCustomDataVar('', 'dust', '0')
addCustomDataVar('', 'dust', 0.0000018)
setCoderDataVar('', 'name', 'Ada')
globalListVarDeleteAll('', 'list')
globalListVarAdd('', 'list', 'b')
globalListVarAdd('', 'list', 'd')
globalListVarAdd('', 'list', 'x')
globalListVarInsertBefore('', 'list', 0, 'a')
globalListVarReplace('', 'list', 2, 'c')
globalListVarDeleteOne('', 'list', 3)
)";
    // Digits that do not fit are cut, not rounded: 1.999 with two places gives 1.99, and 0.0000018
    // is kept as 0.000001. The remainder keeps the sign of the first number, so -7 and 3 give -1.
    // Lengths count bytes, which makes 6 for two Chinese characters in UTF-8. Random numbers
    // accept their limits in either order, and text that is no usable number reads as 0.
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
             "localizedText('%s is far', 'city') eq '北京 is far'",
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
             "getCustomString('dust') eq '0.000001'",
             "getCoderString('name') eq 'Ada'",
             "globalListVarCount('list') eq 3.0",
             "globalListVarIndexValue('list', 2) eq 'c'",
             "globalListVarFindValueID('list', 'b') eq 1.0",
             "globalListVarHasValue('list', 'd') eq false",
         }) {
        // Each fact has a tree of its own, so a failure points to one fact and does not hide those
        // after it.
        EXPECT_EQ(run(stored + "check " + fact), TreeStatus::Success) << fact;
    }
}

TEST_F(TreeTest, MistakesOfStepsAreReportedAndTheTreeGoesOn) {
    const std::string stored = R"(
storageTemporaryVariables('one', 1.0)
storageTemporaryVariables('zero', 0.0)
storageTemporaryVariablesString('text', 'none.png')
)";
    // The block is the first argument of steps that have one. Steps that only ask for a value have
    // none and report an empty block.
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
        // Only the report of this step may remain, so that one mistake is seen to give exactly one
        // report.
        errors.clear();
        EXPECT_EQ(run(stored + step), TreeStatus::Success);
        ASSERT_EQ(errors.size(), 1u) << step;
        // The whole text is compared, so the order of the keys and the spaces count too. The tree
        // is named by its run, with the number.
        EXPECT_EQ(errors[0], "{\"blockId\": \"" + block + "\", \"errorDes\": \"" + text +
                                 "\", \"errorType\": " + std::to_string(type) + ", \"treeName\": \"" + last +
                                 "\"}");
    }

    log.clear();
    // A missing node leaves a line in the log, while adding to a variable that was never set
    // leaves none. The line names the tree without the number of its run, so that part is cut off
    // the name first.
    run("showNode('', 'y')\naddCustomDataVar('', 'never set', 1.0)");
    const std::string tree = last.substr(0, last.find(':'));
    EXPECT_EQ(log, std::vector<std::string>{"Tree " + tree + ": 没找到【】中的【y】节点"});
}

// Each step once for the tree's own file and once for the panel.
TEST_F(TreeTest, StepsChangeNodesOfTheFileAndOfThoseBelow) {
    savePicture("dot.png");
    // The frame is 2 by 1 and the whole picture 3 by 2, so the size of the sprite tells which of
    // the two it shows.
    save(R"(<plist><dict><key>image</key><string>dot.png</string><key>frames</key><dict>
<key>half.png</key><dict><key>w</key><integer>2</integer><key>h</key><integer>1</integer></dict>
</dict></dict></plist>)",
         "dots.plist");
    const std::string stored = R"(
storageTemporaryVariables('one', 1.0)
storageTemporaryVariables('two', 2.0)
storageTemporaryVariables('ten', 10.0)
storageTemporaryVariablesString('file', 'dot.png')
storageTemporaryVariablesString('sheet', 'dots.plist')
storageTemporaryVariablesString('frame', 'half.png')
)";
    using File = const ZintraZubManager&;
    const auto textOf = [](File file) { return dynamic_cast<Label&>(*file.getNode("label")).getString(); };
    const auto barOf = [](File file) {
        return dynamic_cast<ProgressTimer&>(*file.getNode("bar")).getPercentage();
    };
    // Both steps of a case take the same arguments, except that the one for the panel has the key
    // of the file before them. The position case leaves its second number unstored, and that
    // coordinate becomes 0.
    const struct {
        std::string own, below, arguments;
        std::function<bool(File)> isDone;
    } cases[] = {
        {"hiddenNode", "hiddenZubNode", "'box'", [](File file) { return !file.getNode("box")->isVisible(); }},
        {"nodeSetPos", "sceneNodeSetPos", "'box', 'one', 'none'",
         [](File file) { return file.getNode("box")->getPosition() == Vec2(1, 0); }},
        {"setNodeScale", "setSubzubNodeScale", "'box', 'one', 'two'",
         [](File file) { return file.getNode("box")->getScaleY() == 2; }},
        {"setNodeRotation", "setSubzubNodeRotation", "'box', 30.0",
         [](File file) { return file.getNode("box")->getRotation() == 30; }},
        {"setButtonEnable", "setSubzubButtonEnable", "'button', false",
         [](File file) { return !dynamic_cast<Control&>(*file.getNode("button")).isEnabled(); }},
        {"setLabelTitle", "setSceneLabelTitle", "'label', 'Hi'",
         [&](File file) { return textOf(file) == "Hi"; }},
        {"zubProgressBar", "sceneProgressBar", "'bar', 40.0", [&](File file) { return barOf(file) == 40; }},
        {"setSpriteImage", "setSubzubSpriteImage", "'picture', 'file'",
         [](File file) { return file.getNode("picture")->getContentSize() == Size(3, 2); }},
        {"setSpritePlist", "setSubzubSpritePlist", "'picture', 'sheet', 'frame'",
         [](File file) { return file.getNode("picture")->getContentSize() == Size(2, 1); }},
    };
    for (const auto& [own, below, arguments, isDone] : cases) {
        run(stored + own + "('a', " + arguments + ")");
        EXPECT_TRUE(isDone(*manager)) << own;
        // This must come before the step for the panel, since afterwards both files look the same.
        // It shows that a step does not reach into a file with the same keys.
        EXPECT_FALSE(isDone(*panel)) << own;
        run(stored + below + "('b', 'panel', " + arguments + ")");
        EXPECT_TRUE(isDone(*panel)) << below;
    }
    // The cache is shared and would keep the frame for later tests.
    SpriteFrameCache::getInstance()->removeSheet("dots.plist");

    // These take a second, and the tree goes on meanwhile.
    EXPECT_EQ(run(stored + R"(
labelNumberIncrease('', 'label', 'one', 'two', 'ten')
sceneLabelNumberIncrease('', 'panel', 'label', 'one', 'ten', 'two')
progressBarUpdate('', 'bar', 'one', 'two', 'ten')
sceneProgressBarUpdate('', 'panel', 'bar', 'one', 'ten', 'two')
showNode('', 'box')
showZubNode('', 'panel', 'box')
)"),
              TreeStatus::Success);
    // A little more than the second, so that the last value has been set. The outer values climb
    // from 2 to 10 and those of the panel fall from 10 to 2.
    pass(1.1f);
    EXPECT_EQ(textOf(*manager), "10");
    EXPECT_EQ(textOf(*panel), "2");
    EXPECT_EQ(barOf(*manager), 10);
    EXPECT_EQ(barOf(*panel), 2);
    // The loop above hid both boxes, so being visible is the work of the last two steps.
    EXPECT_TRUE(manager->getNode("box")->isVisible());
    EXPECT_TRUE(panel->getNode("box")->isVisible());
}

TEST_F(TreeTest, ANumberThatGrowsGivesWayToWhatIsSetMeanwhile) {
    auto& label = dynamic_cast<Label&>(*manager->getNode("label"));
    auto& bar = dynamic_cast<ProgressTimer&>(*manager->getNode("bar"));
    int ends = 0;
    ZintraErrorInfo error;
    // Called directly because the test needs to count the ends, which a step gives no way to do.
    LBNumberIncreaseZintraManager::RunAnimLBNumberIncrease(
        &label, 1, 2, 10, [&] { ++ends; }, error);
    ProgressFromToZintraManager::RunAnimProgressFromTo(
        &bar, 1, 2, 10, [&] { ++ends; }, error);
    pass(0.5f);
    // Half of the way is done. The values set here must stay, although both movements are still
    // under way.
    run("setLabelTitle('', 'label', '0')\nzubProgressBar('', 'bar', 0.0)");
    pass(0.4f);
    // At 0.9 seconds nothing has ended: setting a value does not cut the wait short. At 1.1 both
    // have ended, each once.
    EXPECT_EQ(ends, 0);
    pass(0.2f);
    EXPECT_EQ(ends, 2) << "trees may wait for it";
    EXPECT_EQ(label.getString(), "0");
    EXPECT_EQ(bar.getPercentage(), 0);

    LBNumberIncreaseZintraManager::RunAnimLBNumberIncrease(&label, 1, 0, 10, {}, error);
    // The second way is over at 0.5 and the first only at 1. If the first still wrote to the
    // label, it would end at 10.
    LBNumberIncreaseZintraManager::RunAnimLBNumberIncrease(&label, 0.5f, 10, 20, {}, error);
    pass(1.2f);
    EXPECT_EQ(label.getString(), "20") << "the longer way was there first";
}

TEST_F(TreeTest, TreesAskHowNodesStand) {
    for (const char* fact : {
             "nodeGetPosX('picture') eq 1.0",
             "nodeGetGlobalPosX('picture') eq 11.0",
             "sceneNodeGetPosY('panel', 'picture') eq 2.0",
             "sceneNodeGetGlobalPosX('panel', 'picture') eq 111.0",
             "isHiddenNode('none') eq false",
             "isHiddenNode('box')",
             "isHiddenZubNode('panel', 'box') eq false",
         }) {
        // Only the outer box is hidden, so the two questions about boxes show that each file is
        // asked about its own. A node that does not exist counts as not hidden.
        EXPECT_EQ(run(std::string("hiddenNode('', 'box')\ncheck ") + fact), TreeStatus::Success) << fact;
    }
    // Run last, since it hides the whole scene that the facts above ask about.
    run("hiddenSelf('')");
    EXPECT_FALSE(root->isVisible());
}

// A coat that only one skin has, and a cry.
TEST_F(TreeTest, SkeletonsOfBothKindsAreDressedAndMove) {
    savePicture("coat.png");
    save(R"({"pages": ["coat.png"], "regions": [{"name": "coat", "x": 0, "y": 0, "w": 3, "h": 2}]})",
         "doll.atlas");
    // The steps are left open after the key, so that the loop can add the skin or the animation
    // and the closing bracket.
    const struct {
        const char *version, *key, *skinStep, *frameStep;
    } cases[] = {
        {"3", "doll", "setSpineSkeletonSkin('', 'doll'", "setSpineSkelFrame('', 'doll'"},
        {"4.2", "doll4", "setSpine4SkeletonSkin('', 'doll4'", "setSpine4SkelFrame('', 'doll4'"},
        {"3", "doll", "setSubZubSpineSkeletonSkin('', 'panel', 'doll'",
         "setSubZubSpineSkelFrame('', 'panel', 'doll'"},
        {"4.2", "doll4", "setSubZubSpine4SkeletonSkin('', 'panel', 'doll4'",
         "setSubZubSpine4SkelFrame('', 'panel', 'doll4'"},
    };
    for (const auto& [version, key, skinStep, frameStep] : cases) {
        const std::string step = skinStep;
        // The step itself tells which file holds the doll: only those for a nested file mention
        // the panel.
        const ZintraZubManager& file = step.find("panel") == step.npos ? *manager : *panel;
        auto& doll = dynamic_cast<skeleton::SkeletonNode&>(*file.getNode(key));
        // The default skin has nothing for the slot, so there is nothing to draw until the skin
        // winter is put on. The version is written into the data, as the two kinds of node are
        // given different ones.
        save(std::string(R"({"version": ")") + version + R"(", "bones": [{"name": "root"}],
"slots": [{"name": "body", "bone": "root", "picture": "coat"}],
"skins": {"default": {}, "winter": {"body": {"coat": {"region": "coat"}}}},
"animations": {"call": {"duration": 1, "events": [{"time": 0.5, "name": "hey"}]}}})",
             std::string(key) + ".json");
        doll.setAtlasFile("doll.atlas");
        doll.setDataFile(std::string(key) + ".json");
        int heard = 0;
        doll.setEventCallback([&](const std::string&) { ++heard; });
        EXPECT_TRUE(doll.getDrawnSlots().empty() || doll.getDrawnSlots()[0].vertices.empty());

        run(step + ", 'winter')\n" + frameStep + ", 'call', false)");
        // The animation lasts 1 second and cries at 0.5. If it were repeated, a second cry would
        // come at 1.5, so hearing one after 1.8 seconds shows that it is played once.
        pass(1.8f);

        ASSERT_FALSE(doll.getDrawnSlots().empty()) << step;
        EXPECT_FALSE(doll.getDrawnSlots()[0].vertices.empty()) << step;
        EXPECT_EQ(heard, 1) << frameStep;
        // The doll lives longer than the counter, which the callback holds by reference.
        doll.setEventCallback({});
    }
}

// ---- Waiting

TEST_F(TreeTest, TreesWaitForTimelines) {
    // The timeline lasts 0.5 seconds. The tree is still waiting at 0.4 and has gone on by 0.55.
    run("playTimeLineWait('', 'come')\ngetTimeLineState('come')");
    const std::string first = last;
    pass(0.4f);
    EXPECT_EQ(statusOf(first), TreeStatus::Running);
    pass(0.15f);
    EXPECT_EQ(statusOf(first), TreeStatus::Success);

    // Older trees name timelines by numbers. Waiting for a timeline that was stopped or does not exist fails.
    run("playSubzubTimeLineWait('', 'panel', '1')\ngetSubzubTimeLineState('panel', '1')");
    const std::string second = last;
    EXPECT_EQ(statusOf(second), TreeStatus::Running);
    // Stopping ends the waiting tree at once, without another frame, and as a failure, since the
    // end was not reached.
    run("stopSubzubTimeLine('', 'panel')");
    EXPECT_EQ(statusOf(second), TreeStatus::Failure);
    for (const char* wait : {"playSubzubTimeLineWait('', 'none', '1')", "playTimeLineWait('', 'sleep')"}) {
        // Nothing will ever report an end here, so the tree must fail in its first tick instead of
        // waiting for ever.
        EXPECT_EQ(run(std::string(wait) + "\ngetTimeLineState('1')"), TreeStatus::Failure) << wait;
    }

    // The drain lets go of what the release pool still holds, so that the nested scene is really
    // gone before it is asked for.
    panel->getRootNode()->removeFromParent();
    ReleasePool::drain();
    EXPECT_EQ(run("playSubzubTimeLineWait('', 'panel', '1')\ngetTimeLineState('1')"), TreeStatus::Failure)
        << "the scene is gone";
}

TEST_F(TreeTest, AnotherTreeFollowsATimelineThatReachesItsEnd) {
    // An empty tree is enough, as only its start is looked for.
    saveTree("after", "");
    for (const char* id : {"idle", "0"}) {
        EXPECT_EQ(run(std::string("playTimeLineWithCallBack('', '") + id + "', 'after')"),
                  TreeStatus::Success);
        // The second call plays another timeline in place of the first. The waiter of the first
        // must leave with it, or its tree would follow as well.
        EXPECT_EQ(manager->asyncWaiters.size(), 1u) << "the one before has gone";
    }
    pass(1.2f);
    // Three starts are the two trees that asked and a single follower. The name of that one shows
    // that it takes the next number of the same manager.
    ASSERT_EQ(started.size(), 3u);
    EXPECT_EQ(started.back(), "after::3");
    EXPECT_TRUE(manager->asyncWaiters.empty());
}

TEST_F(TreeTest, RecordedMovementsAreWaitedForAndFollowed) {
    // The recording moves by 10 in half a second. The steps give other start and end points, so
    // what counts is where those lead, not the recorded distance.
    save(R"(timeline fly 0.5s
CCNode
    CCNode
        position: 0 0
        position@fly: 0s 0 0, 0.5s 10 0
)",
         "scenes/fly.scene");
    makeScene(FileUtils::getInstance()->searchPaths().front(), "fly.scene", "fly.zubanim");
    saveTree("after", "");
    // The points are given in the scene, while the node's position counts from its parent at (10,
    // 20). Ending at (130, 130) therefore puts the picture at (120, 110).
    const std::string points =
        "storageTemporaryVariables('a', 110.0)\nstorageTemporaryVariables('b', 130.0)\n";
    const Node* const picture = manager->getNode("picture");

    run(points + "nodeSetAnimWaitAction('', 'picture', 'fly', 'a', 'a', 'b', 'b')\ngetNodeAnimState('', '')");
    pass(0.25f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
    pass(0.35f);
    EXPECT_EQ(statusOf(last), TreeStatus::Success);
    EXPECT_LT(picture->getPosition().distance({120, 110}), 1e-3) << "in the parent";

    // From (130, 130) to (110, 130), which is (100, 110) in the parent. The following tree comes
    // third, after the two runs that moved the picture.
    run(points + "nodeSetAnimActionWithCallBack('', 'picture', 'fly', 'after', 'b', 'b', 'a', 'b')");
    pass(0.6f);
    EXPECT_LT(picture->getPosition().distance({100, 110}), 1e-3);
    EXPECT_EQ(started.back(), "after::3");

    EXPECT_EQ(run("nodeSetAnimWaitAction('', 'none', 'fly', 'a', 'a', 'a', 'a')\ngetNodeAnimState('', '')"),
              TreeStatus::Success)
        << "there is nothing to wait for";
    // Unlike a missing node, a missing movement does not let the first tick pass. The tree goes on
    // only once a frame has been shown.
    EXPECT_EQ(
        run("nodeSetAnimWaitAction('', 'picture', 'none', 'a', 'a', 'a', 'a')\ngetNodeAnimState('', '')"),
        TreeStatus::Running);
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Success) << "a movement that is missing takes no time";
}

TEST_F(TreeTest, TreesCallOthersWithArguments) {
    // The first two checks guard the line that notes \"yes\", so it is written only if both
    // arguments have arrived. The last check makes the tree fail on purpose.
    saveTree("atOnce", R"(
check getFunStringVar('name') eq 'Ada'
check getFunBoolVar('on')
setCustomDataVar('', 'heard', 'yes')
check false
)");
    saveTree("later", "playTimeLineWait('', 'come')\ngetTimeLineState('come')");
    const std::string arguments = "addFunLocalStringToMap('name', 'Ada')\naddFunLocalBoolToMap('on', true)\n";
    ZintraErrorInfo error;

    EXPECT_EQ(run(arguments + "customFunc('', 'atOnce')\ngetTreeState()"), TreeStatus::Success)
        << "however the other one ends";
    EXPECT_EQ(manager->getCustomString("heard", error), "yes");
    // The same tree runs with the panel's manager, so the note has to turn up in the panel's data.
    EXPECT_EQ(run(arguments + "zubCustomFunc('', 'panel', 'atOnce')\ngetSubZubTreeState('')"),
              TreeStatus::Success);
    EXPECT_EQ(panel->getCustomString("heard", error), "yes");

    // The caller ends only when the called tree does, and that one waits half a second for its
    // timeline.
    run("customFunc('', 'later')\ngetTreeState()");
    const std::string father = last;
    pass(0.4f);
    EXPECT_EQ(statusOf(father), TreeStatus::Running);
    pass(0.15f);
    EXPECT_EQ(statusOf(father), TreeStatus::Success);

    for (const char* missing : {"customFunc('', 'none')", "zubCustomFunc('', 'none', 'atOnce')"}) {
        // A tree or a file that does not exist cannot end, so the caller fails at once.
        EXPECT_EQ(run(std::string(missing) + "\ngetTreeState()"), TreeStatus::Failure) << missing;
    }
}

TEST_F(TreeTest, LoopsRunATreeUntilItEndsThem) {
    // Ending the loop lets the current pass finish: the half is still added in the third one. That
    // gives 1 + 2 + 3 and three halves, 7.5 in all.
    const std::string count = R"(
addCustomDataVar('', 'sum', getLoopTimes())
<if test="getLoopTimes() ge 3.0">
onLoopEnd()
</if>
addCustomDataVar('', 'sum', 0.5)
)";
    saveTree("quick", count);
    saveTree("slow", "playTimeLineWait('', 'come')\ngetTimeLineState('come')" + count);
    saveTree("endless", "");
    ZintraErrorInfo error;

    EXPECT_EQ(run("startLoop('quick')\ngetLoopState('')"), TreeStatus::Success);
    EXPECT_EQ(manager->getCustomFloat("sum", error), 7.5f);

    run("startLoop('slow')\ngetLoopState('')");
    const std::string father = last;
    // Each pass waits half a second and three make 1.5, so the loop still runs at 1.4 and is over
    // by 1.7.
    pass(1.4f);
    EXPECT_EQ(statusOf(father), TreeStatus::Running);
    pass(0.3f);
    EXPECT_EQ(statusOf(father), TreeStatus::Success);
    // The sum was not reset, so the second loop adds its 7.5 to that of the first.
    EXPECT_EQ(manager->getCustomFloat("sum", error), 15);

    // A pass of this tree ends at once and never ends the loop. If all passes ran within one tick,
    // the call would not return.
    run("startLoop('endless')\ngetLoopState('')");
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running) << "and the game goes on";
}

TEST_F(TreeTest, TreesShowAdsAndLearnOfTheReward) {
    // A plain ad is over as soon as it is shown, which lets its tree end within the first tick. A
    // video only keeps its callbacks, so the test decides when and how it ends.
    struct Ads : zubprotocol::ZubAdImpl {
        void show(const std::string&, Callback done) override { done(); }
        bool hasVideo(const std::string& placement) override { return placement == "gift"; }
        void showVideo(const std::string&, Callback reward, Callback noReward) override {
            // No reward comes first, so that a bool can be the index: false gives 0 and true gives
            // 1, the reward.
            callbacks = {noReward, reward};
        }
        std::vector<Callback> callbacks;
    };
    const auto ads = std::make_shared<Ads>();
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(ads);

    EXPECT_EQ(
        run("check rewardVideoIsLoad('gift')\nshowInterstitialAds('', 'end')\ngetInterstitialAdsState('')"),
        TreeStatus::Success);
    const std::string watch =
        "showRewardVideoAds('', 'gift')\ngetRewardVideoAdsState('')\ncheck videoIsSuccess";
    for (const bool isEarned : {true, false}) {
        run(watch);
        pass(0.1f);
        ads->callbacks[isEarned]();
        // The callback only notes the result. The tree takes it up in its next tick, and the check
        // after the wait then passes or fails by whether there was a reward.
        EXPECT_EQ(statusOf(last), TreeStatus::Running) << "until the next tick";
        pass(0.1f);
        EXPECT_EQ(statusOf(last), isEarned ? TreeStatus::Success : TreeStatus::Failure);
    }

    // Nobody hears of an ad that outlives its screen.
    run(watch);
    closeScreen();
    ReleasePool::drain();
    // The manager and its scene are gone by now, so the callback must not touch them. No end is
    // reported, which the fixture shows as still running.
    ads->callbacks[1]();
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
    // The service is shared, and the ads of this test keep callbacks of a closed screen.
    zubprotocol::ZubAd::getInstance()->setZubAdImpl(std::make_shared<zubprotocol::ZubAdImpl>());
}

// ---- The game's own code

namespace {

// Plays the part of the game: it writes down each request as a short text and keeps the waiter, so
// that a test can answer later. The text gets \" wait\" and \" node\" only if the request had
// them, so \"buy  wait\" with two spaces is one with an empty parameter.
struct Game : NotifyDevelopmentDelegate {
    void onNotifyDevelopment(ZintraZubManager*, NotifyDevelopmentWaiter* waiter, const std::string& key,
                             const std::string& param, bool wait, Node* node) override {
        heard = key + " " + param + (wait ? " wait" : "") + (node ? " node" : "");
        asked = waiter;
        // Run last, as the answer may close the screen that the request came from.
        if (answer) answer();
    }
    void onNotifyUpdateSubZintraVariables(const UpdateSubZintraVarsNotifyData& data) override {
        heard = data.displayName + (data.subManager ? " there" : " missing");
    }

    std::string heard;
    // Held by reference count, so the answer can still be given after the request has returned.
    RefPtr<NotifyDevelopmentWaiter> asked;
    std::function<void()> answer;
};

const std::string stored =
    "storageTemporaryVariablesString('k', 'buy')\nstorageTemporaryVariablesString('p', 'gem')\n";

}  // namespace

TEST_F(TreeTest, TreesAskTheGameAndWaitForIt) {
    const std::string ask = stored + "notifyDevelopmentWait('', 'k')\ngetNotifyDevelopmentState('')";
    // A request without a delegate leaves the tree waiting. It neither fails nor goes on.
    EXPECT_EQ(run(ask), TreeStatus::Running) << "nobody is there to answer";
    Game game;
    // Set once on the outer manager, this has to reach the managers of nested files as well.
    manager->setNotifyDevelopmentDelegate4AllChildren(&game);
    EXPECT_EQ(panel->getNotifyDevelopmentDelegate(), &game);
    const std::pair<const char*, const char*> cases[] = {
        {"notifyDevelopment('', 'k')", "buy "},
        {"notifyDevelopmentWait('', 'k')", "buy  wait"},
        {"notifyDevelopmentWithParam('', 'k', 'p')", "buy gem"},
        {"notifyDevelopmentWithParamWait('', 'k', 'p')", "buy gem wait"},
        {"notifyDevelopmentWithParamAndNode('', 'k', 'p', 'box')", "buy gem node"},
        {"notifyDevelopmentWithParamAndNodeWait('', 'k', 'p', 'none')", "buy gem wait"},
        {"notifyDevelopmentWithParamAndSubzubNode('', 'k', 'p', 'panel', 'box')", "buy gem node"},
        {"notifyDevelopmentWithParamAndSubzubNodeWait('', 'k', 'p', 'panel', 'box')", "buy gem wait node"},
        {"updateSubZintraVariables('', 'panel', 'Panel')", "Panel there"},
        {"updateSubZintraVariables('', 'none', 'Panel')", "Panel missing"},
    };
    // None of these trees asks for the state of its request, so they end at once even where the
    // step is one to wait for. A missing node or nested file does not hold back the request, it
    // only arrives without it.
    for (const auto& [step, heard] : cases) {
        EXPECT_EQ(run(stored + step), TreeStatus::Success);
        EXPECT_EQ(game.heard, heard) << step;
    }

    run(ask);
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
    game.asked->notifyDevelopmentEnd();
    // No frame is shown between the answer and this line, so the tree goes on while the answer is
    // being given.
    EXPECT_EQ(statusOf(last), TreeStatus::Success) << "inside the answer";

    // An answer is not taken for what the tree waits for by now.
    run(stored + "notifyDevelopmentWait('', 'k')\nplayTimeLineWait('', 'come')\ngetTimeLineState('come')");
    game.asked->notifyDevelopmentEnd();
    pass(0.1f);
    EXPECT_EQ(statusOf(last), TreeStatus::Running);
}

TEST_F(TreeTest, ATreeMayCloseItsOwnScreen) {
    Game game;
    game.answer = [this] { closeScreen(); };
    manager->setNotifyDevelopmentDelegate(&game);
    // The first step closes the screen through the game's answer. The second belongs to the same
    // tree and runs when the scene has already been given up.
    saveTree("close", stored + "notifyDevelopment('', 'k')\nshowNode('last', 'box')");
    // Lets go of what building the scene left in the release pool, so that closing the screen
    // inside the tree can really free it.
    ReleasePool::drain();

    // Closing the screen clears the fixture's reference in the middle of the call, so the call is
    // made through a pointer of its own.
    ZintraZubManager* const file = manager;
    file->runBehaviacTree("close", {}, {});

    // The step after the closing one still reports, so the running tree and what it needs must
    // last until the tree has ended.
    EXPECT_EQ(steps.back(), "last");
}

TEST_F(TreeTest, SoundsGoToTheSoundService) {
    struct Sounds : zubprotocol::ZubAudioImpl {
        using ZubAudioImpl::playAudio;
        void playAudio(const std::string& event, const std::string& bank) override {
            heard = event + " " + bank;
        }
        std::string heard;
    };
    const auto sounds = std::make_shared<Sounds>();
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(sounds);
    run(stored + "playWiseSound('', 'k', 'p')");
    EXPECT_EQ(sounds->heard, "buy gem");
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(nullptr);
}
