#pragma once
// Chooses prices by a trained model, which tells how likely a network fills a request at each price.

#include <xgboost/c_api.h>

#include "sdk/ads/floors/FloorSearch.h"

namespace ad {

// Without a model it gives the usual ladder, also after a later model was installed; that one counts from the
// next run on.
class AlgoReleaseCandidate : public FloorSearch {
public:
    AlgoReleaseCandidate() : FloorSearch("Algorithm_Error_RC") {}
    ~AlgoReleaseCandidate() override;

    void reloadModel() override;  // in the background; a pass that runs is finished first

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

    // A price may lie between two positions: the lower one, or the nearest.
    int _priceToFloor_floor(float price) const;
    int _priceToFloor_round(float price) const;
    float toPosition(float price) const;

    BoosterHandle _booster = nullptr;
    float _ecpmAvg = 0;

    // How likely requests are filled, at some of the positions.
    std::vector<double> _pdfIndices;
    std::vector<double> _pdfValues;
};

}  // namespace ad
