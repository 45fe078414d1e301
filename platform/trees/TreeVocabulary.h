#pragma once
// The properties and methods that trees can use with one type of agent. Their C++ types are hidden behind
// `Value`.

#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "trees/TreeStatus.h"

class TreeAgent;

namespace trees {

// The value of a property, or an argument or the result of a method.
using Value = std::variant<std::monostate, bool, int, float, std::string, TreeStatus>;

// The type of a value, in the same order as in `Value`.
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
    // Calls the method; may move the arguments out of the list.
    std::function<Value(TreeAgent&, std::vector<Value>&)> call;
};

struct Vocabulary {
    // Makes a vocabulary with the method `LogMessage`, which writes a text to the engine's log. All types of
    // agents have this method.
    Vocabulary();

    std::map<std::string, Property> properties;
    std::map<std::string, Method> methods;
};

}  // namespace trees
