#pragma once

#include <string>

#include "engine/scene/Node.h"
#include "engine/services/Log.h"

// Sets `member` to the node that the scene file has under this name. If that node is not of the member's
// type, the member becomes null, and the log says so.
template <class T>
void bindMember(T*& member, engine::Node* node, const std::string& name, const char* function, int line) {
    member = dynamic_cast<T*>(node);
    if (!member) engine::logAssert("the scene has no fitting " + name, function, line);
}
