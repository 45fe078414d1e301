/*
 * Sets up the services of the level mode once, on first use, and builds a screen for each entry
 * into the mode. An entry's parameters are copied into the director before the dealing layer is
 * replaced and the screen is made, because both depend on them. The remaining methods work on
 * stored data: they clear it or mark a level's guide as done.
 */
#include "Classes/level/Block3dLevelDirector.h"

#include <cstdlib>

#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/flow/lvblockController2.h"
#include "Classes/level/screen/CVexaGameLayerLvLoader.h"
#include "Classes/level/tiles/block3dGemDropEffect.h"
#include "Classes/shapes/blockShapeslv.h"
#include "_Lib/CGConst.h"
#include "_Lib/LibEditor.h"
#include "_Lib/pictures/LibTexture.h"
#include "engine/files/UserStore.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using json11::Json;

Block3dLevelDirector* _block3dLevelDirector() {
    // The only director; never deleted, because scenes call it until the program ends.
    static Block3dLevelDirector* director = nullptr;
    // The pointer is set before enableInit() runs, so a call to this function from in there gets
    // the same object and not a second one.
    if (!director) {
        director = new Block3dLevelDirector;
        director->enableInit();
    }
    return director;
}

void Block3dLevelDirector::enableInit() {
    levelStore.setMainDataKey("2022_8_16_9_13_Qmt_BlockLevelData", false);
    levelStore.setBackEvent(g_const.evtEnterBackground);
    resetShapeSystem();
    groupDelegate = new block3dLevelGroupDelegate;
    mirvane = MirvaneDirector::create();
    // A plain pointer into `mirvane`: whoever replaces `mirvane` must set this again.
    delegate = mirvane.get();
    triggerReplayCount = [this](int level) { return mirvane->triggerReplayCount(level); };
    editor = std::make_shared<LibEditor>();
}

lvblockController2* Block3dLevelDirector::getLayerWithoutLoading(const EnterBlock3dLevelParams& entry) {
    params = entry;
    qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", engine::createObject<QCoreLayerLoader>()},
                                        {"CVexaGameLayerLv", CVexaGameLayerLvLoader::create(this)}});
    _blockShapeslv();  // fills the table of element names, which levels need
    // Must be set before resetShapeSystem() below, which takes the strategy group from it.
    shapeStrategyType = params.shapeStrategyType;
    scoreGoalRate = params.scoreGoalRate;
    goalRate = params.goalRate;
    for (const std::string& sheet : params.preloadSheets)
        LibTexture::getInstance()->_loadTexture(sheet, nullptr);

    tileEffect = block3dEffect::create();
    gemDropEffect = block3dGemDropEffect::create();
    gemDropEffect->onCache();

    const bool privacyEnabled = params.privacyEnabledFn();
    mirvane->setThemeFile(params.themeListFile);
    mirvane->setConfigFile(params.levelListFile, false);
    mirvane->setGroup(params.group);
    shapeSystem->setFront5Score(std::atoi(params.front5ScoreFn().c_str()));

    resetShapeSystem();
    lvblockController2* const screen = lvblockController2::createMainLayer(this);
    if (params.twoEntry)
        screen->startWithTwoEntry(privacyEnabled);
    else
        screen->startWithOneEntry(privacyEnabled);
    screen->showPrivacy(params.privacyButton);
    return screen;
}

void Block3dLevelDirector::resetShapeSystem() {
    // These names keep the data of the level mode under its own keys. After a change to a key,
    // data stored under the old one is no longer found. Code that holds the earlier `shapeSystem`
    // must fetch it again after this call.
    BlockShapeSystemSetupParams setup;
    setup.strategyGroupId = shapeStrategyType;
    setup.weightFile = "ShapeGenTest_block3dlevel.csv";
    setup.statsKey = "2023_09_07_DataForSolution_block3dlevel";
    setup.ctrlDataKey = "block3dlevel_bs_ctrl_strategy";
    setup.strategyDataKey = "block3dlevel_bs_strategy";
    shapeSystem = BlockShapeSystem::create();
    shapeSystem->setup(setup);
}

void Block3dLevelDirector::initEditor() {
    editor->setUp({.frameSize = {1000, 1000}, .isEditor = true, .onInit = nullptr});
}

void Block3dLevelDirector::clearData() {
    engine::UserStore* const store = engine::UserStore::getInstance();
    // The key stays and holds an empty text, so readers must treat that as no stored game.
    store->setText(getGameProfileKey(), "");
    store->flush();
    levelStore.eraseAll();
}

void Block3dLevelDirector::finishGuide(int level) {
    Json stored;
    levelStore.getJson("CatVexaLevel", stored, Json::object());
    Json::object levels = stored.object_items();
    // Works on copies, since json11 values cannot be changed in place, and writes the whole object
    // back so that other levels and fields survive. A level without a record gives a null value,
    // whose object_items() is empty: level 7 then becomes {"7": {"hasGuide": true}}.
    Json::object record = levels[std::to_string(level)].object_items();
    record["hasGuide"] = true;
    levels[std::to_string(level)] = record;
    levelStore.setJson("CatVexaLevel", levels);
}
