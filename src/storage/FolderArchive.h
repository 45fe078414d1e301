#pragma once
// Folders as zip archives in memory.

#include <set>
#include <string>

// Failures write one line to standard error.
namespace Utils {

// Everything in the folder, or all its folders and the files of these names alone. Links are left out, and so
// are unfinished files and copies of damaged ones. Empty on failure and for an empty folder.
std::string compress_folder_to_string(const std::string& folder, const std::set<std::string>& names = {});

// Makes the folder when it is missing. False for a damaged archive and for one that reaches out of the
// folder; what was written by then stays.
bool extract_zip_from_string(const std::string& archive, const std::string& folder);

}  // namespace Utils
