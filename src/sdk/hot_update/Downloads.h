#pragma once
// Downloads single files of patches.

#include <string>

namespace QXHotUpdate {

class AssetDownloadState;

// Downloads a file. If an earlier attempt was cut off, only the missing part is downloaded. Returns true if
// the whole file is there and has the right digest.
bool downloadFile(AssetDownloadState& asset, const std::string& folder);

// Downloads from an address and appends the content to a file. `range` is the part to ask for, as in
// "bytes=1000-"; empty: all.
bool downloadFileUsingHttpLib(const std::string& url, const std::string& outputPath,
                              const std::string& range);

}  // namespace QXHotUpdate
