#pragma once
// A log for faults that occur again and again, often in every frame. Each fault is logged only once.

#include <string>

namespace engine {

// Logs a text unless the same text has been logged before. Can be called from any thread.
void logOnce(const std::string& text);

}  // namespace engine
