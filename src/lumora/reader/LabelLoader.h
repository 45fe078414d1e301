#pragma once
// Loaders of labels, one for each kind of font.

#include "engine/labels/Label.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class LabelBMFontLoader : public LoaderOf<engine::Label> {
public:
    const PropertyTable& getProperties() const override;
};

class LabelTTFLoader : public LoaderOf<engine::Label> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
