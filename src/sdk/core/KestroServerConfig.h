#pragma once
// The ad configuration, and the parameters in it that the server may replace.

#include <string>

#include "json11/json11.hpp"

// On the main thread.
class KestroServerConfig {
public:
    static KestroServerConfig* getInstance();

    // Reads the ad configuration and decides, once for an installation, which statistics the player takes
    // part in. Does nothing while no service names a configuration.
    void init(int testValue);
    void reloadConfig() { init(adTestValue); }

    json11::Json getJsonServerConfig() const { return adConfig; }
    std::string getParametersForKey(const std::string& key) const;  // empty without one

    // Takes the parameters out of an ad configuration.
    void updateJsonParameters(const std::string& jsonText);

    // The text that the server sent last, kept across runs.
    void setServerConfig(const std::string& jsonText) const;
    std::string getServerConfig() const;

    bool isGameUpdatePrompt() const;  // there is a newer version, and a network
    void gameUpdateToStore() const;

private:
    void _readAdConfig(std::string& text) const;
    void readParameters(const json11::Json& config);
    void forceUpdate() const;

    int adTestValue = 0;
    json11::Json adConfig;
    json11::Json parameters;
};
