#pragma once
// Ways to find the lowest price for an ad. Prices are money for 1000 shows.

#include <map>
#include <memory>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// On the main thread.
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

// Numbers that hold from an active day of the player's on. An active day has ten minutes of play. Follows the
// days every half minute.
class ActiveDayTable {
public:
    ActiveDayTable(const json11::Json& rows, const char* column, const char* owner);
    ~ActiveDayTable();
    ActiveDayTable(const ActiveDayTable&) = delete;

    float getCurrent() const { return current; }  // 0 before the first day of the table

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

// Which of the player's shows a price is taken from. Without a valid type there are none, and the price is 0.
struct FirstShows {
    FirstShows(const json11::Json& config, const char* owner);

    AdShowType type;
    int count;
};

// A part of the best price among the player's first shows.
class AdPreMaxShowPriceFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdPreMaxShowPriceFixBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    float ratio;
};

// A part of the average price of today's first shows.
class AdActiveDayRatioBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayRatioBoundPrice(const json11::Json& config);
    float getBoundPrice() override;

private:
    FirstShows shows;
    ActiveDayTable ratios;
};

// Null for a type that there is not.
std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type,
                                                             const json11::Json& config);

}  // namespace ad
