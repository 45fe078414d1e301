#pragma once

#include <string>

namespace engine::folders {

// The folders that belong to this installation of the game. Their paths are absolute, end in "/" and never
// change after the first call. A folder may be missing: code that writes to it must create it.
const std::string& package();   // folder of resources: $GAME_ASSETS, else `assets` beside the program
const std::string& data();      // folder of the game's data: $GAME_DATA, else ~/.local/share/blockgame
const std::string& writable();  // the folder for files that the game writes, except key-value stores
const std::string& stores();    // the folder for the files of key-value stores

// Turns a path that `FileUtils::fullPath` has returned into a path on the disk. "assets/…" becomes a path in
// the package folder, an absolute path stays as it is, and anything else gives an empty text.
std::string onDisk(const std::string& fullPath);

}  // namespace engine::folders
