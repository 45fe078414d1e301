/*
 * Launches the game in a fixed order: old files go first, then the engine's options and the file
 * sources are set, then the view gets its size, and only then is the first scene built and run.
 * Later changes between background and foreground are passed on to the director, the controller,
 * the SDK and the audio, and as custom events to whoever listens.
 */
#include "Classes/start/GameApplication.h"

#include "Classes/classic/player/GameAppController.h"
#include "Classes/classic/settings/GameCfg.h"
#include "Classes/start/startGame.h"
#include "_Lib/BuildSettings.h"
#include "_Lib/CGConst.h"
#include "audio/ZubWise.h"
#include "engine/base/EngineConfig.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine_ext/CustomMaterial.h"
#include "lumora/zintra/BTManger.h"
#include "sdk/KestroSdk.h"
#include "storage/BigFile.h"
#include "ui/compo/CompoEvent.h"

using namespace engine;

namespace {

// Removes the folder into which earlier versions of the app downloaded files. This version does not use them.
void removeOldDownloads() {
    FileUtils* const files = FileUtils::getInstance();
    // Joined without a separator, so this relies on `writablePath` ending with one.
    const std::string folder = files->writablePath() + "old_resources";
    if (files->folderExists(folder)) files->removeFolder(folder);
}

// Fits the game's pages to the screen: a wide screen shows their whole height, a tall one their whole width.
// The setting `fitMode` can choose one of the two for all screens.
void setDesignResolution(GLView* view) {
    enum FitMode { ByShape, WholeHeight, WholeWidth };
    const Size design = g_gameCfg.designSize, frame = view->getFrameSize();
    const float shape = frame.height / frame.width;
    // Equal shapes count as wide, which makes no difference: both branches then give the design
    // size itself.
    const bool isWide = g_gameCfg.fitMode != WholeWidth && shape <= design.height / design.width;
    // One side keeps its design length and the other follows the screen. For a design of 640 by
    // 960, a frame of 1000 by 1000 has the shape 1, below 1.5, and gives 960 by 960; a frame of
    // 1000 by 2000 has the shape 2 and gives 640 by 1280.
    if (g_gameCfg.fitMode == WholeHeight || isWide) {
        view->setDesignResolutionSize(design.height / shape, design.height, ResolutionPolicy::FixedHeight);
    } else {
        view->setDesignResolutionSize(design.width, design.width * shape, ResolutionPolicy::FixedWidth);
    }
}

}  // namespace

void GameApplication::setUpEngine() {
    EngineConfig::setIgnoreCCBPath(true);
    EngineConfig::setAutoAddSingleImage2Cache(true);
    EngineConfig::setParticleVisibleReset(true);
    EngineConfig::setParticleOpacity(false);
    EngineConfig::setCCBParticlePositionTypeSettable(true);
    EngineConfig::setOpacityCCBEnable(true);
    EngineConfig::setCCBParticleUseEmitrate(true);
    EngineConfig::setAndroidMp3ReplaceOgg(false);
    EngineConfig::setDefaultEmptyPic("empty_for_crash.png");
    CustomMaterial::serveSprites();
}

void GameApplication::initGLContextAttrs() {
    GLView::setContextAttributes(8, 8, 8, 8, 24, 8, 0);
}

bool GameApplication::applicationDidFinishLaunching() {
    removeOldDownloads();
    setUpEngine();
    FileUtils::getInstance()->addSearchPath("res");
    BigFile::getInstance();  // BigFile must be opened before any other file is read

    Director* const director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create("My Game"));
    setDesignResolution(director->getView());
    if (!g_release) {
        director->setDisplayStats(false);
        KestroSdk::getInstance()->setLogMode(true);
    }
    // 60 frames per second. The `f` matters, since `1 / 60` in integers would be 0.
    director->setAnimationInterval(1 / 60.0f);

    // The controller is told of the launch before `startGame` builds the first scene.
    GAC::GameAppController::getInstance()->applicationDidFinishLaunching();
    director->runWithScene(startGame());
    BTManger::getInstance()->startGame();
    return true;
}

// Stops the animation first and sends the event only after the controller, the SDK and the audio
// have been told, so listeners run after those.
void GameApplication::applicationDidEnterBackground() {
    Director::getInstance()->stopAnimation();
    GAC::GameAppController::getInstance()->applicationDidEnterBackground();
    KestroSdk::getInstance()->applicationDidEnterBackground();
    ZubWise::getInstance()->applicationDidEnterBackground();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(g_const.evtEnterBackground);
    CompoEvent::applicationDidEnterBackground();
}

// Mirrors the way into the background: the animation first, the event last. The SDK gets two
// calls, for entering the foreground and for becoming active.
void GameApplication::applicationWillEnterForeground() {
    Director::getInstance()->startAnimation();
    GAC::GameAppController::getInstance()->applicationWillEnterForeground();
    KestroSdk::getInstance()->applicationWillEnterForeground();
    KestroSdk::getInstance()->applicationDidBecomeActive();
    ZubWise::getInstance()->applicationWillEnterForeground();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(g_const.evtEnterForeground);
}
