#pragma once
// What the trees of one type of agent can name, with the C++ types taken off.

#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "trees/TreeStatus.h"

class TreeAgent;

namespace trees {

// A property's value, an argument or a result.
using Value = std::variant<std::monostate, bool, int, float, std::string, TreeStatus>;

// In the order of the alternatives of `Value`.
enum class Kind { None, Bool, Int, Float, Text, Status };

inline Kind kindOf(const Value& value) {
    return static_cast<Kind>(value.index());
}

struct Property {
    Kind kind;
    std::function<Value(TreeAgent&)> get;
    std::function<void(TreeAgent&, Value)> set;
};

struct Method {
    Kind result;
    std::vector<Kind> parameters;
    std::function<Value(TreeAgent&, std::vector<Value>&)> call;  // takes the arguments out of the list
};

struct Vocabulary {
    // Every type has the method `LogMessage`, which writes a text to the engine's log.
    Vocabulary();

    std::map<std::string, Property> properties;
    std::map<std::string, Method> methods;
};

}  // namespace trees
