#include "KestroAd/ShippedAds.h"

#include <algorithm>

#include "KestroAd/KestroAd.h"
#include "engine/files/FileUtils.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"

using engine::FileUtils;
using json11::Json;

void unpackShippedAds() {
    std::string problem;
    FileUtils* const files = FileUtils::getInstance();
    const Json shipped = Json::parse(files->readText("house_ads.json"), problem);
    const auto isNew = [](const Json& place) {
        return KestroFile::getInstance()->getAdDataArrayString(place.string_value()).empty();
    };
    const Json::array& places = shipped["placements"].array_items();
    if (std::ranges::none_of(places, isNew)) return;

    const KestroTool& tool = *KestroTool::getInstance();
    for (const Json& ad : shipped["ads"].array_items()) {
        const std::string& archive = ad["Path"].string_value();
        const std::string path = files->insyncPath() + archive;
        if (!files->folderExists(tool.getFileNameNoSuffix(path))) tool.loadZIP(path, archive, "");
    }
    const std::string list = Json(KestroAd::makeEntries(shipped["ads"])).dump();
    for (const Json& place : places) {
        if (isNew(place)) KestroFile::getInstance()->setAdDataArrayString(place.string_value(), list);
    }
}
