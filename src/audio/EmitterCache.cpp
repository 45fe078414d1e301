/*
 * Ties a sound to a node by giving the pair of event and node an object of its own in the sound
 * engine. `post` registers the object, `update` moves it, and `finish` removes it once the
 * engine's end notice has reached the main thread. Until then the entry in `emitters_` marks the
 * pair as playing.
 */
#include "audio/EmitterCache.h"

#include "audio/QmtWwise.h"
#include "engine/scene/Director.h"
#include "soundengine/SoundEngine.h"

using namespace engine;

// The same pair gives the same id again, which is how `post` notices a repeat.
static uint64_t objectOf(const std::string& event, const Node* node) {
    uint64_t object = 0;
    for (const uint64_t hash : {std::hash<std::string>()(event), std::hash<const Node*>()(node)})
        object ^= hash + 0x9e3779b9 + (object << 6) + (object >> 2);
    return object;
}

void EmitterCache::post(const std::string& event, Node* node, Callback end) {
    const uint64_t object = objectOf(event, node);
    if (emitters_.contains(object)) return;
    SoundEngine* const engine = SoundEngine::getInstance();
    engine->registerObject(object);
    engine->addListener(object, QmtWwise::listener);
    emitters_[object] = {node, std::move(end)};

    const auto notice = [this, carry = notices_.carrier()](uint32_t, const SoundEngine::EventInfo& info) {
        carry([this, object = info.object] { finish(object); });
    };
    if (engine->postEvent(event, object, SoundEngine::endOfEvent, notice)) return;
    // The sound did not start, so its callback is cleared and `finish` only undoes the
    // registration.
    emitters_[object].end = nullptr;
    finish(object);
}

// Removes an emitter whose sound has ended or could not start, then calls its callback. The callback comes
// last because it may post the same event again.
void EmitterCache::finish(uint64_t object) {
    // The extracted entry keeps the callback alive while it runs, although the map no longer holds
    // it.
    const auto ended = emitters_.extract(object);
    if (!ended) return;
    SoundEngine::getInstance()->removeListener(object, QmtWwise::listener);
    SoundEngine::getInstance()->unregisterObject(object);
    ended.mapped().end();
}

void EmitterCache::update() {
    for (const auto& [object, emitter] : emitters_) {
        const Vec2 point = emitter.node->convertToWorldSpaceAR({0, 0});
        SoundEngine::getInstance()->setPosition(object, {0, 1, 0}, {0, 0, 1},
                                                EngineWorldPosToAkWorldPos({point.x, point.y, 0}));
    }
}

Vec3 EmitterCache::EngineWorldPosToAkWorldPos(Vec3 point) {
    const Size window = Director::getInstance()->getWindowSize();
    // In a window of 1280 by 720, the point (1280, 360) becomes (640, 0).
    return {point.x - window.width / 2, point.y - window.height / 2, point.z};
}
