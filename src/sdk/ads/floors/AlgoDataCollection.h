#pragma once
// Chooses prices by configured tables of what requests are worth.

#include "sdk/ads/floors/FloorSearch.h"

namespace ad {

class AlgoDataCollection : public FloorSearch {
public:
    AlgoDataCollection() : FloorSearch("Algorithm_Error_DC") {}

private:
    void readParameters() override;
    std::vector<int> findLadder(const std::vector<double>& features) override;
    double getUnfilledShare(int index) const override;

    void _updateParaValues();
    int _priceToFloor(float price) const;

    int _maxLayer = 0;  // a ladder has 2^layers - 1 steps

    // Each row lists the prices that 0, 10, 20 percent of the requests and so on are not worth. The best
    // position that was ever filled chooses the row.
    std::vector<std::vector<double>> _distributionRows;
    int _rowIndex = 0;
};

}  // namespace ad
