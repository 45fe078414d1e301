#pragma once
// Chance, colours, cells, edit boxes, files, timers, keys: what has no better place.

#include <cstdint>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"
#include "engine/widgets/EditBox.h"

class PLWParticleSystemQuad;

namespace qj::other {

bool happen(int value, int digits);  // `happen(15, 2)`: in 15 of 100 cases

float hexH2W(float height);
engine::Color3 hex2c3b(uint32_t rgb);  // 0xRRGGBB
int indexFromLoc(engine::Vec2 cell, int width);

// Takes the place and size of a node of the scene file.
engine::EditBox* createEditBox(engine::Node* placeholder, const std::string& background,
                               engine::EditBoxDelegate* delegate, const std::string& text);

// From the search paths to a path. False when there is no such file or it cannot be written.
bool copy_file(const std::string& source, const std::string& destination);

// Once, whatever becomes of the screen that asked for it.
void scheduleOnce(engine::Handler<void(float)> handler, float delay, const std::string& key);

// Null for a file that describes no particles.
PLWParticleSystemQuad* createPLWParticle(const std::string& file);

using KeyHandler = engine::Handler<void(engine::KeyCode, engine::Event*)>;
void addKeyboardListener(engine::Node* node, KeyHandler pressed, KeyHandler released);

}  // namespace qj::other
