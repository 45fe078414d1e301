#pragma once
// The SDK's tools: chance, A/B tests, days since the first launch, stopwatches, files, text codecs.

#include <cstdint>
#include <map>
#include <random>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "sdk/core/KestroTime.h"

namespace engine {
class Node;
}

// On the main thread. All times come from the device's clock, in whole seconds unless said.
class KestroTool {
public:
    static KestroTool* getInstance();

    void SetLogMode(bool on) { logMode = on; }
    bool IsLogMode() const { return logMode; }

    std::string getCurrentLanguageCode() const;  // two letters

    // Both ends possible.
    int randomInt(int min, int max);
    int randomIntEx(int min, int max);
    std::vector<int> randomIntVector(int min, int max, int count);  // all different
    float randomFloat(float min, float max);
    std::string randomString(int length);  // lower-case letters and digits

    // A number drawn once for this installation. It is drawn again when it no longer is among the values.
    int getABTestRandomValue(const std::string& key, const std::set<int>& values);  // 0 without values
    int getABTestRandomInt(const std::string& key, int start, int end);

    // The same, but drawn anew by each call of the first run, and fixed from the second on.
    int getABTestForFirstLaunchRandom(const std::string& key, int min, int max);
    int getABTestForFirstLaunchRandom(const std::string& key, const std::set<int>& values);
    int getABCTestForFirstLaunchRandom(const std::string& key, std::span<const int> values);

    // Parts of names. Without the sign that is looked for, the whole text.
    bool isPath(const std::string& text) const;
    std::string getFileNameForPath(const std::string& path) const;
    std::string getFileNameNoSuffix(const std::string& name) const;
    std::string getSuffix(const std::string& name) const;

    std::vector<std::string> getFilePathVector(const std::string& folder) const;  // names of its files

    // Unpacks an archive into the folder that it lies in and removes it. False when something fails; what was
    // unpacked stays.
    bool unCompress(const std::string& path, const std::string& password) const;
    // Copies the app's file `name` to `path` first, unless there is one; without a path into the writable
    // folder.
    bool loadZIP(const std::string& path, const std::string& name, const std::string& password) const;
    bool loadZIP(const std::string& name, const std::string& password) const;

    void swallowTouches(engine::Node* node) const;  // none reaches what lies below it
    void smartScaleHeightNoContentSize(engine::Node* node) const;
    void openKestroCpiUrl() const;  // the company's page

    int getClientTimestamp() const;
    int getCurTimeSec() const;
    int getIntervalSecForFirstLaunch() const;
    int getIntervalMinForFirstLaunch() const;
    int getIntervalDayForFirstLaunch() const;     // spells of 24 hours, from 1
    int getIntervalDayForFirstLaunchUTC() const;  // calendar days, from 0
    int getIntervalDayForFirstLaunchUTC(int64_t time) const;
    int getIntervalDayForInstall() const;

    // Stopwatches by name. One that does not run reads 0, as does one whose clock was set back.
    void resetStartTime(const std::string& name);
    void setStartTime(const std::string& name, int secondsAgo = 0);
    int getIntervalTimeForStart(const std::string& name);
    void setStartTimeMsec(const std::string& name);  // milliseconds of processor time
    int getIntervalTimeMsecForStart(const std::string& name);

    std::string getMD5(const std::string& text) const;  // 32 digits; empty for an empty text
    bool isMemorySafe() const;

    KestroTimeInfo getTimeInfo() const;
    int64_t getCalibrateTimestamp() const;

    // Texts made short and fit for addresses. What is damaged gives an empty text.
    std::string compress(const std::string& text) const;
    std::string decompress(const std::string& text) const;
    // The same, and unreadable at a glance; there is no key. A text ends at its first zero byte.
    std::string encrypt(const std::string& text);
    std::string decrypt(const std::string& text) const;

private:
    KestroTool();

    bool logMode = false;
    std::minstd_rand generator;  // cheap; of the random texts
    std::map<std::string, int> startTimes;
};
