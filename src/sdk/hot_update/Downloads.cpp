#include "sdk/hot_update/Downloads.h"

#include <fmt/format.h>

#include <cstdlib>
#include <fstream>
#include <iostream>

#include "hot_update/HotUpdateState.pb.h"
#include "sdk/hot_update/Connections.h"
#include "sdk/hot_update/PatchFiles.h"

namespace QXHotUpdate {

namespace {

constexpr int wholeContent = 200, partOfContent = 206, nothingMoreInFile = 416;

bool isContent(int status) {
    return status == wholeContent || status == partOfContent;
}

// Downloads from `url` into `file` and returns the status of the answer. Returns 0 if no whole answer came,
// or if the file is too large for the disk. The page that comes with an error is not written to the file.
int request(const std::string& url, const std::string& outputPath, std::ofstream& file,
            const std::string& range) {
    const size_t scheme = url.find("://");
    const size_t path = url.find('/', scheme == url.npos ? 2 : scheme + 3);
    const auto client = path == url.npos ? nullptr : connectTo(url.substr(0, path));
    if (!client) return 0;
    httplib::Headers headers = {{"Accept-Encoding", "gzip, deflate"}};
    if (!range.empty()) headers.emplace("Range", range);
    int refusal = 0;
    const httplib::Result result = client->Get(
        url.substr(path), headers,
        [&](const httplib::Response& response) {
            if (!isContent(response.status)) refusal = response.status;
            // Empty if the answer does not tell its size.
            const std::string size = response.get_header_value("Content-Length");
            return refusal == 0 && hasRoomFor(std::strtoull(size.c_str(), nullptr, 10), outputPath);
        },
        [&](const char* bytes, size_t size) {
            return hasRoomFor(size, outputPath) && file.write(bytes, static_cast<std::streamsize>(size));
        });
    return result ? result->status : refusal;
}

int append(const std::string& url, const std::string& outputPath, const std::string& range) {
    std::ofstream file(outputPath, std::ios::binary | std::ios::app);
    if (!file) {
        std::cerr << "Failed to open the file: " << outputPath << std::endl;
        return 0;
    }
    int status = request(url, outputPath, file, range);
    file.close();
    if (!file) status = 0;
    if (!isContent(status)) {
        std::cerr << "HTTP error: " << (status ? std::to_string(status) : "unknown") << std::endl;
    }
    return status;
}

bool bring(const AssetDownloadState& asset, const std::string& target) {
    const int64_t size = files().fileSize(target);
    // The file may be complete already, if an earlier run was killed after its last byte.
    if (_checkMD5(target, asset.md5())) return true;
    const int status = append(asset.downloadurl(), target, size < 0 ? "" : fmt::format("bytes={}-", size));
    if (isContent(status) && _checkMD5(target, asset.md5())) return true;
    // Removes the wrong bytes, so that the next attempt begins anew.
    if (isContent(status) || status == nothingMoreInFile) files().removeFile(target);
    return false;
}

}  // namespace

bool downloadFile(AssetDownloadState& asset, const std::string& folder) {
    asset.set_stage(ASSET_DOWNLOADING);
    const std::string target = fmt::format("{}/{}", folder, asset.fileid());
    if (!leadsInside(asset.fileid()) || !bring(asset, target)) {
        asset.set_stage(ASSET_DOWNLOAD_ERROR);
        return false;
    }
    asset.set_stage(ASSET_DOWNLOADED);
    asset.set_filesize(files().fileSize(target));
    return true;
}

bool downloadFileUsingHttpLib(const std::string& url, const std::string& outputPath,
                              const std::string& range) {
    return isContent(append(url, outputPath, range));
}

}  // namespace QXHotUpdate
