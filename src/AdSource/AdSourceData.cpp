/*
 * Keeps the answers about the installation's source, the flags of finished requests and a text log
 * in the key-value store. An answer is stored as JSON under a key for its kind, and the best one
 * under a key of its own. The object has no members: its methods go to the store directly. The log
 * and its synched flag belong together, because a new entry marks the log as not uploaded.
 */
#include "AdSource/AdSourceData.h"

#include "_Lib/TextCuts.h"
#include "json11/parseOrNull.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace adsource {

namespace {

constexpr char bestKey[] = "asd213_z1";
constexpr char ignoreSentKey[] = "asd213_a1";
constexpr char logKey[] = "adsource_logs2";
constexpr char synchedKey[] = "asd213_d1";

constexpr size_t fullLog = 2000;
constexpr size_t longestEntry = 500;

// `FROM_GOOGLE_S2S` gives "asd213_b1_4". The enum's numbers are part of the stored keys, so
// changing them would cut off answers from earlier runs.
std::string answerKey(AdSourceFromType type) {
    return "asd213_b1_" + std::to_string(type);
}

std::string finishedKey(AdSourceFromType type) {
    return "asd213_c1_" + std::to_string(type);
}

// A missing key reads as "{}", which has no "ft", so the source keeps its defaults and the type
// `FROM_NONE`.
AdSource readSource(const std::string& key) {
    AdSource source;
    source.initWithJsonObject(json11::parseOrNull(store().getText(key, "{}")).object_items());
    return source;
}

}  // namespace

AdSourceData* AdSourceData::getInstance() {
    static auto* const only = new AdSourceData;
    return only;
}

AdSource AdSourceData::getSource(AdSourceFromType type) const {
    return readSource(answerKey(type));
}

void AdSourceData::saveAdSource(const AdSource& source) {
    store().setText(answerKey(source.fromType), Json(source.toJson()).dump());
}

AdSource AdSourceData::getMaxPrioritySource() const {
    return readSource(bestKey);
}

// Replaces the stored answer without comparing priorities; that is up to the caller.
void AdSourceData::saveMaxPrioritySource(const AdSource& source) {
    store().setText(bestKey, Json(source.toJson()).dump());
}

bool AdSourceData::isSourceRequestFinished(AdSourceFromType type) const {
    return store().getBool(finishedKey(type));
}

void AdSourceData::setSourceReuestFinished(AdSourceFromType type) {
    store().setBool(finishedKey(type), true);
}

bool AdSourceData::isIgnoreS2SRequestSent() const {
    return store().getBool(ignoreSentKey);
}

void AdSourceData::onIgnoreS2SRequestSent() {
    store().setBool(ignoreSentKey, true);
}

std::string AdSourceData::getSourceLogString() const {
    return store().getText(logKey);
}

void AdSourceData::addAndSaveLog(const std::string& entry) {
    const std::string log = getSourceLogString();
    // The size is checked before the entry is added, so the last entry may carry the log past 2000
    // bytes. A refused entry also leaves the synched flag alone.
    if (log.size() >= fullLog) return;
    store().setText(logKey, log + "@@_@@" + entry);
    setLogSynched(false);
}

void AdSourceData::addAndSaveLog(const std::string& tag, const std::string& text) {
    const std::string entry = tag + "@_@" + text;
    // Tag, separator and text count together towards the 500 bytes. The mark "_cutted" comes on
    // top of the shortened entry.
    addAndSaveLog(entry.size() > longestEntry ? TextCuts::shorten(entry, longestEntry - 1) + "_cutted"
                                              : entry);
}

bool AdSourceData::isLogSynched() const {
    // Without a stored flag the log counts as synched, so `sendLogs` does nothing until the flag
    // is first set to false, as a new log entry does.
    return store().getBool(synchedKey, true);
}

void AdSourceData::setLogSynched(bool synched) {
    store().setBool(synchedKey, synched);
}

}  // namespace adsource
