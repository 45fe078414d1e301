/*
 * Joins two kinds of storage under one name: typed values pass straight to a KeyValueStore, and
 * whole files lie in a folder of their own. The constructor derives the identifier and both
 * folders once, then `open` attaches the store and lists the files. File functions without a
 * callback work at once on the calling thread; those with one hand their work to the TaskPool. The
 * folders and the key never change afterwards, so a space can be closed and opened again as the
 * same object.
 */
#include "storage/DataSaveSpace.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/services/TaskPool.h"
#include "engine/services/WholeFile.h"
#include "kvstore/KeyValueStore.h"
#include "storage/SpaceFolders.h"

using engine::FileUtils;
using engine::TaskPool;

namespace {

// The part comes before the name: part "mmkv" and name "a" give "/mmkv/a" below the sync or the
// local folder. The values and the files of one space therefore lie in separate trees.
std::string folderOf(const char* part, const std::string& name, bool sync) {
    return (sync ? Utils::getSyncDir() : Utils::getLocalDir()) + "/" + part + "/" + name;
}

// Reads and writes share this one task type. The order that callers rely on, such as a read that
// follows a write of the same file, depends on that.
void inBackground(std::function<void()> work) {
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr, std::move(work));
}

}  // namespace

DataSaveSpace::DataSaveSpace(const std::string& name, const std::string& cryptKey, bool sync)
    : identifier_((sync ? "_sync_" : "_local_") + name),
      cryptKey_(cryptKey),
      storeFolder_(folderOf("mmkv", name, sync)),
      documentFolder_(folderOf("document", name, sync)) {
    open();
}

// May run again after `close`. It replaces the store pointer and rebuilds the list of names, so
// both fit what is in the folders now.
void DataSaveSpace::open() {
    store_ = KeyValueStore::open(identifier_, cryptKey_, storeFolder_);
    FileUtils& files = *FileUtils::getInstance();
    files.createFolder(documentFolder_);
    // Without this, a second opening would keep names of files from the earlier content of the
    // folder.
    fileNames_.clear();
    for (const std::string& path : files.listFiles(documentFolder_)) {
        // A path with "/" at its end stands for a folder, and the suffix marks a write that was
        // never completed. Neither counts as a file of the space.
        if (path.ends_with('/') || path.ends_with(engine::unfinishedSuffix)) continue;
        // The added 1 skips the "/" after the folder: with the folder "/d/document/a" of 13
        // characters, "/d/document/a/x.json" is cut at 14 and gives "x.json".
        fileNames_.insert(path.substr(documentFolder_.size() + 1));
    }
}

// The pointer in `store_` is not reset here, so `open` has to run before the values are used
// again.
void DataSaveSpace::close() {
    store_->close();
}

// ---- Values

bool DataSaveSpace::getBoolForKey(const std::string& key, bool fallback, bool* found) const {
    return store_->getBool(key, fallback, found);
}

bool DataSaveSpace::setBoolForKey(const std::string& key, bool value) {
    return store_->setBool(key, value);
}

int32_t DataSaveSpace::getIntegerForKey(const std::string& key, int32_t fallback, bool* found) const {
    return store_->getInt32(key, fallback, found);
}

bool DataSaveSpace::setIntegerForKey(const std::string& key, int32_t value) {
    return store_->setInt32(key, value);
}

int64_t DataSaveSpace::getInt64ForKey(const std::string& key, int64_t fallback, bool* found) const {
    return store_->getInt64(key, fallback, found);
}

bool DataSaveSpace::setInt64ForKey(const std::string& key, int64_t value) {
    return store_->setInt64(key, value);
}

float DataSaveSpace::getFloatForKey(const std::string& key, float fallback, bool* found) const {
    return store_->getFloat(key, fallback, found);
}

bool DataSaveSpace::setFloatForKey(const std::string& key, float value) {
    return store_->setFloat(key, value);
}

double DataSaveSpace::getDoubleForKey(const std::string& key, double fallback, bool* found) const {
    return store_->getDouble(key, fallback, found);
}

bool DataSaveSpace::setDoubleForKey(const std::string& key, double value) {
    return store_->setDouble(key, value);
}

std::string DataSaveSpace::getStringForKey(const std::string& key, const std::string& fallback,
                                           bool* found) const {
    return store_->getText(key, fallback, found);
}

