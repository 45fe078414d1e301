#include "_Lib/LibEditor.h"

#include "_Lib/TextCuts.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"

using namespace engine;

void LibEditor::setUp(const LibEditorParams& params) {
    editorMode = params.isEditor;
    if (isSetUp) return;
    frameSize = params.frameSize;
    onInit = params.onInit;
    isSetUp = true;
    init();
}

// Fits the game's picture to the window. An area of 640 x 1136 points is always shown. A wider window shows
// more at the sides of this area, a taller window more above and below.
void LibEditor::init() const {
    if (!editorMode || frameSize == Size()) return;
    Director* director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create("My Game"));
    GLView* view = director->getView();

    constexpr Size base(640, 1136);
    const Size window = view->getFrameSize();
    const float shape = window.height / window.width;
    if (shape <= base.height / base.width) {
        view->setDesignResolutionSize(base.height / shape, base.height, ResolutionPolicy::FixedHeight);
    } else {
        view->setDesignResolutionSize(base.width, base.width * shape, ResolutionPolicy::FixedWidth);
    }
    if (onInit) onInit();
}

void LibEditor::exec(const std::function<void()>& function) const {
    if (editorMode) function();
}

std::string LibEditor::removePathFast(const std::string& path) const {
    return editorMode ? TextCuts::removePathFast(path) : std::string();
}
