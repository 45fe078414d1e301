#pragma once
// What the scenes of the level mode call the things that are collected.

#include <string>

// Returns the name that scenes use for a goal: a name of their own, or else the goal's name.
std::string sceneNameOf(const std::string& goal);
// Returns what scenes call the type's goal; empty when the type has no goal.
std::string sceneNameOf(int elementType);
