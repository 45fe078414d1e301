#pragma once

#include <string>

namespace engine {

// Decides by the path's text alone whether a folder may be removed with all its contents. If so, returns the
// path without "." and without a final "/", with which the system would follow a link. Otherwise returns an
// empty text: for relative paths, paths with "..", "/" itself and folders directly below it, such as "/etc".
std::string removableFolder(const std::string& path);

}  // namespace engine
