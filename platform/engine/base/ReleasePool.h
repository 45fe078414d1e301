#pragma once
// Keeps new objects alive until the end of the frame, so that `create` can return them without an owner.

namespace engine {

class Ref;

class ReleasePool {
public:
    static void add(Ref* object);

    // Releases all objects in the pool, also those that are added meanwhile. The frame loop calls it at the
    // end of every frame; test programs without frames call it themselves.
    static void drain();
};

}  // namespace engine
