// Makes the files by which the game chooses the lowest price at which it accepts an ad: models, trained with
// the requests of simulated players, and tables of what requests are worth. The same input always gives the
// same files.

#include <xgboost/c_api.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <stdexcept>

#include "engine/services/WholeFile.h"
#include "json11/json11.hpp"
#include "sdk/ads/floors/FloorSearch.h"

using ad::FloorFeatures;
using json11::Json;

namespace {

constexpr int players = 600;
constexpr int passes = 12;   // how many times each simulated player loads ads
constexpr int requests = 3;  // how many ads a player requests in each pass
constexpr int rounds = 12;

// How much the worth of players differs, and how much the worth of a single player's requests does. Both are
// standard deviations of the logarithm.
constexpr double playerSpread = 0.6, requestSpread = 0.8;

using Row = std::array<float, FloorFeatures::Count>;

struct Requests {
    std::vector<Row> rows;
    std::vector<float> filled;  // for each request: 1 if the network had an ad for it, 0 if not
};

void check(int result) {
    if (result != 0) throw std::runtime_error(XGBGetLastError());
}

Json read(const std::string& path) {
    std::string problem = "missing";
    const Json content = Json::parse(engine::readWholeFile(path).value_or(""), problem);
    if (!problem.empty()) throw std::runtime_error(path + ": " + problem);
    return content;
}

void write(const std::string& path, std::string_view text) {
    if (!engine::replaceWholeFile(path, text)) throw std::runtime_error("cannot write " + path);
}

std::vector<float> pricesOf(const Json& network) {
    std::vector<float> prices;
    for (const auto& [name, price] : network.object_items()) {
        prices.push_back(static_cast<float>(price.number_value()));
    }
    std::sort(prices.begin(), prices.end());
    return prices;
}

// Simulates the requests of a player and adds them to `requestsSoFar`. The network has an ad for a request if
// the request is worth its price. The row of a request tells how the player's earlier requests went, which
// hints at what the player is worth.
void playPlayer(double averageWorth, const std::vector<float>& prices, std::mt19937& random,
                Requests& requestsSoFar) {
    std::normal_distribution<double> normal;
    std::uniform_int_distribution<int> position(0, static_cast<int>(prices.size()) - 1);
    const double worth = std::log(averageWorth) + playerSpread * normal(random);
    float successes = 0, failures = 0, highest = 0, lastHighest = -1;
    for (int pass = 1; pass <= passes; ++pass) {
        const float sessions = static_cast<float>((pass + 2) / 3);
        float highestNow = -1;
        for (int i = 0; i < requests; ++i) {
            const int asked = position(random);
            const bool isFilled =
                std::log(prices[static_cast<size_t>(asked)]) <= worth + requestSpread * normal(random);
            const float rate = failures == 0 ? 1 : successes / (successes + failures);
            requestsSoFar.rows.push_back({static_cast<float>(std::log(averageWorth)), sessions - 1, sessions,
                                          static_cast<float>((pass - 1) % 3 + 1), static_cast<float>(pass),
                                          successes, failures, highest, lastHighest, rate,
                                          static_cast<float>(asked)});
            requestsSoFar.filled.push_back(isFilled ? 1 : 0);
            ++(isFilled ? successes : failures);
            if (isFilled) highestNow = std::max(highestNow, static_cast<float>(asked));
        }
        lastHighest = highestNow;
        highest = std::max(highest, highestNow);
    }
}

// Trains a model with these requests and returns it as JSON. A 0 in a request's row stands for an unknown
// value, as in the game.
std::string train(const Requests& known) {
    DMatrixHandle rows = nullptr;
    check(XGDMatrixCreateFromMat(known.rows[0].data(), known.rows.size(), FloorFeatures::Count, 0, &rows));
    check(XGDMatrixSetFloatInfo(rows, "label", known.filled.data(), known.filled.size()));
    BoosterHandle model = nullptr;
    check(XGBoosterCreate(&rows, 1, &model));
    const std::pair<const char*, const char*> settings[] = {
        {"objective", "multi:softprob"}, {"num_class", "2"}, {"max_depth", "4"}, {"eta", "0.4"},
        {"tree_method", "exact"},        {"nthread", "1"}};
    for (const auto& [name, value] : settings) check(XGBoosterSetParam(model, name, value));
    for (int round = 0; round < rounds; ++round) check(XGBoosterUpdateOneIter(model, round, rows));
    bst_ulong size = 0;
    const char* text = nullptr;
    check(XGBoosterSaveModelToBuffer(model, R"({"format": "json"})", &size, &text));
    const std::string copy(text, size);
    check(XGBoosterFree(model));
    check(XGDMatrixFree(rows));
    return copy;
}

std::string trainFor(const Json& countries, const std::vector<float>& prices) {
    std::mt19937 random(1);
    Requests known;
    for (int player = 0; player < players; ++player) {
        for (const auto& [name, country] : countries.object_items()) {
            playPlayer(country["ecpm_avg"].number_value(), prices, random, known);
        }
    }
    return train(known);
}

// Returns a table for each price. The table is for players who never had an ad above this price. Its ten
// values tell what the requests of these players are worth: 10 percent of the requests at most the first
// value, 20 percent at most the second, and so on.
Json worthTables(const std::vector<float>& prices) {
    constexpr double deciles[] = {-1.28, -0.84, -0.52, -0.25, 0, 0.25, 0.52, 0.84, 1.28, 2.33};
    Json::object tables;
    for (const float highest : prices) {
        Json::array table;
        for (const double decile : deciles) {
            const double worth = highest / 2 * std::exp(requestSpread * decile);
            table.push_back(std::round(worth * 1000) / 1000);
        }
        // A number with leading zeros, because the game reads tables in the order of their names.
        char name[16];
        std::snprintf(name, sizeof name, "%03zu", tables.size());
        tables[name] = table;
    }
    return Json::object{{"Max_layer", 3}, {"Parameters", tables}};
}

void makeAll(const std::string& folder, const std::string& target) {
    const Json prices = read(folder + "/config_channel_idx.json");
    const Json worth = read(folder + "/config_rc.json");
    for (const auto& [showType, networks] : worth.object_items()) {
        for (const auto& [network, countries] : networks.object_items()) {
            const std::vector<float> known = pricesOf(prices[network]);
            if (known.empty())
                throw std::runtime_error("config_channel_idx.json has no prices for " + network);
            if (countries.object_items().empty())
                throw std::runtime_error("config_rc.json has no countries for " + network);
            write(target + "/xgb_" + showType + "_" + network + ".txt", trainFor(countries, known));
        }
    }
    Json::object tables;
    for (const auto& [network, list] : prices.object_items()) tables[network] = worthTables(pricesOf(list));
    write(target + "/config_dc.json",
          Json(Json::object{{"banner", tables}, {"inter", tables}, {"video", tables}}).dump());
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: trainfloors FOLDER TARGET\n");
        return EXIT_FAILURE;
    }
    try {
        makeAll(arguments[1], arguments[2]);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "trainfloors: %s\n", problem.what());
        return EXIT_FAILURE;
    }
    return EXIT_SUCCESS;
}
