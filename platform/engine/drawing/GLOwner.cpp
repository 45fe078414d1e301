#include "engine/drawing/GLOwner.h"

#include <set>

#include "engine/drawing/GLContext.h"

namespace engine {

static std::set<GLOwner*>& owners() {
    static auto* const all = new std::set<GLOwner*>;  // static objects may be owners
    return *all;
}

GLOwner::GLOwner() {
    owners().insert(this);
}

GLOwner::~GLOwner() {
    owners().erase(this);
}

// Some paint anew what they show, and make and drop other owners for that.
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
