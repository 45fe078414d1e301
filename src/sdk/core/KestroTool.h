#pragma once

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

// The SDK's tools: random numbers, A/B tests, days since the first launch, stopwatches, files, text codecs.
// Main thread only. Times are whole seconds by the device's clock, unless a comment says otherwise.
class KestroTool {
public:
    static KestroTool* getInstance();

    void SetLogMode(bool on) { logMode = on; }
    bool IsLogMode() const { return logMode; }

    std::string getCurrentLanguageCode() const;  // two letters, as in "en"

    // Returns a number from `min` to `max`, both included.
    int randomInt(int min, int max);
    // Returns a number from `min` to `max`, both included. Uses a quicker generator than `randomInt`.
    int randomIntEx(int min, int max);
    // Returns `count` different numbers from `min` to `max`, in random order.
    std::vector<int> randomIntVector(int min, int max, int count);
    float randomFloat(float min, float max);
    std::string randomString(int length);  // lower-case letters and digits

    // Returns one of `values`, chosen at random once for this installation. Chooses again if the stored value
    // is no longer among them. Returns 0 if `values` is empty.
    int getABTestRandomValue(const std::string& key, const std::set<int>& values);
    // Like `getABTestRandomValue`, but returns a number from `start` to `end`.
    int getABTestRandomInt(const std::string& key, int start, int end);

    // Returns a random number from `min` to `max`. In the first run of the app, each call makes a new number
    // and stores it under `key`. Later runs return the stored number, or 0 if there is none.
    int getABTestForFirstLaunchRandom(const std::string& key, int min, int max);
    // Returns one of `values`. In the first run of the app, each call chooses at random and stores the choice
    // under `key`. Later runs return the stored choice, or 0 if there is none.
    int getABTestForFirstLaunchRandom(const std::string& key, const std::set<int>& values);
    // Like `getABTestForFirstLaunchRandom`; a value that is listed twice is chosen twice as often.
    int getABCTestForFirstLaunchRandom(const std::string& key, std::span<const int> values);

    // ---- Parts of file names. If a name does not contain the separator, the whole name is returned.

    bool isPath(const std::string& text) const;
    std::string getFileNameForPath(const std::string& path) const;
    std::string getFileNameNoSuffix(const std::string& name) const;
    std::string getSuffix(const std::string& name) const;

    // Returns the names of the files in a folder.
    std::vector<std::string> getFilePathVector(const std::string& folder) const;

    // ---- Archives.

    // Unpacks an archive into the folder that it lies in, then removes the archive. Returns false if
    // something fails; files that were unpacked before the failure stay.
    bool unCompress(const std::string& path, const std::string& password) const;
    // Unpacks the archive at `path` as `unCompress` does. If there is no archive at `path`, the app's file
    // `name` is copied there first.
    bool loadZIP(const std::string& path, const std::string& name, const std::string& password) const;
    // Unpacks the archive `name` in the writable folder as `unCompress` does. If the archive is missing
    // there, the app's file of that name is copied into the folder first.
    bool loadZIP(const std::string& name, const std::string& password) const;

    // ---- Nodes, and the company's page.

    // Lets no touch reach the nodes behind this one, even if the touch does not hit this node.
    void swallowTouches(engine::Node* node) const;
    void smartScaleHeightNoContentSize(engine::Node* node) const;
    void openKestroCpiUrl() const;  // opens the company's page in the browser

    // ---- The time, and how long it is since the first launch.

    int getClientTimestamp() const;
    int getCurTimeSec() const;
    int getIntervalSecForFirstLaunch() const;
    int getIntervalMinForFirstLaunch() const;
    // Number of the present 24-hour period since the first launch, from 1.
    int getIntervalDayForFirstLaunch() const;
    // Calendar days (UTC) since the day of the first launch; 0 on that day.
    int getIntervalDayForFirstLaunchUTC() const;
    int getIntervalDayForFirstLaunchUTC(int64_t time) const;
    int getIntervalDayForInstall() const;

    // ---- Stopwatches by name. A stopwatch that was not started shows 0.

    void resetStartTime(const std::string& name);
    void setStartTime(const std::string& name, int secondsAgo = 0);
    int getIntervalTimeForStart(const std::string& name);
    // Starts a stopwatch that counts the program's processor time, for `getIntervalTimeMsecForStart`.
    void setStartTimeMsec(const std::string& name);
    // Returns the milliseconds of processor time that the program has used since `setStartTimeMsec`.
    int getIntervalTimeMsecForStart(const std::string& name);

    // ---- Digests, and the device's memory.

    std::string getMD5(const std::string& text) const;  // 32 hexadecimal digits; empty for an empty text
    bool isMemorySafe() const;

    // ---- The time, corrected by a time server.

    KestroTimeInfo getTimeInfo() const;
    int64_t getCalibrateTimestamp() const;

    // ---- Texts packed for web addresses.

    // Compresses a text and writes it in characters that a web address may contain.
    std::string compress(const std::string& text) const;
    // Undoes `compress`. Returns an empty text if the text is damaged.
    std::string decompress(const std::string& text) const;
    // Compresses a text and mixes its characters up, so that it cannot be read at a glance. A web address may
    // contain the result. There is no key. The text is cut at its first zero byte.
    std::string encrypt(const std::string& text);
    // Undoes `encrypt`. Returns an empty text if the text is damaged.
    std::string decrypt(const std::string& text) const;

private:
    KestroTool();

    bool logMode = false;
    std::minstd_rand generator;  // quick and simple; only `randomIntEx` and `randomString` use it
    std::map<std::string, int> startTimes;
};
