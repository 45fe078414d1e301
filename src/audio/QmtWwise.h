#pragma once
// Starts the sound engine, drives it and tells it where banks lie.

#include <cstdint>
#include <string>
#include <vector>

// For the main thread. Ending the engine ends the object; the next use makes a new one.
class QmtWwise {
public:
    static constexpr uint64_t listener = 1;

    static QmtWwise* GetInstance();

    // False when the engine does not start, or has no "Init.bnk" in the folder. Then there is no sound.
    bool Initialize(const std::string& basePath);
    static void TerminateWwise();

    // Once a frame.
    void UpdateWwise();

    // True when the folder is new.
    bool AddSearchPath(const std::string& path);

    // There is one output, the system's.
    static uint32_t GetDefaultAudioDeviceSharesetId();
    static std::vector<std::string> GetSupportedAudioDeviceSharesets() { return {"System"}; }
    static uint32_t GetSpatialAudioSharesetId() { return 0; }
    static uint32_t GetDefaultAudioDeviceId() { return 0; }
    static bool isCommunicationEnabled() { return false; }

private:
    QmtWwise() = default;

    std::vector<std::string> paths_;
};
