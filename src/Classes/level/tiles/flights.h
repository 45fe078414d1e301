#pragma once
// What leaves the board for a goal, and how it gets there.

#include <functional>
#include <string>

#include "engine/actions/Action.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"
#include "ui/compo/CompoZintra.h"

namespace flights {

// Where a node stands, counted in a layer.
engine::Vec2 placeIn(const engine::Node* layer, const engine::Node* node);

// The way of things that fly by themselves: fast at first.
engine::FiniteAction* flyTo(engine::Vec2 from, engine::Vec2 to);

// ---- Scenes with visual logic.

// Half as large, as tiles are shown, and on the parent. Null when there is no such file.
engine::Node* addScene(const std::string& file, engine::Node* parent);

// Arguments for a function that moves something.
CompoZintra::Texts target(engine::Vec2 worldPoint);

void whenNotified(engine::Node* scene, const std::string& notification, std::function<void()> heard);

// Hides it at once. It goes a moment later: the scene itself may be asking for it.
void dismiss(engine::Node* scene);

}  // namespace flights
