/*
 * Writes scene sources, has them made into .lumora files, reads these back through the game's own
 * reader and checks the nodes that come up. The fixture keeps sources, resources and results in
 * the first search path, so what is written there is found by name. A Stage can stand in for the
 * game's class and collects the members, custom values and calls that a scene hands over. Other
 * tests play timelines, tap a button or go through tables of mistakes, where the message must name
 * the file and what was expected.
 */
#include <fstream>
#include <sstream>

#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/labels/Label.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine_ext/PolygonClippingNode.h"
#include "engine_ext/ZUBNodeButton.h"
#include "kparticle/KParticleSystem.h"
#include "lumora/reader/SceneTest.h"
#include "support/Finger.h"
#include "support/MakeScene.h"
#include "support/testFolder.h"
#include "ui/compo/CompoZintra.h"

using namespace engine;
using namespace lumora;
namespace fs = std::filesystem;

namespace {

// Notes what the scene hands over and calls.
class Stage : public Layer, public ZUBMemberVariableAssigner, public ZUBSelectorResolver {
public:
    static Stage* create() { return createObject<Stage>(); }
    bool onAssignZUBMemberVariable(Ref*, const std::string& name, Node* node) override {
        // A second node of the same name takes the place of the first.
        members[name] = node;
        return true;
    }
    bool onAssignZUBCustomProperty(Ref*, const std::string& name, const Value& value) override {
        custom[name] = value;
        return true;
    }
    MenuItemSelector onResolveZUBCCMenuItemSelector(Ref*, const std::string&) override { return nullptr; }
    // Any name leads to the same method, so the count tells that a button reached the stage, not
    // which name it called.
    ControlSelector onResolveZUBCCControlSelector(Ref*, const std::string& name) override {
        resolved = name;
        // The cast makes a pointer to a method of Stage into one to a method of its base. It may
        // be called on a Stage alone, so the target of the scene's calls has to be one.
        return static_cast<ControlSelector>(&Stage::press);
    }
    CallFuncSelector onResolveZUBCCCallFuncSelector(Ref*, const std::string& name) override {
        resolved = name;
        return static_cast<CallFuncSelector>(&Stage::call);
    }
    void press(Ref*, Control::EventType) { ++pressed; }
    void call(Node*) { ++called; }

    // A name that the scene did not hand over throws from at(), and a node of another class throws
    // from the cast. Either way GoogleTest counts the test as failed, so callers need no check of
    // their own.
    template <class T>
    T& member(const std::string& name) {
        return dynamic_cast<T&>(*members.at(name));
    }

    // Plain pointers that keep no node alive, so they may be used only while the scene that was
    // read exists.
    std::map<std::string, Node*> members;
    std::map<std::string, Value> custom;
    std::string resolved;
    int pressed = 0, called = 0;
};

// Tests register this under the class name that their scene gives its root, before they read the
// scene. The reader then makes a Stage there, and the properties are set as NodeLoader does it.
class StageLoader : public NodeLoader {
public:
    Node* createNode(Node*, ZUBReader*) override { return Stage::create(); }
};

// Sources stand in "scenes", resources and what is made of the sources beside that folder.
class MakeScene : public SceneTest {
protected:
    // The name counts from the search path, not from "scenes". An existing file is overwritten,
    // which lets the tables below use one name for all their cases.
    void write(const std::string& name, const std::string& text) {
        const fs::path file = folder / name;
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }

    // The sheet lists nothing but the names of its frames, without places or an image. For the
    // reader, each name is put into the cache as a white frame of 8 by 8, so a picture from any of
    // these sheets has that size.
    void writeSheet(const std::string& name, const std::vector<std::string>& frames) {
        std::string text = "<plist version=\"1.0\"><dict><key>frames</key><dict>";
        for (const std::string& frame : frames) {
            text += "<key>" + frame + "</key><dict/>";
            SpriteFrameCache::getInstance()->add(SpriteFrame::create(Texture::getWhite(), {0, 0, 8, 8}),
                                                 frame);
        }
        write(name, text + "</dict></dict></plist>");
    }

    // The source counts from "scenes" and the target from the folder above it. `expected` is false
    // where the source has a mistake, and the answer then holds the message.
    std::string make(const std::string& source, const std::string& target, bool expected = true) {
        return makeScene(folder, source, target, expected);
    }

