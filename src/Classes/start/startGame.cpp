/*
 * Brings up the game in one pass and returns an empty scene, whose timer then pushes the home
 * page. The order of the steps carries their dependencies: the group comes before the services
 * that receive it, the player's data before the launch ad that depends on the level, and the data
 * and shapes before the classic mode. Global pointers such as `g_data` and `g_str` are filled on
 * the way and used by the steps that follow.
 */
#include "Classes/start/startGame.h"

#include "Classes/ZubInterstitialAd/KestroGameOverIconAdCell.h"
#include "Classes/ZubInterstitialAd/KestroGameOverIconAdLayer.h"
#include "Classes/classic/game/CVexaGameLayerLoader.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/blockGroups.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/start/TecVexaDirector.h"
#include "Classes/start/initStyle.h"
#include "Classes/start/startServices.h"
#include "_Lib/LibBugly.h"
#include "_Lib/LibVersion.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "sdk/KestroSdk.h"
#include "sdk/core/KestroFile.h"
#include "sdk/game/GameAds.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/CDataPlistReader.h"
#include "ui/core/CGString.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/core/QjLog.h"
#include "ui/qj/ccb.h"

using engine::Scene;

namespace {

// Removes a saved level that an older version of the app has left, because this version cannot continue it.
void upgradeData() {
    // The check comes before `upgrade`, so that it compares 129 with the version that an earlier
    // run has left.
    constexpr int version = 129;
    LibVersion::isLessThan(
        version, [] { engine::UserStore::getInstance()->remove(Block3dLevelSystem::getGameProfileKey()); });
    LibVersion::upgrade(version);
}

// Loads the pictures of the home page and the classic game in the background, so that no frame of the game
// waits for a picture. Begins with the pictures that are needed first.
void loadFirstPictures() {
    for (const char* name : {"tecVexa_menuLayer.png", "background.png", "title.png", "pGame.png", "board.png",
                             "score.png", "backgroundBottom.png", "praise.png", "zouguang.png", "NEW.png"}) {
        // No callback is passed, so nothing here learns when a picture is ready.
        engine::TextureCache::getInstance()->loadAsync(name, nullptr);
    }
}

void loadPlayerData() {
    g_data = new CDataCenter;
    // The settings are copied before `init`, so that it runs with the right guide levels and data
    // key.
    g_data->_guideLevelCount = g_bCfg.guideLevelCount;
    g_data->_playGuideLevels = g_bCfg.playGuideLevels != 0;
    g_data->_dataKey = g_bCfg.dataCenterKey;
    g_data->init();
}

// Returns the loaders for the game's own node classes, which scene files name.
qj::ccb::NodeLoaders getLayerLoaders() {
    // Each call makes new loader objects, so the two libraries that `startGame` registers do not
    // share them.
    return {{"QCoreLayer", engine::createObject<QCoreLayerLoader>()},
            {"CVexaGameLayer", engine::createObject<CVexaGameLayerLoader>()},
            {"KestroGameOverIconAdLayer", engine::createObject<KestroGameOverIconAdLayerLoader>()},
            {"KestroGameOverIconAdCell", engine::createObject<KestroGameOverIconAdCellLoader>()}};
}

void connectLogs() {
    _LibDebug.setEnable(LibDebug::isDebug());
    LibDebug::getStatisticsState = [] { return KestroFile::getInstance()->getGTStatisticsUserState(); };
    LibBugly::setEnable(true);
    LibBugly::setPart(1, "bl");
    LibBugly::setPart(2, std::to_string(g_group));

    // `g_log` copies the state that was set at the top of this function, so that line must stay
    // before this one.
    g_log.setEnable(_LibDebug.isEnable());
    g_log.textSink = [](const std::string& text) { _LibDebug.visualLog(text); };
    g_log.triSink = [](const std::string& channel, const std::string& name, const std::string& text) {
        _LibDebug.visualLog(channel, name, text);
    };
    g_log.fieldsSink = [](const std::string& channel, const std::string& name, const QjLog::Fields& fields) {
        _LibDebug.visualLog(channel, name, fields);
    };
}

void openHomePage(float /*seconds*/) {
    // Both conditions must hold: at level 8 the page lacks the levels even if the settings allow
    // them, and at level 9 it has them.
    const bool playsLevels = g_bCfg.useBlock3dLevel() && g_data->getLevel() >= 9;
    // The empty scene stays below the home page on the director's stack; a later `replaceScene`
    // changes only the top one.
    engine::Director::getInstance()->pushScene(_tecVexaDirector()->getBlock3dLevelScene(playsLevels));
}

}  // namespace

Scene* startGame() {
    upgradeData();
    // This comes before the hot update, the services and the logs, since all three are given
    // `g_group`.
    setCurrentGroup(_blockGroups()->assignGroup());
    // The hot update must start before the game reads any file that an update may replace.
    KestroSdk::getInstance()->startHotUpdate(g_group);
    loadFirstPictures();
    g_plist = new CDataPlistReader("proj.plist");
    startServices();
    g_snd = QjCoreAudio::instance();
    installSounds();
    g_str = CGString::instance();
    loadPlayerData();
    // The comparison is strict: if `adMinLevel` is 5, a player at level 5 passes false and one at
    // level 6 passes true. It needs `g_data`, which the step before has made.
    checkGameLaunchAd(g_data->getLevel() > g_bCfg.adMinLevel, "Launch");

    g_str->setUpLoc("loc.plist");
    qj::ccb::registerNodeLoaderLibrary(getLayerLoaders());
    for (const char* sheet : {"pGame.plist", "tecVexa_menuLayer.plist"}) {
        engine::SpriteFrameCache::getInstance()->addSheet(sheet);
    }
    // `initStyle` builds its patterns and checks the guide's levels with the shapes, so they must
    // exist first.
    initShapes();
    initStyle();
    CompoZintra::registerNodeLoaderLibrary(getLayerLoaders());
    connectLogs();

    Scene* const scene = Scene::create();
    // A delay of 0 still waits for the scheduler's next step. By then the caller can have made
    // this scene the running one, on top of which the home page is pushed.
    scene->scheduleOnce(openHomePage, 0, "StartGame");
    return scene;
}
