#pragma once
// Keeps what a `create` returned alive until the end of the frame.

namespace engine {

class Ref;

class ReleasePool {
public:
    static void add(Ref* object);

    // Lets go of everything, objects that are added meanwhile included. The frame loop calls it at the end of
    // every frame; test programs without frames call it themselves.
    static void drain();
};

}  // namespace engine
