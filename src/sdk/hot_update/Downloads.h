#pragma once
// Brings single files of patches.

#include <string>

namespace QXHotUpdate {

class AssetDownloadState;

// Goes on where an earlier attempt was cut off. True when the whole file is there with the right digest.
bool downloadFile(AssetDownloadState& asset, const std::string& folder);

// Appends what the address gives to a file. The range is that of the request, as in "bytes=1000-", or empty.
bool downloadFileUsingHttpLib(const std::string& url, const std::string& outputPath,
                              const std::string& range);

}  // namespace QXHotUpdate
