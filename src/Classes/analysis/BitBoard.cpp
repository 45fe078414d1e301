#include "Classes/analysis/BitBoard.h"

#include <map>
#include <utility>

std::mutex codeMaskMutex;

void generateCodeMask(int width, int height) {
    std::lock_guard guard(codeMaskMutex);
    const BoardMasks& inUse = boardMasks();
    if (inUse.width == width && inUse.height == height) return;
    // The map is never freed: searches that still run may read the masks of earlier sizes, even while the
    // process ends.
    static auto& made = *new std::map<std::pair<int, int>, BoardMasks>;
    const auto [entry, isNew] = made.try_emplace({width, height}, width, height);
    detail::masksInUse.store(&entry->second, std::memory_order_release);
}
