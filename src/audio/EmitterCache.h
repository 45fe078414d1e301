#pragma once
// Sounds that come from where a node is on the screen.

#include <cstdint>
#include <map>
#include <string>

#include "audio/Notices.h"
#include "engine/base/Geometry.h"
#include "engine/base/Handler.h"
#include "engine/scene/Node.h"

// A node stays alive until its sound has ended, and takes the sound along.
class EmitterCache {
public:
    using Callback = engine::Handler<void()>;

    explicit EmitterCache(const Notices& notices) : notices_(notices) {}

    // Of a loaded bank. Does nothing while the event plays on the node.
    void post(const std::string& event, engine::Node* node, Callback end);

    // Once a frame.
    void update();

    // Lets go of all nodes; their sounds play on where they are.
    void clear() { emitters_.clear(); }

    // From points of the window to distances from its middle.
    static engine::Vec3 EngineWorldPosToAkWorldPos(engine::Vec3 point);

private:
    struct Emitter {
        engine::RefPtr<engine::Node> node;
        Callback end;
    };

    void finish(uint64_t object);

    const Notices& notices_;
    std::map<uint64_t, Emitter> emitters_;  // by object of the sound engine
};
