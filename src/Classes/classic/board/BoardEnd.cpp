// The end of a game: the high score, statistics, reports, and the animation of the tiles.

#include <algorithm>
#include <climits>
#include <numeric>
#include <utility>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BSSDataCtrl.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "_Lib/DayNumbers.h"
#include "_Lib/StoredNumbers.h"
#include "engine/actions/Looks.h"
#include "engine/base/Clock.h"
#include "engine/files/UserStore.h"
#include "engine/services/Log.h"
#include "json11/parseOrNull.h"
#include "sdk/game/GameEvents.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;
using json11::Json;

void CVexaBoard::checkGameOver() {
    if (game.over) checkedGameWillOver();
    if (game.over) gameOver(0);
    if (g_bCfg.markUnplaceable) checkShapesCanPut();
    game.step += std::exchange(stepIsDue, false);
}

void CVexaBoard::endByDebug() {
    if (game.over) return;
    game.over = true;
    checkGameOverLater(0.5f, false);
}

void CVexaBoard::gameOver(int kind) {
    QjCoreAudio::instance()->playEFSound(g_bCfg.sndOver, -1);
    screen->prepareOver();
    if (!isReplayed(logMode)) {
        screen->reportTodayScore();
        saveHighScore();
    }
    g_stat->finishOneLvl(getStatistics());
    if (screen->isReachReliveADLimit()) {
        onLvlFinishByRelive(eFailNoRoom);
    } else {
        onLvlFinish(eFailNoRoom);
    }
    endCounts = true;
    saveWhenAppTerminate();
    scheduleOnce([this](float) { openOver(0, "overDelay"); }, kind == 1 ? 2.2f : 1, "tilesAniDelay");
}

CPlayerStat::sLvlStat CVexaBoard::getStatistics() const {
    const auto& cleared = game.eraseCnt;
    const int clears = std::accumulate(cleared.begin() + 1, cleared.end(), 0);
    // Returns the average, but never more than an int holds: a clock that is set during the game may add
    // years to the total.
    const auto average = [](double total, int count) {
        return count ? static_cast<int>(std::min<double>(total / count, INT_MAX)) : 0;
    };
    return {.l = playerLevel,
            .d = std::max(0, static_cast<int>((Clock::seconds() - g_stat->installTime) / secondsADay)),
            .s = game.score,
            .n = game.newRecord,
            .e1 = cleared[1],
            .e2 = cleared[2],
            .e3 = cleared[3],
            .e4 = cleared[4],
            .e5 = cleared[5],
            .e6 = cleared[6],
            .pi = average(game.putIntervalTotal, game.putCnt),
            .ei = average(game.eraseIntervalTotal, clears),
            .tu = getTimeUsed()};
}

void CVexaBoard::openOver(float delay, const std::string& key) {
    saveWaveDbgFile();
    scheduleOnce([this](float) { screen->openOver(); }, delay, key);
}

// ---- Reports.

void CVexaBoard::onLvlFinish(CVexaBoardFailReason reason) {
    if (logMode != eLogModeNormal) return;
    if (reason == eFailLeft && game.newRecord && !guide.running) saveHighScore();
    g_data->setLevel(playerLevel + 1);
    if (g_bCfg.shouldSendCustomInt5()) reportEarlyGames();
    if (playerLevel >= 4) reportDebugInfo();
    markHighScores();
    if (log) {
        log->record.endReason = reason;
        uploadReplay(g_group, playerLevel, log->record.serialize().dump(), game.step, game.score);
    }
    reportFinish();

    auto& chaos = BSSDataCtrl::getInstance()->chaosPerWave;
    if (playerLevel > 35 || chaos.empty()) return;
    const float sum = std::accumulate(chaos.begin(), chaos.end(), 0.0f);
    onEvent_customInt("平均混乱度", playerLevel + 1000,
                      static_cast<int>(sum / static_cast<float>(chaos.size())));
    chaos.clear();
}

void CVexaBoard::onLvlFinishByRelive(CVexaBoardFailReason /*reason*/) {
    if (logMode != eLogModeNormal) return;
    if (playerLevel >= 4) reportDebugInfo();
    reportFinish();
}

void CVexaBoard::reportFinish() const {
    onEvent_finishLevel(g_group, playerLevel, "", "", game.step, game.score, 0, 0, 0);
}

void CVexaBoard::reportDebugInfo() const {
    if (isSkipLevel(playerLevel)) return;
    onEvent_appendDbgInfo(engine::format("|%d*%d*%d*%d*%d", playerLevel, game.enterCount, getTimeUsed(),
                                         game.score, game.step));
}

// Adds up the scores of the first five games after the guide levels and reports the sum, which says how good
// the player is. A game that the player has left and resumed counts once, with its last score.
void CVexaBoard::reportEarlyGames() {
    constexpr int first = 4, last = 8;
    if (playerLevel < first || playerLevel > last) return;
    constexpr const char* key = "2023_10_27_前5关总分";
    UserStore* const store = UserStore::getInstance();
    Json::array scores = json11::parseOrNull(store->getText(key)).array_items();
    scores.resize(last - first + 1);
    scores[playerLevel - first] = game.score;
    store->setText(key, Json(scores).dump());
    int sum = 0;
    for (const Json& score : scores) sum += storedCount(score.int_value());

    if (playerLevel == 6) onEvent_customInt4("前3关总分", sum);
    if (playerLevel != last) return;
    if (_group22.isCurrent) {
        g_data->_ss = 0.65f;
        g_data->_js = 0.75f;
    }
    g_data->enableClickHomeTask();
    onEvent_customInt6_25("前5关总分", 10, sum);
    screen->getShapeSystem()->setFront5Score(sum);

    // Reports 1 if `isTrue`. Otherwise reports 0 if the same game has ended before and reported 1 then, and
    // nothing if not.
    const auto mark = [store](const char* name, const char* note, int number, bool isTrue) {
        if (isTrue || store->getBool(name)) onEvent_customInt6_25(note, number, isTrue);
        store->setBool(name, isTrue);
    };
    constexpr int bestTenth = 7343, bestThird = 4855;
    mark("Kestro_awec_CE_21Day_D3_2", "总分Top10", 20, sum >= bestTenth);
    mark("Kestro_awec_CE_21Day_D3_3", "总分Top30", 21, sum >= bestThird && sum < bestTenth);
}

// Stores whether the high score has reached 500, 800 and 1000 points, but only in the player's first three
// days. Stores nothing if the day is negative, which means that it is not known.
void CVexaBoard::markHighScores() const {
    if (const int day = getPlayerDay(); day < 0 || day > 2) return;
    for (const int mark : {500, 800, 1000})
        if (high.score >= mark)
            UserStore::getInstance()->setBool("Kestro_awec_LV" + std::to_string(mark), true);
}

// ---- Tiles.

void CVexaBoard::playTilesOver() {
    stopFlashBig();
    constexpr int fade = 5;
    if (g_bCfg.overAniType != fade)
        return playTilesEnd(g_bCfg.overAniType, g_bCfg.overAniDir, layout.startTileValue);
    forEachVexaTile([](CVexaTile* tile) { tile->getSprite()->runAction(FadeTo::create(0.4f, 0)); });
}

void CVexaBoard::playTilesRelive() {
    forEachVexaTile([](CVexaTile* tile) {
        tile->getSprite()->stopAllActions();
        tile->getSprite()->setOpacity(255);
    });
}
