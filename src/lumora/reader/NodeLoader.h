#pragma once

#include <string>

#include "engine/base/Value.h"
#include "engine/scene/Node.h"
#include "lumora/reader/PropertyTable.h"

namespace LumoraInfo {
class Node;
class Property;
}  // namespace LumoraInfo

namespace lumora {

class ZUBReader;

// The base of all node loaders. Creates the nodes of one class and sets the properties that a scene file has
// for them. One loader serves all files that are read with its library, so it keeps no data of a node.
class NodeLoader : public engine::Ref {
public:
    // Creates the node. If this returns null, the node and all nodes below it are left out.
    virtual engine::Node* createNode(engine::Node* parent, ZUBReader* reader);

    // Returns the properties that nodes of this class understand, including those of the base class.
    virtual const PropertyTable& getProperties() const;

    // Sets the properties in the order of the file, then those that override properties of a nested file.
    // Returns, by name, the numbers, flags and texts that the class does not know: they are for the game's
    // own code.
    engine::ValueMap parseProperties(engine::Node* node, engine::Node* parent, ZUBReader& reader,
                                     const LumoraInfo::Node& message) const;

private:
    struct Place;

    // Reads a property and, with `apply`, sets it. Reading may load pictures and nested files.
    void handleProperties(const Place& place, const LumoraInfo::Property& property, bool apply) const;
};

// Creates nodes of the class `NodeClass`. The loader `Base` sets their properties.
template <class NodeClass, class Base = NodeLoader>
class LoaderOf : public Base {
public:
    engine::Node* createNode(engine::Node* /*parent*/, ZUBReader* /*reader*/) override {
        return engine::createObject<NodeClass>();
    }
};

}  // namespace lumora
