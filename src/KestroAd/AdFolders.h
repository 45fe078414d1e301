#pragma once
// Keeps the files of house ads. Each ad has a folder, which is named after the ad's archive. All these
// folders lie in one common folder, which holds nothing but house ads.

#include <string>

std::string adArchiveName(const std::string& address);  // the file name of the archive at this address
std::string adNameOf(const std::string& address);       // the name of the ad in the archive at this address

std::string adPath(const std::string& name);  // the path of an ad's folder or archive
// Tells whether an ad's folder may have this name. The name must not be empty or lead to another folder.
bool isAdName(const std::string& name);
bool isAdArchive(const std::string& address);  // whether the address names a zip archive with a valid ad name
bool hasAdFolder(const std::string& name);     // returns whether the ad is unpacked completely
void removeAdFolder(const std::string& name);  // removes the ad's folder, unless the ad is on screen

// Unpacks the ad's folder from the archive at `adPath(archiveName)`, and removes the archive. The folder
// takes the place of an older one only once it is whole: if that fails, for example because the disk is full,
// or if the ad is on screen, the older one stays, and the function returns false.
bool unpackAd(const std::string& archiveName);
