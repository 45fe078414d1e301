#include "Classes/level/data/CbCfgLv.h"

#include "Classes/level/data/TileKind.h"
#include "Classes/shapes/blockShapeslv.h"

namespace {

// The shape catalogue asks for the tables when it is first used.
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
    return 5 * lines + 5;
}

int getLevelScoreLv(int level) {
    if (level < 1) return 0;
    int score = 80;
    for (int k = 2; k <= level; ++k) score += 40 * (k / 10) + 30 * k + 40;
    return score;
}