    // Members are set after the constructor of the base class has run, so this is the path that
    // stands first by then.
    const fs::path folder = FileUtils::getInstance()->searchPaths().front();
};

// The blocks of the page begin with the names of their files.
std::map<std::string, std::string> readExamples() {
    // If the page cannot be opened, the loop does not run and no examples come back.
    std::ifstream page(fs::path(testFolder) / "../../../resources/scenes/README.md");
    std::map<std::string, std::string> examples;
    // The text being collected, or null before a block has told its name. The pointer stays good
    // while more examples are added, as a std::map does not move its entries.
    std::string* open = nullptr;
    bool isInside = false;
    for (std::string line; std::getline(page, line);) {
        // The same mark opens and closes a block, so each one switches the state. It also ends the
        // current example, and lines outside of blocks are dropped.
        if (line.starts_with("```")) {
            isInside = !isInside;
            open = nullptr;
        } else if (isInside && !open && line.starts_with("// ")) {
            // Later lines that begin like this belong to the example, since `open` is set by then.
            open = &examples[line.substr(3)];
        } else if (isInside && !open && line.starts_with("<!-- ")) {
            // Takes off 5 characters in front and 4 behind: "<!-- a.xml -->" has 14, and the 14 -
            // 9 = 5 from the sixth on are "a.xml".
            open = &examples[line.substr(5, line.size() - 9)];
        } else if (open) {
            *open += line + "\n";
        }
    }
    return examples;
}

}  // namespace

// The page is read as it is, so a change to its examples may ask for other numbers here.
TEST_F(MakeScene, TheExamplesOfThePageComeUpAndPlay) {
    for (const auto& [name, text] : readExamples()) write("scenes/" + name, text);
    // The star of the example must come up in this gold: #ffc531 is 0xff, 0xc5, 0x31 below.
    write("pictures/palette.txt", "# All colours.\ngold = #ffc531\n");
    writeSheet("ui.plist", {"star.png", "btnGreen.png"});
    // An empty file is enough, since a sound that a timeline names must exist among the resources
    // when the scene is made.
    write("whoosh.mp3", "");
    make("popups/again.scene", "popups/again.lumora");
    make("popups/menu.scene", "popups/menu.lumora");
    // Has to come before the scene is read, or its root would be no Stage and the cast below would
    // throw.
    library->registerNodeLoader("AgainLayer", createObject<StageLoader>());

    Node* const root = read("popups/again.lumora");
    // Leaves the test at once on null, as the next lines use the node.
    ASSERT_NE(root, nullptr);
    screen.scene->addChild(root);
    auto& layer = dynamic_cast<Stage&>(*root);
    auto& star = layer.member<Sprite>("star");
    EXPECT_EQ(star.getColor(), (Color3{0xff, 0xc5, 0x31}));
    EXPECT_EQ(star.getPosition(), Vec2(160, 340));
    auto& button = dynamic_cast<ZUBNodeButton&>(*root->getChildren().back());
    EXPECT_EQ(button.getPosition(), Vec2(160, 72));
    EXPECT_EQ(dynamic_cast<Label&>(*button.getChildren().back()).getString(), "oLayer.again");
    button.sendEvent(Control::TouchUpInside);
    EXPECT_EQ(layer.pressed, 1);

    // Half a second in five steps. By then the timeline has made its call once and the star has
    // come down from 340 to 160.
    for (int i = 0; i < 5; ++i) screen.show(0.1f);
    EXPECT_EQ(layer.called, 1);
    EXPECT_EQ(star.getPosition(), Vec2(160, 160));
    EXPECT_EQ(root->getChildren().front()->getOpacity(), 160);
    for (int i = 0; i < 11; ++i) screen.show(0.1f);
    // After 16 steps in all. The tolerance allows for a turn that is not exactly at its end in
    // this step.
    EXPECT_NEAR(star.getRotation(), 15, 0.5f);

    Node* const menu = read("popups/menu.lumora");
    ASSERT_NE(menu, nullptr);
    // The menu nests the other scene, so its first child is the root of that one and again a
    // Stage.
    EXPECT_NE(dynamic_cast<Stage*>(menu->getChildren().front()), nullptr);
}

