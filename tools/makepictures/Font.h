#pragma once
// Bitmap fonts: the letters of a font file, each drawn through an SVG source.

#include "List.h"

// One line of a list, for example
//   score.fnt letters/plain.svg font=Quicksand-Bold.ttf size=92 margin=8 spacing=2 letters=0123456789
// The source draws a text `{letter}` whose base line begins at (`{x}`, `{y}`), in a picture of `{width}` by
// `{height}` with `{margin}` around the letter for outlines and shadows. Letters stand `spacing` apart.
// Draws `<name>.png` and writes `<name>.fnt`, which says where the letters stand on it.
void saveFont(const Entry& font, Drawing& drawing, const std::string& folder);
