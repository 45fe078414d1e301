#include "sdk/hot_update/StateFiles.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include <iostream>
#include <memory>

#include "engine/services/WholeFile.h"
#include "hot_update/HotUpdateState.pb.h"

using google::protobuf::MessageLite;

namespace QXHotUpdate {

namespace {

void write(const MessageLite& state, const std::string& path) {
    if (!engine::replaceWholeFile(path, state.SerializeAsString())) {
        std::cerr << "Failed to write hot update state." << std::endl;
    }
}

// Reads a damaged state file up to the first damaged entry. The library itself would also keep that entry,
// with zeros in place of missing text.
void readWholeEntries(MessageLite& state, const std::string& content) {
    const auto* const bytes = reinterpret_cast<const uint8_t*>(content.data());
    google::protobuf::io::CodedInputStream input(bytes, static_cast<int>(content.size()));
    const std::unique_ptr<MessageLite> entry(state.New());
    state.Clear();
    for (int begin = 0; const uint32_t tag = input.ReadTag(); begin = input.CurrentPosition()) {
        if (!google::protobuf::internal::WireFormatLite::SkipField(&input, tag)) return;
        if (!entry->ParseFromArray(bytes + begin, input.CurrentPosition() - begin)) return;
        state.CheckTypeAndMergeFrom(*entry);
    }
}

bool read(MessageLite& state, const std::string& path) {
    const std::optional<std::string> content = engine::readWholeFile(path);
    if (content && state.ParseFromString(*content)) return true;
    if (content) engine::keepDamagedFile(path);
    readWholeEntries(state, content.value_or(""));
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
