#pragma once

#include "List.h"

// Draws the letters of a font to `<name>.png` and writes `<name>.fnt`, which says where each letter stands on
// the picture. `font` is one line of a list, for example
//   score.fnt letters/plain.svg font=Quicksand-Bold.ttf size=92 margin=8 spacing=2 letters=0123456789
// The source draws the text `{letter}`, whose base line begins at (`{x}`, `{y}`), in a picture of `{width}`
// by `{height}`. Around the letter `margin` pixels are left for outlines and shadows. Letters stand `spacing`
// pixels apart.
void saveFont(const Entry& font, Drawing& drawing, const std::string& folder);
