#pragma once
// Where this installation lies on the disk. Game code knows only one of these folders, the base writable one.

#include <string>

namespace engine::folders {

// The folders of this installation. Their paths are absolute, end in "/" and never change after the first
// call. Code that writes to a folder makes it first.
const std::string& package();   // folder of resources: $GAME_ASSETS, else `assets` beside the program
const std::string& data();      // folder of what the game keeps: $GAME_DATA, else ~/.local/share/blockgame
const std::string& writable();  // the base writable folder, for the game's own files
const std::string& stores();    // the folder for the files of key-value stores

// Returns the name by which the system opens a full path. "assets/…" becomes a path in the package folder, an
// absolute path stays as it is, and anything else gives an empty text.
std::string onDisk(const std::string& fullPath);

}  // namespace engine::folders
