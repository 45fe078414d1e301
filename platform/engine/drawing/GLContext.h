#pragma once
// The GL functions, and what the present context can do.

#include <GLES2/gl2.h>

#include <GLES2/gl2ext.h>

namespace engine {

// Objects that own GL names must ask `exists` before they delete them, because some of them live longer than
// the context.
class GLContext {
public:
    static bool exists();

    static int maxTextureSize();
    static bool hasExtension(const char* name);

    // Does nothing when the context has no vertex array objects.
    static void bindVertexArray(unsigned name);
};

// Makes GL objects and returns their names. Only `GLOwner::restore` is given a GLMaker, so every GL object
// has an owner that makes it again when the graphics memory was lost.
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
