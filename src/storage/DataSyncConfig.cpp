/*
 * Fills the settings from a JSON text; a member that is missing or has another type counts as
 * false or as an empty list, so no input needs separate error handling here.
 */
#include "storage/DataSyncConfig.h"

#include "json11/json11.hpp"
#include "json11/parseOrNull.h"

using json11::Json;

DataSyncConfig::DataSyncConfig(const std::string& json) {
    const Json config = json11::parseOrNull(json);
    convertsOldData = config["enableOldDataConvert"].bool_value();
    for (const Json& item : config["insyncExactFiles"].array_items()) insyncFiles.insert(item.string_value());
    for (const Json& item : config["insyncContainsFiles"].array_items()) {
        insyncPathParts.push_back(item.string_value());
    }
    for (const Json& item : config["insyncKVList"].array_items()) insyncKeys.insert(item.string_value());
}
