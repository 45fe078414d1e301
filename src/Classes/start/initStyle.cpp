/*
 * Creates the objects of the classic mode, publishes them through global pointers and then
 * prepares the patterns and the guide's levels. The shape algorithm is determined first, because
 * the deal tests are set by it.
 */
#include "Classes/start/initStyle.h"

#include <map>

#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/CGuide.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/solver/PatternSearch.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/shapes/GuideLevels.h"
#include "_Lib/BuildSettings.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace {

int getShapeAlgorithm() {
    // The initial value 25 of `g_shapeAlg2` gives 1; a number that is not in the table, such as
    // 24, gives 0.
    static const std::map<int, int> algorithms = {{25, 1}, {26, 6}, {27, 9}, {28, 23}};
    const auto found = algorithms.find(g_shapeAlg2);
    return found == algorithms.end() ? 0 : found->second;
}

void beginInFirstMode() {
    // If the mode is already 0, nothing is saved or loaded again.
    if (g_data->_playModeIdx == 0) return;
    g_data->_playModeIdx = 0;
    g_data->saveData();
    g_data->loadPlayingModeInfo();
}

}  // namespace

void initStyle() {
    t7_init();
    g_shapeAlg = getShapeAlgorithm();
    g_bCfg.setDealTests(g_shapeAlg);

    g_guide = CGuide::instance();
    // never destroyed: that would happen after the end of the engine, which the effects need
    static CEffectPool& effects = *new CEffectPool;
    effects.init();
    g_efxPool = &effects;
    static CPlayerStat statistics;
    g_stat = &statistics;

    if (g_release) g_bCfg.autoSolveCheck = false;
    beginInFirstMode();
    init_patterns(g_bCfg.tileColorCount);
    // The guide's levels are read after `init_patterns`, because they are checked with the patterns.
    initGudeLvls("board0.json");
    g_bCfg.guideLevelCount = static_cast<int>(g_guideLvls.size());
    if (g_bCfg.autoPlay) {
        // The scale belongs to the director's scheduler, so it changes the speed of everything
        // that this scheduler drives, not only of the board.
        engine::Director::getInstance()->getScheduler()->setTimeScale(g_bCfg.autoPlayTimeScale);
    }
}
