#pragma once
// The player's settings and saved games: values by key that survive a killed process.

#include <atomic>
#include <chrono>
#include <string>

class KeyValueStore;

namespace engine {

// Safe from any thread. An absent key gives the caller's default; a value written as another kind converts as
// `Value` does.
class UserStore {
public:
    static UserStore* getInstance();

    int getInt(const std::string& key, int fallback = 0) const;
    float getFloat(const std::string& key, float fallback = 0) const;
    bool getBool(const std::string& key, bool fallback = false) const;
    std::string getText(const std::string& key, const std::string& fallback = {}) const;

    // False when the value could not be stored.
    bool setInt(const std::string& key, int value);
    bool setFloat(const std::string& key, float value);
    bool setBool(const std::string& key, bool value);
    bool setText(const std::string& key, const std::string& value);

    void remove(const std::string& key);

    // Only a power failure can lose what the system has not written yet. So `flush`, which comes after every
    // move of a game, makes it write at most every 30 seconds, and tells whether it did. `flushNow` is for
    // moments after which the phone may be switched off. Neither waits.
    bool flush();
    void flushNow();

private:
    UserStore();

    KeyValueStore* const store_;
    std::atomic<std::chrono::steady_clock::time_point> lastFlush_{};
};

}  // namespace engine
