#include "lumora/reader/ZUBFile.h"

namespace lumora {

engine::Node* ZUBFileLoader::createNode(engine::Node* /*parent*/, ZUBReader* /*reader*/) {
    return ZUBFile::create();
}

const PropertyTable& ZUBFileLoader::getProperties() const {
    static const PropertyTable table({{kinds::zubFile, "zubFile",
                                       [](engine::Node& node, engine::Node* root) {
                                           // `node` is no placeholder when another file overrides this
                                           // property: it is then the nested root itself.
                                           if (auto* placeholder = dynamic_cast<ZUBFile*>(&node))
                                               placeholder->setZUBFileNode(root);
                                       }}},
                                     &NodeLoader::getProperties());
    return table;
}

}  // namespace lumora
