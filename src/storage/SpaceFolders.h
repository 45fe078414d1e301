#pragma once

#include <string>

// Functions that return the folders of the player's data, all below "_game_data" in the base writable folder.
// They look up the folder at each call. The paths have no "/" at the end.
namespace Utils {

std::string getRootDir();
std::string getSyncDir();      // returns the folder of data that can be carried to another device
std::string getLocalDir();     // returns the folder of data that stay on this device
std::string getSyncTempDir();  // returns the folder of sync data that are to replace the present ones
std::string getDropedDir();    // returns the folder of replaced sync folders, which have numbers as names

}  // namespace Utils
