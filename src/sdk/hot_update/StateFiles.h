#pragma once
// The files that keep what the hot update knows: each is one message.

#include <string>

namespace QXHotUpdate {

class DownloadState;
class LocalState;

// A process killed at any moment leaves the old file or the new one.
void serializeHotUpdateState(const DownloadState& state, const std::string& path);
void serializeHotUpdateState(const LocalState& state, const std::string& path);

// False for a missing or damaged file; the message then holds the entries before the damage, and a copy of
// the file is kept.
bool deserializeHotUpdateState(DownloadState& state, const std::string& path);
bool deserializeHotUpdateState(LocalState& state, const std::string& path);

}  // namespace QXHotUpdate
