#pragma once
// The state files of the hot update. Each holds one message of HotUpdateState.proto.

#include <string>

namespace QXHotUpdate {

class DownloadState;
class LocalState;

// Writes a state file. If the process is killed meanwhile, the file has either its old content or all of the
// new.
void serializeHotUpdateState(const DownloadState& state, const std::string& path);
void serializeHotUpdateState(const LocalState& state, const std::string& path);

// Reads a state file. Returns false if it is missing or damaged. Then `state` holds the entries before the
// damage, and a copy of the damaged file is kept.
bool deserializeHotUpdateState(DownloadState& state, const std::string& path);
bool deserializeHotUpdateState(LocalState& state, const std::string& path);

}  // namespace QXHotUpdate
