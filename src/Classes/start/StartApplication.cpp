/*
 * Sets up the drawing surface, the design resolution, the sounds and the sprite sheets, and then
 * runs the first scene. The engine's switches and the search path come first, because the later
 * steps read files. When the app goes to the background, the director's animation stops until the
 * app returns.
 */
#include "Classes/start/StartApplication.h"

#include "Classes/start/ClassicScreen.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "lumora/zintra/BTManger.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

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
    // The limit is 1136 / 640 = 1.775. A frame of 1080 x 1920 gives 1.778, so the width stays 640
    // and the height grows to about 1138; a frame of 1536 x 2048 gives 1.333 and keeps the height
    // 1136.
    const bool isWide = frame.height / frame.width <= height / width;
    director->getView()->setDesignResolutionSize(
        width, height, isWide ? ResolutionPolicy::FixedHeight : ResolutionPolicy::FixedWidth);

    installSounds();
    for (const char* sheet : {"pGame.plist", "tecVexa_menuLayer.plist"}) {
        SpriteFrameCache::getInstance()->addSheet(sheet);
    }
    Scene* const scene = ClassicScreen::createScene();
    // Without a screen the launch ends here, before any scene runs.
    if (!scene) return false;
    director->runWithScene(scene);
    BTManger::getInstance()->startGame();
    _LibDebug.setEnable(LibDebug::isDebug());
    return true;
}

void StartApplication::applicationDidEnterBackground() {
    Director::getInstance()->stopAnimation();
}

void StartApplication::applicationWillEnterForeground() {
    Director::getInstance()->startAnimation();
}
