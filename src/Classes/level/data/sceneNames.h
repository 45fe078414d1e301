#pragma once
// What the scenes of the level mode call the things that are collected.

#include <string>

std::string sceneNameOf(const std::string& goal);  // empty for what they have no name for
std::string sceneNameOf(int elementType);
