#pragma once
// Where the pictures of house ads lie: a folder for each ad, all in one that holds nothing else. The names
// come from a server.

#include <string>

// Of the archive at an address, and of the ad in it.
std::string adArchiveName(const std::string& address);
std::string adNameOf(const std::string& address);

std::string adPath(const std::string& name);
bool isAdName(const std::string& name);        // and no way to another folder
bool isAdArchive(const std::string& address);  // of an ad that can be kept here
bool hasAdFolder(const std::string& name);
void removeAdFolder(const std::string& name);  // an ad on screen keeps its own

// Unpacks the ad's own folder out of an archive that lies among the ads, and removes the archive. Of an
// archive that cannot be unpacked nothing stays.
bool unpackAd(const std::string& archiveName);
