#pragma once

#include <cstdint>

// Shows on standard error how much of a long run is done: on a terminal in one line that changes, otherwise
// in a few lines.
class Progress {
public:
    explicit Progress(int64_t games);
    ~Progress();
    Progress(const Progress&) = delete;
    Progress& operator=(const Progress&) = delete;

    void add(int more);
    void clear();  // removes the line to make room for a result; the next `add` brings it back

private:
    const int64_t games;
    const bool moves;
    int64_t played = 0;
    int shown = -1;  // the percentage that is shown; -1: none
};
