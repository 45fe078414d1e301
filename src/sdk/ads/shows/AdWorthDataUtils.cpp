/*
 * Keeps show counts and worth sums in memory and mirrors them in the store under four keys. The
 * first getInstance() call constructs the object, which reads all four values. After that the
 * getters answer from memory, and each recorded show changes memory first and then the store.
 */
#include "sdk/ads/shows/AdWorthDataUtils.h"

#include "_Lib/StoredNumbers.h"
#include "_Lib/ValueOf.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/shows/NumbersByName.h"
#include "sdk/core/Parts.h"

namespace ad {

namespace {

constexpr char worthsKey[] = "adwdu_213_adType";
constexpr char totalWorthKey[] = "adwdu_213_total";
constexpr char showsKey[] = "adwdu_213_adType_adShow";
constexpr char totalShowsKey[] = "adwdu_213_total_adShow";

json11::Json readStored(const char* key) {
    return json11::parseOrNull(store().getText(key));
}

}  // namespace

AdWorthDataUtils* AdWorthDataUtils::getInstance() {
    static auto* const only = new AdWorthDataUtils;
    return only;
}

void AdWorthDataUtils::_readLocalData() {
    _adWorthMap = readFloats(readStored(worthsKey));
    _totalAdWorth = possibleWorth(store().getFloat(totalWorthKey));
    _adShowMap = readCounts(readStored(showsKey));
    _totalAdShow = storedCount(store().getInt(totalShowsKey));
}

void AdWorthDataUtils::addUserTotalAdWorthForAdType(const std::string& adId, float worth) {
    // An unseen ad starts at 0, because operator[] inserts a zero. The totals are stored
    // separately and not recomputed from the maps, so a show must update all four values.
    _adWorthMap[adId] += worth;
    store().setText(worthsKey, toText(_adWorthMap));
    _totalAdWorth += worth;
    store().setFloat(totalWorthKey, _totalAdWorth);
    ++_adShowMap[adId];
    store().setText(showsKey, toText(_adShowMap));
    ++_totalAdShow;
    store().setInt(totalShowsKey, _totalAdShow);
}

float AdWorthDataUtils::getUserTotalAdWorthForAdKey(const std::string& adId) const {
    return valueOf(_adWorthMap, adId);
}

int AdWorthDataUtils::getUserTotalAdShowForKey(const std::string& adId) const {
    return valueOf(_adShowMap, adId);
}

}  // namespace ad
