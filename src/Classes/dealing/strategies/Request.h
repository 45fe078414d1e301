#pragma once
// One search for three shapes, as the strategies' tables name it.

#include <array>
#include <cstddef>

#include "Classes/dealing/RefreshShapeType.h"

namespace SS {

// Stands in place of a template id for the id that the strategy holds: `fillTemplate` for its
// `fillTemplateId`, and so on.
enum HeldTemplate : int {
    phaseTemplate = -1,
    fillTemplate = -2,
    openingTemplate = -3,
    openBoardTemplate = -4,
    biHuoFallbackTemplate = -5,
};

struct Request {
    static constexpr int sameLevel = -1;  // the level of the request before
    static constexpr int loopLevel = -2;  // the level in the strategy's `xianJingHardLevel`

    RefreshShapeType kind;
    int templateId;         // a template id or a HeldTemplate
    int level = sameLevel;  // how hard the deal shall be; what a number means depends on the kind
};

// A row in a table of requests. The table goes from the highest `from` down, and the first row whose `from` a
// value reaches counts. The last row takes the rest.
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
