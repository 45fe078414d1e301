#pragma once
// Packs folders into zip archives in memory, and unpacks them.

#include <set>
#include <string>

// A function that fails writes one line to standard error.
namespace Utils {

// Packs everything in the folder; with `names`, only its folders and the files of these names. Leaves out
// links, unfinished files and copies of damaged files. Returns an empty text on failure and for an empty
// folder.
std::string compress_folder_to_string(const std::string& folder, const std::set<std::string>& names = {});

// Unpacks an archive into a folder, and makes the folder if it is missing. Returns false if the archive is
// damaged or leads out of the folder. Files that were written before that stay.
bool extract_zip_from_string(const std::string& archive, const std::string& folder);

}  // namespace Utils
