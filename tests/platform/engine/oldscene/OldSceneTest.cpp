/*
 * Builds scene files with SceneWriter, reads them back with OldSceneReader and checks the nodes
 * and timelines that result. Many tests use Ad as the root: it takes the members, handlers and
 * events offered to it and notes them in heard, so one string shows what came and in which order.
 * readAd saves and reads a file, and stage also puts the ad on a screen and makes it the delegate
 * of its animation manager. Timelines then move by the seconds given to show().
 */
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/labels/Label.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneReader.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Layer.h"
#include "engine/services/Log.h"
#include "engine/sound/AudioEngine.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/Menu.h"
#include "platform/engine/drawing/Pictures.h"
#include "platform/engine/oldscene/SceneWriter.h"
#include "support/Screen.h"

using namespace engine;
using Type = LumoraInfo::PropertyType;

namespace {

// The root of a house ad: it notes what it hears while it is read.
struct Ad : Layer,
            OldSceneMemberAssigner,
            OldSceneHandlerResolver,
            OldSceneNodeListener,
            CCBAnimationManagerDelegate {
    bool onAssignMember(Ref* target, const std::string& name, Node* node) override {
        EXPECT_EQ(target, this);
        members[name] = node;
        heard += "member " + name + ", ";
        return true;
    }
    MenuItemImage::Callback onResolveMenuItemHandler(Ref*, const std::string& name) override {
        heard += "item " + name + ", ";
        return [this](Ref*) { heard += "chosen, "; };
    }
    Control::Function onResolveControlHandler(Ref*, const std::string& name) override {
        heard += "control " + name + ", ";
        return [this](Ref*, Control::EventType) { heard += "pressed, "; };
    }
    void onNodeLoaded(Node* node, OldSceneLoader*) override {
        EXPECT_EQ(node, this);
        // The children are in place by now and can be counted. No comma follows, as reading ends
        // here.
        heard += "loaded " + std::to_string(getChildrenCount());
    }
    void completedAnimationSequenceNamed(const std::string& name) override {
        heard += name + ", ";
        if (whenCompleted) whenCompleted();
    }

    std::map<std::string, Node*> members;
    std::string heard;
    std::function<void()> whenCompleted;
};

struct AdLoader : OldSceneLayerLoader {
    Node* createNode() override { return createObject<Ad>(); }
};

OldSceneLoaderLibrary* library() {
    // A library of its own for each call: the default loaders and one that makes an Ad for the
    // class name "Ad".
    auto* const library = OldSceneLoaderLibrary::createDefault();
    library->registerLoader("Ad", createObject<AdLoader>());
    return library;
}

Ad* readAd(const SceneWriter& writer) {
    writer.save("ad.ccbi");
    // Gives null when reading fails or the root is no Ad, which the tests of bad files check for.
    return dynamic_cast<Ad*>(OldSceneReader(library()).read("ad.ccbi"));
}

Ad* stage(Screen& screen, const SceneWriter& writer) {
    Ad* const ad = readAd(writer);
    screen.scene->addChild(ad);
    // Without the delegate the ends of timelines would not reach heard. The file has to be a good
    // one, as ad is used unchecked.
    CCBAnimationManager::fromNode(ad)->setDelegate(ad);
    return ad;
}

}  // namespace

