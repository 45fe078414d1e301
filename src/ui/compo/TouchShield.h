#pragma once
// Buttons without a function that keep touches from what lies behind them.

#include <string>

#include "engine/widgets/ControlButton.h"

namespace compo {

// Lays a button over the owner, of three times its size when that is a layer or a scene. Nothing is made
// while the owner has a child of that name.
void addShield(engine::Node* owner, const std::string& name, int z, engine::ControlButton* (*createButton)());

// Each kind of component has shields of its own on an owner.
std::string shieldName(const char* kind, const engine::Node* owner, int z);

}  // namespace compo
