#pragma once

#include <string>

namespace engine {

// Logs a text unless the same text has been logged before: for faults that occur again and again, often in
// every frame. Can be called from any thread.
void logOnce(const std::string& text);

}  // namespace engine
