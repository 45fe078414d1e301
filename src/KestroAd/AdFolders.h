#pragma once
// The folders with the pictures of house ads. Each ad has its own; all are in one folder that holds nothing
// else. Their names come from a server.

#include <string>

std::string adArchiveName(const std::string& address);  // the file name of the archive at this address
std::string adNameOf(const std::string& address);       // the name of the ad in the archive at this address

std::string adPath(const std::string& name);   // where the ad's folder or archive belongs
bool isAdName(const std::string& name);        // false if empty, or if it leads to another folder
bool isAdArchive(const std::string& address);  // true for a zip archive with the name of an ad
bool hasAdFolder(const std::string& name);
void removeAdFolder(const std::string& name);  // does nothing while the ad is on screen

// Unpacks the ad's folder from the archive at `adPath(archiveName)`, and removes the archive. When that
// fails, removes the folder, too, and returns false.
bool unpackAd(const std::string& archiveName);
