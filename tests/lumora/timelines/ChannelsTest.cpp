/*
 * Plays one timeline with a callback, a sound and a wise channel frame by frame and compares what
 * was heard with the expected text. The fake audio, the two owners and the event listeners write
 * into one shared string, so the text also shows the order of the calls. The audio implementation,
 * the audio switch and the dispatcher outlive the test, so it puts them back at the end.
 */
#include <gtest/gtest.h>

#include "Player.h"
#include "engine/base/EngineConfig.h"
#include "engine/events/EventDispatcher.h"
#include "engine_ext/ZubAudio.h"
#include "lumora/timelines/SceneOwner.h"

using namespace engine;
using namespace lumora;

namespace {

std::string heard;

struct Owner : Node, ZUBSelectorResolver {
    MenuItemSelector onResolveZUBCCMenuItemSelector(Ref*, const std::string&) override { return nullptr; }
    ControlSelector onResolveZUBCCControlSelector(Ref*, const std::string&) override { return nullptr; }
    CallFuncSelector onResolveZUBCCCallFuncSelector(Ref*, const std::string& name) override {
        return name == "known" ? static_cast<CallFuncSelector>(&Owner::onKnown) : nullptr;
    }
    // The root is passed itself, while the separate owner is passed a node other than itself, so
    // the word tells which object was called.
    void onKnown(Node* node) { heard += node == this ? "root;" : "owner;"; }
};

struct Audio : zubprotocol::ZubAudioImpl {
    void playAudio(const std::string& name) override { heard += name + ";"; }
    void playAudio(const std::string& event, const std::string& bank, bool flag,
                   const std::vector<zubprotocol::AudioParam>& params) override {
        // at() throws on an empty list, so the parameters of the keyframe have to arrive here.
        heard += event + "," + bank + (flag ? ",on," : ",off,") + params.at(0).key + ";";
    }
};

ZUBKeyframe* entry(float time, const ValueVector& values) {
    return keyframe(time, Value(values));
}

}  // namespace

TEST(Channels, CallAndSoundAtTheirTimes) {
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(std::make_shared<Audio>());
    EventDispatcher* const dispatcher = Director::getInstance()->getEventDispatcher();
    const RefPtr<EventListener> listeners[] = {
        dispatcher->addCustomListener("__CCCallFuncSelector__known", [](CustomEvent*) { heard += "event "; }),
        dispatcher->addCustomListener(
            "ZUBAnimationManager_ActionForCallbackChannel_ZubWiseEvent",
            [](CustomEvent* event) { heard += *static_cast<std::string*>(event->getUserData()) + ";"; }),
    };
    Player player(createObject<Owner>());
    RefPtr<Owner> owner(createObject<Owner>());
    player.manager->setOwner(owner);
    ZUBSequence* const sequence = player.add(1, "a", 1);
    // The number picks the receiver: 1 is the root, 2 the owner, 3 a custom event that carries the
    // name. A name that resolves to null and an empty list leave no trace.
    sequence->setCallbackChannel(
        track("", {entry(0.1f, {Value("known"), Value(1)}), entry(0.2f, {Value("unknown"), Value(2)}),
                   entry(0.2f, {Value("known"), Value(2)}), entry(0.3f, {Value("free"), Value(3)}),
                   entry(0.4f, {Value("known"), Value(2)}), entry(0.5f, {})}));
    // Just the last extension is dropped: "ui/a.b.mp3" is played as "ui/a.b".
    sequence->setSoundChannel(track("", {entry(0.1f, {Value("ui/a.b.mp3"), Value(1.0f)})}));
    const Value params(ValueVector{Value(ValueVector{Value("volume"), Value(0.5f)})});
    // The keyframe names the bank before the event, but playAudio takes the event first.
    sequence->setWiseChannel(track("", {entry(0.3f, {Value("Bank"), Value("Event"), Value(true), params})}));
    player.manager->runAnimations("a");

    // One text per frame of 0.1 s. The first frame is at time 0, so the fourth text belongs to 0.3
    // s.
    const char* expected[] = {"", "event root;ui/a.b;", "event owner;", "free;Event,Bank,on,volume;", "", ""};
    for (const char* text : expected) {
        heard.clear();
        runFrames(1);
        EXPECT_EQ(heard, text);
        if (heard == expected[3]) owner.reset();  // and nothing is called on it any more
    }

    // Another timeline ends the channels. Scene files may be told to be silent.
    EngineConfig::setCCBAudioEnable(false);
    heard.clear();
    player.manager->runAnimations("a");
    // Four frames reach 0.3 s again. The owner is gone, so its call at 0.2 s stays out, as do both
    // sounds.
    runFrames(4);
    player.manager->runAnimations("a");
    runFrames(1);
    EXPECT_EQ(heard, "event root;free;");
    EngineConfig::setCCBAudioEnable(true);
    for (const auto& listener : listeners) dispatcher->removeListener(listener);
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(nullptr);
}
