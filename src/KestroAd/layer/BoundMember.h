#pragma once

#include <source_location>
#include <string>

#include "engine/scene/Node.h"
#include "engine/services/Log.h"

// Sets `member` to the node that the scene file has under this name. If that node is not of the member's
// type, the member becomes null, and the log says so, with the caller's source file and line.
template <class T>
void bindMember(T*& member, engine::Node* node, const std::string& name,
                std::source_location caller = std::source_location::current()) {
    member = dynamic_cast<T*>(node);
    if (!member)
        engine::logAssert("the scene has no fitting " + name + " for " + caller.file_name(),
                          caller.function_name(), static_cast<int>(caller.line()));
}
