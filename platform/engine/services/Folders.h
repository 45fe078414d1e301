#pragma once
// The folders on the disk that belong to this installation of the game.

#include <string>

namespace engine::folders {

// The folders of this installation. Their paths are absolute, end in "/" and never change after the first
// call. A folder may be missing: code that writes to it must create it.
const std::string& package();   // folder of resources: $GAME_ASSETS, else `assets` beside the program
const std::string& data();      // folder of what the game keeps: $GAME_DATA, else ~/.local/share/blockgame
const std::string& writable();  // the base writable folder, for the game's own files
const std::string& stores();    // the folder for the files of key-value stores

// Turns a full path of the engine into a path on the disk. "assets/…" becomes a path in the package folder,
// an absolute path stays as it is, and anything else gives an empty text.
std::string onDisk(const std::string& fullPath);

}  // namespace engine::folders
