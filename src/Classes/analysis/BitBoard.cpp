#include "Classes/analysis/BitBoard.h"

#include <map>
#include <utility>

std::mutex codeMaskMutex;

void generateCodeMask(int width, int height) {
    std::lock_guard guard(codeMaskMutex);
    const BoardMasks& inUse = boardMasks();
    if (inUse.width == width && inUse.height == height) return;
    // The masks for each board size that was ever set. Never freed, because a search may still read old masks
    // after the board size has changed, or while the program ends.
    static auto& made = *new std::map<std::pair<int, int>, BoardMasks>;
    const auto [entry, isNew] = made.try_emplace({width, height}, width, height);
    detail::masksInUse.store(&entry->second, std::memory_order_release);
}
