#pragma once
// The level mode's one screen: the pages of a scene file with visual logic, and the board of the level that
// is played.

#include "Classes/level/screen/CVexaGameLayerLv.h"

class lvblockController2 : public CVexaGameLayerLv {
public:
    // Needs the director's entry record.
    static lvblockController2* createMainLayer();
    static lvblockController2* create() { return engine::createObject<lvblockController2>(); }

    // ---- How the player comes in: to the journey with the classic game beside it, or to the levels alone.
    void startWithTwoEntry(bool privacyEnabled);
    void startWithOneEntry(bool privacyEnabled);
    void showPrivacy(bool show);
};
