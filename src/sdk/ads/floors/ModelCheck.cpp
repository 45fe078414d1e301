#include "sdk/ads/floors/ModelCheck.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

#include "json11/parseOrNull.h"

namespace ad {
namespace {

// Every branch leads down to its own two children, and asks for a feature that there is.
bool isTreeWhole(const json11::Json& tree, int features) {
    const auto numbers = [&tree](const char* name) {
        std::vector<int> list;
        for (const json11::Json& number : tree[name].array_items()) list.push_back(number.int_value());
        return list;
    };
    const std::vector<int> left = numbers("left_children"), right = numbers("right_children"),
                           parents = numbers("parents"), asked = numbers("split_indices");
    const size_t count = parents.size();
    const json11::Json& types = tree["split_type"];  // which older models lack
    if (!types.is_null() && types.array_items().size() != count) return false;
    if (left.size() != count || right.size() != count || asked.size() != count) return false;
    const auto isChild = [&](int child, size_t parent) {
        return child > 0 && std::cmp_less(child, count) &&
               std::cmp_equal(parents[static_cast<size_t>(child)], parent);
    };
    for (size_t i = 0; i < count; ++i) {
        const bool isLeaf = left[i] == -1 && right[i] == -1;
        if (isLeaf) continue;
        if (!isChild(left[i], i) || !isChild(right[i], i) || asked[i] < 0 || asked[i] >= features)
            return false;
    }
    return count > 0;
}

}  // namespace

bool isModelWhole(const std::string& text) {
    if (!text.starts_with("{\"")) return true;
    const json11::Json learner = json11::parseOrNull(text)["learner"];
    const json11::Json& sizes = learner["learner_model_param"];
    const json11::Json& booster = learner["gradient_booster"];
    if (booster["name"].is_string() && booster["name"] != "gbtree") return true;
    const json11::Json& model = booster["model"];
    const auto number = [](const json11::Json& digits) { return std::atoi(digits.string_value().c_str()); };
    const int features = number(sizes["num_feature"]);
    const int results = std::max({1, number(sizes["num_class"]), number(sizes["num_target"])});

    const json11::Json::array& trees = model["trees"].array_items();
    const int count = static_cast<int>(trees.size());
    if (count == 0 || number(model["gbtree_model_param"]["num_trees"]) != count) return false;
    if (std::cmp_not_equal(model["tree_info"].array_items().size(), count)) return false;
    for (int i = 0; i < count; ++i) {
        const json11::Json& tree = trees[static_cast<size_t>(i)];
        const int result = model["tree_info"][static_cast<size_t>(i)].int_value();
        if (result < 0 || result >= results || tree["id"] != i || !isTreeWhole(tree, features)) return false;
    }
    return true;
}

}  // namespace ad
