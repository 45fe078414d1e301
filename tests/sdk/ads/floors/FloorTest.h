#pragma once
// The configuration of prices, written by the tests.

#include <xgboost/c_api.h>

#include "platform/engine/net/Frames.h"
#include "sdk/ads/AdsTest.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/pages/AdConfig.h"
#include "sdk/ads/worth/WorthTables.h"

// The network "line" has the prices 0 to 29, so a price is its own position.
class FloorTest : public AdsTest {
protected:
    FloorTest() {
        [[maybe_unused]] static const bool prepared = prepare();
        files.setSearchPaths({files.writablePath(), files.baseWritablePath()});
        files.removeFolder(folder);
        files.createFolder(folder);
        Json::object line;
        for (int i = 0; i < 30; ++i) line[std::to_string(i)] = i;
        write("config_channel_idx.json",
              {{"line", line}, {"dear", Json::object{{"a", 50}, {"b", 100}, {"c", 200}}}});
    }
    ~FloorTest() override { files.removeFolder(folder); }

    using Json = json11::Json;

    void write(const std::string& name, const Json::object& content) const {
        files.writeText(Json(content).dump(), folder + name);
    }

    // The reports of failed passes since the last time. Players are counted meanwhile, which is reported too.
    static std::vector<SentEvent> errors() {
        std::vector<SentEvent> events = sent();
        std::erase_if(events, [](const SentEvent& event) { return !event.name.starts_with("Algorithm_"); });
        return events;
    }

    const std::string folder = files.writablePath() + "dynamic_ad/";

private:
    // What the algorithms ask is there before them, as in the game. The first look for the writable folder
    // has moved there what `AdsTest` wrote.
    static bool prepare() {
        files.removeFile(files.writablePath() + "app.txt");
        worthWithTables();
        files.removeFolder(files.baseWritablePath() + "dynamic_ad");
        ad::event::AdWorthEventDataUtils::getInstance();
        return true;
    }
};

// Knows how likely each position is filled, and nothing else.
inline std::string modelOf(const std::vector<float>& filled, const char* booster = "gbtree",
                           const char* format = "json") {
    constexpr size_t columns = 11, position = 10;
    std::vector<float> rows, labels, weights;
    for (size_t i = 0; i < 2 * filled.size(); ++i) {
        rows.resize(rows.size() + columns);
        rows[i * columns + position] = static_cast<float>(i / 2);
        labels.push_back(i % 2 == 0 ? 1 : 0);
        weights.push_back(i % 2 == 0 ? filled[i / 2] : 1 - filled[i / 2]);
    }
    DMatrixHandle matrix;
    XGDMatrixCreateFromMat(rows.data(), labels.size(), columns, 0, &matrix);
    XGDMatrixSetFloatInfo(matrix, "label", labels.data(), labels.size());
    XGDMatrixSetFloatInfo(matrix, "weight", weights.data(), weights.size());
    BoosterHandle model;
    XGBoosterCreate(&matrix, 1, &model);
    for (const auto& [name, value] : {std::pair("booster", booster), std::pair("objective", "multi:softprob"),
                                      std::pair("num_class", "2"), std::pair("nthread", "1"),
                                      std::pair("min_child_weight", "0"), std::pair("lambda", "0.01")}) {
        XGBoosterSetParam(model, name, value);
    }
    for (int round = 0; round < 20; ++round) XGBoosterUpdateOneIter(model, round, matrix);
    bst_ulong size;
    const char* text;
    XGBoosterSaveModelToBuffer(model, (R"({"format": ")" + std::string(format) + "\"}").c_str(), &size,
                               &text);
    const std::string copy(text, size);
    XGBoosterFree(model);
    XGDMatrixFree(matrix);
    return copy;
}
