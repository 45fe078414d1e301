#pragma once
// Small helpers that have no better place: chance, colours, cells, edit boxes, files, timers, keys.

#include <cstdint>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"
#include "engine/widgets/EditBox.h"

class PLWParticleSystemQuad;

namespace qj::other {

bool happen(int value, int digits);  // returns true by chance: `happen(15, 2)` in 15 of 100 cases

float hexH2W(float height);
engine::Color3 hex2c3b(uint32_t rgb);  // makes a colour from 0xRRGGBB
int indexFromLoc(engine::Vec2 cell, int width);

// Replaces a node of the scene file by a text field with the same place and size.
engine::EditBox* createEditBox(engine::Node* placeholder, const std::string& background,
                               engine::EditBoxDelegate* delegate, const std::string& text);

// Copies a file that the search paths find. Returns false when there is no such file or the copy cannot be
// written.
bool copy_file(const std::string& source, const std::string& destination);

// Calls the handler once, after `delay` seconds, even if the screen that asked for it is gone by then.
void scheduleOnce(engine::Handler<void(float)> handler, float delay, const std::string& key);

// Creates the particle system that a file describes. Returns null when the file describes none.
PLWParticleSystemQuad* createPLWParticle(const std::string& file);

using KeyHandler = engine::Handler<void(engine::KeyCode, engine::Event*)>;
void addKeyboardListener(engine::Node* node, KeyHandler pressed, KeyHandler released);

}  // namespace qj::other
