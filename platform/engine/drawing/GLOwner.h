#pragma once

#include <cstdint>

namespace engine {

class GLMaker;

// The base of all classes that own GL objects. Subclasses make these objects in `restore`, which is called
// for the first GL context and again for every later one: a phone may take the graphics memory away while the
// game is in the background.
class GLOwner {
public:
    GLOwner(const GLOwner&) = delete;
    GLOwner& operator=(const GLOwner&) = delete;

    // Lets all owners make their GL objects again. Called when there is a new GL context.
    static void restoreAll();

    // Makes the GL objects unless the present context has them already. Functions that hand out a GL name
    // call this first, so that owners can use each other while they are restored.
    void ensure() const {
        if (!isRestored()) const_cast<GLOwner*>(this)->bringBack();
    }

protected:
    GLOwner();
    virtual ~GLOwner();

    // Makes the GL objects. Names from an earlier context are invalid and must not be deleted, because the
    // new context may use the same numbers.
    virtual void restore(const GLMaker& make) = 0;

    // Returns whether the GL names belong to the present context and may be deleted.
    bool ownsNames() const;

private:
    bool isRestored() const { return context_ == presentContext; }
    void bringBack();

    static inline uint64_t presentContext = 1;
    uint64_t context_ = 0;  // the number of the context that has the GL objects; 0 for none
};

}  // namespace engine
