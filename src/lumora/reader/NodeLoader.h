#pragma once
// Creates the nodes of one class of scene files and sets their properties.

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

// Keeps nothing of a node: one loader serves all files that are read with its library.
class NodeLoader : public engine::Ref {
public:
    bool init() { return true; }

    // Null leaves the node and all below it out.
    virtual engine::Node* createNode(engine::Node* parent, ZUBReader* reader);

    // What nodes of this class understand, all that their base class does included.
    virtual const PropertyTable& getProperties() const;

    // Sets the properties in the order of the file, then those that override a nested file's. Numbers, flags
    // and texts that the class does not know come back, by name: they belong to the owner's code.
    engine::ValueMap parseProperties(engine::Node* node, engine::Node* parent, ZUBReader& reader,
                                     const LumoraInfo::Node& message) const;

private:
    struct Place;

    // A property that is not applied is still read, with all that this loads.
    void handleProperties(const Place& place, const LumoraInfo::Property& property, bool apply) const;
};

}  // namespace lumora