TEST(OldScene, BuildsNodesAndBindsThemToTheirRoot) {
    const Screen screen;
    SceneWriter writer("Ad");
    LumoraInfo::Node& root = writer.root();
    writer.size(root, "contentSize", 200, 100);
    writer.add(root, Type::Check, "isTouchEnabled").set_boolvalue(true);
    writer.add(root, Type::Check, "isAccelerometerEnabled").set_boolvalue(false);  // touches stay on
    LumoraInfo::Node& label = writer.addMember(root, "CCLabelTTF", "label");
    // Corner 2 is the top right and unit 2 a percentage of the width: 25 % of 200 from the right
    // is 150, and 10 points from the top of 100 is 90.
    writer.position(label, 25, 10, 2, 2);
    // Properties do not hold texts themselves but the number that the writer gives to a string of
    // the file.
    writer.add(label, Type::Text, "string").set_intvalue(writer.string("Play now"));
    writer.add(label, Type::IntegerLabeled, "horizontalAlignment").set_intvalue(2);
    LumoraInfo::Node& button = writer.addMember(root, "CCControlButton", "button");
    writer.size(button, "preferedSize", 80, 30, 3);
    // The part after | is the state. 2 is the highlighted one, as the title asked for below shows.
    writer.add(button, Type::String, "title|2").set_intvalue(writer.string("Pressed"));
    writer.add(button, Type::Check, "selected").set_boolvalue(true);
    LumoraInfo::BlockControl* const handler =
        writer.add(button, Type::BlockControl, "ccControl").mutable_block_control();
    handler->set_selectorname(writer.string("onClose"));
    handler->set_selectortarget(1);
    // These events include TouchUpInside but not TouchDown, so one of the two sent below is heard.
    handler->set_controlevents(32);
    LumoraInfo::Node& menu = writer.addChild(root, "CCMenu");
    LumoraInfo::Node& item = writer.addMember(menu, "CCMenuItemImage", "item");
    LumoraInfo::Block* const block = writer.add(item, Type::Block, "block").mutable_block();
    block->set_selectorname(writer.string("onMore"));
    block->set_selectortarget(1);
    // A class without a loader gives no node, so the root ends with three children instead of
    // four.
    writer.addChild(root, "Unknown");

    // The setting is heeded while nodes are read and is shared by the program, so it is on just
    // for this reading.
    EngineConfig::setOpacityCCBEnable(true);
    Ad* const ad = readAd(writer);
    EngineConfig::setOpacityCCBEnable(false);
    ASSERT_TRUE(ad);
    // Nodes come in the order of the file, a member before its own handler, and the item inside
    // the menu before the root is reported as loaded.
    EXPECT_EQ(ad->heard, "member label, member button, control onClose, member item, item onMore, loaded 3");
    EXPECT_TRUE(ad->isTouchEnabled());
    EXPECT_EQ(ad->members["label"]->getPosition(), Vec2(150, 90));
    const auto* const text = static_cast<Label*>(ad->members["label"]);
    EXPECT_EQ(text->getString(), "Play now");
    EXPECT_EQ(text->getHorizontalAlignment(), HorizontalAlignment::Right);
    EXPECT_TRUE(ad->members["label"]->isCascadeOpacityEnabled());
    auto* const made = static_cast<ControlButton*>(ad->members["button"]);
    EXPECT_EQ(made->getContentSize(), Size(80, 70)) << "the height is that of the ad less 30 points";
    EXPECT_EQ(made->getTitleForState(Control::Highlighted), "Pressed");
    EXPECT_TRUE(made->isSelected());
    ad->heard.clear();
    made->sendEvent(Control::TouchUpInside);
    made->sendEvent(Control::TouchDown);
    static_cast<MenuItemImage*>(ad->members["item"])->activate();
    EXPECT_EQ(ad->heard, "pressed, chosen, ");
}

TEST(OldScene, LooksForFramesBeforeItLoadsTheirSheet) {
    const Screen screen;
    auto* const frames = SpriteFrameCache::getInstance();
    // The texture of the sheet is 8 wide and the other one 4, so the width tells which was taken.
    writePicture("icons.png", Color4::white, 8, 8);
    writePackageFile(
        "icons.plist",
        "<plist><dict><key>image</key><string>icons.png</string><key>frames</key><dict>"
        "<key>icon.png</key><dict><key>w</key><integer>8</integer><key>h</key><integer>8</integer>"
        "</dict></dict></dict></plist>");
    SceneWriter writer("CCSprite");
    writer.frame(writer.root(), "displayFrame", "icons.plist", "icon.png");
    writer.save("icon.ccbi");
    const auto textureOf = [](const char* file) {
        const auto* const sprite = dynamic_cast<Sprite*>(OldSceneReader(library()).read(file));
        return sprite ? sprite->getTexture() : nullptr;
    };
    const RefPtr<Texture> other = paintTexture(4, 4, [](int, int) { return Color4::white; });
    frames->add(SpriteFrame::create(other), "icon.png");
    // With the path ignored, a frame of that name in the cache is enough, and the sheet stays
    // unloaded.
    EngineConfig::setIgnoreCCBPath(true);
    EXPECT_EQ(textureOf("icon.ccbi"), other);
    EXPECT_FALSE(frames->hasSheet("icons.plist"));
    frames->remove("icon.png");
    EXPECT_EQ(textureOf("icon.ccbi")->getPixelsWide(), 8);
    frames->add(SpriteFrame::create(other), "icon.png");
    // With the path heeded the sheet's own frame wins, though another one stands in the cache
    // under its name.
    EngineConfig::setIgnoreCCBPath(false);
    EXPECT_EQ(textureOf("icon.ccbi")->getPixelsWide(), 8);
    frames->remove("icon.png");
}

