#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "lumora/reader/PropertyKinds.h"

namespace lumora {

class ZUBReader;

struct PropertyRow {
    // Makes a row for a property that is known but has no effect.
    template <class Value>
    PropertyRow(PropertyKind<Value> kind, std::string name) : type(kind.type), name(std::move(name)) {}

    // Makes a row for a property that a member function of the node sets.
    template <class Value, class NodeClass, class Argument>
    PropertyRow(PropertyKind<Value> kind, std::string name, void (NodeClass::*method)(Argument))
        : PropertyRow(kind, std::move(name),
                      [method](NodeClass& node, const Value& value) { (node.*method)(value); }) {}

    // Makes a row for a property that is set by a function of (node, value) or (node, value, reader).
    template <class Value, class Function>
    requires std::is_class_v<Function> PropertyRow(PropertyKind<Value> kind, std::string name,
                                                   Function function)
        : type(kind.type), name(std::move(name)), set(erase<Value>(function, &Function::operator())) {}

    PropertyType type;
    std::string name;

    // Sets the property. `value` points to a value of the C++ type that belongs to `type`.
    std::function<void(engine::Node& node, const void* value, ZUBReader& reader)> set;

private:
    template <class Value, class Function, class NodeClass, class Argument, class... Reader>
    static auto erase(Function function,
                      void (Function::*)(NodeClass& node, Argument value, Reader&... reader) const) {
        return [function](engine::Node& node, const void* value, ZUBReader& reader) {
            auto& target = static_cast<NodeClass&>(node);
            const Value& kept = *static_cast<const Value*>(value);
            if constexpr (sizeof...(Reader) == 0) {
                (void)reader;
                function(target, kept);
            } else {
                function(target, kept, reader);
            }
        };
    }
};

// Which properties the nodes of a class have in scene files, and what each property sets.
class PropertyTable {
public:
    // Joins the rows with those of the base class. A row replaces the base class's row with the same type and
    // name.
    explicit PropertyTable(std::vector<PropertyRow> rows, const PropertyTable* base = nullptr);

    // Returns the row with this type and name, or null.
    const PropertyRow* find(PropertyType type, const std::string& name) const;
    const std::vector<PropertyRow>& getRows() const { return rows_; }

private:
    std::vector<PropertyRow> rows_;  // sorted by type and name
};

}  // namespace lumora
