#pragma once

namespace engine {

// The keys that listeners can hear. Back and Menu have fixed numbers, which must not change. The other keys
// exist only on the desktop, for debug shortcuts.
enum class KeyCode {
    None = 0,
    Back = 6,  // Escape on the desktop
    Menu = 18,
    Shift = 100,  // the left Shift key
    Alt,          // the left Alt key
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
