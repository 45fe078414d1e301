/*
 * Calculates chances, sizes, colours and cell numbers, and wraps short sequences of engine calls
 * for edit boxes, files, timers, particles and keys. The functions do not call each other and keep
 * no state of their own. A timer or listener made here lasts longer than the call, so its handler
 * must not rely on objects that may be gone by then.
 */
#include "ui/qj/other.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine_ext/PLWParticleSystem.h"

using namespace engine;

namespace qj::other {

// The remainder runs from 0 to the range minus 1, so a value of 0 or less never hits. The range
// has 64 bits because ten digits make 10000000000, too much for an int.
bool happen(int value, int digits) {
    int64_t range = 1;
    for (int i = 0; i < std::min(digits, 10); ++i) range *= 10;
    return std::rand() % range < value;
}

// Turns the height between two flat sides of a regular hexagon into the width between opposite
// corners, 2 / sqrt(3) times as much: 173.2 gives about 200.
float hexH2W(float height) {
    return static_cast<float>(height * 2 / 1.7320508075688772);
}

Color3 hex2c3b(uint32_t rgb) {
    return {static_cast<uint8_t>(rgb >> 16), static_cast<uint8_t>(rgb >> 8), static_cast<uint8_t>(rgb)};
}

// Rows follow one another: cell {3, 2} with width 10 gives 2 * 10 + 3 = 23.
int indexFromLoc(Vec2 cell, int width) {
    return static_cast<int>(std::fma(cell.y, static_cast<float>(width), cell.x));
}

EditBox* createEditBox(Node* placeholder, const std::string& background, EditBoxDelegate* delegate,
                       const std::string& text) {
    EditBox* const box = EditBox::create(placeholder->getContentSize(), NineSliceSprite::create(background));
    box->setText(text);
    box->setAnchorPoint(placeholder->getAnchorPoint());
    box->setPosition(placeholder->getPosition());
    box->setDelegate(delegate);
    box->setFontColor(Color4::black);
    box->setPlaceholderFontColor(Color4::black);
    box->setFontSize(28);
    box->setPlaceholderFontSize(28);
    // The placeholder must still have its parent here, so it is removed only after the box has
    // been added.
    placeholder->getParent()->addChild(box);
    placeholder->removeFromParent();
    return box;
}

bool copy_file(const std::string& source, const std::string& destination) {
    FileUtils* const files = FileUtils::getInstance();
    const Data content = files->readBytes(source);
    return !content.isNull() && files->writeBytes(content, destination);
}

void scheduleOnce(Handler<void(float)> handler, float delay, const std::string& key) {
    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    // The scheduler itself is the target, so the timer is tied to no node.
    scheduler->scheduleOnce([handler](float seconds) { handler(seconds); }, scheduler, delay, key);
}

PLWParticleSystemQuad* createPLWParticle(const std::string& file) {
    PLWParticleSystemQuad* const system = PLWParticleSystemQuad::createWithJsonFile(file);
    if (!system) return nullptr;
    const std::string& frame = system->bb_spriteFrameName;
    if (frame.empty()) {
        if (!system->bb_imagePath.empty()) {
            system->setTexture(TextureCache::getInstance()->load(system->bb_imagePath));
        }
        return system;
    }
    // Keeps the name up to its last underscore: "fire_1.png" with indices 1 to 3 asks for
    // "fire_1.png", "fire_2.png" and "fire_3.png".
    const size_t end = frame.rfind('_');
    if (end == std::string::npos) return nullptr;
    for (int64_t i = system->bb_minIndex; i <= system->bb_maxIndex; ++i) {
        const std::string name = frame.substr(0, end + 1) + std::to_string(i) + ".png";

        // The particle file may name more pictures than there are, so the loop ends at the first missing one.
        const bool exists = SpriteFrameCache::getInstance()->find(name) ||
                            !TextureCache::getInstance()->findFile(name).empty();
        if (!exists) break;
        system->addSpriteFrame(name);
    }
    return system;
}

void addKeyboardListener(Node* node, KeyHandler pressed, KeyHandler released) {
    KeyboardListener* const listener = KeyboardListener::create();
    listener->onKeyPressed = std::move(pressed);
    listener->onKeyReleased = std::move(released);
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

}  // namespace qj::other
