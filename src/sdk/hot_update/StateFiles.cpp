#include "sdk/hot_update/StateFiles.h"

#include <fstream>
#include <iostream>

#include "engine/services/WholeFile.h"
#include "hot_update/HotUpdateState.pb.h"

namespace QXHotUpdate {

namespace {

void write(const google::protobuf::MessageLite& state, const std::string& path) {
    if (!engine::replaceWholeFile(path, state.SerializeAsString())) {
        std::cerr << "Failed to write hot update state." << std::endl;
    }
}

bool read(google::protobuf::MessageLite& state, const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    state.Clear();
    if (file && state.ParseFromIstream(&file)) return true;
    if (file.is_open()) engine::keepDamagedFile(path);
    std::cerr << "Failed to parse hot update state." << std::endl;
    return false;
}

}  // namespace

void serializeHotUpdateState(const DownloadState& state, const std::string& path) {
    write(state, path);
}

void serializeHotUpdateState(const LocalState& state, const std::string& path) {
    write(state, path);
}

bool deserializeHotUpdateState(DownloadState& state, const std::string& path) {
    return read(state, path);
}

bool deserializeHotUpdateState(LocalState& state, const std::string& path) {
    return read(state, path);
}

}  // namespace QXHotUpdate
