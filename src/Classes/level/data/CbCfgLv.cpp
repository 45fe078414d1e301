#include "Classes/level/data/CbCfgLv.h"

#include "Classes/analysis/Score.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/shapes/blockShapeslv.h"

namespace {

// Gives the shape catalogue a function that returns the tables of element names. The first use of the
// catalogue calls this function.
[[maybe_unused]] const bool isKnownToCatalogue = [] {
    blockShapeslv::tileTypeNames = [] {
        CbCfgLv* const config = _block3dLevelConfig();
        return TileTypeNames{config->eleTypeNames, config->eleNameTypes};
    };
    return true;
}();

}  // namespace

std::map<int, std::string> CbCfgLv::namesOfKinds() {
    std::map<int, std::string> names;
    for (const TileKind& kind : tileKinds())
        if (!kind.name.empty()) names.emplace(kind.type, kind.name);
    return names;
}

CbCfgLv* _block3dLevelConfig() {
    static CbCfgLv config;
    return &config;
}

int getPerLineAddScoreByCntLv(int lines) {
    return getPerLineAddScoreByCnt(lines);
}

int getLevelScoreLv(int level) {
    return getLevelScore(level);
}
