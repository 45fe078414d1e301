/*
 * Builds scene files in memory, reads them and looks at the timelines that the resulting manager
 * holds. One test covers how values, channels and easing options are converted, including odd
 * input such as a negative duration, an infinite time and a repeated entry. The other covers
 * sprite frames, which stay those found while reading until the manager is told to look them up
 * again.
 */
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "lumora/reader/SceneTest.h"

using namespace engine;
using namespace lumora;

using ReadTimelines = SceneTest;

TEST_F(ReadTimelines, TakesOverWhatTheFileHolds) {
    SceneBuilder scene;
    scene.addTimeline(3, "plain", 1).set_chainedsequenceid(5);
    // A negative duration is read as 0.
    LumoraInfo::Sequences& full = scene.addTimeline(5, "full", -1);
    LumoraInfo::WiseKeyframe& sound = *full.add_wisekeyframes();
    sound.set_bnk_file_name("Bank");
    sound.set_event_name("Event");
    // A time that is not finite is read as 0. The parameter below gets a key but no value, which
    // is read as 0.0.
    sound.set_time(std::numeric_limits<float>::infinity());
    sound.add_params()->set_key("volume");
    LumoraInfo::Node& child = scene.addChild(scene.root(), "CCNode");
    for (const int id : {3, 5}) {
        LumoraInfo::SequenceProperty& scale = scene.addTrack(child, id, PropertyType::ScaleLock, "scale");
        // All four keyframes carry the four-number options, and the first also has the single
        // number 4. The type decides which are read: type 2 takes the single number, giving {4}
        // and then {} where it is missing, type 35 takes {0.25, 0, 0, 1} with zeros for the unset
        // numbers, and type 14 takes none.
        for (const int type : {2, 2, 35, 14}) {
            LumoraInfo::Vec2& value = *scene.addKeyframe(scale, 1).mutable_vec2();
            value.set_x(2);
            value.set_y(3);
            LumoraInfo::Keyframe& keyframe = *scale.mutable_keyframes()->rbegin();
            keyframe.mutable_easing()->set_type(type);
            LumoraInfo::EasingOpt& options = *keyframe.mutable_easing()->mutable_opt();
            options.mutable_easing4fopt()->set_x1(0.25f);
            options.mutable_easing4fopt()->set_y2(1);
            if (scale.keyframes_size() == 1) options.mutable_easing1fopt()->set_param(4);
        }
    }
    *child.add_animatedproperties() = child.animatedproperties(1);  // a file may have the same twice
    scene.file.set_autoplaysequenceid(3);

    const RefPtr<Node> root(read(scene));
    ZUBAnimationManager& manager = *ZUBAnimationManager::fromNode(root);
    EXPECT_EQ(manager.getRunningSequenceName(), "plain");
    const ZUBSequence& first = *manager.getSequence(3);
    EXPECT_EQ(first.getChainedSequenceId(), 5);
    // A timeline without keyframes in a channel has a null channel, not an empty one, so users of
    // these getters have to check.
    for (const ZUBSequenceProperty* channel : {first.getCallbackChannel(), first.getSoundChannel(),
                                               first.getWiseChannel(), first.getShakeChannel()}) {
        EXPECT_EQ(channel, nullptr);
    }
    const ZUBSequence& second = *manager.getSequence(5);
    EXPECT_EQ(second.getDuration(), 0);
    const ZUBKeyframe& event = *second.getWiseChannel()->getKeyframes().front();
    EXPECT_EQ(event.getTime(), 0);
    const ValueVector volume{Value("volume"), Value(0.0f)};
    const ValueVector expected{Value("Bank"), Value("Event"), Value(false),
                               Value(ValueVector{Value(volume)})};
    EXPECT_EQ(event.getValue(), Value(expected));

    ASSERT_EQ(manager.getAnimatedNodes(), std::vector<Node*>{root->getChildren().front()});
    const ZUBAnimationManager::Timelines& timelines = manager.getTimelines(root->getChildren().front());
    // The node came with three entries, two of them for timeline 5. They end up under one id, so
    // two timelines remain.
    ASSERT_EQ(timelines.size(), 2u);
    const auto& keyframes = timelines.at(5).at("scale")->getKeyframes();
    using Options = ZUBKeyframe::EasingOptions;
    const Options options[] = {{4}, {}, {0.25f, 0, 0, 1}, {}};
    ASSERT_EQ(keyframes.size(), std::size(options));
    for (size_t i = 0; i < keyframes.size(); ++i) EXPECT_EQ(keyframes[i]->getEasingOpt(), options[i]) << i;
    EXPECT_EQ(keyframes[0]->getValue(), Value(ValueVector{Value(2.0f), Value(3.0f)}));
}

TEST_F(ReadTimelines, FramesAreTakenAnewAfterSheetsHaveChanged) {
    // Adding a name that is already in the cache replaces its frame. The returned reference keeps
    // the replaced frame alive, so a new frame can't get the same address and the pointer
    // comparisons below mean something.
    const auto add = [](const char* name) {
        SpriteFrame* frame = SpriteFrame::create(Texture::getWhite(), {0, 0, 1, 1});
        SpriteFrameCache::getInstance()->add(frame, name);
        return RefPtr<SpriteFrame>(frame);
    };
    const RefPtr<SpriteFrame> old[] = {add("a.png"), add("b.png")};
    SceneBuilder scene;
    scene.addTimeline(0, "change", 1);
    LumoraInfo::Node& child = scene.addChild(scene.root(), "CCSprite");
    LumoraInfo::Value& base = scene.add(child, PropertyType::SpriteFrame, "displayFrame");
    base.mutable_spriteframe()->set_spritefile(scene.string("a.png"));
    LumoraInfo::SequenceProperty& property =
        scene.addTrack(child, 0, PropertyType::SpriteFrame, "displayFrame");
    scene.addKeyframe(property, 0.5f).mutable_spriteframe()->set_spritefile(scene.string("b.png"));
    save(scene, "merged.batchlumora");
    Node* root = read("merged.batchlumora");
    screen.scene->addChild(root);
    ZUBAnimationManager& manager = *ZUBAnimationManager::fromNode(root);
    const auto* const sprite = dynamic_cast<Sprite*>(root->getChildren().front());

    // The cache now holds new frames under the old names, but the manager still shows the one it
    // found while reading.
    const RefPtr<SpriteFrame> renewed[] = {add("a.png"), add("b.png")};
    manager.refreshStatusOnFirstFream(-1, 0);
    EXPECT_EQ(sprite->getSpriteFrame(), old[0]);
    // From here on the names lead to the new frames. Id -1 shows the base value, "a.png", and id 0
    // shows the first keyframe of the timeline, "b.png", although its time is 0.5 s.
    manager.resetSpriteFrameOfAllChildrenAnimtion();
    manager.refreshStatusOnFirstFream(-1, 0);
    EXPECT_EQ(sprite->getSpriteFrame(), renewed[0]);
    manager.refreshStatusOnFirstFream(0, 0);
    EXPECT_EQ(sprite->getSpriteFrame(), renewed[1]);
    // The cache is shared with other tests, so the names have to go. A name that is no longer
    // there then gives null.
    for (const char* name : {"a.png", "b.png"}) SpriteFrameCache::getInstance()->remove(name);
    EXPECT_EQ(manager.getSpriteFrameByName("a.png", "", false), nullptr);
}
