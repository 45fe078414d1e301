#include "kvstore/KeyValueStore.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>

#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "engine/services/WholeFile.h"
#include "engine/services/Worker.h"
#include "kvstore/RecordFormat.h"
#include "kvstore/StoreFile.h"

namespace {

using Kind = KeyValueStore::Kind;

constexpr size_t smallestFile = 16 * 1024;
constexpr size_t smallestBusyFile = 1024 * 1024;
constexpr size_t largestRecord = 1 << 30;
// How many zero bytes `moveToFront` leaves between the records and its copy of the valid ones. No record
// begins with zeros, so a reader stops there and does not take the copy for further records.
constexpr size_t gap = 16;

struct Registry {
    std::mutex lock;
    std::string root;
    std::map<std::string, KeyValueStore*> stores;
};

// Returns the list of all stores. The list and the stores are never destroyed, because static objects write
// values in their destructors.
Registry& registry() {
    static Registry& only = *new Registry;
    return only;
}

// Returns the thread that waits for the disk, so that the callers of `flushSoon` need not. The program does
// not end before this thread has finished its work.
engine::Worker& flusher() {
    static engine::Worker* const only = [] {
        std::atexit([] { flusher().finish(); });
        return new engine::Worker;
    }();
    return *only;
}

std::atomic<int> lowestLoggedPriority = engine::LogPriority::Info;

void note(int priority, const std::string& text) {
    if (priority >= lowestLoggedPriority) engine::androidLog(priority, "kvstore", "%s", text.c_str());
}

std::string fileNameOf(const std::string& id) {
    std::string name;
    for (const char c : id) {
        const bool plain = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') ||
                           c == '.' || c == '_' || c == '-';
        name += plain ? std::string(1, c) : engine::format("%%%02X", static_cast<unsigned char>(c));
    }
    return name;
}

template <class T>
std::string bytesOf(T value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}

template <class T>
T numberIn(std::string_view bytes) {
    T value{};
    std::memcpy(&value, bytes.data(), std::min(bytes.size(), sizeof value));
    return value;
}

std::string packed(const std::vector<std::string>& list) {
    std::string bytes;
    for (const std::string& text : list) bytes += bytesOf(static_cast<uint32_t>(text.size())) + text;
    return bytes;
}

std::vector<std::string> unpacked(std::string_view bytes) {
    std::vector<std::string> list;
    uint32_t size;
    while (bytes.size() >= sizeof size) {
        std::memcpy(&size, bytes.data(), sizeof size);
        bytes.remove_prefix(sizeof size);
        list.emplace_back(bytes.substr(0, size));
        bytes.remove_prefix(list.back().size());
    }
    return list;
}

// Returns the value if it is of the type T. Otherwise returns `fallback` and sets `found` to false.
template <class T>
T valueOr(KeyValueStore::Any value, const T& fallback, bool* found) {
    T* const own = std::get_if<T>(&value);
    if (found) *found = own != nullptr;
    if (!own) return fallback;
    return std::move(*own);
}

}  // namespace

struct KeyValueStore::State {
    explicit State(const std::string& id) : id(id) {}

    const std::string id;
    mutable std::mutex lock;
    bool isOpen = false;
    bool wrongKey = false;
    bool refusalNoted = false;
    bool isFull = false;  // true if the last change could not be written; further failures are not logged
    bool isDamaged = false;
    // Whether a copy of the damaged file could be made; empty before the first attempt.
    std::optional<bool> damageKept;
    bool isUnreadable = false;
    std::string folder;
    RecordFormat format;

    StoredValues records;
    std::unique_ptr<WriterLock> writerLock;
    std::shared_ptr<StoreFile> file;  // the file, open for writing; null while this process cannot write it
    RecordFormat::Counts counts;      // where the records are in the file
    uint64_t living = 0;              // bytes of the valid records: the last one of each key
    uint64_t leftover = 0;            // bytes found after the last record when the file was read

    std::string path(const std::string& inFolder) const { return inFolder + '/' + fileNameOf(id) + ".kv"; }

    void open(const std::string& cryptKey, const std::string& inFolder) {
        isOpen = true;
        wrongKey = refusalNoted = isFull = false;
        damageKept.reset();
        folder = inFolder;
        format = RecordFormat(cryptKey);
        std::error_code error;
        std::filesystem::create_directories(folder, error);
        if (!becomeWriter() && !wrongKey) load();
    }

