/*
 * Builds the loader library for older scene files and teaches timelines the properties of the
 * game's nodes. A loader makes a node of the game's class, tries that class's own setters if there
 * are some, and leaves other properties to the engine's loader from which it derives. For
 * timelines, a table links property names to functions that turn a keyframe into an action.
 * createOldSceneLibrary() registers both.
 */
#include "engine_ext/OldSceneAdditions.h"

#include "engine/oldscene/CCBAnimationManager.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneSetters.h"
#include "engine_ext/CCBActions.h"
#include "engine_ext/EXControlButton.h"
#include "engine_ext/PLWCCParticleSystem.h"
#include "engine_ext/WqFrameActionSprite.h"

using namespace engine;
using LumoraInfo::PropertyType;

namespace {

// ---- Nodes

const OldSceneSetters<EXControlButton> buttonSetters = {
    {"zoomOnTouchDown",
     [](EXControlButton& button, const OldSceneValue& value) { button.setZoomOnTouchDown(value.asBool()); }},
    {"scaleRatio",
     [](EXControlButton& button, const OldSceneValue& value) { button.setScaleRatio(value.asFloat()); }},
    {"preferedSize",
     [](EXControlButton& button, const OldSceneValue& value) { button.setPreferredSize(value.asSize()); }},
};

const OldSceneSetters<WqFrameActionSprite> frameSpriteSetters = {
    {"frameNamePrefix", [](WqFrameActionSprite& sprite,
                           const OldSceneValue& value) { sprite.setFrameNamePrefix(value.asText()); }},
    {"frameIndex",
     [](WqFrameActionSprite& sprite, const OldSceneValue& value) {
         // The index must lie between 0 and 255, because the cast keeps only the low eight bits:
         // 256 would select 0.
         sprite.setFrameIndex(static_cast<uint8_t>(value.asInt()));
     }},
};

// Works like the engine's loader `Loader`, but makes nodes of the class `Node_`. `setters` sets the
// properties that only these nodes have.
template <class Node_, class Loader, const OldSceneSetters<Node_>* setters = nullptr>
class LoaderOf : public Loader {
public:
    Node* createNode() override { return Node_::create(); }
    bool setProperty(Node* node, const std::string& name, PropertyType type,
                     const OldSceneValue& value) override {
        // Decided at compile time. Without setters, as for PLWCCParticleSystemQuad, the lookup is
        // left out and the engine's loader gets every property.
        if constexpr (setters != nullptr) {
            auto* const own = dynamic_cast<Node_*>(node);
            if (own && setFrom(*setters, *own, name, value)) return true;
        }
        return Loader::setProperty(node, name, type, value);
    }
};

// ---- Timelines

template <class Action>
IntervalAction* toPair(const OldSceneKeyframe* /*from*/, const OldSceneKeyframe& to, Node* /*node*/,
                       float seconds) {
    // A value with fewer than two entries counts as (0, 0), and entries after the second are
    // ignored. The action gets only the end values, since `from` is not used.
    const ValueVector& pair = to.value.asValueVector();
    return Action::create(seconds, pair.size() < 2 ? Vec2() : Vec2(pair[0].asFloat(), pair[1].asFloat()));
}

// Returns an action that changes a frame sprite to the picture of the keyframe `to`. If `from` is null, the
// action starts with the picture that is shown now.
IntervalAction* toFrame(const OldSceneKeyframe* from, const OldSceneKeyframe& to, Node* node, float seconds) {
    const int end = to.value.asByte();
    if (from) return CCBFrameIndexTo::create(seconds, from->value.asByte(), end);
    const auto* const sprite = dynamic_cast<WqFrameActionSprite*>(node);
    // For a node that is not a frame sprite, start and end are the same, so there is nothing to
    // count through.
    return CCBFrameIndexTo::create(seconds, sprite ? sprite->getFrameIndex() : end, end);
}

// frameIndex needs its own factory because its action takes a start as well as an end. The other
// properties are pairs of numbers and differ only in the class of their action.
const struct {
    const char* property;
    IntervalAction* (*factory)(const OldSceneKeyframe*, const OldSceneKeyframe&, Node*, float);
} animated[] = {
    {"frameIndex", toFrame},
    {"posVar", toPair<CCBParticlePosVarTo>},
    {"gravity", toPair<CCBGravityTo>},
    {"speed", toPair<CCBParticleSpeedTo>},
    {"life", toPair<CCBParticleLifeTo>},
    {"startSize", toPair<CCBParticleStartSizeTo>},
    {"endSize", toPair<CCBParticleEndSizeTo>},
    {"startSpin", toPair<CCBParticleStartSpinTo>},
    {"endSpin", toPair<CCBParticleEndSpinTo>},
    {"angle", toPair<CCBParticleAngleTo>},
    {"tangentialAccel", toPair<CCBParticleTangentialAccelTo>},
    {"radialAccel", toPair<CCBParticleRadialAccelTo>},
    {"startRadius", toPair<CCBParticleStartRadiusTo>},
    {"endRadius", toPair<CCBParticleEndRadiusTo>},
    {"rotatePerSecond", toPair<CCBParticleRotatePerSecondTo>},
};

}  // namespace

OldSceneLoaderLibrary* createOldSceneLibrary() {
    // The factories go to CCBAnimationManager through a static function, so they do not belong to
    // the library that is returned.
    for (const auto& [property, factory] : animated) CCBAnimationManager::addActionFactory(property, factory);

    auto* const library = OldSceneLoaderLibrary::createDefault();
    library->registerLoader("EXControlButton",
                            createObject<LoaderOf<EXControlButton, OldSceneControlLoader, &buttonSetters>>());
    library->registerLoader(
        "WqFrameActionSprite",
        createObject<LoaderOf<WqFrameActionSprite, OldSceneSpriteLoader, &frameSpriteSetters>>());
    // The names given here are the ones looked up for nodes in a scene file and need not match the
    // C++ class: this one makes a PLWCCParticleSystemQuad.
    library->registerLoader("PLWParticleSystem",
                            createObject<LoaderOf<PLWCCParticleSystemQuad, OldSceneParticleLoader>>());
    return library;
}
