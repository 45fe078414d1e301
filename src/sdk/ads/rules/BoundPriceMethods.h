#pragma once
// Ways to calculate the lowest price that is accepted for an ad. Prices are money for 1000 shows.

#include <map>
#include <memory>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// A way to calculate the lowest price that is accepted for an ad. Main thread only.
class AdBoundPriceMethod {
public:
    virtual ~AdBoundPriceMethod() = default;
    virtual float getBoundPrice() = 0;
};

class FIXBoundPrice : public AdBoundPriceMethod {
public:
    float getBoundPrice() override { return bound; }

private:
    float bound = 0;
};

// A table that gives a number for the count of the player's active days: days with at least ten minutes of
// play. Each row holds from its count on, up to that of the next row. The current number is looked up every
// 30 seconds.
class ActiveDayTable {
public:
    ActiveDayTable(const json11::Json& rows, const char* column, const char* owner);
    ~ActiveDayTable();
    ActiveDayTable(const ActiveDayTable&) = delete;

    float getCurrent() const { return current; }  // the current number; 0 until the first row holds

private:
    void update();

    const char* timerKey;
    std::map<int, float> byDay;
    float current = 0;
};

class AdActiveDayFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayFixBoundPrice(const json11::Json& config);
    float getBoundPrice() override { return bounds.getCurrent(); }

private:
    ActiveDayTable bounds;
};

// The setting of a rule that looks at the player's first `count` shows of one type. The rule calculates the
// lowest price for an ad from the prices of these shows. For an unknown type this price is 0.
struct FirstShows {
    FirstShows(const json11::Json& config, const char* owner);

    AdShowType type;
    int count;
};

// Demands the highest price among the player's first shows, multiplied by a ratio.
class AdPreMaxShowPriceFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdPreMaxShowPriceFixBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    float ratio;
};

// Demands the average price of today's first shows, multiplied by a ratio that depends on the player's active
// days.
class AdActiveDayRatioBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayRatioBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    ActiveDayTable ratios;
};

// Makes the method of this type. Returns null for an unknown type.
std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type,
                                                             const json11::Json& config);

}  // namespace ad
