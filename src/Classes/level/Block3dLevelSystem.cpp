/*
 * Puts the level mode's screen, which the director builds, onto the scene that the caller hands
 * over. `readme` acts as such a caller: it fills in the parameters, has the screen added to a new
 * scene and then runs that scene.
 */
#include "Classes/level/Block3dLevelSystem.h"

#include "Classes/dealing/DataForSolution2.h"
#include "Classes/level/flow/lvblockController2.h"
#include "engine/scene/Director.h"

void Block3dLevelSystem::enterGameLayer(const EnterBlock3dLevelParams& params) {
    params.scene->addChild(_block3dLevelDirector()->getLayerWithoutLoading(params));
}

void Block3dLevelSystem::readme() {
    EnterBlock3dLevelParams params;
    params.scene = engine::Scene::create();
    params.group = 1;
    params.twoEntry = true;
    params.privacyButton = true;
    params.themeListFile = "block3dLevelListTotal.json";
    params.levelListFile = "block3dLevelList1.json";
    params.skinName = "科技关卡2D皮肤";

    // An empty std::function throws when it is called, so even callbacks without work get a
    // function.
    params.exitGameLayerFn = params.playClassicFn = params.changePrivacyFn = [] {};
    params.classicLevelFn = [] { return 1; };
    params.front5ScoreFn = [] {
        return std::to_string(DataForSolution2::create("2023_09_07_DataForSolution")->getFront5Score());
    };
    params.privacyEnabledFn = [] { return true; };

    create()->enterGameLayer(params);
    engine::Director::getInstance()->runWithScene(params.scene);
}
