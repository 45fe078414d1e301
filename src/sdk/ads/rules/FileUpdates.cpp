/*
 * Holds the one shared `FileUpdates`, made at the first call.
 */
#include "sdk/ads/rules/FileUpdates.h"

FileUpdates& FileUpdates::connected() {
    static FileUpdates services;
    return services;
}
