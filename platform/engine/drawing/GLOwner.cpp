#include "engine/drawing/GLOwner.h"

#include <set>

#include "engine/drawing/GLContext.h"

namespace engine {

static std::set<GLOwner*>& owners() {
    static auto* const all = new std::set<GLOwner*>;  // never destroyed: static objects may be owners
    return *all;
}

GLOwner::GLOwner() {
    owners().insert(this);
}

GLOwner::~GLOwner() {
    owners().erase(this);
}

// An owner may create and destroy other owners while it restores itself, so the next one is looked up in the
// set each time.
void GLOwner::restoreAll() {
    ++presentContext;
    for (auto next = owners().begin(); next != owners().end();) {
        GLOwner* const owner = *next;
        owner->ensure();
        next = owners().upper_bound(owner);
    }
}

bool GLOwner::ownsNames() const {
    return isRestored() && GLContext::exists();
}

void GLOwner::bringBack() {
    if (!GLContext::exists()) return;
    context_ = presentContext;
    restore(GLMaker());
}

}  // namespace engine
