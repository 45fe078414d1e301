#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

struct LibEditorParams {
    // The window's size. If it is empty, `setUp` neither fits the picture nor calls `onInit`. Otherwise the
    // size does not matter.
    engine::Size frameSize;
    bool isEditor = false;
    std::function<void()> onInit;
};

// What the game does only when it runs in the level editor: it fits its picture to the editor's window and
// calls the function `onInit`.
class LibEditor {
public:
    // In the level editor, fits the picture to the window and calls `onInit`, but only at the first call.
    // Later calls only change whether the game counts as running in the editor.
    void setUp(const LibEditorParams& params);

    void exec(const std::function<void()>& function) const;
    std::string removePathFast(const std::string& path) const;

    // ---- The files that are selected in the desktop's file browser. A phone has no such browser, so these
    // functions find nothing.

    bool isMac(const std::function<void()>& /*function*/) const { return false; }
    std::vector<std::string> getListInFinder() const { return {}; }
    std::string getSelectFirst() const { return {}; }
    std::string getSelectFirstNoPath() const { return {}; }
    bool isJsonInFinder() const { return false; }
    bool isSelectFirstHasJsonKey(const std::string& /*key*/) const { return false; }

private:
    void init() const;

    engine::Size frameSize;
    std::function<void()> onInit;
    bool editorMode = false;
    bool isSetUp = false;
};
