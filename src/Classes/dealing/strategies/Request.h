#pragma once
// One search for three shapes, as the strategies' tables name it.

#include <array>
#include <cstddef>

#include "Classes/dealing/RefreshShapeType.h"

namespace SS {

// In place of a template id: the one that the strategy holds in its field of that name.
enum HeldTemplate : int {
    phaseTemplate = -1,
    fillTemplate = -2,
    openingTemplate = -3,
    openBoardTemplate = -4,
    biHuoFallbackTemplate = -5,
};

struct Request {
    static constexpr int sameLevel = -1;  // as in the request before
    static constexpr int loopLevel = -2;  // the strategy's xianJingHardLevel

    RefreshShapeType kind;
    int templateId;         // or a HeldTemplate
    int level = sameLevel;  // how hard the search shall make it; what the numbers mean depends on the kind
};

// Rows go from the highest value down. The first whose `from` a value reaches counts; the last takes the
// rest.
struct RequestBand {
    int from;
    Request request;
};

template <std::size_t count>
constexpr Request requestFor(int value, const std::array<RequestBand, count>& bands) {
    for (const RequestBand& band : bands) {
        if (value >= band.from) return band.request;
    }
    return bands.back().request;
}

}  // namespace SS
