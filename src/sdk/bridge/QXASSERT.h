#pragma once
// The SDK's assertion.

#include <string>
#include <string_view>

enum class AssertLevel { Note = 0, Stop = 1 };

// States what the code relies on. It does nothing at run time.
inline void QXASSERT(bool /*condition*/, std::string_view /*message*/) {}

// Reports settings with which the program cannot work. At level `Stop` a dialog shows the message, and its
// button ends the program, which goes on until then. At level `Note` nothing happens.
void QXASSERT(bool condition, const std::string& message, AssertLevel level);

// Tells `QXASSERT` that an update has changed the settings. From then on it only writes to the log, because
// the game must go on to get the next update, which can repair them.
void setSettingsUpdated();
