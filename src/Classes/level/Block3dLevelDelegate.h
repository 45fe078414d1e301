#pragma once

#include "json11/json11.hpp"

class CVexaBoardLv;
class LevelScreen;

// An interface for whoever wants to be told what happens in the levels that are played.
class Block3dLevelDelegate {
public:
    virtual ~Block3dLevelDelegate() = default;

    virtual void onEvent_blockStart(int /*level*/) {}
    virtual void onEvent_blockQuit(int /*level*/) {}
    virtual void onEvent_blockFinish(int /*level*/, int /*step*/, int /*score*/) {}
    virtual void onEvent_blockFail(int /*level*/) {}
    virtual void onEvent_blockReplay(int /*level*/) {}

    virtual void onAD_blockFail() {}
    virtual void onAD_blockSuccess() {}
    virtual void onAD_blockRelive() {}
};

// Has a function for each moment at which a group of players could get shapes of its own. The functions do
// nothing: all groups get the same shapes.
class block3dLevelGroupDelegate {
public:
    virtual ~block3dLevelGroupDelegate() = default;

    void onChangePattern(CVexaBoardLv* /*board*/) {}
    void onChangeSpecies(CVexaBoardLv* /*board*/, int& /*species*/) {}
    void onStorageDataFromOverData(LevelScreen* /*screen*/, CVexaBoardLv* /*board*/,
                                   const json11::Json& /*data*/) {}
};
