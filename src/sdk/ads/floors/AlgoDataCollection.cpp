#include "sdk/ads/floors/AlgoDataCollection.h"

#include <stdexcept>

#include "sdk/ads/floors/StrategyConfigUtils.h"

namespace ad {

namespace {

constexpr float _maxPrice = 100;
constexpr int mostLayers = 16;

// How many positions a ladder may go above the highest position that ever loaded an ad. A ladder that begins
// above that position has no such limit.
constexpr int reach = 5;

// Returns which share of the requests goes unfilled at each price of a row: 0 at the first price, and 0.1
// more at each following price. The last share is 1.1. It belongs to a price that `_updateParaValues` adds
// above the prices of the configuration.
std::vector<double> makeLevels() {
    std::vector<double> levels;
    for (double level = 0; level < 1.1; level += 0.1) levels.push_back(level);
    return levels;
}

}  // namespace

void AlgoDataCollection::readParameters() {
    _updateParaValues();
    _maxFloorIndex = _priceToFloor(_maxPrice);
}

void AlgoDataCollection::_updateParaValues() {
    const json11::Json::object parameters = pricing().getAlgoDCParas(_poolName, _showType);
    _maxLayer = std::clamp(parameters.at("Max_layer").int_value(), 0, mostLayers);
    for (const auto& [name, numbers] : parameters.at("Parameters").object_items()) {
        if (!numbers.is_array()) continue;
        std::vector<double> row = {0};
        for (const json11::Json& number : numbers.array_items()) row.push_back(number.number_value());
        row.push_back(row.back() * 2.5);
        _distributionRows.push_back(std::move(row));
    }
    if (_distributionRows.empty()) throw std::runtime_error("no Parameters");
}

std::vector<int> AlgoDataCollection::findLadder(const std::vector<double>& features) {
    const int highestFilled = static_cast<int>(features[5]);
    _rowIndex = std::clamp(highestFilled, 0, static_cast<int>(_distributionRows.size()) - 1);
    _minFloorIndex = _priceToFloor(static_cast<float>(features[0]));
    setFeatures(-1, features);
    const int highest =
        _minFloorIndex > highestFilled ? _maxFloorIndex : std::min(_maxFloorIndex, highestFilled + reach);
    const ADSAIterator sets(_minFloorIndex, highest, (1 << _maxLayer) - 1, mostSets);
    return _calculatRequestPrices(_minFloorIndex, highest, sets);
}

// Returns which share of the requests goes unfilled at this position's price. Returns 0 when the table's row
// has the wrong length.
double AlgoDataCollection::getUnfilledShare(int index) const {
    static const std::vector<double> levels = makeLevels();
    const std::vector<double>& row = _distributionRows[static_cast<size_t>(_rowIndex)];
    if (row.size() != levels.size()) return 0;
    return interpolate<double>(row, levels, pricing().getPrice(_poolName, index));
}

// Returns the position of the lowest price that is not below `price`, or the last position if all prices are
// lower.
int AlgoDataCollection::_priceToFloor(float price) const {
    const std::vector<float>& prices = getPrices();
    return static_cast<int>(std::lower_bound(prices.begin(), prices.end() - 1, price) - prices.begin());
}

}  // namespace ad
