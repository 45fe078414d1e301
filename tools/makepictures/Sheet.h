#pragma once
// Many pictures on one.

#include <pugixml.hpp>
#include <vector>

struct Box {
    int width, height;
    int x = 0, y = 0;
};

// An empty picture. It gets its size when it is arranged.
pugi::xml_node startPicture(pugi::xml_document& document);

// Finds places for the pictures inside `sheet`, side by side, and moves them there.
void arrange(pugi::xml_node sheet, const std::vector<pugi::xml_node>& pictures, std::vector<Box>& boxes);
