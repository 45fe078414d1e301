#pragma once
// Pieces of a gem fly out of a tile and fall off the screen.

#include <memory>

#include "Classes/level/flow/block3dEffect.h"

class block3dGemDropEffect : public block3dEffect {
public:
    static std::shared_ptr<block3dGemDropEffect> create() { return std::make_shared<block3dGemDropEffect>(); }
};
