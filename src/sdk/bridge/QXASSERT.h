#pragma once
// The SDK's assertions about its code and its settings.

#include <string>
#include <string_view>

enum class AssertLevel { Note = 0, Stop = 1 };

// States what the code relies on. It does nothing at run time.
inline void QXASSERT(bool /*condition*/, std::string_view /*message*/) {}

// Checks a setting without which the program cannot work. If `condition` is false, a dialog shows the
// message. The program goes on until the dialog's button ends it. At level `Note` nothing happens.
void QXASSERT(bool condition, const std::string& message, AssertLevel level);

// Tells `QXASSERT` that an update has changed the settings. From then on `QXASSERT` only writes to the log.
// The game must go on to get the next update, which can repair the settings.
void setSettingsUpdated();