TEST(OldScene, SetsParticles) {
    const Screen screen;
    writePicture("spark.png", Color4::white, 4, 4);
    SceneWriter writer("CCParticleSystemQuad");
    LumoraInfo::Node& node = writer.root();
    writer.pair(writer.add(node, Type::FloatVar, "speed"), 40, 5);
    // The rate follows from the count and the life: 30 particles over 2 seconds make 15 a second.
    // The second number of a pair is the variance.
    writer.pair(writer.add(node, Type::FloatVar, "life"), 2, 1);
    writer.add(node, Type::Integer, "totalParticles").set_intvalue(30);
    writer.add(node, Type::IntegerLabeled, "positionType").set_intvalue(1);
    writer.frame(node, "displayFrame", "", "unused.png");
    writer.frame(node, "texture", "", "spark.png");
    writer.save("sparks.ccbi");
    // The file says position type 1 both times, and the setting turns it into 2 when the texture
    // is set.
    for (const bool grouped : {false, true}) {
        EngineConfig::setParticlePositionTypeGroupWhenSetTexture(grouped);
        const auto* const sparks =
            dynamic_cast<ParticleSystemQuad*>(OldSceneReader(library()).read("sparks.ccbi"));
        ASSERT_TRUE(sparks);
        EXPECT_EQ(sparks->getSpeedVar(), 5);
        EXPECT_EQ(sparks->emissionRate, 15);
        EXPECT_EQ(sparks->getTexture()->getPixelsWide(), 4);
        EXPECT_EQ(static_cast<int>(sparks->positionType), grouped ? 2 : 1);
    }
}

TEST(OldScene, PlaysItsTimelines) {
    Screen screen;
    SceneWriter writer("Ad");
    writer.addTimeline(3, "open", 1).set_chainedsequenceid(4);
    writer.addTimeline(4, "rest", 0.5f);
    LumoraInfo::Node& root = writer.root();
    writer.size(root, "contentSize", 200, 100);
    LumoraInfo::Node& box = writer.addMember(root, "CCNode", "box");
    // 10 % of the width of 200 from the left and 10 points from the top of 100, which is (20, 90).
    writer.position(box, 10, 10, 1, 2);
    writer.add(box, Type::Check, "visible").set_boolvalue(true);
    LumoraInfo::SequenceProperty& position = writer.addTrack(box, 3, Type::Position, "position");
    // Keyframes use the corner and units of the node's own position: 50 % of 200 and 100 - 50 give
    // (100, 50), and the second keyframe gives (200, 50).
    writer.pair(writer.addKeyframe(position, 0), 50, 50);
    writer.pair(writer.addKeyframe(position, 1), 100, 50);
    writer.addKeyframe(writer.addTrack(box, 4, Type::Check, "visible"), 0.25f).set_boolvalue(false);

    Ad* const ad = stage(screen, writer);
    ad->heard.clear();
    Node* const node = ad->members["box"];
    CCBAnimationManager* const manager = CCBAnimationManager::fromNode(ad);
    EXPECT_EQ(manager->getSequenceId("open"), 3);
    EXPECT_EQ(manager->getSequenceId("unknown"), -1);
    EXPECT_EQ(manager->getSequenceDuration("open"), 1);
    // The base value is kept as written, in percent and points, with the way they are measured
    // packed into the third number. It is not the place worked out from them.
    EXPECT_EQ(manager->getBaseValue(node, "position"),
              Value(ValueVector{Value(10.0f), Value(10.0f), Value(8 + 1 + 4 * 2 + 16 * 2)}));
    EXPECT_EQ(node->getPosition(), Vec2(20, 90));

    manager->runAnimations("unknown");
    EXPECT_FALSE(manager->isRunningSequence());
    manager->runAnimations("open");
    // The keyframe at 0 is applied inside runAnimations, so no frame shows the node in its old
    // place.
    EXPECT_EQ(node->getPosition(), Vec2(100, 50)) << "at once";
    screen.show();
    screen.show(0.5f);
    EXPECT_EQ(node->getPosition(), Vec2(150, 50));
    EXPECT_EQ(ad->heard, "");
    screen.show(0.5f);
    EXPECT_EQ(ad->heard, "open, ");

    // The next one follows: what it does not animate goes back.
    EXPECT_EQ(node->getPosition(), Vec2(20, 90));
    // Its one keyframe stands at 0.25, yet the value holds from the start of the timeline.
    EXPECT_FALSE(node->isVisible());
    screen.show();
    screen.show(0.5f);
    EXPECT_EQ(ad->heard, "open, rest, ");
    EXPECT_FALSE(manager->isRunningSequence());

    // Into a timeline in half a second. A new run ends the old one without a word.
    manager->runAnimations("open", 0.5f);
    screen.show();
    screen.show(0.25f);
    // Half of the way in, which leads from (20, 90) to the first keyframe at (100, 50).
    EXPECT_EQ(node->getPosition(), Vec2(60, 70));
    manager->runAnimations("rest");
    screen.show();
    // Far longer than what was left of "open", whose end would be heard by now if it still ran.
    screen.show(2);
    EXPECT_EQ(ad->heard, "open, rest, rest, ");
    EXPECT_EQ(node->getPosition(), Vec2(20, 90)) << "the timeline that was ended moves nothing more";
}

