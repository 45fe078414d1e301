/*
 * Fills the picture tables of the technical theme and picks pictures, goal nodes and scales from
 * them. `init` records for each tile kind its picture and the parameters of its scene, and
 * `getImage` later reads the pictures by type. `setSkin` switches to 3D or, for three flat skins,
 * rebuilds the colour table.
 */
#include "Classes/level/skins/blockBaseSkin_Tec.h"

#include <array>

#include "Classes/level/data/TileKind.h"

void blockBaseSkin_Tec::init() {
    for (const TileKind& kind : tileKinds()) {
        if (!kind.picture.empty()) _eleImages[kind.type] = kind.picture;
        if (kind.color)
            _eleParams[kind.type] = {kind.type, "科技关卡版_收集物_宝石.lumora", std::string(kind.sceneName),
                                     ""};
        // Comes after the scene entry on purpose: for a type that is a colour, this plain picture
        // replaces an entry made just above.
        if (isColor(kind.type)) _eleParams[kind.type] = {kind.type, "", "", std::string(kind.picture)};
    }
}

// Chooses the pictures of the skin with this name. Three skins have gems of their own; two of these show a
// red gem in place of another colour.
void blockBaseSkin_Tec::setSkin(const std::string& name) {
    _skinName = name;
    if (name == view3D) _is3D = true;

    const std::string stem = "宝石2D皮肤";
    const int skin = name.starts_with(stem) ? std::atoi(name.c_str() + stem.size()) : 0;
    // Compares the whole name because `atoi` stops at the first character that is no digit: an
    // ending of "2x" or "02" also reads as 2, but is rejected here. The colour table then stays as
    // it was.
    if (skin < 1 || skin > 3 || name != stem + std::to_string(skin)) return;
    _is3D = false;
    _colorTable.clear();
    constexpr std::array words = {"无色", "青色", "紫色", "粉色", "黄色", "绿色", "蓝色", "红色"};
    for (int color = 0; color < 8; ++color) {
        std::string word = words[color];
        int effect = color;
        if ((skin == 2 && color == 2) || (skin == 3 && color == 3)) {
            word = "红色";
            effect = skin == 2 ? 4 : 7;
        }
        // For skin 1 and colour 4 this gives 卡通宝石_宝石1_黄色.png.
        const std::string gem = "卡通宝石_宝石" + std::to_string(skin) + "_" + word + ".png";
        _colorTable[1][color] = {effect, gem, 0, 0};
        _colorTable[2][color] = {effect, "卡通宝石_星星印记_" + word + ".png", 0, 0};
    }
}

std::string blockBaseSkin_Tec::getImage(engine::Vec2 cell, const std::string& status, int type, int /*color*/,
                                        ColorTable& /*colors*/) {
    return choosePicture(cell, status, type, _eleImages[type], "科技关卡版_灰图.png");
}

engine::Node* blockBaseSkin_Tec::getGoalNode(const std::string& goalName) {
    return loadGoalNode("科技版关卡_收集物目标.lumora", goalName);
}

float blockBaseSkin_Tec::getYinfuScaleOnShape(int /*type*/) {
    // A negative value means that no scale has been set yet. The default is stored once, and a
    // scale of 0 or more is kept.
    if (_yinfuScaleOnShape < 0) _yinfuScaleOnShape = 1;
    return _yinfuScaleOnShape;
}

float blockBaseSkin_Tec::getYinfuScale(int /*type*/) {
    if (_yinfuScale < 0) _yinfuScale = 0.5f;
    return _yinfuScale;
}

float blockBaseSkin_Tec::getTileScaleForBoard(int type) {
    // In the flat look each type has half size; in 3D only the listed types do, and the rest keep
    // their full size.
    if (!_is3D) return 0.5f;
    switch (type) {
        case eEleSolid:
        case eEleMagnet:
        case eEleBall:
        case eEleStar:
        case eEleColorChange:
        case eEleRandom:
        case eElePinkGem:
            return 0.5f;
        default:
            return 1;
    }
}
