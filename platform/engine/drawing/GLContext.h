#pragma once
// The GL entry points, and what the present context can do.

#include <GLES2/gl2.h>

#include <GLES2/gl2ext.h>

namespace engine {

// Objects that own GL names ask `exists` before they delete them: pools and static objects outlive the
// context.
class GLContext {
public:
    static bool exists();

    static int maxTextureSize();
    static bool hasExtension(const char* name);

    // Does nothing on a context without vertex array objects.
    static void bindVertexArray(unsigned name);
};

// Gives names for new GL objects, to a `GLOwner` that restores itself and to nobody else: so everything that
// is in the graphics memory comes back after its loss.
class GLMaker {
public:
    unsigned texture() const { return generate(glGenTextures); }
    unsigned buffer() const { return generate(glGenBuffers); }
    unsigned frameBuffer() const { return generate(glGenFramebuffers); }
    unsigned renderBuffer() const { return generate(glGenRenderbuffers); }
    unsigned program() const { return glCreateProgram(); }

private:
    friend class GLOwner;
    GLMaker() = default;

    static unsigned generate(void (*names)(int, unsigned*)) {
        unsigned name = 0;
        names(1, &name);
        return name;
    }
};

}  // namespace engine

#pragma GCC poison glGenTextures glGenBuffers glGenFramebuffers glGenRenderbuffers glCreateProgram
