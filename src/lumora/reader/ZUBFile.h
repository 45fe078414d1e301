#pragma once

#include <set>
#include <string>

#include "lumora/reader/NodeLoader.h"

namespace lumora {

// A placeholder for a nested scene file, until the root of that file takes its place.
class ZUBFile final : public engine::Node {
public:
    static ZUBFile* create() { return engine::createObject<ZUBFile>(); }

    // The root of the nested file; null if the file could not be read.
    engine::Node* getZUBFileNode() const { return root_; }
    void setZUBFileNode(engine::Node* root) { root_ = root; }

private:
    engine::RefPtr<engine::Node> root_;
};

class ZUBFileLoader : public LoaderOf<ZUBFile> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