bool DataSaveSpace::setStringForKey(const std::string& key, const std::string& value) {
    return store_->setText(key, value);
}

std::vector<std::string> DataSaveSpace::getVectorForKey(const std::string& key,
                                                        const std::vector<std::string>& fallback,
                                                        bool* found) const {
    return store_->getTextList(key, fallback, found);
}

bool DataSaveSpace::setVectorForKey(const std::string& key, const std::vector<std::string>& value) {
    return store_->setTextList(key, value);
}

std::string DataSaveSpace::getDataForKey(const std::string& key, const std::string& fallback,
                                         bool* found) const {
    // A missing key yields `fallback`, which then passes through the same checks and the same
    // decoding as a stored text.
    const std::string text = getStringForKey(key, fallback, found);
    const auto fail = [](const std::string& reason) {
        throw std::runtime_error("Invalid base64 encoded data - " + reason);
    };
    if (text.size() % 4 != 0) fail("Size not divisible by 4");
    // The size is a multiple of 4 here, so a text that is not empty has at least the four
    // characters that are counted. "QQ==" passes with two signs and gives the single byte "A".
    if (!text.empty() && std::count(text.end() - 4, text.end(), '=') > 2)
        fail("Found more than 2 padding signs");
    engine::Data bytes = engine::base64Decode(text);
    // The decoder skips white space, but `setDataForKey` never writes any.
    if (bytes.isNull() || text.find_first_of(" \t\r\n") != std::string::npos) fail("Invalid character");
    return std::move(bytes).takeText();
}

// Base64 lets bytes of any value, zeros included, go through a text value, at the cost of four
// characters for three bytes.
bool DataSaveSpace::setDataForKey(const std::string& key, const std::string& bytes) {
    return setStringForKey(key, engine::base64Encode(bytes));
}

bool DataSaveSpace::backupMMKV() {
    // `restoreMMKV` builds the same path, so the two must be changed together.
    return store_->backup(storeFolder_ + "/backup");
}

bool DataSaveSpace::restoreMMKV() {
    return store_->restore(storeFolder_ + "/backup");
}

// ---- Files

void DataSaveSpace::addSearchPath(bool front) {
    FileUtils::getInstance()->addSearchPath(documentFolder_, front);
}

bool DataSaveSpace::persistFile(const std::string& name, const std::string& content) {
    // The name is listed only after the write has succeeded, so a failed write leaves the list as
    // it was.
    if (!engine::replaceWholeFile(getFilesFolder() + name, content)) return false;
    fileNames_.insert(name);
    return true;
}

bool DataSaveSpace::persistFile(const std::string& name, const std::string& content, Written callback) {
    // The task gets its own copies of the path and the content. It needs neither the caller's
    // strings nor this object when it runs.
    inBackground([path = getFilesFolder() + name, content, callback = std::move(callback)] {
        const bool success = engine::replaceWholeFile(path, content);
        if (callback) callback(success);
    });
    // The set is changed on the calling thread, because the background thread must not touch it
    // while others read it. The returned true means only that the work is queued; the callback
    // tells how it ended.
    fileNames_.insert(name);
    return true;
}

bool DataSaveSpace::readFile(const std::string& name, std::string& content) const {
    auto found = engine::readWholeFile(getFilesFolder() + name);
    // On failure `content` keeps what the caller had in it.
    if (!found) return false;
    content = std::move(*found);
    return true;
}

bool DataSaveSpace::readFile(const std::string& name, Read callback) const {
    inBackground([path = getFilesFolder() + name, callback = std::move(callback)] {
        // A file that cannot be read arrives as an empty text, just like an empty file.
        const std::string content = engine::readWholeFile(path).value_or("");
        if (callback) callback(content);
    });
    return true;
}

bool DataSaveSpace::readPartialFile(const std::string& name, std::string& content, size_t position,
                                    size_t length) const {
    std::ifstream file(getFilesFolder() + name, std::ios::binary);
    if (!file) return false;
    content.assign(length, '\0');
    file.seekg(static_cast<std::streamoff>(position));
    file.read(content.data(), static_cast<std::streamsize>(length));
    // Reading up to the very last byte still counts as good: in a file of 10 bytes, 4 bytes from
    // position 6 succeed, but 5 bytes fail.
    return file.good();
}

bool DataSaveSpace::removeFile(const std::string& name) {
    return FileUtils::getInstance()->removeFile(getFilesFolder() + name);
}
