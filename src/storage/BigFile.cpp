#include "storage/BigFile.h"

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "jni/Java.h"
#include "storage/PackCipher.h"

using engine::Data;
using engine::FileUtils;
using json11::Json;

namespace {

constexpr char description[] = "bin/Data/mainData";
constexpr std::string_view package = "assets/";

std::string baseName(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

}  // namespace

BigFile* BigFile::getInstance() {
    static BigFile* const only = [] {
        auto* const pack = new BigFile(false);
        // The file layer gets the pack only now, because the constructor must read the pack's description as
        // it is stored.
        FileUtils::getInstance()->setResourcePack(pack);
        return pack;
    }();
    return only;
}

BigFile::BigFile(bool cacheEnabled)
    : cacheEnabled_(cacheEnabled),
      descriptionPath_(FileUtils::getInstance()->fullPath(description)),
      rootPrefix_(descriptionPath_.substr(0, descriptionPath_.find(description))) {
    setupPackName();
    setupConfFileRoot();
}

void BigFile::setupPackName() {
    packageName_ = engine::Java::call<std::string>("engine/Support", "getPackageName").value_or("");
}

void BigFile::setupConfFileRoot() {
    if (descriptionPath_.empty()) return;
    Data data = FileUtils::getInstance()->readBytes(descriptionPath_);
    rc4_crypt(data.bytes(), data.size());
    std::string error;
    const Json tables = Json::parse(std::move(data).takeText(), error);
    if (error.empty()) {
        names_ = tables["path"];
        enciphered_ = tables["decode"];
    } else {
        engine::log("%s cannot be deciphered: %s", descriptionPath_.c_str(), error.c_str());
    }
}

void BigFile::targetFileNameFromDirAndFile(std::string& folder, std::string& file) const {
    const std::string requested = folder + file;
    if (requested.size() < package.size()) return;
    const Json& entry = names_[requested.substr(package.size())];
    if (entry.is_null()) return;
    const std::string stored = std::string(package) + entry["fileName"].string_value();
    file = baseName(stored);
    folder = stored.substr(0, stored.size() - file.size());
}

bool BigFile::needDecode(const std::string& fullPath) const {
    return fullPath.starts_with(rootPrefix_) && !enciphered_[fullPath.substr(rootPrefix_.size())].is_null();
}

void BigFile::rc4_crypt(uint8_t* bytes, size_t size) const {
    if (packageName_.empty()) engine::log("no package name: the resource pack stays enciphered");
    applyPackCipher(packageName_, bytes, size);
}

void BigFile::saveDataToCache(const std::string& fullPath, const uint8_t* bytes, size_t size) {
    if (!cacheEnabled_) return;
    std::lock_guard guard(cacheLock_);
    cache_.insert_or_assign(baseName(fullPath), Data(bytes, size));
}

Data BigFile::getDataFromCache(const std::string& fullPath) const {
    if (!cacheEnabled_) return {};
    std::lock_guard guard(cacheLock_);
    const auto found = cache_.find(baseName(fullPath));
    return found != cache_.end() ? found->second : Data();
}

void BigFile::clearDataCache() {
    std::lock_guard guard(cacheLock_);
    cache_.clear();
}

bool BigFile::cached(const std::string& path, Data& data) {
    data = getDataFromCache(path);
    return !data.isNull();
}
