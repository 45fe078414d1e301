#pragma once
// Decides by the path's text alone which folders may be removed with all their contents.

#include <string>

namespace engine {

// Returns the path without "." and without a final "/". With a final "/" the system would follow a link.
// Returns an empty text when the folder must not be removed: for relative paths, paths with "..", "/" itself
// and folders directly below it, such as "/etc".
std::string removableFolder(const std::string& path);

}  // namespace engine
