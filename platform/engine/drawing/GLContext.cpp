#include "engine/drawing/GLContext.h"

#include <SDL.h>

#include <atomic>
#include <cstdlib>
#include <cstring>

namespace engine {

namespace {

std::atomic<bool> programEnds = false;

struct VertexArrayCalls {
    void(GL_APIENTRY* create)(GLsizei, GLuint*) = nullptr;
    void(GL_APIENTRY* bind)(GLuint) = nullptr;
    void(GL_APIENTRY* remove)(GLsizei, const GLuint*) = nullptr;

    VertexArrayCalls() {
        if (!GLContext::hasExtension("GL_OES_vertex_array_object")) return;
        create = reinterpret_cast<decltype(create)>(SDL_GL_GetProcAddress("glGenVertexArraysOES"));
        bind = reinterpret_cast<decltype(bind)>(SDL_GL_GetProcAddress("glBindVertexArrayOES"));
        remove = reinterpret_cast<decltype(remove)>(SDL_GL_GetProcAddress("glDeleteVertexArraysOES"));
    }
};

const VertexArrayCalls& vertexArrays() {
    static const VertexArrayCalls calls;
    return calls;
}

}  // namespace

// At the end of the program the driver takes itself down before the last static objects are destroyed.
bool GLContext::exists() {
    if (programEnds || !SDL_GL_GetCurrentContext()) return false;
    static const int registered = std::atexit([] { programEnds = true; });
    return registered == 0;
}

// Loader threads ask too, and have no context: they get what the main thread has read before.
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

bool GLContext::hasVertexArrays() {
    return exists() && vertexArrays().bind;
}

unsigned GLContext::createVertexArray() {
    unsigned name = 0;
    if (hasVertexArrays()) vertexArrays().create(1, &name);
    return name;
}

void GLContext::bindVertexArray(unsigned name) {
    if (hasVertexArrays()) vertexArrays().bind(name);
}

void GLContext::deleteVertexArray(unsigned name) {
    if (name != 0 && hasVertexArrays()) vertexArrays().remove(1, &name);
}

}  // namespace engine
