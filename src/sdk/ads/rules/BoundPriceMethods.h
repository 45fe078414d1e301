#pragma once

#include <map>
#include <memory>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// A way to calculate the lowest price that is accepted for an ad. Prices are money for 1000 shows. Main
// thread only.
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

// Gives a number that depends on the count of the player's active days. An active day has at least ten
// minutes of play. Each row of the table names a count of days and the number that holds from this count on.
// The current number is looked up every 30 seconds.
class ActiveDayTable {
public:
    ActiveDayTable(const json11::Json& rows, const char* column, const char* owner);
    ~ActiveDayTable();
    ActiveDayTable(const ActiveDayTable&) = delete;

    float getCurrent() const { return current; }  // the current number; 0 while no row applies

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

// Tells which ads a rule looks at: the first `count` ads of one show type that the player saw. Their prices
// decide the lowest price that the rule accepts for new ads. For an unknown type this price is 0.
struct FirstShows {
    FirstShows(const json11::Json& config, const char* owner);

    AdShowType type;
    int count;
};

// Demands at least the highest price among the first ads that the player saw, multiplied by a ratio.
class AdPreMaxShowPriceFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdPreMaxShowPriceFixBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    float ratio;
};

// Demands at least the average price of the first ads that the player saw today, multiplied by a ratio that
// depends on the player's active days.
class AdActiveDayRatioBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayRatioBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    ActiveDayTable ratios;
};

// Makes the `AdBoundPriceMethod` of a type, such as "first_max_ratio". Returns null for an unknown type.
std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type,
                                                             const json11::Json& config);

}  // namespace ad