// From the finger to the game's code and back to the picture.
TEST_F(MakeScene, AButtonOfThePageRunsItsTree) {
    // Not const, because operator[] is used below; it would give an empty text for an example that
    // the page lacks.
    auto examples = readExamples();
    write("scenes/popups/chest.scene", examples["popups/chest.scene"]);
    // The tree is needed twice: among the sources, and beside the made scene among the resources.
    for (const char* copy : {"scenes/popups/openChest.xml", "popups/openChest.xml"})
        write(copy, examples["popups/openChest.xml"]);
    make("popups/chest.scene", "popups/chest.lumora");
    Node* const chest = CompoZintra::loadWithOneNotify("popups/chest.lumora");
    ASSERT_NE(chest, nullptr);
    // Gathers key and text of all notes in one string, so a note that comes twice or too early
    // shows. The callback holds a reference to it.
    std::string heard;
    CompoZintra::GetFrom(chest)->registerOnNotify([&](auto, auto, const std::string& key,
                                                      const std::string& text, bool,
                                                      auto) { heard += key + text; });
    screen.scene->addChild(chest);
    const auto wait = [this](int frames) {
        for (int i = 0; i < frames; ++i) screen.show(0.1f);
    };
    wait(1);

    // Two rounds with the same chest, so the second one also shows that it can be tapped again and
    // that the count goes on from 1 to 2.
    for (const char* times : {"1", "2"}) {
        heard.clear();
        Finger().tap({160, 120});
        // The note must come between 0.4 and 0.6 seconds after the tap: silence after four steps,
        // the text after two more.
        wait(4);
        EXPECT_EQ(heard, "") << "the lid is still moving";
        wait(2);
        EXPECT_EQ(heard, std::string("chestIsOpen") + times);
        // The colour is read from the drawn picture, so the lid has to have arrived there and not
        // just its node's values.
        EXPECT_EQ(screen.at(160, 220), (Color3{0xc8, 0x78, 0x30})) << "the lid";
    }
}

TEST_F(MakeScene, AMistypedTimelineHasNoPicture) {
    write("scenes/door.scene", "timeline open 1s\nCCNode\n");
    make("door.scene", "door.lumora");
    // Runs the program that draws a made scene into a picture, here 40 by 40, with the given
    // timeline at its beginning.
    const auto show = [this](const char* timeline) {
        return runProgram({std::string(programFolder) + "/showscene", folder / "door.lumora",
                           folder / "door.png", "40x40", timeline, "0"});
    };
    // The right name must work first, which leaves the mistyped one as the reason for the failure
    // below.
    EXPECT_EQ(show("open").status, 0);
    const ProgramEnd end = show("opne");
    EXPECT_EQ(end.status, 1);
    EXPECT_NE(end.told.find("has no timeline opne"), std::string::npos) << end.told;
}

