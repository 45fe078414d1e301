#include "sdk/ads/floors/AlgoReleaseCandidate.h"

#include <cmath>
#include <cstdio>
#include <limits>
#include <memory>
#include <numeric>
#include <stdexcept>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "engine/services/TaskPool.h"
#include "sdk/ads/floors/ModelCheck.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/core/AdSettings.h"

namespace ad {

namespace {

constexpr float highestPrice = 100;
constexpr int ladderLength = 7;

// The model gives two numbers for each request: how likely it fails, and how likely it is filled.
constexpr uint64_t outcomes = 2;

const std::string _predictConfig =
    R"({"type": 0,"training": false,"iteration_begin": 0,"iteration_end": 0,"strict_shape": false})";

// Returns the first line of XGBoost's last error message. The lines below it may list functions of XGBoost.
std::string lastError() {
    const std::string text = XGBGetLastError();
    return text.substr(0, text.find('\n'));
}

void check(int result, const char* call, int line) {
    if (result == 0) return;
    const std::string place = engine::format("%s:%d: error in %s:", __FILE_NAME__, line, call);
    const std::string error = lastError();
    std::fprintf(stderr, "%s %s\n", place.c_str(), error.c_str());
    throw std::runtime_error(place + error);
}

// Calls a function of XGBoost. When the call fails, writes the call and its error to standard error, and
// throws.
#define CHECKED(call) check(call, #call, __LINE__)

std::string writeAsJson(BoosterHandle model) {
    bst_ulong size = 0;
    const char* text = nullptr;
    CHECKED(XGBoosterSaveModelToBuffer(model, R"({"format": "json"})", &size, &text));
    return {text, size};
}

// Rounds to the nearest position. About halfway between two positions, the result is an even number.
int _around(float position) {
    const float fraction = position - std::floor(position);
    if (std::abs(fraction - 0.5f) >= 0.1f) return static_cast<int>(std::round(position));
    const int rounded = static_cast<int>(position + 0.5f);
    return rounded % 2 == 0 ? rounded : static_cast<int>(position - 0.5f);
}

// Corrects a ladder so that its positions ascend strictly and none is above `highest`. When the range is too
// short for such a ladder, returns all positions of the range.
std::vector<int> _genValidResult(std::vector<int> ladder, int lowest, int highest) {
    if (std::cmp_less(highest - lowest, ladder.size())) {
        ladder.resize(static_cast<size_t>(highest - lowest + 1));
        std::iota(ladder.begin(), ladder.end(), lowest);
        return ladder;
    }
    for (size_t i = 1; i < ladder.size(); ++i) ladder[i] = std::max(ladder[i], ladder[i - 1] + 1);
    ladder.back() = std::min(ladder.back(), highest);
    for (size_t i = ladder.size() - 1; i > 0; --i) ladder[i - 1] = std::min(ladder[i - 1], ladder[i] - 1);
    return ladder;
}

}  // namespace

AlgoReleaseCandidate::~AlgoReleaseCandidate() {
    if (_booster) XGBoosterFree(_booster);
}

void AlgoReleaseCandidate::readParameters() {
    _readParas();
    _runType = AdSettings::_dyPricingAlgoRunType;
    _loadModel();
}

void AlgoReleaseCandidate::_readParas() {
    const auto parameters = pricing().getAlgoRCParas(_poolName, _showType);
    _ecpmAvg = parameters.ecpmAvg;
    _minFloorIndex = _priceToFloor_floor(parameters.ecpmUnset);
    _maxFloorIndex = _priceToFloor_round(highestPrice);
}

void AlgoReleaseCandidate::_loadModel() {
    const std::string name =
        engine::format("xgb_%s_%s.txt", getAdshowTypeString(_showType).c_str(), _poolName.c_str());
    std::string fileContent = engine::FileUtils::getInstance()->readText(pricing().getConfigPath(name));
    // An empty text would make newer versions of XGBoost end the program. A blank makes all versions report
    // an error.
    if (fileContent.empty()) fileContent = " ";
    const auto expectWhole = [&name](const std::string& model) {
        if (isModelWhole(model)) return;
        engine::log("The model %s is damaged", name.c_str());
        throw std::runtime_error("damaged");
    };
    try {
        CHECKED(XGBoosterCreate(NULL, 0, &_booster));
        expectWhole(fileContent);
        CHECKED(XGBoosterLoadModelFromBuffer(_booster, (void*)fileContent.data(), fileContent.size()));
        // A single prediction is too little work for several threads.
        CHECKED(XGBoosterSetParam(_booster, "nthread", "1"));
        expectWhole(writeAsJson(_booster));
    } catch (const std::runtime_error&) {
        _isModelReady = false;
    }
}

void AlgoReleaseCandidate::reloadModel() {
    engine::TaskPool::getInstance()->enqueue(engine::TaskPool::Other, nullptr, nullptr, [this] {
        try {
            CHECKED(XGBoosterFree(_booster));
        } catch (const std::runtime_error&) {
            return;
        }
        _booster = nullptr;
        _loadModel();
    });
}

std::vector<int> AlgoReleaseCandidate::findLadder(const std::vector<double>& features) {
    const int lowest = std::max(_minFloorIndex, _priceToFloor_round(static_cast<float>(features[0])));
    const int highest = _maxFloorIndex;
    if (highest < lowest) throw std::runtime_error("xMax less than xMin!");
    _predict(features);
    std::vector<int> ladder;
    if (_runType == 1) {
        const ADSAIterator sets(lowest, highest, ladderLength, mostSets);
        ladder = _calculatRequestPrices(lowest, highest, sets);
    } else if (_runType == 2) {
        const ADSAIterator_1 sets(lowest, highest, ladderLength, mostSets);
        ladder = _calculatRequestPrices(lowest, highest, sets);
    } else {
        _calculatRequestPricesIterative(ladder, lowest, highest, 3, 1);
        ladder = _genValidResult(std::move(ladder), lowest, highest);
    }
    if (ladder.empty()) throw std::runtime_error("calculate wrong!");
    return ladder;
}

// Asks the model how likely a request is filled at each price. For the lowest price, takes the model's answer
// for the second lowest.
void AlgoReleaseCandidate::_predict(const std::vector<double>& known) {
    setFeatures(std::log(_ecpmAvg), known);
    _featureVector.push_back(pricing().isUserAllowATT() ? 1 : 0);
    const int prices = static_cast<int>(getPrices().size());
    _pdfValues.clear();
    for (int i = 0; i < prices; ++i) _pdfValues.push_back(predictFill(i));
    if (prices > 1) _pdfValues[0] = _pdfValues[1];
    _pdfTransform();
}

// Returns how likely a request at this position is filled. A feature of 0 counts as unknown, as in the
// model's training.
double AlgoReleaseCandidate::predictFill(int index) {
    _featureVector[FloorFeatures::Position] = static_cast<float>(index);
    DMatrixHandle _dmat = nullptr;
    CHECKED(XGDMatrixCreateFromMat(_featureVector.data(), 1, 11, 0.0, &_dmat));
    const std::unique_ptr<void, int (*)(DMatrixHandle)> released(_dmat, XGDMatrixFree);
    const bst_ulong* _outShape = nullptr;
    bst_ulong _outLen = 0;
    const float* _outResult = nullptr;
    CHECKED(XGBoosterPredictFromDMatrix(_booster, _dmat, _predictConfig.c_str(), &_outShape, &_outLen,
                                        &_outResult));
    if (_outLen < outcomes) throw std::runtime_error("The model does not tell how likely it is.");
    return _outResult[1];
}

// Drops each prediction that is higher than the one for the next lower price, because a request is never
// likelier to be filled at a higher price.
void AlgoReleaseCandidate::_pdfTransform() {
    const std::vector<double> all = std::exchange(_pdfValues, {});
    _pdfIndices.clear();
    for (size_t i = 0; i < all.size(); ++i) {
        if (i > 0 && !(all[i] <= all[i - 1])) continue;
        _pdfIndices.push_back(static_cast<double>(i));
        _pdfValues.push_back(all[i]);
    }
}

double AlgoReleaseCandidate::getUnfilledShare(int index) const {
    return 1 - interpolate(_pdfIndices, _pdfValues, static_cast<double>(index));
}

// Splits the range at the position that earns most, then splits both parts in the same way, until `depth` is
// `maxDepth`. `ladder` receives the positions.
void AlgoReleaseCandidate::_calculatRequestPricesIterative(std::vector<int>& ladder, int lowest, int highest,
                                                           int maxDepth, int depth) const {
    int split = _oneResultMC(lowest, highest);
    while (depth < maxDepth) {
        ++depth;
        _calculatRequestPricesIterative(ladder, lowest, split, maxDepth, depth);
        ladder.push_back(split);
        lowest = split;
        split = _oneResultMC(lowest, highest);
    }
    ladder.push_back(split);
}

int AlgoReleaseCandidate::_oneResultMC(int lowest, int highest) const {
    int best = -1;
    double lowestCost = std::numeric_limits<double>::max();
    for (int split = lowest; split <= highest; ++split) {
        const double cost = getCost({split}, lowest, highest);
        if (cost < lowestCost) {
            lowestCost = cost;
            best = split;
        }
    }
    return best;
}

float AlgoReleaseCandidate::toPosition(float price) const {
    const std::vector<float>& prices = getPrices();
    std::vector<float> positions(prices.size());
    std::iota(positions.begin(), positions.end(), 0.0f);
    return interpolate(prices, positions, price);
}

int AlgoReleaseCandidate::_priceToFloor_floor(float price) const {
    return static_cast<int>(toPosition(price));
}

int AlgoReleaseCandidate::_priceToFloor_round(float price) const {
    return _around(toPosition(price));
}

}  // namespace ad
