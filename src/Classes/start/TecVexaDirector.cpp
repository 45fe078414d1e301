/*
 * Builds the two scenes and links them by callbacks: the home page's callback replaces it with the
 * classic game, and the classic screen's callback replaces that with a new home page. The level
 * system is made at the first visit and then reused, while each visit gets its own parameters and
 * scene.
 */
#include "Classes/start/TecVexaDirector.h"

#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/DataForSolution2.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"
#include "sdk/KestroSdk.h"
#include "ui/compo/CompoZintra.h"
#include "ui/qj/ccb.h"

using engine::Scene;

TecVexaDirector* _tecVexaDirector() {
    // This object is never destroyed, because scenes use it until the program ends.
    static TecVexaDirector& director = *new TecVexaDirector;
    return &director;
}

Scene* TecVexaDirector::getBlock3dLevelScene(bool twoEntries) {
    if (!levelSystem) levelSystem = Block3dLevelSystem::create();
    const EnterBlock3dLevelParams params = getLevelParams(twoEntries);
    levelSystem->enterGameLayer(params);
    return params.scene;
}

EnterBlock3dLevelParams TecVexaDirector::getLevelParams(bool twoEntries) {
    EnterBlock3dLevelParams params;
    params.scene = Scene::create();
    params.themeListFile = "block3dLevelListTotal.json";
    params.levelListFile = "block3dLevelList1.json";
    params.skinName = "科技关卡2D皮肤";
    params.privacyUrl = g_bCfg.levelPageUrl;

    params.exitGameLayerFn = [] {};
    params.playClassicFn = [this] {
        // `getTecScene` returns null when the screen cannot be read; the home page then stays
        // open.
        if (Scene* const scene = getTecScene()) engine::Director::getInstance()->replaceScene(scene);
    };
    // These are functions, so the page gets the level, the score and the privacy state as they are
    // when it asks.
    params.classicLevelFn = [] { return g_data->getLevel(); };
    params.front5ScoreFn = [] {
        return std::to_string(DataForSolution2::create("2023_09_07_DataForSolution")->getFront5Score());
    };
    params.privacyEnabledFn = [] { return g_data->isGooglePrivacyEnable(); };
    params.changePrivacyFn = [] { g_data->changeGooglePrivacy(); };

    params.shapeStrategyType = _group22.isCurrent ? 9996 : 13;
    params.twoEntry = twoEntries;
    // The SDK is asked once, while the page is made; a later change of its answer reaches only the
    // next home page.
    params.privacyButton = KestroSdk::getInstance()->isPrivacySettingsButtonEnabled();
    params.group = g_group;
    params.scoreGoalRate = g_data->_ss;
    params.goalRate = g_data->_js;
    return params;
}

Scene* TecVexaDirector::getTecScene() {
    const char* const file = _group19.isCurrent ? "科技版反馈_游戏主界面.lumora" : "gameLayer.lumora";
    // The loader for `CVexaGameLayer` must be registered by now, which `startGame` does before it
    // opens any page.
    auto* const screen =
        CompoZintra::safeLoadFromZintra<CVexaGameLayer*>(file, qj::ccb::registerNodeLoaderLibrary());
    if (!screen) {
        engine::log("game: the classic screen cannot be read from %s", file);
        return nullptr;
    }
    screen->initData(nullptr);
    screen->onLayerDidLoad();
    // A home page opened from here offers the levels at any level of the player, whereas
    // `openHomePage` at the start asks for level 9 or more.
    screen->openHomePage = [this] {
        engine::Director::getInstance()->replaceScene(getBlock3dLevelScene(true));
    };
    Scene* const scene = Scene::create();
    scene->addChild(screen);
    return scene;
}
