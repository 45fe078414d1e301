#pragma once
// Reads the settings of the remote event log from "app.txt", and opens the storage for the log's data.

#include <string>

#include "kvstore/KeyValueStore.h"
#include "sdk/core/Parts.h"

inline std::string logSetting(const std::string& key, const std::string& absent = "") {
    return appConfig().getConfigStringValue("ZubGoolgLog", key, absent);
}

inline KeyValueStore& logStore() {
    return *KeyValueStore::open("zub.kestro.log");
}