TEST(OldScene, TimelinesChangeHowNodesLook) {
    Screen screen;
    SceneWriter writer("Ad");
    writer.addTimeline(1, "change", 1);
    LumoraInfo::Node& box = writer.addMember(writer.root(), "CCLabelTTF", "box");
    // Adds a track with a single keyframe at 0, so runAnimations applies the value at once and no
    // frame is needed.
    const auto change = [&](Type type, const char* name) -> LumoraInfo::Value& {
        return writer.addKeyframe(writer.addTrack(box, 1, type, name), 0);
    };
    writer.pair(change(Type::ScaleLock, "scale"), 2, 3);
    writer.pair(change(Type::FloatXY, "skew"), 4, 5);
    change(Type::Degrees, "rotationX").set_floatvalue(6);
    change(Type::Degrees, "rotationY").set_floatvalue(7);
    change(Type::Byte, "opacity").set_intvalue(8);
    change(Type::Color3, "color").mutable_color3()->set_g(9);
    change(Type::Text, "string").set_intvalue(writer.string("greeting"));

    Ad* const ad = stage(screen, writer);
    // Set after reading, so the translation below must have been made when the timeline put the
    // text in.
    localizationLookups().first = [](const std::string& key, const LocalizationModel&) {
        return key + " in French";
    };
    CCBAnimationManager::fromNode(ad)->runAnimations("change");
    localizationLookups() = {};
    const auto* const label = static_cast<Label*>(ad->members["box"]);
    EXPECT_EQ(Vec2(label->getScaleX(), label->getScaleY()), Vec2(2, 3));
    EXPECT_EQ(Vec2(label->getSkewX(), label->getSkewY()), Vec2(4, 5));
    EXPECT_EQ(Vec2(label->getRotationSkewX(), label->getRotationSkewY()), Vec2(6, 7));
    EXPECT_EQ(label->getOpacity(), 8);
    EXPECT_EQ(label->getColor(), (Color3{0, 9, 0}));
    EXPECT_EQ(label->getString(), "greeting in French");
}