// One scene with many kinds of values, each compared with what the game's classes hold after
// reading. Some properties depend on others of the same node, whatever their order in the source:
// the sprite's frame would bring its own blending, and the coin's number needs its prefix.
TEST_F(MakeScene, ValuesArriveAsWritten) {
    writeSheet("ui.plist", {"a.png", "b.png", "coin3.png"});
    write("scenes/values.scene", R"(
sheet ui.plist
StageNode is CCLayer
    custom.lives: 3
    custom.speed: -0.5
    custom.title: "Two words // no remark"
    CCSprite sprite
        position: 10% 20 bottomRight
        blendFunc: add               // pictures bring theirs along, so this comes after them
        displayFrame: a.png
        flip: y
        scale:0.5
        skew: 3 4
    WqFrameActionSprite coin
        frameIndex: 3                // so does the number behind its prefix
        frameNamePrefix: coin
    CCScale9Sprite slices
        preferedSize: 50% 100%-40
        spriteFrame: b.png
        insetLeft: 4
        scale: 1 0.5
    CCLabelTTF label
        fontSize: 30
        string: "One\nand \"two\""
        horizontalAlignment: right
    CCControlButton button
        title|2: Pressed
        titleColor|2: #010203
        ccControl: onDrag touchDown dragInside
    CCProgressTimer timer
        percentage: 40
        displayFrame: a.png
        type: bar
    CCParticleSystemQuad sparks
        texture: a.png
        life: 0.8 vary 0.2
        startColor: #ff0000 vary #003300
        totalParticles: 7
    KParticleSystem smoke
        InitialModuleSpeed: 2 to 5
        InitialModuleSize: curve (0 0) (0.5 2) (1 1) times 3
        InitialModuleColor: #ff0000 to #00ff0080
        ColorModuleGradient: gradient (0 #ffffff) (1 #00000000)
        EmissionModuleBurst: (0 20) (0.5 10)
    ZUBPolygonClippingNode2 cut
        polygonVerts:
            (0 0) (80 0)
)");
    make("values.scene", "values.lumora");
    library->registerNodeLoader("StageNode", createObject<StageLoader>());
    Node* const root = read("values.lumora");
    ASSERT_NE(root, nullptr);
    auto& stage = dynamic_cast<Stage&>(*root);
    EXPECT_EQ(stage.custom.at("lives").asInt(), 3);
    EXPECT_EQ(stage.custom.at("speed").asFloat(), -0.5f);
    // Two slashes within quotes are part of the text and begin no remark.
    EXPECT_EQ(stage.custom.at("title").asString(), "Two words // no remark");

    const auto& sprite = stage.member<Sprite>("sprite");
    // The screen is 320 wide, and bottomRight measures from the right edge: 10% are 32, and 320 -
    // 32 = 288.
    EXPECT_EQ(sprite.getPosition(), Vec2(288, 20));
    EXPECT_EQ(sprite.getBlendFunc(), BlendFunc::additive);
    EXPECT_FALSE(sprite.isFlippedX());
    EXPECT_TRUE(sprite.isFlippedY());
    EXPECT_EQ(sprite.getScaleY(), 0.5f);
    EXPECT_EQ(sprite.getSkewY(), 4);
    // The prefix and the number give coin3.png, which is 8 by 8 like all frames of writeSheet.
    // With the number set first there would be no such frame.
    EXPECT_EQ(stage.member<Sprite>("coin").getContentSize(), Size(8, 8));
    const auto& slices = stage.member<NineSliceSprite>("slices");
    // Half of the width of 320 is 160, and the full height of 240 less 40 is 200.
    EXPECT_EQ(slices.getContentSize(), Size(160, 200));
    EXPECT_EQ(slices.getInsetLeft(), 4);
    EXPECT_EQ(slices.getScaleY(), 0.5f);
    const auto& label = stage.member<Label>("label");
    EXPECT_EQ(label.getString(), "One\nand \"two\"");
    EXPECT_EQ(label.getHorizontalAlignment(), HorizontalAlignment::Right);
    auto& button = stage.member<ControlButton>("button");
    // The 2 behind the bar in the source chooses the highlighted state.
    EXPECT_EQ(button.getTitleForState(Control::Highlighted), "Pressed");
    EXPECT_EQ(button.getTitleColorForState(Control::Highlighted), (Color3{1, 2, 3}));
    // The source names touchDown and dragInside, so the third event must not count and two presses
    // remain.
    for (const auto event : {Control::TouchDown, Control::DragInside, Control::TouchUpInside}) {
        button.sendEvent(event);
    }
    EXPECT_EQ(stage.pressed, 2);
    const auto& timer = stage.member<ProgressTimer>("timer");
    EXPECT_EQ(timer.getType(), ProgressTimer::Type::Bar);
    EXPECT_EQ(timer.getPercentage(), 40);

    const auto& sparks = stage.member<ParticleSystemQuad>("sparks");
    EXPECT_EQ(sparks.life.variance, 0.2f);
    // Hex 33 is 51, and 51 / 255 = 0.2. The variance has no alpha in the source, and none may be
    // added.
    EXPECT_EQ(sparks.startColorVar, (ColorF{0, 0.2f, 0, 0}));
    EXPECT_EQ(sparks.getTotalParticles(), 7);
    const auto& smoke = stage.member<KQV::KParticleSystem>("smoke");
    const KQV::MinMaxCurve& speed = smoke.initialModule.startSpeed;
    // Two plain numbers with "to" between them become two curves, whose first keys hold the 2 and
    // the 5.
    EXPECT_EQ(speed.minMaxState, 3);
    EXPECT_EQ(speed.curves.min.m_Curve.at(0).value, 2);
    EXPECT_EQ(speed.curves.max.m_Curve.at(0).value, 5);
    const KQV::MinMaxCurve& size = smoke.initialModule.startSize;
    // A single curve. The factor behind "times" is kept apart as the scalar, so the points stay as
    // written.
    EXPECT_EQ(size.minMaxState, 1);
    EXPECT_EQ(size.scalar, 3);
    // The slopes follow from the neighbours of the middle point: from (0 0) to (0.5 2) it is 2 /
    // 0.5 = 4, and from there to (1 1) it is -1 / 0.5 = -2.
    EXPECT_EQ(size.curves.max.m_Curve.at(1).inSlope, 4);
    EXPECT_EQ(size.curves.max.m_Curve.at(1).outSlope, -2);
    // The last pair of digits is the alpha, and hex 80 is 128.
    EXPECT_EQ(smoke.initialModule.startColor.maxColor, Color4(0, 255, 0, 128));
    // Times from 0 to 1 are spread over 16 bits, so the point at 1 has 65535.
    EXPECT_EQ(smoke.colorModule.gradient.maxGradient.alphaTimes[1], 65535);
    EXPECT_EQ(smoke.emissionModule.data.burstParticleCounts[1], 10);
    EXPECT_EQ(stage.member<PolygonClippingNode>("cut").getPolygonVerts(),
              (std::vector<Vec2>{{0, 0}, {80, 0}}));
}

// What a timeline leaves unnamed must go back to its plain value when that timeline starts, or
// traces of the one before would stay.
TEST_F(MakeScene, WhatOneTimelineChangesIsPlainInTheOthers) {
    // Every animated value has its keyframe at 0s in storm, while calm has none at all. Some also
    // have a plain value and some, such as skew, do not.
    write("scenes/timelines.scene", R"(
timeline storm autoplay
timeline calm
CCNode
    open.position: 5 5
    position@storm: 0s 90 5
    CCParticleSystemQuad
        speed: 10 vary 1
        speed@storm: 0s 90 vary 9
        skew@storm: 0s 30 0
        startColor: #ff0000
        color@storm: 0s #00ff00
    CCLayerGradient
        startColor: #0000ff
        color@storm: 0s #ffffff
)");
    make("timelines.scene", "timelines.lumora");
    // The node is not added to any scene here, so this pointer is what keeps it alive.
    const RefPtr<Node> root(read("timelines.lumora"));
    ASSERT_NE(root, nullptr);
    const auto& sparks = dynamic_cast<ParticleSystemQuad&>(*root->getChildren().front());
    // The timeline storm starts by itself, so its values are there right after reading, without a
    // step of time.
    EXPECT_EQ(sparks.getSpeed(), 90);
    EXPECT_EQ(sparks.getSkewX(), 30);
    EXPECT_EQ(root->getPosition(), (Vec2{90, 5}));
    ZUBAnimationManager::fromNode(root)->runAnimations("calm");
    EXPECT_EQ(root->getPosition(), (Vec2{5, 5}));
    EXPECT_EQ(sparks.getSpeed(), 10);
    EXPECT_EQ(sparks.getSpeedVar(), 1);
    // Without a plain value in the source, the node goes back to what its class begins with: no
    // skew here, and white as the colour below.
    EXPECT_EQ(sparks.getSkewX(), 0);
    EXPECT_EQ(sparks.getColor(), Color3::white);
    // For this layer startColor is the plain value of its colour, so blue comes back. The
    // particles have a startColor too, but their colour is another value and turns white.
    EXPECT_EQ(root->getChildren().back()->getColor(), (Color3{0, 0, 255}));
}

// The outer scene nests a batch scene, overrides its values and starts trees from a button of its
// own, a button inside the nested scene, a function and a message.
TEST_F(MakeScene, FilesNestAndCarryTreesAndPictureNames) {
    writeSheet("ui.plist", {"a.png"});
    write("scenes/inner.batchscene", R"(
sheet ui.plist
CCNode
    open.color: #000000
    open.custom.lives: 1
    CCSprite
        displayFrame: a.png
    ZUBNodeButton logic=deep
)");
    write("scenes/outer.scene", R"(
CCNode
    ZUBFile owner.inner logic=part
        zubFile: inner.batchlumora
        override.color: #ff0000
        override.custom.lives: 3
    ZUBNodeButton logic=close
trees
    closeTree: button close
    deepTree: button part::deep
    fillTree: function fill flags(all) texts(a b)
    tellTree: message "the key"
)");
    // Each tree that a scene starts must exist as a file among the sources, though an empty one
    // will do.
    for (const char* tree : {"closeTree", "deepTree", "fillTree", "tellTree"})
        write("scenes/" + std::string(tree) + ".xml", "<tree/>");
    make("inner.batchscene", "inner.batchlumora");
    make("outer.scene", "outer.lumora");
    // The members with "owner." go to this stage and not to the root, so it is passed to read()
    // and has to outlive the checks.
    const RefPtr<Stage> owner(Stage::create());
    Node* const root = read("outer.lumora", owner);
    ASSERT_NE(root, nullptr);
    // The inner scene opens in black, and the override of the outer one must win.
    EXPECT_EQ(owner->member<Node>("inner").getColor(), (Color3{255, 0, 0}));
    EXPECT_NE(owner->member<Node>("inner").getBatchNode(), nullptr);

    // Reading has put the scene into this cache, so the entry is there only after read().
    const LumoraInfo::Zintra& trees =
        LumoraProtobufCache::getInstance()->getLumoraInfoForKey("outer.lumora")->zintra();
    EXPECT_TRUE(trees.hastrees());
    EXPECT_EQ(trees.zintratrees().at("closeTree").treetype(), "btn");
    // A message is no proper name for a tree, so the text of the message is stored beside it.
    EXPECT_EQ(trees.zintratrees().at("tellTree").treename(), "the key");
    // The second of the texts a and b, counted from 0.
    EXPECT_EQ(trees.funcparamindexs().at("fill").stringkeys(1), "b");
    // This reader builds no nodes; it takes just the names of the frames, grouped by sheet.
    ZUBReader names;
    ASSERT_TRUE(names.readFrameNamesFromFile("inner.batchlumora"));
    EXPECT_EQ(names.getBatchFrameNames(), (ZUBReader::FrameNames{{"ui.plist", {"a.png"}}}));
}

// A MatteNode takes two MatteRenderNodes. One is hidden here behind a class name of the scene's
// own, the other is the root of a nested file, and both must be accepted.
TEST_F(MakeScene, LayersOfAMatteNodeMayBeNestedOrOfTheGamesOwnClasses) {
    write("scenes/mask.scene", "MatteRenderNode\n");
    write("scenes/matte.scene", R"(
MatteNode
    OwnLayer is MatteRenderNode
    ZUBFile
        zubFile: mask.lumora
)");
    make("mask.scene", "mask.lumora");
    make("matte.scene", "matte.lumora");
    const Node* const matte = read("matte.lumora");
    ASSERT_NE(matte, nullptr);
    // Both layers have to arrive, the nested one included.
    EXPECT_EQ(matte->getChildrenCount(), 2u);
}

TEST_F(MakeScene, MistakesAreToldWithTheirLines) {
    writeSheet("ui.plist", {"a.png"});
    // The nested cases below refer to this scene: its root sets scale and rotationY under "open.",
    // which decides what an outer scene is told about overriding them.
    write("scenes/open.scene", "CCNode\n    open.scale: 2\n    open.rotationY: 9\n");
    write("scenes/loop.scene", "CCNode\n    ZUBFile\n        zubFile: loop.lumora\n");
    write("ZubLocalization.plist", "<plist><dict><key>home</key><dict/></dict></plist>");
    // The bank itself may be empty, as the names of its events are taken from the text file beside
    // it.
    write("Bells.bnk", "");
    // The parameter "high" changes tap and ring, "far" changes ring alone. An event tap with far=1
    // is therefore a mistake, while high=1 is none.
    write("Bells.txt",
          "Event ID\tName\r\n1\ttap\r\n2\tring\r\n\r\n"
          "Game Parameter\tName\t-\tEvents\r\n3\thigh\t-\ttap,ring\r\n4\tfar\t-\tring\r\n");
    const struct {
        const char *source, *told;
    } cases[] = {
        {"CCNode\n  CCNode", "2: expected 4 spaces more"},
        {"CCNode\n\tCCNode", "2: expected spaces, found a tab"},
        {"CCNode\nCCNode", "2: expected one root"},
        {"let x 1", "expected a root node"},
        {"CCNodes", "1: expected a class of scene files"},
        {"CCNode title", "1: expected owner.title"},
        {"CCNode\n    opacty: 3", "2: expected a property of CCNode, such as opacity, found opacty"},
        {"CCScale9Sprite\n    contentSize: 3 3", "2: expected a property that changes a CCScale9Sprite"},
        {"PLWParticleSystem\n    texture: a.png", "2: expected displayFrame, found texture"},
        {"CCNode\n    tag: 1\n    tag: 2", "3: expected this property once"},
        {"CCNode owner.a\n    CCNode owner.a", "2: expected one member of a name, found another owner.a"},
        {"template A is CCNode\ntemplate A is CCNode\nA", "2: expected one template of a name"},
        {"timeline in+out\nCCNode\n    tag: 1\n    opacity@in: 0s 1\n    opacity@out+in: 0s 1",
         "5: expected opacity once for each timeline"},
        {"CCNode\n    opacity: 300", "2: expected a whole number from 0 to 255, found 300"},
        {"CCNode\n    visible: yes", "2: expected true or false, found yes"},
        {"CCNode\n    position: 3", "2: expected a length such as 20 or 50%, found the end"},
        {"CCNode\n    position: 3 3 left",
         "2: expected bottomLeft, topLeft, topRight or bottomRight, found left"},
        {"CCNode\n    color: red", "2: expected a colour such as #ff8800, found red"},
        {"CCNode\n    color: $red", "2: expected a name that `let` or a template gives, found $red"},
        {"CCLabelTTF\n    string: Two words", "2: expected nothing more, found words"},
        {"CCLabelTTF\n    string: \"Open", "2: expected a \" at the end"},
        {"CCLabelTTF\n    localization: hoem", "2: expected the key of a text, found hoem"},
        {"CCLabelTTF\n    localization: home in txets.plist", "2: expected a file of the resources"},
        {"CCSprite\n    materialBall: none.material", "2: expected a file of the resources"},
        {"KParticleSystem\n    MaterialFile: none.material", "2: expected a file of the resources"},
        {"KParticleSystem\n    ColorModuleGradient: gradient (1 #ffffff00) (0 #ffffffff)",
         "2: expected the points of a gradient in the order"},
        {"KParticleSystem\n    EmissionModuleBurst: (0 1) (1 1) (2 1) (3 1) (4 1)",
         "2: expected no more than 4 bursts"},
        {"timeline in\n    0s event tap in none.bnk\nCCNode", "2: expected a file of the resources"},
        {"timeline in\n    0s event tpa in Bells.bnk\nCCNode",
         "2: expected an event of Bells.bnk, found tpa"},
        {"timeline in\n    0s event tap in Bells.bnk high=1 far=1\nCCNode",
         "2: expected a parameter that changes tap, found far"},
        {"sheet ui.plist\nCCSprite\n    displayFrame: b.png",
         "3: expected a frame of the file's sheets or a picture"},
        {"sheet none.plist\nCCNode", "1: expected a sprite sheet, found none.plist"},
        {"CCNode\n    opacity@in: 0s 3", "2: expected a timeline of this file, found in"},
        {"timeline in 1s\nCCNode\n    opacity@in: 2s 3", "3: expected a time before the end"},
        {"timeline in\nCCNode\n    opacity@in: 2s 3, 1s 3", "3: expected keyframes in the order"},
        {"timeline in\nCCNode\n    opacity@in: 0s 3 fast", "3: expected an easing"},
        {"timeline in\nCCNode\n    tag@in: 0s 3",
         "3: expected a property of CCNode that timelines animate, found tag"},
        {"timeline in\nCCProgressTimer\n    displayFrame@in: 0s a.png",
         "3: expected a property of CCProgressTimer that timelines animate, found displayFrame"},
        {"timeline in\nCCNode\n    position@in: 0s 3 3", "3: expected a plain position"},
        {"timeline in\nCCNode\n    position: 0 0\n    position@in: 0s 3% 3", "4: expected the units"},
        {"timeline in\ntimeline out\nCCParticleSystemQuad\n    speed@in: 0s 9 vary 1",
         "3: expected a plain speed on this node too, for all other timelines"},
        {"timeline in next=out\nCCNode", "1: expected a timeline of this file, found out"},
        {"timeline in\n    0s sound none.mp3\nCCNode", "2: expected a file of the resources, found none.mp3"},
        {"timeline in\n    0s ring\nCCNode", "2: expected call, announce, sound, event or shake, found ring"},
        {"template A is CCNode\n    tag: x\nA",
         "2 (for scenes/wrong.scene:3): expected a whole number, found x"},
        {"CCLabelTTF\n    string: \xff", "expected UTF-8"},
        {"template A is A\nA", "2: expected no template inside itself"},
        {"template A text is CCNode\nA", "2: expected text=... for the template A"},
        {"CCNode\n    ZUBFile\n        zubFile: none.lumora", "3: expected a scene file"},
        {"CCNode\n    ZUBFile logic=a", "2: expected a zubFile below a ZUBFile"},
        {"MatteNode\n    MatteRenderNode\n    CCSprite", "1: expected two nodes below a MatteNode"},
        {"MatteNode\n    MatteRenderNode\n    ZUBFile\n        zubFile: open.lumora",
         "1: expected two nodes below a MatteNode"},
        {"SkeletonAnimation\n    frame: idle loop", "2: expected frame@TIMELINE"},
        {"CCNode\n    ZUBFile\n        opacity: 9", "3: expected override.opacity for a nested scene"},
        {"CCNode\n    ZUBFile\n        zubFile: open.lumora\n        override.scale: 3",
         "4: expected scale without override. for a nested scene"},
        {"CCNode\n    ZUBFile\n        rotationX: 9",
         "3: expected rotation for a nested scene, found rotationX"},
        {"CCNode\n    ZUBFile\n        zubFile: open.lumora\n        override.rotationY: 3",
         "4: expected rotation for a nested scene, found override.rotationY"},
        {"CCNode\n    ZUBFile\n        zubFile: loop.lumora", "3: expected a scene without mistakes"},
        {"CCNode\ntrees\n    t: button b", "3: expected a button with logic=b"},
        {"CCNode logic=a\ntrees\n    t: button a::b", "3: expected a button with logic=a::b"},
        {"CCNode logic=a\ntrees\n    t: button a", "3: expected a button with logic=a"},
        {"ZUBNodeButton logic=a\ntrees\n    t: button a", "3: expected a tree, such as popups/again"},
        {"CCNode\ntrees\n    t: message a\n    t: message b", "4: expected a tree that nothing else starts"},
        {"CCNode\ntrees\n    t: message a\n    u: message a", "4: expected one tree for the message a"},
    };
    for (const auto& [source, told] : cases) {
        write("scenes/wrong.scene", source);
        const std::string answer = make("wrong.scene", "wrong.lumora", false);
        // The file must be named for every mistake, even where `told` has no line, as with an
        // unreadable encoding or a missing root.
        EXPECT_NE(answer.find("scenes/wrong.scene"), answer.npos) << source;
        EXPECT_NE(answer.find(told), answer.npos) << source << "\n" << answer;
    }
    EXPECT_NE(
        make("loop.scene", "loop.lumora", false).find("loop.scene:3: expected no scene that nests itself"),
        std::string::npos);
    // None of the wrong sources may have left a result; all of them had this one as their target.
    EXPECT_FALSE(fs::exists(folder / "wrong.lumora"));
    fs::remove(folder / "ZubLocalization.plist");
}

// The names in a tree are compared with the scene that starts it: its nodes, timelines, nested
// scenes, texts and further trees.
TEST_F(MakeScene, MistypedNamesInTreesAreToldWithTheirLines) {
    write("ZubLocalization.plist", "<plist><dict><key>home</key><dict/></dict></plist>");
    // Gives the nested scene a node "deep" and the timeline "in". It has no "top" and no "out", so
    // steps that look for those inside "part" must fail.
    write("scenes/inner.scene", "timeline in 1s\nCCNode\n    CCNode logic=deep\n");
    // The nodes differ in what a step may do with them: "part" nests a scene and "top" does not,
    // "word" shows a text by its key and "number" does not, and "twin" exists twice.
    write("scenes/outer.scene", R"(
timeline in+1x 1s
CCNode logic=top
    ZUBFile logic=part
        zubFile: inner.lumora
    CCLabelTTF logic=word
        localization: ""
    CCLabelTTF logic=number
    CCNode logic=twin
    CCNode logic=twin
trees
    start: function start
)");
    // The scene starts this tree, which leads on to next.xml. Mistakes there are found only if
    // trees called by trees are followed too.
    write("scenes/start.xml", "<tree><do call=\"customFunc('', 'next')\"/></tree>");
    // A name that getFunStringVar gives is known only when the tree runs, so it passes. For
    // "word", "hoem" is told as a mistyped key, while "100 %" passes as plain text.
    const struct {
        const char *step, *told;
    } cases[] = {
        {"showNode('', 'top')", ""},
        {"showNode('', 'part')", ""},
        {"showNode('', 'tpo')", "expected a node with logic=tpo"},
        {"showNode('', getFunStringVar('which'))", ""},
        {"showZubNode('', 'part', 'deep')", ""},
        {"showZubNode('', 'part', 'top')", "expected a node with logic=top"},
        {"showZubNode('', 'top', 'deep')", "expected a node with logic=top that nests a scene"},
        {"storageTemporaryVariables('x', nodeGetPosX('tpo'))", "expected a node with logic=tpo"},
        {"playTimeLine('', 'in')", ""},
        {"playTimeLine('', '1x')", "expected the name of a timeline, beginning with no digit, found 1x"},
        {"playSubzubTimeLine('', 'part', 'out')", "expected the name of a timeline"},
        {"nodeSetAnimAction('', 'top', 'fyl.zubanim', 'a', 'b', 'c', 'd')", "expected a movement"},
        {"setLabelTitle('', 'word', 'home')", ""},
        {"setLabelTitle('', 'word', '100 %')", ""},
        {"setLabelTitle('', 'word', 'hoem')", "expected the key of a text, found hoem"},
        {"setLabelTitle('', 'number', '3')", ""},
        {"setLabelTitle('', 'word', localizedText('hoem', 'x'))", "expected the key of a text, found hoem"},
        {"showNode('', 'twin')", "expected one node with logic=twin, found several"},
        {"customFunc('', 'nxet')", "expected a tree, such as popups/again for popups/again.xml, found nxet"},
        {"zubCustomFunc('', getFunStringVar('which'), 'nxet')", "expected a tree"},
        {"shwoNode('', 'top')", "there is no method shwoNode"},
    };
    for (const auto& [step, told] : cases) {
        write("scenes/next.xml", "<tree>\n<do call=\"" + std::string(step) + "\"/></tree>");
        // A right step must let the scene be made, a wrong one must stop it.
        const std::string answer = make("outer.scene", "outer.lumora", !*told);
        EXPECT_NE(answer.find(told), answer.npos) << step << "\n" << answer;
        // A message has to begin with the tree's file and line, not with the scene that started
        // it. For a right step this place must not be named at all.
        EXPECT_EQ(answer.find("scenes/next.xml:2"), *told ? 0 : answer.npos) << answer;
    }
    fs::remove(folder / "ZubLocalization.plist");
}
