#pragma once
// Reads the settings of the remote event log from "app.txt", and opens the storage for the log's data.

#include <string>

#include "kvstore/KeyValueStore.h"
#include "sdk/core/KestroAppConfig.h"

inline std::string logSetting(const std::string& key, const std::string& absent = "") {
    return KestroAppConfig::getInstance()->getConfigStringValue("ZubGoolgLog", key, absent);
}

inline KeyValueStore& logStore() {
    return *KeyValueStore::open("zub.kestro.log");
}