TEST(OldScene, GivesAwayWhatANodeDoesInATimeline) {
    Screen screen;
    SceneWriter writer("Ad");
    writer.addTimeline(1, "move", 2);
    writer.addTimeline(2, "still", 1);
    LumoraInfo::Node& root = writer.root();
    writer.size(root, "contentSize", 200, 100);
    LumoraInfo::Node& box = writer.addMember(root, "CCNode", "box");
    writer.position(box, 7, 7, 2);  // from the top right
    LumoraInfo::SequenceProperty& position = writer.addTrack(box, 1, Type::Position, "position");
    writer.pair(writer.addKeyframe(position, 0.5f), 10, 20);
    writer.pair(writer.addKeyframe(position, 1.5f), 30, 20);
    LumoraInfo::SequenceProperty& rotation = writer.addTrack(box, 1, Type::Degrees, "rotation");
    writer.addKeyframe(rotation, 0).set_floatvalue(5);
    writer.addKeyframe(rotation, 2).set_floatvalue(50);
    writer.addKeyframe(writer.addTrack(box, 2, Type::Degrees, "rotation"), 0).set_floatvalue(90);
    writer.addMember(root, "CCNode", "other");
    Ad* const ad = stage(screen, writer);
    const CCBAnimationManager* const manager = CCBAnimationManager::fromNode(ad);
    Node* const node = ad->members["box"];

    Node* const player = Node::create();
    screen.scene->addChild(player);
    // The last keyframe is (30, 20) from the top right of 200 x 100, so (170, 80). With the offset
    // of (100, 0) the player ends at (270, 80).
    player->runAction(manager->getNodeAniByName("move", node, {100, 0}));
    screen.show();
    screen.show(0.5f);
    EXPECT_EQ(player->getPosition(), Vec2()) << "from where it stands";
    screen.show(0.5f);
    // Half the way from (0, 0), where the player stood, to (270, 80): the first keyframe just says
    // when to begin. The rotation likewise goes from 0 to 50 and not from 5.
    EXPECT_EQ(player->getPosition(), Vec2(135, 40));
    EXPECT_EQ(player->getRotation(), 25);
    screen.show(1);
    EXPECT_EQ(player->getPosition(), Vec2(270, 80));
    EXPECT_EQ(player->getRotation(), 50);
    EXPECT_EQ(node->getPosition(), Vec2(193, 93));

    EXPECT_FALSE(manager->getNodeAniByName("still", node, {})) << "one keyframe leads nowhere";
    EXPECT_FALSE(manager->getNodeAniByName("unknown", node, {}));
    EXPECT_FALSE(manager->getNodeAniByName("move", ad->members["other"], {}));
}

TEST(OldScene, PlaysTheSoundsOfTimelines) {
    Screen screen;
    SceneWriter writer("Ad");
    LumoraInfo::SoundKeyframe* const sound = writer.addTimeline(1, "open", 1).add_soundkeyframes();
    sound->set_time(0.5f);
    sound->set_name(writer.string("click.ogg"));
    Ad* const ad = stage(screen, writer);

    std::string asked;
    AudioEngine::setFileNameHook([&asked](const std::string& name) { return asked = name; });
    int posts = 0;
    CustomListener* const listener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "CCB_PLAY_SOUND",
        [&posts](CustomEvent* event) { posts += *static_cast<int*>(event->getUserData()) == -1; });
    EngineConfig::setCcbEfxPrefix("ads/");
    EngineConfig::setPushNotificationWhenCCBSoundPlayed(true);
    // Off comes first, as asked and posts are not reset between the rounds. Nothing may change in
    // that round, and in the second one both change once.
    for (const bool enabled : {false, true}) {
        EngineConfig::setCCBAudioEnable(enabled);
        CCBAnimationManager::fromNode(ad)->runAnimations("open");
        screen.show();
        screen.show(0.4f);
        EXPECT_EQ(asked, "");
        screen.show(0.1f);
        EXPECT_EQ(asked, enabled ? "ads/click.ogg" : "");
        EXPECT_EQ(posts, enabled);
    }
    // Settings, hook and listener outlive the test, and the last two write to local variables, so
    // they have to go.
    EngineConfig::setPushNotificationWhenCCBSoundPlayed(false);
    EngineConfig::setCcbEfxPrefix("");
    AudioEngine::setFileNameHook({});
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

TEST(OldScene, MayGoAtTheEndOfATimeline) {
    Screen screen;
    SceneWriter writer("Ad");
    // Follows itself, so it would play again and again if the ad stayed.
    writer.addTimeline(0, "close", 0.1f).set_chainedsequenceid(0);
    Ad* const ad = stage(screen, writer);
    // Holds the manager beyond the life of the ad, so that it can be asked again afterwards.
    const RefPtr<CCBAnimationManager> manager = CCBAnimationManager::fromNode(ad);
    int calls = 0;
    ad->whenCompleted = [&calls, ad] {
        // Counts first: the function lies in the ad, which may be destroyed by the next line.
        ++calls;
        ad->removeFromParent();
    };
    manager->runAnimations("close");
    for (int i = 0; i < 5; ++i) screen.show(0.1f);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(screen.scene->getChildrenCount(), 0u);
    manager->runAnimations("close");
    EXPECT_FALSE(manager->isRunningSequence()) << "nothing is left to play on";
}

