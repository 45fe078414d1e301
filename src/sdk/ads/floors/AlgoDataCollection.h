#pragma once

#include "sdk/ads/floors/FloorSearch.h"

namespace ad {

// Chooses prices by configured tables, which tell how many requests go unfilled at which price.
class AlgoDataCollection : public FloorSearch {
public:
    AlgoDataCollection() : FloorSearch("Algorithm_Error_DC") {}

private:
    void readParameters() override;
    std::vector<int> findLadder(const std::vector<double>& features) override;
    double getUnfilledShare(int index) const override;

    void _updateParaValues();
    int _priceToFloor(float price) const;

    int _maxLayer = 0;  // a ladder has 2^_maxLayer - 1 steps

    // Each row lists the prices at which 0, 10, 20 and more percent of the requests go unfilled.
    std::vector<std::vector<double>> _distributionRows;
    // The index of the row that `getUnfilledShare` reads. It follows from the highest position on a ladder at
    // which an ad was ever loaded.
    int _rowIndex = 0;
};

}  // namespace ad
