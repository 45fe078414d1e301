/*
 * Supplies the property tables for skeletons, baked animations and nodes that clip or mask, and
 * creates the nodes that need special construction. Two loaders have a createNode of their own
 * here: one schedules the updates of the new node, the other uses a separate factory function.
 */
#include "lumora/reader/CustomNodeLoader.h"

#include "bake/ZubBakeNode.h"

using namespace engine;

namespace lumora {

const PropertyTable& SkeletonAnimationLoader::getProperties() const {
    using namespace kinds;
    using skeleton::SkeletonNode;
    // The rows address SkeletonNode rather than the class of one generation, so the same table can
    // serve SkeletonAnimation4Loader too. Rows without a setter name a known property whose value
    // is not applied to the node.
    static const PropertyTable table(
        {
            {spineSkel, "dataFile", &SkeletonNode::setDataFile},
            {spineAtlas, "atlasFile", &SkeletonNode::setAtlasFile},
            {spineSkin, "skin", &SkeletonNode::setSkin},
            {skelFrame, "frame"},  // has no effect here: only timelines set the frame of a skeleton
            {check, "autoPlay"},
            {check, "debugBones"},
            {check, "debugSlots"},
            {check, "debugBoundingRect"},
        },
        &NodeLoader::getProperties());
    return table;
}

Node* ZubBakeNodeLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    ZubBakeNode* node = ZubBakeNode::create();
    // Not by scheduleUpdate: the node could not withdraw that request when a timeline takes over.
    if (node) node->schedule(&ZubBakeNode::update);
    // If creation fails, the caller receives null and nothing has been scheduled.
    return node;
}

const PropertyTable& ZubBakeNodeLoader::getProperties() const {
    using namespace kinds;
    // The name "texture" has two rows, told apart by their kind: a file may give a texture or a
    // sprite frame.
    static const PropertyTable table(
        {
            {bakeDataFile, "bakeDataFile", &ZubBakeNode::setBakeDataFile},
            {bakeAnimation, "bakeAnimation", &ZubBakeNode::setBakeFrame},
            {texture, "texture", &ZubBakeNode::setTexture},
            {spriteFrame, "texture",
             [](ZubBakeNode& node, SpriteFrame* frame) {
                 // Only the frame's whole texture is used, not its rectangle. Without a frame, the
                 // node keeps the texture it has.
                 if (frame) node.setTexture(frame->getTexture());
             }},
        },
        &NodeLoader::getProperties());
    return table;
}

const PropertyTable& PolygonClippingNodeLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {check, "Inverted", &PolygonClippingNode::setInverted},
            {polygonFile, "PolygonFile", &PolygonClippingNode::setPolygonFile},
            {polygonVerts, "polygonVerts",
             [](PolygonClippingNode& node, const std::vector<Vec2>& corners) {
                 node.setPolygonVerts(corners);
             }},
        },
        &NodeLoader::getProperties());
    return table;
}

Node* MatteNodeLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    return MatteNode::createFromLumora();
}

const PropertyTable& MatteNodeLoader::getProperties() const {
    static const PropertyTable table({{kinds::integerLabeled, "algorithmType",
                                       [](MatteNode& node, int type) {
                                           // The stored number is the enum value itself, so
                                           // renumbering AlgorithmType would change the meaning of
                                           // existing files.
                                           node.setAlgorithmType(static_cast<MatteNode::AlgorithmType>(type));
                                       }}},
                                     &NodeLoader::getProperties());
    return table;
}

}  // namespace lumora
