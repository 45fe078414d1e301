/*
 * Turns the number of played games into a percentage and prints it only when it differs from the
 * one shown.
 */
#include "players/Progress.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>

Progress::Progress(int64_t games) : games(std::max<int64_t>(games, 1)), moves(isatty(STDERR_FILENO)) {
    add(0);
}

Progress::~Progress() {
    clear();
}

void Progress::add(int more) {
    played += more;
    const int step = moves ? 1 : 10;
    // Without a terminal, 137 of 1000 games give 13, rounded down to 10.
    const int percent = static_cast<int>(100 * played / games) / step * step;
    if (percent == shown) return;
    shown = percent;
    std::fprintf(stderr, moves ? "\rPlaying: %d %%\033[K" : "Playing: %d %%\n", shown);
}

void Progress::clear() {
    if (!moves) return;
    std::fputs("\r\033[K", stderr);
    shown = -1;
}
