#pragma once
// What the scenes of the level mode call the things that are collected.

#include <string>

// Returns what scenes call a goal: the `sceneName` of its TileKind, or the goal's own name if there is none.
std::string sceneNameOf(const std::string& goal);
// Returns what scenes call the type's goal; empty when the type has no goal.
std::string sceneNameOf(int elementType);
