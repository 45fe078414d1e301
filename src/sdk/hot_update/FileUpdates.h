#pragma once

#include <functional>
#include <string>

namespace QXHotUpdate {

// Calls `reload` on the main thread after each successful update that has brought or removed the file `name`.
void listenForNewFile(const std::string& name, const std::function<void()>& reload);

}  // namespace QXHotUpdate
