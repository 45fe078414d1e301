/*
 * Fills the gem theme's tables and answers from them. init enters pictures and scenes by element
 * type, and setSkin then switches between the flat and the perspective look and loads the colours
 * of the flat one. Pictures are chosen by choosePicture in the base class, and the mode set here
 * steers scales and shadows as well.
 */
#include "Classes/level/skins/blockBaseSkin_Gem.h"

#include <iostream>

#include "Classes/level/data/TileKind.h"

void blockBaseSkin_Gem::init() {
    for (const TileKind& kind : tileKinds()) {
        const std::string picture(kind.gemPicture.empty() ? kind.picture : kind.gemPicture);
        if (!picture.empty()) _eleParams[kind.type] = {kind.type, "", "", picture};
        // Kinds with a colour also get a scene, which getTileZintra prefers to the picture;
        // getImage still uses the picture.
        if (!kind.color) continue;
        _eleParams[kind.type].sceneFile = "宝石关卡版_收集物_宝石.lumora";
        _eleParams[kind.type].kindName = kind.sceneName;
    }
}

void blockBaseSkin_Gem::setSkin(const std::string& name) {
    _skinName = name;
    // This name changes only the mode and leaves the colour table as it was. Names other than the
    // two known ones change neither.
    if (name == view3D) _is3D = true;
    if (name != "宝石关卡2D皮肤") return;
    _is3D = false;
    const std::map<int, blockBaseSkinColor> colors = {
        {eEleColor1, {7, "宝石关卡版_元素1.png", 1, 2}}, {eEleColor2, {5, "宝石关卡版_元素2.png", 1, 2}},
        {eEleColor3, {4, "宝石关卡版_元素5.png", 1, 2}}, {eEleColor4, {5, "宝石关卡版_元素2.png", 1, 2}},
        {eEleColor5, {1, "宝石关卡版_元素4.png", 1, 2}}, {eEleColor6, {3, "宝石关卡版_元素3.png", 1, 2}}};
    // This replaces the whole table, including pictures set through setYinfuImage, so the entries
    // for colour 0 must be added afterwards.
    _colorTable = {{1, colors}, {2, colors}};
    _colorTable[1][0] = {0, "卡通宝石_宝石1_无色.png", 1, 2};
    _colorTable[2][0] = {0, "卡通宝石_星星印记_无色.png", 1, 2};
}

std::string blockBaseSkin_Gem::getImage(engine::Vec2 cell, const std::string& status, int type, int /*color*/,
                                        ColorTable& /*colors*/) {
    // An unknown type gets an empty entry here and so an empty picture name.
    const std::string picture = choosePicture(cell, status, type, _eleParams[type].image, "orthg.png");
    if (!_is3D) std::cout << "宝石:" << picture << '\n';
    return picture;
}

engine::Node* blockBaseSkin_Gem::getGoalNode(const std::string& goalName) {
    return loadGoalNode("宝石关卡版_收集物目标.lumora", goalName);
}

// Returns the scale of an element that lies on a shape's tile. The scale is chosen in the first call, by that
// call's type, and all later calls return the same scale.
float blockBaseSkin_Gem::getYinfuScaleOnShape(int type) {
    if (_yinfuScaleOnShape < 0) _yinfuScaleOnShape = _is3D || isGem(type) ? 1 : 0.5f;
    return _yinfuScaleOnShape;
}

float blockBaseSkin_Gem::getTileScaleForBoard(int type) {
    return isGem(type) ? 1 : 0.5f;
}

std::string blockBaseSkin_Gem::getTileShadowImage(blockBaseSkinTouchStatus status, engine::Vec2 cell) {
    // Only a shape held over the board in perspective needs a shadow that varies with the cell.
    if (!_is3D || status == eTouchNone) return "orthShadow.png";
    if (status == eTouchPicked) return "orthShadow2.png";
    return "orthShadow_A_" + std::to_string(getBoardTileValue(cell)) + ".png";
}

float blockBaseSkin_Gem::getTileShadowScale(engine::Vec2 /*cell*/, const std::string& status, int /*type*/,
                                            int /*color*/) {
    // Every tile uses the scales of type 1, colour 0. With the flat skin's table that is 1 for
    // Normal and 2 for Select.
    const blockBaseSkinColor& color = _colorTable[1][0];
    if (status == Normal) return color.shadowScaleNormal;
    return status == Select ? color.shadowScaleSelect : 1;
}
