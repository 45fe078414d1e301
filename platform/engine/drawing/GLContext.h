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

    // The three below do nothing on a context without vertex array objects.
    static bool hasVertexArrays();
    static unsigned createVertexArray();
    static void bindVertexArray(unsigned name);
    static void deleteVertexArray(unsigned name);
};

}  // namespace engine
