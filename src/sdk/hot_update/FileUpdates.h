#pragma once

#include <functional>
#include <string>

namespace QXHotUpdate {

// Calls `reload` on the main thread after each update that has brought a new file of this name.
void listenForNewFile(const std::string& name, const std::function<void()>& reload);

}  // namespace QXHotUpdate
