/*
 * Typed reads and writes on a key-value store opened once and shared by the whole process. Reads
 * go through `valueOf`, which turns whatever is stored into a `Value`, and the getter then
 * converts that or returns the fallback. Writes hand the value to the store in its own type.
 * `lastFlush_` is shared by `flush` and `flushNow` and limits how often `flush` asks for a write
 * to the disk.
 */
#include "engine/files/UserStore.h"

#include <variant>

#include "engine/base/Value.h"
#include "engine/services/Folders.h"
#include "kvstore/KeyValueStore.h"

namespace engine {
namespace {

// Returns the value of a key, whatever type it was stored as; null when the key is missing.
Value valueOf(const KeyValueStore& store, const std::string& key) {
    KeyValueStore::Any value = store.get(key);
    if (const auto* const flag = std::get_if<bool>(&value)) return Value(*flag);
    if (const auto* const number = std::get_if<int32_t>(&value)) return Value(*number);
    if (const auto* const number = std::get_if<float>(&value)) return Value(*number);
    // `value` is not const, so that the text can be moved out of it instead of copied.
    if (auto* const text = std::get_if<std::string>(&value)) return Value(std::move(*text));
    return {};
}

}  // namespace

UserStore* UserStore::getInstance() {
    // Never destroyed, so static objects may still use the store while the program ends.
    static UserStore* const only = new UserStore;
    return only;
}

UserStore::UserStore() : store_(KeyValueStore::open("user", "", folders::stores())) {}

int UserStore::getInt(const std::string& key, int fallback) const {
    // Testing for null, not for zero, keeps a stored 0 apart from a missing key: the 0 is
    // returned, not the fallback.
    const Value value = valueOf(*store_, key);
    return value.isNull() ? fallback : value.asInt();
}

float UserStore::getFloat(const std::string& key, float fallback) const {
    const Value value = valueOf(*store_, key);
    return value.isNull() ? fallback : value.asFloat();
}

bool UserStore::getBool(const std::string& key, bool fallback) const {
    const Value value = valueOf(*store_, key);
    return value.isNull() ? fallback : value.asBool();
}

std::string UserStore::getText(const std::string& key, const std::string& fallback) const {
    const Value value = valueOf(*store_, key);
    return value.isNull() ? fallback : value.asString();
}

bool UserStore::setInt(const std::string& key, int value) {
    return store_->setInt32(key, value);
}

bool UserStore::setFloat(const std::string& key, float value) {
    return store_->setFloat(key, value);
}

bool UserStore::setBool(const std::string& key, bool value) {
    return store_->setBool(key, value);
}

bool UserStore::setText(const std::string& key, const std::string& value) {
    return store_->setText(key, value);
}

void UserStore::remove(const std::string& key) {
    store_->remove(key);
}

bool UserStore::flush() {
    // A zero time means that nothing has been flushed yet. It needs its own test, because a steady
    // clock may have started less than 30 seconds ago, and the first request would then be
    // refused.
    const auto last = lastFlush_.load();
    const bool isDue =
        last == decltype(last)() || std::chrono::steady_clock::now() - last >= std::chrono::seconds(30);
    if (isDue) flushNow();
    return isDue;
}

void UserStore::flushNow() {
    // This also restarts the period for `flush`: after `flushNow` at second 10, `flush` returns
    // false at second 35 and asks again from second 40.
    lastFlush_ = std::chrono::steady_clock::now();
    store_->flushSoon();
}

}  // namespace engine
