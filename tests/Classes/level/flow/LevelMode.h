/*
 * Puts a freshly opened level mode on a small screen for each test. The constructor clears the
 * stored keys, loads pictures and texts and fills in the launch parameters, which a test may still
 * change until open() makes the mode's layer from them. From then on taps and waits drive the
 * engine frame by frame.
 */
#pragma once

#include <vector>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/flow/lvblockController2.h"
#include "engine/files/UserStore.h"
#include "lumora/zintra/BTManger.h"
#include "support/GamePictures.h"
#include "support/Screen.h"
#include "ui/core/CGString.h"

// The level mode as the game opens it, with its own scenes and levels.
class LevelMode : public testing::Test {
protected:
    LevelMode() {
        useGamePictures({"pGame.plist", "tecVexa_menuLayer.plist"});
        // The store is shared by all tests of the process, so what one of them left here would be
        // the next one's starting point.
        for (const char* const key : {"2023_12_07_MirvaneDirectorData", stateKey})
            engine::UserStore::getInstance()->remove(key);
        CGString::instance()->setUpLoc("loc.plist");
        BTManger::getInstance()->startGame();

        // The director outlives the tests, and would write down how far the last one came.
        Block3dLevelDirector& director = *_block3dLevelDirector();
        // The delegate is a plain pointer into this object, so it has to be set again whenever
        // mirvane is replaced.
        director.mirvane = MirvaneDirector::create();
        director.delegate = director.mirvane.get();

        entry.themeListFile = "block3dLevelListTotal.json";
        entry.levelListFile = "block3dLevelList1.json";
        entry.skinName = "科技关卡2D皮肤";
        entry.twoEntry = true;
        entry.playClassicFn = [this] { told += "classic "; };
        entry.changePrivacyFn = [this] { told += "privacy "; };
        entry.privacyEnabledFn = [] { return true; };
        entry.front5ScoreFn = [] { return "0"; };
    }

    void open() {
        mode = _block3dLevelDirector()->getLayerWithoutLoading(entry);
        screen.scene->addChild(mode);
        wait(1);
    }
    void wait(float seconds) {
        // Whole frames only, so time is rounded up: wait(0.01f) still runs one frame, and 0 runs
        // none.
        for (constexpr float frame = 1.0f / 60; seconds > 0; seconds -= frame)
            engine::Director::getInstance()->runFrame(frame);
        screen.show();
    }

    // A tap on the screen, in its points, and what comes of it.
    void tap(engine::Vec2 point, float seconds = 1) { tapTogether({point}, seconds); }
    void tapTogether(const std::vector<engine::Vec2>& points, float seconds = 1) {
        const auto touchAll = [&points](engine::TouchPhase phase) {
            intptr_t finger = 0;
            for (const engine::Vec2 point : points)
                engine::Director::getInstance()->getView()->touch(phase, finger++, point);
        };
        // All fingers go down, in the order of the points, before the first one is lifted.
        touchAll(engine::TouchPhase::Began);
        wait(0.1f);
        touchAll(engine::TouchPhase::Ended);
        wait(seconds);
    }

    static constexpr const char* stateKey = "block_gamesave_block3_gametype6";

    ScreenOf<360, 640> screen;
    EnterBlock3dLevelParams entry;
    lvblockController2* mode = nullptr;
    std::string told;  // to the classic side
};
