#pragma once
// Include this header for the GL functions. After it, those that make GL objects cannot be called: use
// GLMaker.

#include <GLES2/gl2.h>

#include <GLES2/gl2ext.h>

namespace engine {

// Tells what the present GL context can do. Objects that own GL names must call `exists` before they delete
// these names, because the context may be gone before the objects are.
class GLContext {
public:
    static bool exists();

    static int maxTextureSize();
    static bool hasExtension(const char* name);

    // Binds a vertex array object. Does nothing when the context does not support such objects.
    static void bindVertexArray(unsigned name);
};

// Makes GL objects and returns their names. Only `GLOwner::restore` gets a GLMaker. So each GL object has an
// owner, which makes it again after the graphics memory was lost.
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
