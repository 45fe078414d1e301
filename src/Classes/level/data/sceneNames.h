#pragma once
// What the scenes of the level mode call the things that are collected.

#include <string>

// What they have no word for goes by its goal's name.
std::string sceneNameOf(const std::string& goal);
std::string sceneNameOf(int elementType);  // empty for what is no goal
