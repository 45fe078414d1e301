#include "Classes/start/StartApplication.h"

#include <vector>

#include "_Lib/debug/LibDebug.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

constexpr int cells = 8, cellPixels = 72, linePixels = 2;

// Cells of two shades with thin lines between them.
Texture* boardPicture() {
    constexpr int side = cells * cellPixels;
    std::vector<Color4> pixels;
    pixels.reserve(side * side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const bool line = x % cellPixels < linePixels || y % cellPixels < linePixels;
            const bool even = (x / cellPixels + y / cellPixels) % 2 == 0;
            pixels.push_back(line   ? Color4(28, 36, 72, 255)
                             : even ? Color4(58, 72, 128, 255)
                                    : Color4(50, 62, 114, 255));
        }
    }
    return Texture::create(side, side, pixels.data(), true);
}

}  // namespace

void StartApplication::initGLContextAttrs() {
    GLView::setContextAttributes(8, 8, 8, 8, 24, 8, 0);
}

bool StartApplication::applicationDidFinishLaunching() {
    Director* director = Director::getInstance();
    director->getView()->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);

    Scene* scene = Scene::create();
    scene->addChild(ColorLayer::create({36, 44, 88, 255}));
    Sprite* board = Sprite::create(boardPicture());
    if (!board) return false;
    const Size window = director->getWindowSize();
    board->setPosition(window.width / 2, window.height / 2);
    scene->addChild(board);
    director->runWithScene(scene);
    _LibDebug.setEnable(LibDebug::isDebug());
    return true;
}

void StartApplication::applicationDidEnterBackground() {
    Director::getInstance()->stopAnimation();
}

void StartApplication::applicationWillEnterForeground() {
    Director::getInstance()->startAnimation();
}
