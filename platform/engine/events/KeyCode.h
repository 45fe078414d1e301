#pragma once

namespace engine {

// The first two are a phone's own numbers; the rest are the desktop keys of the debug shortcuts.
enum class KeyCode {
    None = 0,
    Back = 6,  // the desktop's Escape
    Menu = 18,
    Shift = 100,  // Shift and Alt are the left-hand keys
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
