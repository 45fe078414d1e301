#pragma once
// Decides by the text alone which folders may be removed with all their contents.

#include <string>

namespace engine {

// The plain form of the path, without a final "/", behind which the system would follow a link. Empty when
// nothing may be removed there: relative paths, and every way to write "/" or a folder directly below it,
// such as "/etc".
std::string removableFolder(const std::string& path);

}  // namespace engine
