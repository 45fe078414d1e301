/*
 * Holds the configured units by id and answers questions about groups of them. A sum runs in two
 * steps: a _filte overload collects pointers to the matching units, then sum() asks
 * AdWorthDataUtils for the figure of each. Nothing is cached here, so results follow new shows and
 * changed settings at once. Units have to be inserted before the filtered sums, levels and lookups
 * can find them.
 */
#include "sdk/ads/shows/AdWorthStatistic.h"

#include <algorithm>
#include <vector>

#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/core/Thousandths.h"

namespace ad {

namespace {

using Unit = const AdIdInfo*;

// Where the levels begin when units are sorted by priority, the highest first. Entry n is for n units: it has
// the positions of the first unit of the middle level and of the first unit of the low level. Units after the
// 20th have no level.
constexpr struct {
    // With 10 units the entry is {2, 6}: positions 0 and 1 are high, 2 to 5 middle, 6 to 9 low. A
    // single unit has {0, 1}, which makes it middle and leaves the other levels empty.
    size_t middle, low;
} levelStarts[] = {{0, 0}, {0, 1},  {0, 1},  {1, 2},  {1, 2},  {2, 4},  {2, 4},
                   {2, 4}, {3, 5},  {2, 5},  {2, 6},  {3, 7},  {4, 8},  {4, 8},
                   {5, 9}, {5, 10}, {5, 10}, {5, 11}, {6, 12}, {6, 12}, {6, 13}};
constexpr size_t mostUnits = std::size(levelStarts) - 1;

// Shows are looked up under the unit's adKey, a separate field from the id that is the key of
// _adIdInfoMap. They are found only if they were recorded under that same adKey.
int showsOf(const AdIdInfo& unit) {
    return AdWorthDataUtils::getInstance()->getUserTotalAdShowForKey(unit.adKey);
}

float worthOf(const AdIdInfo& unit) {
    return AdWorthDataUtils::getInstance()->getUserTotalAdWorthForAdKey(unit.adKey);
}

// Goes by adType, whereas the sums for platform "kestro" go by the platform text. A unit needs
// both settings to be treated as a house ad everywhere.
bool isHouseAd(const AdIdInfo& unit) {
    return unit.adType == AdType_Native_Kestro;
}

// Number follows from the function passed in: int for showsOf, float for worthOf. No units give 0.
template <class Number>
Number sum(const std::vector<Unit>& units, Number (*numberOf)(const AdIdInfo&)) {
    Number total = 0;
    for (const Unit unit : units) total += numberOf(*unit);
    return total;
}

// Returns the unit with the highest priority, or null if there are no units. If several units have this
// priority, returns the first of them.
Unit _maxPrioritySdkId(const std::vector<Unit>& units) {
    const auto best = std::max_element(units.begin(), units.end(),
                                       [](Unit a, Unit b) { return a->priority < b->priority; });
    return best == units.end() ? nullptr : *best;
}

int platformCode(const std::string& platform) {
    // The code's thousands stand for the platform. "facebook" and "kestro" share 2000, and other
    // platforms get 0.
    if (platform == "admob") return 1000;
    return platform == "facebook" || platform == "kestro" ? 2000 : 0;
}

int showTypeCode(AdShowType type) {
    // Adding 1 keeps a show type numbered 0 apart from UNKNOWN, which gets 0.
    return type == AdShowType::UNKNOWN ? 0 : 100 * (static_cast<int>(type) + 1);
}

}  // namespace

AdWorthStatistic* AdWorthStatistic::getInstance() {
    static auto* const only = new AdWorthStatistic;
    return only;
}

void AdWorthStatistic::insertValueToMap(const std::string& adId, AdIdInfo info) {
    _adIdInfoMap[adId] = std::move(info);
}

// The pointer leads into the map. It survives later insertions, and replacing the unit's settings
// changes what it points to, but init() makes it invalid.
const AdIdInfo* AdWorthStatistic::getAdIdInfo(const std::string& adId) const {
    const auto found = _adIdInfoMap.find(adId);
    return found == _adIdInfoMap.end() ? nullptr : &found->second;
}

int AdWorthStatistic::getPriority(const std::string& adId) const {
    const AdIdInfo* const unit = getAdIdInfo(adId);
    // A configured unit whose priority was left at its default also gives -1, so -1 does not prove
    // that the id is unknown.
    return unit ? unit->priority : -1;
}

AdType AdWorthStatistic::getAdTypeByAdKey(const std::string& adId) const {
    const AdIdInfo* const unit = getAdIdInfo(adId);
    return unit ? unit->adType : AdType_Unknown;
}

// The other overloads pass a lambda to this template. For an AdShowType or a std::string the
// compiler prefers the plain overloads; a bare string literal would pick the template and fail to
// compile. Units come out in order of their ids, as the map is sorted.
template <class Condition>
std::vector<const AdIdInfo*> AdWorthStatistic::_filte(Condition isWanted) const {
    std::vector<Unit> units;
    for (const auto& [adId, unit] : _adIdInfoMap) {
        if (isWanted(unit)) units.push_back(&unit);
    }
    return units;
}

std::vector<const AdIdInfo*> AdWorthStatistic::_filte(AdShowType type) const {
    return _filte([type](const AdIdInfo& unit) { return unit.showType == type; });
}

std::vector<const AdIdInfo*> AdWorthStatistic::_filteExceptKestro(AdShowType type) const {
    return _filte([type](const AdIdInfo& unit) { return unit.showType == type && !isHouseAd(unit); });
}

std::vector<const AdIdInfo*> AdWorthStatistic::_filte(const std::string& platform) const {
    return _filte([&](const AdIdInfo& unit) { return unit.platform == platform; });
}

std::vector<const AdIdInfo*> AdWorthStatistic::_filte(AdShowType type, const std::string& platform) const {
    return _filte([&](const AdIdInfo& unit) { return unit.showType == type && unit.platform == platform; });
}

std::vector<const AdIdInfo*> AdWorthStatistic::_filte(AdShowType type, AdWorthLevel level) const {
    std::vector<Unit> units = _filteExceptKestro(type);
    // A stable sort leaves units of equal priority in order of their ids, so a unit gets the same
    // level at each call while the settings stay the same.
    std::stable_sort(units.begin(), units.end(), [](Unit a, Unit b) { return a->priority > b->priority; });
    // Must come before the table lookup, which has no entry beyond 20 units.
    units.resize(std::min(units.size(), mostUnits));
    const auto starts = levelStarts[units.size()];
    // The limits run from the end of the list to its start, so that level n covers limits[n + 1]
    // up to, but not including, limits[n]. This relies on Low, Middle and High being 0, 1 and 2.
    // For 10 units the limits are 10, 6, 2, 0, and Middle gets positions 2 to 5.
    const size_t limits[] = {units.size(), starts.low, starts.middle, 0};
    const auto place = static_cast<size_t>(level);
    return {units.begin() + static_cast<std::ptrdiff_t>(limits[place + 1]),
            units.begin() + static_cast<std::ptrdiff_t>(limits[place])};
}

// Takes the stored total, which counts each recorded show whether or not its ad is configured now.
// It can therefore exceed the sum over the show types.
int AdWorthStatistic::adShow_All() const {
    return AdWorthDataUtils::getInstance()->getUserTotalAdShow();
}

float AdWorthStatistic::adWorth_All() const {
    return AdWorthDataUtils::getInstance()->getUserTotalAdWorth();
}

int AdWorthStatistic::adShow(AdShowType type) const {
    return sum(_filte(type), showsOf);
}

float AdWorthStatistic::adWorth(AdShowType type) const {
    return sum(_filte(type), worthOf);
}

int AdWorthStatistic::adShowExceptKestro(AdShowType type) const {
    return sum(_filteExceptKestro(type), showsOf);
}

int AdWorthStatistic::adShow(const std::string& platform) const {
    return sum(_filte(platform), showsOf);
}

float AdWorthStatistic::adWorth(const std::string& platform) const {
    return sum(_filte(platform), worthOf);
}

int AdWorthStatistic::adShow(AdShowType type, const std::string& platform) const {
    return sum(_filte(type, platform), showsOf);
}

float AdWorthStatistic::adWorth(AdShowType type, const std::string& platform) const {
    return sum(_filte(type, platform), worthOf);
}

int AdWorthStatistic::adInterstitialShowNum(AdWorthLevel level) const {
    return sum(_filte(AdShowType::INTERSTITIAL, level), showsOf);
}

int AdWorthStatistic::adShow_Max(AdShowType type, const std::string& platform) const {
    const Unit best = _maxPrioritySdkId(_filte(type, platform));
    return best ? showsOf(*best) : 0;
}

float AdWorthStatistic::adWorth_Max(AdShowType type, const std::string& platform) const {
    const Unit best = _maxPrioritySdkId(_filte(type, platform));
    return best ? worthOf(*best) : 0;
}

AdShowType AdWorthStatistic::adInterstitialAdWorthType(const std::string& adId, bool exceptKestro) const {
    const AdIdInfo* const unit = getAdIdInfo(adId);
    // The house ad test applies only with exceptKestro. Units of any show type are answered, not
    // just interstitials.
    return unit && !(exceptKestro && isHouseAd(*unit)) ? unit->showType : AdShowType::UNKNOWN;
}

AdWorthLevel AdWorthStatistic::adInterstitialAdWorthLevel(const std::string& adId) const {
    for (const AdWorthLevel level : {AdWorthLevel::Middle, AdWorthLevel::High}) {
        const std::vector<Unit> units = _filte(AdShowType::INTERSTITIAL, level);
        // Comparing addresses works because _filte and getAdIdInfo both point into _adIdInfoMap.
        // An unknown id gives null, which is in no list, and so ends as Low.
        if (std::find(units.begin(), units.end(), getAdIdInfo(adId)) != units.end()) return level;
    }
    return AdWorthLevel::Low;
}

// Returns the shows and the worth of each unit. The keys are made from the unit's code. If several units have
// the same code, only the last of them is in the result.
std::map<int, int> AdWorthStatistic::statisticMap() const {
    std::map<int, int> figures;
    for (const auto& [adId, unit] : _adIdInfoMap) {
        // An "admob" unit with show type number 1 and priority 3 has the code 1000 + 200 + 3 =
        // 1203, so its shows go under 11203 and its worth under 21203. Priorities from 0 to 99
        // keep the show types apart.
        const int code = platformCode(unit.platform) + showTypeCode(unit.showType) + unit.priority;
        figures[10000 + code] = showsOf(unit);
        figures[20000 + code] = thousandths(worthOf(unit));
    }
    return figures;
}

}  // namespace ad