    void close() {
        isOpen = false;
        records.clear();
        file.reset();
        writerLock.reset();
    }

    // Reads the file. Returns true if new records can be appended to it.
    bool load() {
        const auto bytes = engine::readWholeFile(path(folder));
        RecordFormat::Content content = format.decodeFile(bytes.value_or(""));
        wrongKey = content.wrongKey;
        isDamaged = bytes && !wrongKey && !content.isWhole;
        std::error_code error;
        isUnreadable = !bytes && std::filesystem::exists(path(folder), error);
        records = std::move(content.records);
        counts = content.counts;
        leftover = content.leftover;
        living = 0;
        for (const auto& [key, record] : records) living += format.encodedSize(key, record);
        if (wrongKey) note(engine::LogPriority::Error, path(folder) + " was written with another key");
        return content.isWhole && !records.empty();
    }

    // Returns whether this process can write the store, and opens the file for writing if necessary. Called
    // before every change, because another process that was the writer may have ended meanwhile.
    bool becomeWriter() {
        if (file) return true;
        if (!isOpen || wrongKey) return false;
        // After a failed write the file is closed, but this process still has the lock.
        if (!writerLock) writerLock = WriterLock::take(path(folder) + ".lock");
        if (!writerLock) {
            if (!refusalNoted) note(engine::LogPriority::Error, path(folder) + " can only be read now");
            refusalNoted = true;
            return false;
        }
        // A file that belongs to another user, as after a start by `sudo`, cannot be written, but it can be
        // replaced.
        if (load() && access(path(folder).c_str(), W_OK) == 0) {
            file = StoreFile::open(path(folder), smallestFile);
            if (file) goOn();
        } else if (!wrongKey) {
            if (isDamaged && !damageKept) damageKept = engine::keepDamagedFile(path(folder));
            if (isUnreadable || (isDamaged && !*damageKept)) {
                putAside();
            } else {
                rewrite(0);
            }
        }
        if (!file) writerLock.reset();
        return file != nullptr;
    }

    // Renames the store's file and begins a new one. Called when the old file cannot be read, or is damaged
    // and cannot be copied. The old file is kept because the disk may be able to read it later. If no new
    // file can be made, the old one gets its name back.
    void putAside() {
        const std::string copy = path(folder) + std::string(engine::damagedSuffix);
        std::error_code problem;
        std::filesystem::rename(path(folder), copy, problem);
        if (!rewrite(0)) {
            if (!problem) std::filesystem::rename(copy, path(folder), problem);
            return;
        }
        const std::string outcome =
            problem ? " could not be put aside: " + problem.message() : " is put aside as " + copy;
        note(engine::LogPriority::Error, path(folder) + outcome);
    }

    // Prepares an existing file for new records. If the file's last writer was stopped in the middle of a
    // change, finishes or removes that change.
    void goOn() {
        // Overwrites all bytes after the counted records with zeros. Otherwise these old bytes could be read
        // as records once new records end in front of them.
        write(counts.used, std::string(leftover, '\0'));
        writeCounts();
        if (counts.past > 0) endMove();
    }

    // Replaces the file by a new one that holds only the last record of each key. If `furtherBytes` is not 0,
    // the new file must also have room for so many more bytes. If the disk lacks this room, returns false and
    // keeps the old file.
    bool rewrite(size_t furtherBytes) {
        const std::string content = format.encodeFile(records);
        // The new file is several times as large as its records, so that it is not full again soon: a game
        // replaces large values after every move, and each new file means waiting for the disk.
        const size_t smallest = furtherBytes > 0 ? smallestBusyFile : smallestFile;
        const size_t size = std::max(smallest, 6 * (content.size() + furtherBytes));
        const auto replace = [&](size_t kept) {
            return engine::replaceWholeFile(path(folder), content, !records.empty(), kept);
        };
        if (!replace(size) && (furtherBytes > 0 || !replace(0))) return false;
        file = StoreFile::open(path(folder), 0);
        living = content.size() - RecordFormat::headerSize;
        counts = {0, living};
        return file != nullptr;
    }

