#pragma once

namespace engine {

class Ref;

// Keeps new objects alive until the end of the frame, so that `create` functions can return objects that
// nobody has retained yet.
class ReleasePool {
public:
    static void add(Ref* object);

    // Releases all objects in the pool, and those that are added meanwhile. The frame loop calls this
    // function at the end of every frame. While no frames run, the program must call it.
    static void drain();
};

}  // namespace engine
