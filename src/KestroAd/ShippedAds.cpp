/*
 * Reads house_ads.json, unpacks the archives it names, then stores the same list of ads for the
 * places it names. An MD5 digest per ad, kept in the store, tells whether an archive has changed.
 * If the JSON cannot be parsed, both loops have nothing to do.
 */
#include "KestroAd/ShippedAds.h"

#include "KestroAd/AdFolders.h"
#include "KestroAd/KestroAd.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"

using engine::FileUtils;
using json11::Json;

namespace {

// Unpacks an ad, unless the same archive was unpacked before. A new version of the game may bring another
// archive of the same name.
void unpackShippedAd(const std::string& archive) {
    FileUtils& files = *FileUtils::getInstance();
    const std::string name = adNameOf(archive), digestKey = "shippedAd_" + name;
    const engine::Data content = files.readBytes(archive);
    if (content.isNull()) return;
    const std::string digest = engine::md5Hex(content.view());
    // Both tests are needed: the digest alone would miss a deleted folder, and the folder alone
    // would miss a changed archive.
    if (hasAdFolder(name) && store().getText(digestKey) == digest) return;
    // The digest is stored only after writing and unpacking have both succeeded, so a failed
    // attempt is repeated on the next call.
    if (files.writeBytes(content, adPath(archive)) && unpackAd(archive)) store().setText(digestKey, digest);
}

}  // namespace

void unpackShippedAds() {
    const Json shipped = json11::parseOrNull(FileUtils::getInstance()->readText("house_ads.json"));
    for (const Json& ad : shipped["ads"].array_items()) unpackShippedAd(ad["Path"].string_value());
    const bool hasServer = !Servers::current().houseAd.empty();
    for (const Json& place : shipped["placements"].array_items()) {
        if (hasServer && !kept().getAdDataArrayString(place.string_value()).empty()) continue;
        const std::string list = Json(KestroAd::makeEntries(shipped["ads"])).dump();
        kept().setAdDataArrayString(place.string_value(), list);
    }
}
