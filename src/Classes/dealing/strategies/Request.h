#pragma once

#include <array>
#include <cstddef>

#include "Classes/dealing/RefreshShapeType.h"

namespace SS {

// Values for `Request::templateId` that mean an id which the strategy keeps and may change: `fillTemplate`
// means the id in `fillTemplateId`, and so on.
enum HeldTemplate : int {
    phaseTemplate = -1,
    fillTemplate = -2,
    openingTemplate = -3,
    openBoardTemplate = -4,
    biHuoFallbackTemplate = -5,
};

// A strategy's request for three shapes.
struct Request {
    static constexpr int sameLevel = -1;  // keeps the hardness that an earlier request set
    static constexpr int loopLevel = -2;  // takes the hardness from the strategy's `xianJingHardLevel`

    RefreshShapeType kind;
    int templateId;         // a template id or a HeldTemplate
    int level = sameLevel;  // how hard the deal shall be; what a number means depends on the kind of search
};

// A row in a table from which `requestFor` chooses a request by a value. The rows are sorted from the highest
// `from` to the lowest. The first row whose `from` is not above the value is chosen, or else the last row.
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
