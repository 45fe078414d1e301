#pragma once

namespace engine {

// The numbers of Back and Menu are agreed on and must stay. The others are keys of the desktop, for debug
// shortcuts.
enum class KeyCode {
    None = 0,
    Back = 6,  // the desktop's Escape
    Menu = 18,
    Shift = 100,  // Shift and Alt mean the left keys
    Alt,
    S,
    T,
    Equal,
    Minus,
    Left,
    Right,
    Up,
    Down,
};

}  // namespace engine
