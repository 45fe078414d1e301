// For developers: what the solver thinks of a deal, files about every deal, and a board that plays by itself.

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"

using json11::Json;

// refreshShapes calls this after each deal. The settings build on each other: autoSolveCheck shows
// the solver's numbers, dumpWaveFiles also records the deal and takes a picture, and autoPlay has
// an effect only when both are on.
void CVexaBoard::checkSolveInfoAndAutoPlay(const std::vector<int>& ids) {
    if (!g_bCfg.autoSolveCheck) return;
    Deal records;
    for (const int id : ids) records.push_back({-1, id});
    int solves = 0, eraseCount = 0, maxErase = 0;
    beShapePatternsCanSolve(records, &solves, &eraseCount, &maxErase, 1);
    if (auto* const hint = layer()->getMember<engine::Label>("lbHint"))
        hint->setString(engine::format("solves:%d, eraseCnt:%d maxErase:%d", solves, eraseCount, maxErase));
    const std::string state = engine::format("波%d-空%d", game.wave, getBlankTileCount());
    auto* const stateLabel = layer()->getMember<engine::Label>("lbVideoType");
    if (!useShapeSystem && stateLabel) stateLabel->setString(state);

    if (!g_bCfg.dumpWaveFiles) return;
    // Both lists grow together, so the same index gives a deal's shapes and the board before they
    // were placed.
    waveDump.boards.push_back(getMap().getGidLayer());
    waveDump.shapes.push_back(ids);
    checkShapesCanPut();
    // Touches stay off until playDealByItself has run a second later, so the player cannot change
    // the board before the picture.
    touchEnabled = false;
    // Deals with fewer than 50 solves get arrows at the end of the name: 49 is marked, 50 is not.
    const std::string picture =
        engine::format("关%d-%s-波%d-%s-解(%d-%d-%d)%s.jpg", playerLevel, startStamp.c_str(), game.wave,
                       state.c_str(), solves, eraseCount, maxErase, solves < 50 ? "<<<<<" : "");
    scheduleOnce([this, picture, solves](float) { playDealByItself(picture, solves); }, 1,
                 "autoPutCurShapes");
}

void CVexaBoard::playDealByItself(const std::string& picture, int solves) {
    engine::Director::getInstance()->getRenderer()->capture(picture, nullptr);
    if (g_bCfg.autoPlay) {
        // The dump is written before the board plays on, so its last entry is the deal without a
        // solution.
        if (solves == 0) saveWaveDbgFile();
        const auto restart = [this](float) {
            onLvlFinish(eFailNoRoom);
            screen->onRestartLvl();
        };
        // If the shapes cannot be placed, the level ends as failed after five seconds and starts
        // again.
        if (!autoPutCurShapes()) scheduleOnce(restart, 5, "onRestart");
    }
    touchEnabled = true;
}

void CVexaBoard::saveWaveDbgFile() const {
    if (!g_bCfg.dumpWaveFiles) return;
    const Json dump =
        Json::object{{"waves", game.wave}, {"mapInds", waveDump.boards}, {"shapes", waveDump.shapes}};
    engine::FileUtils* const files = engine::FileUtils::getInstance();
    // The name contains no wave, so later dumps with the same level and stamp go to the same path.
    // Each holds the deals recorded so far.
    const std::string name = engine::format("关%d-%s.json", playerLevel, startStamp.c_str());
    files->writeText(dump.dump(), files->writablePath() + name);
}