    // Makes room in the file for a record of so many bytes. If the disk allows it, also reserves twice the
    // room that all valid records take: once for the copy that `moveToFront` makes when the disk is full, and
    // once for later changes.
    bool makeRoom(size_t bytes) {
        const auto fits = [&](size_t more) {
            return file && RecordFormat::headerSize + counts.used + more <= file->size();
        };
        const size_t copy = living + bytes, needed = bytes + gap + copy, wanted = needed + copy;
        if (fits(wanted)) return true;
        const bool hasGrown = living < counts.used / 2 ? rewrite(bytes) : grow(wanted);
        if (!hasGrown && !fits(needed) && living < counts.used && fits(gap + living)) moveToFront();
        return fits(bytes) || (file && grow(bytes));
    }

    bool grow(size_t furtherBytes) {
        size_t size = file->size();
        while (RecordFormat::headerSize + counts.used + furtherBytes > size) size *= 2;
        return file->growTo(size);
    }

    // Moves the valid records, which are the last ones of each key, to the front of the file. This frees the
    // room of all other records and needs no new room on the disk. If the process or the machine stops
    // meanwhile, no value is lost: whoever opens the file next finishes the move.
    void moveToFront() {
        const std::string content = livingBytes();
        counts.past = counts.used + gap;
        counts.used = counts.past + content.size();
        write(counts.past, content);
        file->flush();
        writeCounts();
        file->flush();
        endMove();
    }

    // Finishes the work of `moveToFront`: copies the valid records, which lie after the first `counts.past`
    // bytes, to the front of the file.
    void endMove() {
        std::string content = livingBytes();
        living = content.size();
        content.resize(counts.past);
        write(0, content);
        file->flush();
        const size_t copied = counts.used - living;
        counts = {0, living};
        writeCounts();
        file->flush();
        write(living, std::string(copied, '\0'));
    }

    std::string livingBytes() const { return format.encodeFile(records).substr(RecordFormat::headerSize); }

    void write(uint64_t place, const std::string& recordBytes) {
        file->write(RecordFormat::headerSize + place, recordBytes);
    }

    void writeCounts() {
        file->write(RecordFormat::countsOffset, {reinterpret_cast<const char*>(&counts), sizeof counts});
    }

    bool append(const std::string& key, const StoredValue& record) {
        const std::string bytes = format.encode(key, record);
        bool isWritten = makeRoom(bytes.size());
        if (isWritten) {
            write(counts.used, bytes);
            counts.used += bytes.size();
            writeCounts();
            isWritten = !file->hasFailed();
            if (!isWritten) file.reset();  // closes the file; the next change opens and reads it again
        }
        if (!isWritten && !isFull) note(engine::LogPriority::Error, "no room for more in " + path(folder));
        isFull = !isWritten;
        return isWritten;
    }

    bool set(const std::string& key, Kind kind, std::string value) {
        std::lock_guard guard(lock);
        if (!becomeWriter() || key.size() + value.size() > largestRecord) return false;
        StoredValue record{kind, std::move(value)};
        const auto old = records.find(key);
        if (old != records.end() && old->second == record) return true;
        if (!append(key, record)) return false;
        living += format.encodedSize(key, record);
        if (old != records.end()) living -= format.encodedSize(key, old->second);
        records.insert_or_assign(key, std::move(record));
        return true;
    }

    bool remove(const std::string& key) {
        std::lock_guard guard(lock);
        if (!becomeWriter()) return false;
        const auto old = records.find(key);
        if (old == records.end()) return true;
        if (!append(key, {})) return false;
        living -= format.encodedSize(key, old->second);
        records.erase(old);
        return true;
    }
};

KeyValueStore::KeyValueStore(const std::string& id) : state_(std::make_unique<State>(id)) {}
KeyValueStore::~KeyValueStore() = default;

void KeyValueStore::initialize(const std::string& root, int logLevel) {
    std::lock_guard guard(registry().lock);
    if (!registry().root.empty()) return;
    registry().root = root;
    lowestLoggedPriority = logLevel;
}

KeyValueStore* KeyValueStore::open(const std::string& id, const std::string& cryptKey,
                                   const std::string& folder) {
    std::lock_guard guard(registry().lock);
    KeyValueStore*& store = registry().stores[id];
    if (!store) store = new KeyValueStore(id);

    std::lock_guard inner(store->state_->lock);
    if (!store->state_->isOpen) {
        const std::string& root = registry().root.empty() ? engine::folders::stores() : registry().root;
        store->state_->open(cryptKey, folder.empty() ? root : folder);
    }
    return store;
}

