#include "engine/drawing/GLContext.h"

#include <SDL.h>

#include <atomic>
#include <cstdlib>
#include <cstring>

namespace engine {

namespace {

std::atomic<bool> programEnds = false;

}  // namespace

// Returns whether there is a GL context. When the last static objects are destroyed at the end of the
// program, there is none, because the driver has shut down before.
bool GLContext::exists() {
    if (programEnds || !SDL_GL_GetCurrentContext()) return false;
    static const int registered = std::atexit([] { programEnds = true; });
    return registered == 0;
}

// Returns the longest side that a texture may have, in pixels. Loader threads have no GL context: they get
// the number that the main thread has read before, or 4096 if it has not read any.
int GLContext::maxTextureSize() {
    static std::atomic<int> size = 0;
    if (size == 0 && exists()) {
        int limit = 0;
        glGetIntegerv(GL_MAX_TEXTURE_SIZE, &limit);
        size = limit;
    }
    return size != 0 ? size.load() : 4096;
}

bool GLContext::hasExtension(const char* name) {
    if (!exists()) return false;
    const char* list = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    const size_t length = std::strlen(name);
    while (list && (list = std::strstr(list, name))) {
        list += length;
        if (*list == ' ' || *list == 0) return true;
    }
    return false;
}

void GLContext::bindVertexArray(unsigned name) {
    using Bind = void(GL_APIENTRY*)(GLuint);
    static const auto bind = hasExtension("GL_OES_vertex_array_object")
                                 ? reinterpret_cast<Bind>(SDL_GL_GetProcAddress("glBindVertexArrayOES"))
                                 : nullptr;
    if (bind) bind(name);
}

}  // namespace engine
