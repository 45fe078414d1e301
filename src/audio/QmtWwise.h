#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Starts and drives the sound engine, and tells it which folders have banks. For the main thread only.
// TerminateWwise also deletes the object, and the next GetInstance makes a new one.
class QmtWwise {
public:
    static constexpr uint64_t listener = 1;

    static QmtWwise* GetInstance();

    // Starts the sound engine. Returns whether it has started and has found "Init.bnk".
    bool Initialize(const std::string& basePath);
    static void TerminateWwise();

    // Lets the sound engine do what was asked of it since the last frame. To be called once a frame.
    void UpdateWwise();

    // Adds a folder in which the sound engine looks for banks. Returns false if the folder was added before.
    bool AddSearchPath(const std::string& path);

    // Returns the id of the system's sound output, which is the only one.
    static uint32_t GetDefaultAudioDeviceSharesetId();
    static std::vector<std::string> GetSupportedAudioDeviceSharesets() { return {"System"}; }
    static uint32_t GetSpatialAudioSharesetId() { return 0; }
    static uint32_t GetDefaultAudioDeviceId() { return 0; }
    static bool isCommunicationEnabled() { return false; }

private:
    QmtWwise() = default;

    std::vector<std::string> paths_;
};
