#pragma once
// A missing or damaged thing is asked for again and again, often every frame: one line says it.

#include <string>

namespace engine {

// Logs a text unless the same one has been logged. From any thread.
void logOnce(const std::string& text);

}  // namespace engine
