#include "Classes/level/skins/ThemeSkin.h"

#include "Classes/level/data/eEleTypeLv.h"
#include "Classes/level/data/sceneNames.h"
#include "engine/particles/ParticleEmitter.h"
#include "ui/compo/CompoZintra.h"

using namespace engine;

// Returns the particles that show the end of a tile, in the tile's colour. The particles are invisible for a
// tile without a colour.
Node* ThemeSkin::getTeXiaoNode(int color) {
    // The colours of the element types from eEleColor1 on. There are six such types; the seventh colour is
    // spare.
    constexpr uint32_t colors[] = {0xD34E21, 0xD38621, 0xDCC81E, 0x8ED321, 0x21CDD3, 0x2179D3, 0xA321D3};
    Node* const effect = CompoZintra::loadWithOneNotify("texiao.lumora");
    if (!effect) return nullptr;
    effect->setIgnoreAnchorPointForPosition(false);
    effect->setAnchorPoint({0.5f, 0.5f});

    ColorF tint;
    if (const int index = color - eEleColor1; index >= 0 && index < static_cast<int>(std::size(colors))) {
        const Color3 rgb = hex2c3b(colors[index]);
        tint = {static_cast<float>(rgb.r) / 255, static_cast<float>(rgb.g) / 255,
                static_cast<float>(rgb.b) / 255, 1};
    }
    if (const Node* const holder = effect->getChildByTag(1))
        for (Node* const child : holder->getChildren())
            if (auto* const particles = dynamic_cast<ParticleEmitter*>(child)) particles->startColor = tint;
    return effect;
}

// ---- Scenes that show elements and goals.

Node* ThemeSkin::getTileZintra(Vec2 cell, const std::string& status, int type) {
    if (_is3D || status != Normal) return nullptr;
    const blockBaseSkinParams& element = _eleParams[type];
    if (!element.sceneFile.empty()) {
        Node* const scene = CompoZintra::loadWithOneNotify(element.sceneFile);
        if (scene) setTileStatus(scene, cell, status, type);
        return scene;
    }
    return element.image.empty() ? nullptr : qj::sprite::getSpriteU(element.image);
}

void ThemeSkin::setTileStatus(Node* node, Vec2 /*cell*/, const std::string& status, int type) {
    CompoZintra* const logic = CompoZintra::GetOrCreateFrom(node);
    if (!_is3D)
        logic->runFunc("宝石收集物", {}, {{"宝石种类", _eleParams[type].kindName}, {"宝石状态", status}});
}

Node* ThemeSkin::loadGoalNode(const std::string& file, const std::string& goalName) const {
    Node* const goal = CompoZintra::loadWithOneNotify(file);
    if (goal) CompoZintra::runFunc(goal, "初始化_目标物", {}, {{"目标类型", sceneNameOf(goalName)}});
    return goal;
}

// ---- Pictures.

std::string ThemeSkin::getBkImage() {
    if (!_is3D) return getFlatBkImage();
    const int columns = static_cast<int>(_boardSize.width);
    return columns >= 8 && columns <= 10 ? "aocao_" + std::to_string(columns - 4) + ".png" : "";
}

std::string ThemeSkin::choosePicture(Vec2 cell, const std::string& status, int type,
                                     const std::string& picture, const std::string& grey) const {
    if (status == Grey) return _is3D ? "orthg.png" : grey;
    if (status != Normal && status != CanErase) return {};
    if (!_is3D) return picture;
    if (type == eEleNormal) {  // normal tiles have a picture for each cell of the window
        const Vec2 shown = bigMpTpos2Mp88(getPosInBoardRge(cell, _boardSize));
        return "orth" + std::to_string(indexFromLoc(shown, 8) + 1) + ".png";
    }
    return status == Normal ? picture : "";
}
