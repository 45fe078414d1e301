#pragma once

#include <atomic>
#include <chrono>
#include <string>

class KeyValueStore;

namespace engine {

// Keeps the player's settings and saved games: values by key that survive a killed process. Can be used from
// any thread. For a missing key the caller gets `fallback`. A value that was stored as another type is
// converted by the rules of `Value`.
class UserStore {
public:
    static UserStore* getInstance();

    int getInt(const std::string& key, int fallback = 0) const;
    float getFloat(const std::string& key, float fallback = 0) const;
    bool getBool(const std::string& key, bool fallback = false) const;
    std::string getText(const std::string& key, const std::string& fallback = {}) const;

    // The setters store a value under its key. They return false when that fails.
    bool setInt(const std::string& key, int value);
    bool setFloat(const std::string& key, float value);
    bool setBool(const std::string& key, bool value);
    bool setText(const std::string& key, const std::string& value);

    void remove(const std::string& key);

    // Asks the system to write all values to the disk, and does not wait for it. Does nothing if the last
    // request was less than 30 seconds ago. Returns whether the system was asked. Call it after every move of
    // a game: values that are not on the disk yet survive the end of the process, but not a power failure.
    bool flush();
    // Like `flush`, but without the limit of 30 seconds. For moments after which the phone may be switched
    // off.
    void flushNow();

private:
    UserStore();

    KeyValueStore* const store_;
    std::atomic<std::chrono::steady_clock::time_point> lastFlush_{};
};

}  // namespace engine
