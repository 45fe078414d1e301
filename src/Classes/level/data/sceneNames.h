#pragma once
// What the scenes of the level mode call the things that are collected.

#include <string>

// Returns what scenes call a goal. If they have no word of their own, that is the goal's name.
std::string sceneNameOf(const std::string& goal);
std::string sceneNameOf(int elementType);  // empty when the type is no goal
