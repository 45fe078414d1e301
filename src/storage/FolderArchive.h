#pragma once

#include <set>
#include <string>

// Functions that pack folders into zip archives in memory, and unpack them. A function that fails writes one
// line to standard error.
namespace Utils {

// Packs a folder with all its subfolders and files. If `names` is not empty, packs only files with these
// names. Always leaves out links, unfinished files and copies of damaged files. Returns an empty text if this
// fails or if there is nothing to pack.
std::string compress_folder_to_string(const std::string& folder, const std::set<std::string>& names = {});

// Unpacks an archive into a folder, and makes the folder if it is missing. Returns false if this fails, or
// if the archive has a file that would lie outside the folder. Files that were unpacked before the failure
// stay.
bool extract_zip_from_string(const std::string& archive, const std::string& folder);

}  // namespace Utils
