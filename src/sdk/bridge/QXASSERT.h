#pragma once
// The SDK's assertion.

#include <string>
#include <string_view>

enum class AssertLevel { Note = 0, Stop = 1 };

// States what the code relies on. It does nothing at run time.
inline void QXASSERT(bool /*condition*/, std::string_view /*message*/) {}

// For settings with which the program cannot work. At level `Stop` a dialog shows the message and the program
// goes on until the player presses its button, which ends it.
void QXASSERT(bool condition, const std::string& message, AssertLevel level);

// Once an update is in effect, messages only go to the log, up to the end of the process: the next update
// mends what one has broken, and the game must go on to get it.
void setSettingsUpdated();