KeyValueStore::Any KeyValueStore::get(const std::string& key) const {
    std::lock_guard guard(state_->lock);
    const auto found = state_->records.find(key);
    if (found == state_->records.end()) return {};
    const std::string& bytes = found->second.value;
    switch (found->second.kind) {
        case Kind::Bool:
            return numberIn<uint8_t>(bytes) != 0;
        case Kind::Int32:
            return numberIn<int32_t>(bytes);
        case Kind::UInt32:
            return numberIn<uint32_t>(bytes);
        case Kind::Int64:
            return numberIn<int64_t>(bytes);
        case Kind::Float:
            return numberIn<float>(bytes);
        case Kind::Double:
            return numberIn<double>(bytes);
        case Kind::Text:
            return bytes;
        case Kind::TextList:
            return unpacked(bytes);
        default:
            return {};
    }
}

bool KeyValueStore::getBool(const std::string& key, bool fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

int32_t KeyValueStore::getInt32(const std::string& key, int32_t fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

uint32_t KeyValueStore::getUInt32(const std::string& key, uint32_t fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

int64_t KeyValueStore::getInt64(const std::string& key, int64_t fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

float KeyValueStore::getFloat(const std::string& key, float fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

double KeyValueStore::getDouble(const std::string& key, double fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

std::string KeyValueStore::getText(const std::string& key, const std::string& fallback, bool* found) const {
    return valueOr(get(key), fallback, found);
}

std::vector<std::string> KeyValueStore::getTextList(const std::string& key,
                                                    const std::vector<std::string>& fallback,
                                                    bool* found) const {
    return valueOr(get(key), fallback, found);
}

bool KeyValueStore::setBool(const std::string& key, bool value) {
    return state_->set(key, Kind::Bool, bytesOf<uint8_t>(value));
}

bool KeyValueStore::setInt32(const std::string& key, int32_t value) {
    return state_->set(key, Kind::Int32, bytesOf(value));
}

bool KeyValueStore::setUInt32(const std::string& key, uint32_t value) {
    return state_->set(key, Kind::UInt32, bytesOf(value));
}

bool KeyValueStore::setInt64(const std::string& key, int64_t value) {
    return state_->set(key, Kind::Int64, bytesOf(value));
}

bool KeyValueStore::setFloat(const std::string& key, float value) {
    return state_->set(key, Kind::Float, bytesOf(value));
}

bool KeyValueStore::setDouble(const std::string& key, double value) {
    return state_->set(key, Kind::Double, bytesOf(value));
}

bool KeyValueStore::setText(const std::string& key, const std::string& value) {
    return state_->set(key, Kind::Text, value);
}

bool KeyValueStore::setTextList(const std::string& key, const std::vector<std::string>& value) {
    return state_->set(key, Kind::TextList, packed(value));
}

bool KeyValueStore::has(const std::string& key) const {
    return kindOf(key) != Kind::None;
}

KeyValueStore::Kind KeyValueStore::kindOf(const std::string& key) const {
    std::lock_guard guard(state_->lock);
    const auto found = state_->records.find(key);
    return found != state_->records.end() ? found->second.kind : Kind::None;
}

bool KeyValueStore::remove(const std::string& key) {
    return state_->remove(key);
}

void KeyValueStore::flush() {
    std::unique_lock guard(state_->lock);
    const std::shared_ptr<StoreFile> file = state_->file;
    guard.unlock();
    if (file) file->flush();
}

void KeyValueStore::flushSoon() {
    std::lock_guard guard(state_->lock);
    if (state_->file) flusher().enqueue([file = state_->file] { file->flush(); });
}

void KeyValueStore::close() {
    std::lock_guard guard(state_->lock);
    state_->close();
}

bool KeyValueStore::backup(const std::string& folder) {
    std::lock_guard guard(state_->lock);
    if (!state_->isOpen || state_->wrongKey) return false;
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // Makes no copy in the store's own folder, because the copy would replace the file that is open.
    if (std::filesystem::equivalent(folder, state_->folder, error)) return true;
    return engine::replaceWholeFile(state_->path(folder), state_->format.encodeFile(state_->records), true);
}

bool KeyValueStore::restore(const std::string& folder) {
    std::lock_guard guard(state_->lock);
    if (!state_->becomeWriter()) return false;
    const auto bytes = engine::readWholeFile(state_->path(folder));
    RecordFormat::Content content = state_->format.decodeFile(bytes.value_or(""));
    if (!content.isWhole) return false;
    std::swap(state_->records, content.records);
    if (state_->rewrite(0)) return true;
    std::swap(state_->records, content.records);
    return false;
}
