#pragma once
// Loaders of labels, one for each kind of font.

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
