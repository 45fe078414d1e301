#include "lumora/reader/ZUBFile.h"

namespace lumora {

const PropertyTable& ZUBFileLoader::getProperties() const {
    static const PropertyTable table({{kinds::zubFile, "zubFile",
                                       [](engine::Node& node, engine::Node* root) {
                                           // If another file overrides this property, `node` is not the
                                           // placeholder, but the nested root that has taken its place. Then
                                           // nothing changes.
                                           if (auto* placeholder = dynamic_cast<ZUBFile*>(&node))
                                               placeholder->setZUBFileNode(root);
                                       }}},
                                     &NodeLoader::getProperties());
    return table;
}

}  // namespace lumora
