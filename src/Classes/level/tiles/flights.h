#pragma once
// Flights of collected things from the board to their goal.

#include <functional>
#include <string>

#include "engine/actions/Action.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"
#include "ui/compo/CompoZintra.h"

namespace flights {

// Returns the position of a node in the coordinates of the layer.
engine::Vec2 placeIn(const engine::Node* layer, const engine::Node* node);

// Makes an action that moves a node from one point to another: fast at first, then slower.
engine::FiniteAction* flyTo(engine::Vec2 from, engine::Vec2 to);

// ---- Scenes with visual logic.

// Loads a scene and adds it to the parent, at half its size like the pictures of tiles. Returns null when
// there is no such file.
engine::Node* addScene(const std::string& file, engine::Node* parent);

// Returns the arguments that tell a function of a scene to move something to this point.
CompoZintra::Texts target(engine::Vec2 worldPoint);

void whenNotified(engine::Node* scene, const std::string& notification, std::function<void()> heard);

// Hides a scene at once and removes it a moment later, so that the scene itself can safely call this
// function.
void dismiss(engine::Node* scene);

}  // namespace flights
