#include "KestroAd/ShippedAds.h"

#include "KestroAd/AdFolders.h"
#include "KestroAd/KestroAd.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/Servers.h"

using engine::FileUtils;
using json11::Json;

void unpackShippedAds() {
    FileUtils* const files = FileUtils::getInstance();
    const Json shipped = json11::parseOrNull(files->readText("house_ads.json"));
    for (const Json& ad : shipped["ads"].array_items()) {
        const std::string& archive = ad["Path"].string_value();
        if (hasAdFolder(adNameOf(archive))) continue;
        if (files->writeBytes(files->readBytes(archive), adPath(archive))) unpackAd(archive);
    }
    KestroFile& stored = *KestroFile::getInstance();
    const bool hasServer = !Servers::current().houseAd.empty();
    for (const Json& place : shipped["placements"].array_items()) {
        if (hasServer && !stored.getAdDataArrayString(place.string_value()).empty()) continue;
        const std::string list = Json(KestroAd::makeEntries(shipped["ads"])).dump();
        stored.setAdDataArrayString(place.string_value(), list);
    }
}