TEST(OldScene, TakesFurtherPropertiesAndCurves) {
    Screen screen;
    // Says how a timeline animates the property "tag": wait for the given seconds, then set the
    // value of the keyframe that ends the step.
    CCBAnimationManager::addActionFactory(
        "tag", [](const OldSceneKeyframe*, const OldSceneKeyframe& to, Node*, float seconds) {
            return Sequence::create(
                DelayTime::create(seconds),
                CallFuncN::create([tag = to.value.asInt()](Node* node) { node->setTag(tag); }));
        });
    SceneWriter writer("Ad");
    writer.addTimeline(1, "count", 1);
    LumoraInfo::Node& root = writer.root();
    LumoraInfo::SequenceProperty& tag = writer.addTrack(root, 1, Type::Animation, "tag");
    writer.addKeyframe(tag, 0).set_intvalue(5);
    writer.addKeyframe(tag, 1).set_intvalue(6);
    LumoraInfo::Node& box = writer.addMember(root, "CCNode", "box");
    LumoraInfo::SequenceProperty& position = writer.addTrack(box, 1, Type::Position, "position");
    writer.pair(writer.addKeyframe(position, 0), 0, 0);
    writer.pair(writer.addKeyframe(position, 1), 10, 0);
    // Three points at even distances in time, 0, 0.5 and 1, replace the straight way from 0 to 10.
    // At 0.75 the node is midway between 100 and 10, at 55.
    for (const float x : {0.0f, 100.0f, 10.0f}) {
        LumoraInfo::Vec2* const point = position.mutable_keyframes(0)->add_equalpoints();
        point->set_x(x);
    }
    Ad* const ad = stage(screen, writer);
    CCBAnimationManager::fromNode(ad)->runAnimations("count");
    EXPECT_EQ(ad->getTag(), 5);
    screen.show();
    screen.show(0.75f);
    EXPECT_EQ(ad->members["box"]->getPosition(), Vec2(55, 0));
    screen.show(0.25f);
    EXPECT_EQ(ad->members["box"]->getPosition(), Vec2(10, 0));
    EXPECT_EQ(ad->getTag(), 6);

    // Eases a move from 0 to 1 and reads x, so the result is the eased progress itself. update is
    // called by hand, which needs startWithTarget first.
    const auto at = [](int type, std::array<float, 4> options, float t) {
        const RefPtr<Node> node = Node::create();
        IntervalAction* const ease = CCBAnimationManager::getEaseAction(
            MoveTo::create(1, {1, 0}), LumoraInfo::EasingType(type), options);
        ease->startWithTarget(node);
        ease->update(t);
        return node->getPositionX();
    };
    EXPECT_EQ(at(0, {}, 0.1f), 1);
    EXPECT_EQ(at(1, {}, 0.1f), 0.1f);
    // 0.5 to the power of the option 3. In the next two, 0.25 is 0.5 squared and 0.03125 is 0.5 to
    // the fifth.
    EXPECT_EQ(at(2, {3}, 0.5f), 0.125f);
    EXPECT_EQ(at(23, {}, 0.5f), 0.25f);
    EXPECT_EQ(at(33, {}, 0.5f), 1 - 0.03125f);
    EXPECT_NEAR(at(35, {0.25f, 0.1f, 0.25f, 1}, 0.5f), 0.8024f, 1e-4);
    // A number without a curve moves evenly.
    EXPECT_EQ(at(99, {}, 0.1f), 0.1f);
}

