#pragma once
// Members that scene files bring.

#include <string>

#include "engine/scene/Node.h"
#include "engine/services/Log.h"

// Null, and a line in the log, when the file has another kind of node under that name.
template <class T>
void bindMember(T*& member, engine::Node* node, const std::string& name, const char* function, int line) {
    member = dynamic_cast<T*>(node);
    if (!member) engine::logAssert("the scene has no fitting " + name, function, line);
}
