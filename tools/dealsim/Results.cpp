/*
 * Adds up the games that simulated players report as JSON, and prints two tables and then the
 * faults. Each game counts both for its strategy group and for its strategy, while searches and
 * faults are kept by group alone. Sums are stored raw; means and medians are worked out in
 * print().
 */
#include "Results.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

void Results::add(int strategyGroup, const json11::Json& result) {
    Games& group = byGroup[strategyGroup];
    for (const json11::Json& game : result["games"].array_items()) {
        // Pointers, because a list of the two objects themselves would hold copies and lose the
        // sums.
        for (Games* games : {&group, &byStrategy[game["strategy"].string_value()]}) {
            games->scores.push_back(game["score"].int_value());
            games->deals += game["deals"].int_value();
            games->milliseconds += game["milliseconds"].number_value();
        }
    }
    // JSON names are texts, so std::stoi turns the kind back into a number.
    for (const auto& [kind, counts] : result["searches"].object_items()) {
        BlockShapeDirector::Tally& tally = group.searches[std::stoi(kind)];
        tally.started += counts[0].int_value();
        tally.solved += counts[1].int_value();
        tally.late += counts[2].int_value();
    }
    for (const json11::Json& fault : result["faults"].array_items())
        addFault(strategyGroup, fault.string_value());
}

void Results::addFault(int strategyGroup, const std::string& fault) {
    ++faults[fmt::format("group {}: {}", strategyGroup, fault)];
}

std::string Results::lineOf(const Games& games) {
    std::vector<int> scores = games.scores;
    // Sorted for the median, which is the upper of the middle two for an even count: scores[2] of
    // 4.
    std::ranges::sort(scores);
    const double count = static_cast<double>(scores.size());
    return fmt::format("{:6} {:8.0f} {:7} {:8.1f} {:8.1f}", scores.size(),
                       std::accumulate(scores.begin(), scores.end(), 0.0) / count, scores[scores.size() / 2],
                       games.deals / count, games.milliseconds / games.deals);
}

void Results::print() const {
    // As wide as a line from lineOf: 6 + 9 + 8 + 9 + 9 = 41 characters.
    constexpr const char* columns = " games     mean  median    deals  ms/deal";
    fmt::print("{:6}{}  late  searches solved, of those started\n", "group", columns);
    for (const auto& [group, games] : byGroup) {
        int late = 0;
        std::string searches;
        for (const auto& [kind, tally] : games.searches) {
            late += tally.late;
            searches += fmt::format("  {} {}/{}", refreshTypeNames.at(kind), tally.solved, tally.started);
        }
        fmt::print("{:<6}{}{:6}{}\n", group, lineOf(games), late, searches);
    }
    fmt::print("\n{:32}{}\n", "strategy", columns);
    for (const auto& [strategy, games] : byStrategy) fmt::print("{:32}{}\n", strategy, lineOf(games));
    for (const auto& [fault, times] : faults) fmt::print("FAULT {} ({} times)\n", fault, times);
}
