#include "Classes/start/StartApplication.h"

#include "Classes/classic/BuildSettings.h"
#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/solver/PatternSearch.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "Classes/shapes/GuideLevels.h"
#include "Classes/start/ClassicScreen.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

namespace {

// What the classic boards and screens need to be there.
void prepareClassicMode() {
    setCurrentGroup(13);
    g_bCfg.autoSolveCheck = !g_release;
    t7_init();
    initShapes();
    init_patterns(g_bCfg.tileColorCount);
    initGudeLvls("board0.json");

    static CDataCenter data;
    data._guideLevelCount = static_cast<int>(g_guideLvls.size());
    data._playGuideLevels = false;
    data.init();
    g_data = &data;
    static CPlayerStat statistics;
    g_stat = &statistics;
    static CEffectPool& effects = *new CEffectPool;
    g_efxPool = &effects;
}

}  // namespace

void StartApplication::initGLContextAttrs() {
    GLView::setContextAttributes(8, 8, 8, 8, 24, 8, 0);
}

bool StartApplication::applicationDidFinishLaunching() {
    EngineConfig::setIgnoreCCBPath(true);
    EngineConfig::setAutoAddSingleImage2Cache(true);
    EngineConfig::setParticleVisibleReset(true);
    FileUtils::getInstance()->addSearchPath("res");

    // Wide screens show the whole height, tall ones the whole width.
    constexpr float width = 640, height = 1136;
    Director* const director = Director::getInstance();
    const Size frame = director->getView()->getFrameSize();
    const bool isWide = frame.height / frame.width <= height / width;
    director->getView()->setDesignResolutionSize(
        width, height, isWide ? ResolutionPolicy::FixedHeight : ResolutionPolicy::FixedWidth);

    installSounds();
    for (const char* sheet : {"pGame.plist", "tecVexa_menuLayer.plist"}) {
        SpriteFrameCache::getInstance()->addSheet(sheet);
    }
    prepareClassicMode();
    Scene* const scene = ClassicScreen::createScene();
    if (!scene) return false;
    director->runWithScene(scene);
    _LibDebug.setEnable(LibDebug::isDebug());
    return true;
}

void StartApplication::applicationDidEnterBackground() {
    Director::getInstance()->stopAnimation();
}

void StartApplication::applicationWillEnterForeground() {
    Director::getInstance()->startAnimation();
}
