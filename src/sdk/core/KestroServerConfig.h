#pragma once

#include <string>

#include "json11/json11.hpp"

// Keeps the ad configuration, and the parameters in it that the server may replace. Main thread only.
class KestroServerConfig {
public:
    static KestroServerConfig* getInstance();

    // Reads the ad configuration and decides, once for each installation, in which statistics the player
    // takes part. Also starts an update of the app if the parameters demand it. If `AdSettings` names no
    // file, only keeps `testValue`.
    void init(int testValue);
    void reloadConfig() { init(adTestValue); }

    json11::Json getJsonServerConfig() const { return adConfig; }
    // Returns the text of a parameter; empty if there is none.
    std::string getParametersForKey(const std::string& key) const;

    // Replaces the parameters by those of another ad configuration, and starts an update of the app if they
    // demand it. An unreadable text changes nothing.
    void updateJsonParameters(const std::string& jsonText);

    // Stores the text of an ad configuration that the server has sent.
    void setServerConfig(const std::string& jsonText) const;
    std::string getServerConfig() const;

    bool isGameUpdatePrompt() const;  // whether there is a newer version of the app and the device is online
    void gameUpdateToStore() const;

private:
    void _readAdConfig(std::string& text) const;
    void readParameters(const json11::Json& config);
    void forceUpdate() const;

    int adTestValue = 0;
    json11::Json adConfig;
    json11::Json parameters;
};
