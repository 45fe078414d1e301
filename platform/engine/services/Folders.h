#pragma once
// Where this installation lies on the disk. Game code sees none of it but the base writable folder.

#include <string>

namespace engine::folders {

// All are absolute, end in "/" and are settled on first use. Whoever writes there makes the folder.
const std::string& package();   // $GAME_ASSETS, else `assets` beside the program
const std::string& data();      // $GAME_DATA, else ~/.local/share/blockgame
const std::string& writable();  // the base writable folder
const std::string& stores();    // files of key-value stores

// The name under which the system opens a full path: "assets/…" lies in the package, an absolute path stays.
// Empty for anything else.
std::string onDisk(const std::string& fullPath);

}  // namespace engine::folders
