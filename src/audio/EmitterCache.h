#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "audio/Notices.h"
#include "engine/base/Geometry.h"
#include "engine/base/Handler.h"
#include "engine/scene/Node.h"

// Plays events at the places of nodes. A sound moves with its node, and the node is kept alive until the
// sound has ended.
class EmitterCache {
public:
    using Callback = engine::Handler<void()>;

    explicit EmitterCache(const Notices& notices) : notices_(notices) {}

    // Plays an event of a loaded bank at the place of the node. Does nothing while the same event is still
    // playing on this node.
    void post(const std::string& event, engine::Node* node, Callback end);

    // Moves the sounds to their nodes. To be called once a frame.
    void update();

    // Releases all nodes. Their sounds play on at their last places, and their callbacks are not called.
    void clear() { emitters_.clear(); }

    // Converts a point that counts from the window's lower left corner to one that counts from the window's
    // middle.
    static engine::Vec3 EngineWorldPosToAkWorldPos(engine::Vec3 point);

private:
    struct Emitter {
        engine::RefPtr<engine::Node> node;
        Callback end;
    };

    void finish(uint64_t object);

    const Notices& notices_;
    std::map<uint64_t, Emitter> emitters_;  // the keys are the emitters' ids in the sound engine
};
