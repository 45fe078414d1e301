#pragma once
// Buttons that do nothing but keep touches from what lies behind them.

#include <string>

#include "engine/widgets/ControlButton.h"

namespace compo {

// Lays a button over the owner. The button is as large as the owner, or three times as large if the owner is
// a layer or a scene. Does nothing when the owner already has a child of this name.
void addShield(engine::Node* owner, const std::string& name, int z, engine::ControlButton* (*createButton)());

// Returns the name of a shield. It contains `kind`, because each kind of component has its own shields.
std::string shieldName(const char* kind, const engine::Node* owner, int z);

}  // namespace compo
