#pragma once
// A scene file put together in memory: a root with its timeline player, on stage.

#include <functional>
#include <string>
#include <vector>

#include "lumora/timelines/ZUBAnimationManager.h"
#include "platform/engine/Stage.h"

namespace lumora {

inline ZUBKeyframe* keyframe(float time, engine::Value value,
                             ZUBKeyframe::EasingType easing = ZUBKeyframe::EasingType::Linear) {
    ZUBKeyframe* key = ZUBKeyframe::create();
    key->setTime(time);
    key->setValue(std::move(value));
    key->setEasingType(easing);
    return key;
}

inline engine::Value listOf(float x, float y) {
    return engine::Value(engine::ValueVector{engine::Value(x), engine::Value(y)});
}

inline ZUBSequenceProperty* track(const std::string& name, const std::vector<ZUBKeyframe*>& keyframes) {
    ZUBSequenceProperty* property = ZUBSequenceProperty::create();
    property->setName(name);
    property->getKeyframes() = engine::RefVector<ZUBKeyframe*>(keyframes);
    return property;
}

// The root is the only child of a new scene, with the player as its user object.
struct Player {
    explicit Player(const engine::RefPtr<engine::Node>& node = engine::Node::create()) : root(node) {
        scene = newScene();
        root->setUserObject(manager);
        manager->setRootNode(root);
        scene->addChild(root);
    }

    ZUBSequence* add(int id, const std::string& name, float duration, int next = -1) {
        ZUBSequence* sequence = ZUBSequence::create();
        sequence->setSequenceId(id);
        sequence->setName(name);
        sequence->setDuration(duration);
        sequence->setChainedSequenceId(next);
        manager->getSequences().pushBack(sequence);
        return sequence;
    }

    engine::Node* addChild(engine::Node* node = engine::Node::create()) {
        root->addChild(node);
        return node;
    }

    // Adds to what the node does in the timeline.
    void animate(engine::Node* node, int id, ZUBSequenceProperty* property) {
        ZUBAnimationManager::Timelines timelines = manager->getTimelines(node);
        timelines[id][property->getName()] = property;
        manager->addNode(node, timelines);
    }

    engine::Scene* scene;
    engine::Node* root;
    engine::RefPtr<ZUBAnimationManager> manager = ZUBAnimationManager::create();
};

// Notes what it hears: "end a 0" with name and tag, "next ..." and "stop ...".
struct Ear : engine::Ref, ZUBAnimationManagerDelegate {
    void completedAnimationSequenceNamed(const std::string& name, int, int tag) override {
        hear("end", name, tag);
    }
    void completedAnimationAndPlayNextSequenceNamed(const std::string& name, int, int tag) override {
        hear("next", name, tag);
    }
    void stopAnimationSequenceNamed(const std::string& name, int, int tag) override {
        hear("stop", name, tag);
    }
    void hear(const std::string& what, const std::string& name, int tag) {
        heard.push_back(what + " " + name + " " + std::to_string(tag));
        if (answer) answer();
    }

    std::vector<std::string> heard;
    std::function<void()> answer;
};

}  // namespace lumora
