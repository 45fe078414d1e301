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

// Restores one owner after the other. The next one is looked up in the set each time, because an owner may
// create and destroy others while it is restored.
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
