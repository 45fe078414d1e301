// showscene SCENE PICTURE [WIDTHxHEIGHT [TIMELINE SECONDS]]
//
// Shows a built scene in a window of WIDTHxHEIGHT, and saves a picture of it SECONDS after TIMELINE has
// begun. Without TIMELINE, the timeline that starts by itself plays for a second. Nodes of the game's own
// classes look like the engine's classes that they build on.

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Classes/start/GameApplication.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "lumora/reader/ZUBReader.h"

using namespace engine;

int main(int count, char** arguments) {
    int width = 540, height = 960;
    const bool hasSize = count > 3 && std::sscanf(arguments[3], "%dx%d", &width, &height) == 2;
    if (count < 3 || count == 5 || count > 6 || (count > 3 && !hasSize) || width < 1 || height < 1) {
        std::fputs("usage: showscene SCENE PICTURE [WIDTHxHEIGHT [TIMELINE SECONDS]]\n", stderr);
        return 2;
    }
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Director* const director = Director::getInstance();
    director->setView(GLView::create("Scene", width, height));
    if (!director->getView()) return 1;
    const bool isWide = height * 640 < width * 1136;
    director->getView()->setDesignResolutionSize(
        640, 1136, isWide ? ResolutionPolicy::FixedHeight : ResolutionPolicy::FixedWidth);
    FileUtils::getInstance()->addSearchPath("res");
    GameApplication::setUpEngine();
    // Lets scenes load the sprite sheets that they name. The game itself loads the sheets before its scenes.
    EngineConfig::setIgnoreCCBPath(false);

    const RefPtr<lumora::NodeLoaderLibrary> library(lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    Scene* const scene = lumora::ZUBReader(library).createSceneWithNodeGraphFromFile(arguments[1]);
    if (!scene) {
        std::fprintf(stderr, "showscene: there is no scene %s\n", arguments[1]);
        return 1;
    }
    director->runWithScene(scene);
    director->runFrame(0);
    if (count == 6) {
        auto* const timelines = lumora::ZUBAnimationManager::fromNode(scene->getChildren()[0]);
        if (!timelines || timelines->getSequenceId(arguments[4]) == -1) {
            std::fprintf(stderr, "showscene: %s has no timeline %s\n", arguments[1], arguments[4]);
            return 1;
        }
        timelines->runAnimations(arguments[4]);
    }
    constexpr float step = 1 / 60.f;
    for (float left = count == 6 ? std::strtof(arguments[5], nullptr) : 1; left > step / 2; left -= step) {
        director->runFrame(step);
    }

    const std::filesystem::path picture = std::filesystem::absolute(arguments[2]);
    bool isSaved = false;
    director->getRenderer()->capture(picture, [&](bool saved, const std::string&) { isSaved = saved; });
    // The first frame takes the picture, and the second reports whether it was saved.
    for (int frame = 0; frame < 2; ++frame) director->runFrame(0);
    if (isSaved) return 0;
    std::fprintf(stderr,
                 "showscene: %s cannot be saved; the folder must exist, the name end in .png or .jpg\n",
                 arguments[2]);
    return 1;
}
