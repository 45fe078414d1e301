#pragma once
// Whoever owns something in the graphics memory. A phone may take all of that away while the game is in the
// background, and gives it a new GL context to go on in.

#include <cstdint>

namespace engine {

class GLMaker;

// Says in one function how its objects are made, in the first context and in every later one.
class GLOwner {
public:
    GLOwner(const GLOwner&) = delete;
    GLOwner& operator=(const GLOwner&) = delete;

    // The present context is a new one. All owners make their objects again.
    static void restoreAll();

    // Makes the objects, unless the present context has them. Who hands them out asks for this first, so that
    // an owner finds all others while it restores itself.
    void ensure() const {
        if (!isRestored()) const_cast<GLOwner*>(this)->bringBack();
    }

protected:
    GLOwner();
    virtual ~GLOwner();

    // Names from an earlier context mean nothing, or something else, here: they are forgotten.
    virtual void restore(const GLMaker& make) = 0;

    // Whether names may be deleted.
    bool ownsNames() const;

private:
    bool isRestored() const { return context_ == presentContext; }
    void bringBack();

    static inline uint64_t presentContext = 1;
    uint64_t context_ = 0;  // the one that has its objects
};

}  // namespace engine
