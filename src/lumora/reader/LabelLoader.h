#pragma once
// Loaders of labels, by the kind of their font.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class LabelBMFontLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class LabelTTFLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
