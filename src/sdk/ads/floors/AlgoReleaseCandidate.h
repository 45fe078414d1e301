#pragma once

#include <xgboost/c_api.h>

#include "sdk/ads/floors/FloorSearch.h"

namespace ad {

// Finds the ladder of prices that earns most by a trained model, which tells how likely a network fills a
// request at each price. If the settings or a model cannot be read, the object returns a fixed ladder from
// then on, even after another model is installed.
class AlgoReleaseCandidate : public FloorSearch {
public:
    AlgoReleaseCandidate() : FloorSearch("Algorithm_Error_RC") {}
    ~AlgoReleaseCandidate() override;

    // Reads the new model on another thread, after any search for a ladder that is under way.
    void reloadModel() override;

private:
    void readParameters() override;
    std::vector<int> findLadder(const std::vector<double>& features) override;
    double getUnfilledShare(int index) const override;

    void _readParas();
    void _loadModel();
    void _predict(const std::vector<double>& known);
    double predictFill(int index);
    void _pdfTransform();
    void _calculatRequestPricesIterative(std::vector<int>& ladder, int lowest, int highest, int maxDepth,
                                         int depth) const;
    int _oneResultMC(int lowest, int highest) const;

    // Returns the position of the price or, if the price lies between two positions, the lower of them.
    int _priceToFloor_floor(float price) const;
    // Returns the position whose price is nearest. If the price is about halfway between two positions,
    // returns the even one.
    int _priceToFloor_round(float price) const;
    // Returns the position of the price, with a fraction when the price lies between two positions.
    float toPosition(float price) const;

    BoosterHandle _booster = nullptr;
    float _ecpmAvg = 0;  // the average price that ads earn in the player's country, for 1000 shows

    std::vector<double> _pdfIndices;  // indices of the prices with a believable prediction, ascending
    std::vector<double> _pdfValues;   // for each position in `_pdfIndices`, how likely a request is filled
};

}  // namespace ad
