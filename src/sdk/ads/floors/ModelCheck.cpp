#include "sdk/ads/floors/ModelCheck.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <utility>
#include <vector>

#include "json11/parseOrNull.h"
#include "sdk/ads/floors/BinaryJson.h"

namespace ad {
namespace {

// The largest model that is accepted. Ours have 50,000 bytes; a model with a thousand rounds of trees of
// depth six has 14 million. The check needs up to 40 bytes of memory for each byte of the model.
constexpr size_t mostBytes = 20 << 20;

// The most features that a model may have, and also the most results. XGBoost takes memory for each of them
// at every prediction.
constexpr int widest = 1000;

int number(const json11::Json& digits) {
    return std::atoi(digits.string_value().c_str());
}

// Tells whether the name of a JSON member is written with codes such as \u0061. XGBoost does not decode them,
// so it would read other members than those that are checked here.
bool hasCodedName(const std::string& text) {
    for (size_t at = 0; (at = text.find("\\u", at)) != text.npos;) {
        while (at < text.size() && text[at] != '"') at += text[at] == '\\' ? 2 : 1;
        const size_t next = text.find_first_not_of(" \t\r\n", at + 1);
        if (next != text.npos && text[next] == ':') return true;
    }
    return false;
}

// Checks that each branch has two children of its own and asks for a feature that exists, and that each leaf
// has one answer. Refuses trees with categories: no feature has categories, and XGBoost would use the tree's
// categories unchecked.
bool isTreeWhole(const json11::Json& tree, int features) {
    const auto numbers = [&tree](const char* name) {
        std::vector<int> list;
        for (const json11::Json& number : tree[name].array_items()) list.push_back(number.int_value());
        return list;
    };
    const std::vector<int> left = numbers("left_children"), right = numbers("right_children"),
                           parents = numbers("parents"), asked = numbers("split_indices");
    const size_t count = parents.size();
    const json11::Json& types = tree["split_type"];  // null in older models, which do not have this member
    if (!types.is_null() && types.array_items().size() != count) return false;
    if (!tree["categories_nodes"].array_items().empty()) return false;
    if (const int answers = number(tree["tree_param"]["size_leaf_vector"]); answers < 0 || answers > 1)
        return false;
    if (left.size() != count || right.size() != count || asked.size() != count) return false;
    const auto isChild = [&](int child, size_t parent) {
        return child > 0 && std::cmp_less(child, count) &&
               std::cmp_equal(parents[static_cast<size_t>(child)], parent);
    };
    for (size_t i = 0; i < count; ++i) {
        if (i > 0 && (parents[i] < 0 || std::cmp_greater_equal(parents[i], count))) return false;
        const bool isLeaf = left[i] == -1 && right[i] == -1;
        if (isLeaf) continue;
        if (!isChild(left[i], i) || !isChild(right[i], i) || left[i] == right[i]) return false;
        if (asked[i] < 0 || asked[i] >= features) return false;
    }
    return count > 0;
}

}  // namespace

bool isModelWhole(const std::string& text) {
    if (!text.starts_with('{')) return true;
    if (text.size() > mostBytes) return false;
    const bool isText = !text.starts_with("{L");
    if (isText && hasCodedName(text)) return false;
    const json11::Json learner = (isText ? json11::parseOrNull(text) : readBinaryJson(text))["learner"];
    const json11::Json& sizes = learner["learner_model_param"];
    const json11::Json& booster = learner["gradient_booster"];
    const int features = number(sizes["num_feature"]);
    const int results = std::max({1, number(sizes["num_class"]), number(sizes["num_target"])});
    if (features > widest || results > widest) return false;

    // For each result, a linear model has one weight for each feature, and one more.
    if (booster["name"] == "gblinear") {
        return std::cmp_equal(booster["model"]["weights"].array_items().size(),
                              (int64_t{features} + 1) * results);
    }
    const json11::Json& model = (booster["name"] == "dart" ? booster["gbtree"] : booster)["model"];
    const json11::Json::array& trees = model["trees"].array_items();
    const int count = static_cast<int>(trees.size());
    if (count == 0 || number(model["gbtree_model_param"]["num_trees"]) != count) return false;
    if (std::cmp_not_equal(model["tree_info"].array_items().size(), count)) return false;
    // The number of each round's first tree. Older models do not have this list.
    const json11::Json& rounds = model["iteration_indptr"];
    if (std::ranges::any_of(rounds.array_items(), [](auto& begin) { return begin.int_value() < 0; }))
        return false;
    for (int i = 0; i < count; ++i) {
        const json11::Json& tree = trees[static_cast<size_t>(i)];
        const int result = model["tree_info"][static_cast<size_t>(i)].int_value();
        if (result < 0 || result >= results || tree["id"] != i || !isTreeWhole(tree, features)) return false;
    }
    return true;
}

}  // namespace ad