TEST(OldScene, HoldsOtherFiles) {
    Screen screen;
    SceneWriter inner("CCLabelTTF");
    inner.addTimeline(1, "blink", 1);
    inner.file.set_autoplaysequenceid(1);
    LumoraInfo::Node& innerRoot = inner.root();
    // The position of the inner root gives way to that of the node that holds the file, but its
    // dimensions stay: the outer contentSize of 1 x 1 has no effect.
    inner.position(innerRoot, 500, 500);
    inner.size(innerRoot, "dimensions", 70, 30);
    // Just what the inner file lists here can be changed from outside, so "string" is taken below
    // and "fontName" is not.
    inner.addOverride(innerRoot, Type::Text, "string").set_intvalue(inner.string("inner"));
    inner.save("inner.ccbi");

    SceneWriter outer("Ad");
    outer.addTimeline(7, "open", 1);
    LumoraInfo::Node& nested = outer.addMember(outer.root(), "ZUBFile", "nested");
    outer.addKeyframe(outer.addTrack(nested, 7, Type::Degrees, "rotation"), 0).set_floatvalue(30);
    // The ending is replaced, so inner.source finds inner.ccbi.
    outer.add(nested, Type::ZUBFile, "zubFile").set_intvalue(outer.string("inner.source"));
    outer.position(nested, 10, 20);
    outer.size(nested, "contentSize", 1, 1);
    for (const char* const name : {"string", "fontName"})
        outer.addOverride(nested, Type::Text, name).set_intvalue(outer.string("outer"));
    Ad* const ad = readAd(outer);
    ASSERT_TRUE(ad);
    auto* const label = dynamic_cast<Label*>(ad->members["nested"]);
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getPosition(), Vec2(10, 20));
    EXPECT_EQ(label->getContentSize(), Size(70, 30));
    EXPECT_EQ(label->getString(), "outer");
    EXPECT_EQ(label->getSystemFontName(), "");
    // The outer manager turns the label while the inner file's own timeline, started by its
    // autoplay number, goes on under another manager.
    CCBAnimationManager::fromNode(ad)->runAnimations("open");
    EXPECT_EQ(label->getRotation(), 30);
    EXPECT_TRUE(CCBAnimationManager::fromNode(label)->isRunningSequence()) << "both at once";

    // A file that holds itself, by way of another one, is none.
    SceneWriter back("ZUBFile");
    // ad.ccbi holds inner.ccbi, which now holds ad.ccbi. Reading has to notice the circle instead
    // of going down without end.
    back.add(back.root(), Type::ZUBFile, "zubFile").set_intvalue(back.string("ad.ccbi"));
    back.save("inner.ccbi");
    EXPECT_FALSE(readAd(outer));
}

TEST(OldScene, SurvivesDamagedFiles) {
    const Screen screen;
    SceneWriter writer("Ad");
    LumoraInfo::Node& root = writer.root();
    LumoraInfo::Node& box = writer.addMember(root, "CCLabelTTF", "box");
    writer.position(box, 1, 2);
    writer.add(box, Type::Text, "string").set_intvalue(writer.string("text"));
    writer.addTimeline(1, "open", 1);
    writer.pair(writer.addKeyframe(writer.addTrack(box, 1, Type::Position, "position"), 0), 3, 4);
    writer.file.set_autoplaysequenceid(1);
    const std::string whole = writer.file.SerializeAsString();

    // Plays the timeline too when there is a root, because damage that reading lets through may
    // show only then.
    const auto read = [](const std::string& content) {
        writePackageFile("damaged.ccbi", content);
        OldSceneReader reader(library());
        Node* const root = reader.read("damaged.ccbi");
        if (root)
            reader.getAnimationManager()->runAnimations(
                reader.getAnimationManager()->getAutoPlaySequenceId());
        return root != nullptr;
    };
    EXPECT_TRUE(read(whole));
    setLogSink([](int, const std::string&, const std::string&) {});
    // Results are not checked in these loops, since a cut or changed file may still be readable.
    // What counts is that reading and playing come to an end without a crash.
    for (size_t length = 0; length < whole.size(); ++length) read(whole.substr(0, length));
    for (size_t i = 0; i < whole.size(); ++i) {
        // Flips the lowest bit, the highest, which in a protobuf varint says whether another byte
        // follows, and all eight.
        for (const int change : {1, 0x80, 0xFF}) {
            std::string changed = whole;
            changed[i] = static_cast<char>(changed[i] ^ change);
            read(changed);
        }
    }
    setLogSink({});
    EXPECT_FALSE(read(""));
    // No string has the number 99, so the file is refused.
    writer.add(box, Type::Text, "string").set_intvalue(99);
    EXPECT_FALSE(read(writer.file.SerializeAsString()));
    EXPECT_FALSE(OldSceneReader(library()).read("missing.ccbi"));
}
