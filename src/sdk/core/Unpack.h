#pragma once

#include <string>

// Unpacks an archive into the folder that it lies in, over older files. False when something fails, or when
// an entry would leave that folder; what was unpacked stays.
bool unpackAll(const std::string& archivePath, const std::string& password = {});
