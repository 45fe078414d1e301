#pragma once

#include <initializer_list>

#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"

// Shows the game's own scenes as large as the game does, with the pictures on these sheets.
inline void useGamePictures(std::initializer_list<const char*> sheets) {
    using namespace engine;
    Director::getInstance()->getView()->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);
    FileUtils::getInstance()->addSearchPath("res");
    for (const char* const sheet : sheets) SpriteFrameCache::getInstance()->addSheet(sheet);
}
