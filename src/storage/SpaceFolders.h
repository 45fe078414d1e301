#pragma once
// Where the spaces lie: everything below "_game_data" in the base writable folder.

#include <string>

// Asked at each call, without a final "/".
namespace Utils {

std::string getRootDir();
std::string getSyncDir();      // what can be carried to another device
std::string getLocalDir();     // what stays on this one
std::string getSyncTempDir();  // a whole sync folder that waits to take over
std::string getDropedDir();    // replaced sync folders, under numbers, until they are deleted

}  // namespace Utils
