/*
 * Turns scene file messages into trees of nodes. A reader prepares its timelines and, where
 * needed, its frame names and tree manager, then walks the message from the root, creating each
 * node through the loader library before its children. Nested files get a reader of their own,
 * which shares the library, assigner, resolver, listener and load record of the outer one but has
 * its own animation manager. A failure inside a nested file throws, and the outermost reader turns
 * that into a null root.
 */
#include "lumora/reader/ZUBReader.h"

#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"
#include "lumora/reader/LumoraProtobufCache.h"
#include "lumora/reader/ZUBBatchNode.h"
#include "lumora/reader/ZUBFile.h"

using namespace engine;

namespace lumora {

namespace {

constexpr int noTimeline = -1;
constexpr const char* plainExtension = ".lumora";
constexpr const char* batchExtension = ".batchlumora";

// Returns the last "." of the name and all that follows, even if this "." is in the name of a folder.
std::string extensionOf(const std::string& name) {
    const size_t dot = name.rfind('.');
    return dot == name.npos ? std::string() : name.substr(dot);
}

}  // namespace

ZUBReader::ZUBReader(NodeLoaderLibrary* library, ZUBMemberVariableAssigner* assigner,
                     ZUBSelectorResolver* resolver, NodeLoaderListener* listener)
    : library_(library),
      assigner_(assigner),
      resolver_(resolver),
      listener_(listener),
      animationManager_(ZUBAnimationManager::create()) {
    // The window size is the default container. Reading a file replaces it with the size that the
    // caller gives or, for a nested file, with that of the parent node.
    animationManager_->setRootContainerSize(getWindowSize());
}

// Makes the reader of a nested file. `parent` is the reader of the outer file.
ZUBReader::ZUBReader(const ZUBReader& parent, const LumoraInfo::ZubFile& file)
    : ZUBReader(parent.library_, parent.assigner_, parent.resolver_, parent.listener_) {
    // The reader keeps plain pointers to the outer reader and to the message, so both must outlive
    // it. The chain of parents also serves to detect files that nest themselves.
    parent_ = &parent;
    file_ = &file;
    owner_ = parent.owner_;
    // All readers of one load share this record. The roots and managers that nested readers enter
    // here are picked up by readNodeGraphFromData at the end.
    load_ = parent.load_;
    animationManager_->setOwner(owner_);
    setZUBRootPath(parent.rootPath_);
}

Size ZUBReader::getWindowSize() {
    return Director::getInstance()->getWindowSize();
}

void ZUBReader::setZUBRootPath(const std::string& path) {
    rootPath_ = path;
    animationManager_->setZUBRootPath(path);
}

void ZUBReader::setPlist(const std::set<std::string>& plists, const std::set<std::string>& secondPlists) {
    plists_ = plists;
    animationManager_->setReaderPlist(plists, secondPlists);
}

// ---- Whole files

Node* ZUBReader::readNodeGraphFromFile(const std::string& name, Ref* owner, Size container) {
    if (name.empty()) return nullptr;
    const std::string extension = extensionOf(name);
    // A name without an extension means a plain file: "menu" becomes "menu.lumora", while
    // "menu.batchlumora" is kept and switches batch reading on.
    const std::string file = extension.empty() ? name + plainExtension : name;
    if (extension == batchExtension) batch_ = true;
    // The name must be set before nodes are made, because the batch node registers itself under
    // the manager's file name as soon as it gets its root.
    animationManager_->setZUBFileName(file);
    const LumoraInfo::ZubFile* message = LumoraProtobufCache::getInstance()->addLumoraInfo(file);
    return message ? readNodeGraphFromData(*message, owner, container) : nullptr;
}

Node* ZUBReader::readNodeGraphFromData(const LumoraInfo::ZubFile& file, Ref* owner, Size container) {
    file_ = &file;
    owner_ = owner;
    animationManager_->setOwner(owner);
    animationManager_->setRootContainerSize(container);
    Node* root = nullptr;
    try {
        // Nested readers do not catch exceptions, so an error at any depth ends the whole load
        // here and no partial tree is returned.
        root = readFile();
    } catch (const std::exception& error) {
        log("%s", error.what());
    }
    if (!root) return nullptr;
    // The managers of the nested roots are attached here too, and before the first timeline of
    // this file starts.
    for (const auto& [node, manager] : load_->animationManagers) node->setUserObject(manager);
    playFirstTimeline();
    return root;
}

Scene* ZUBReader::createSceneWithNodeGraphFromFile(const std::string& name, Ref* owner, Size container) {
    Node* root = readNodeGraphFromFile(name, owner, container);
    if (!root) return nullptr;
    Scene* scene = Scene::create();
    scene->addChild(root);
    return scene;
}

std::shared_ptr<const Data> ZUBReader::getBytesFromZUBFileByName(const std::string& name) {
    if (const auto found = fileBytes_.find(name); found != fileBytes_.end()) return found->second;
    const auto bytes = std::make_shared<const Data>(FileUtils::getInstance()->readBytes(name));
    // A failed read is not stored, so the next call with this name tries the file again.
    return bytes->isNull() ? nullptr : fileBytes_[name] = bytes;
}

bool ZUBReader::readFrameNamesFromFile(const std::string& name) {
    // Collects timelines and frame names without creating nodes. Unlike readNodeGraphFromFile, it
    // adds no extension and refuses a name that has none.
    const std::string extension = extensionOf(name);
    if (extension.empty()) return false;
    if (extension == batchExtension) batch_ = true;
    owner_.reset();
    file_ = LumoraProtobufCache::getInstance()->addLumoraInfo(name);
    if (!file_) return false;
    readSequences();
    readFrameNames();
    return true;
}

// Reads the file and returns its root. The caller must start the first timeline. The outermost reader sets
// the user objects of all roots.
Node* ZUBReader::readFile(const std::string& zintraKey) {
    // The order matters. The frame names are copied into the batch node when the root is set, and
    // nodes register their names with the tree manager while they are read, so both must be ready
    // before readNodeGraph.
    readSequences();
    if (batch_) readFrameNames();
    readFileLumora(zintraKey);
    Node* root = readNodeGraph(nullptr, file_->root());
    if (!root) return nullptr;
    load_->animationManagers.insert(root, animationManager_);
    // The trees start once all nodes of this file exist. Nested files have finished this step by
    // then, because they are read during readNodeGraph.
    if (isZintraNode()) zintraManager_->parseTreeMapAndStartUpdate();
    return root;
}

void ZUBReader::playFirstTimeline() {
    // A file need not have a timeline that starts by itself; then nothing is played.
    const int id = animationManager_->getAutoPlaySequenceId();
    if (id != noTimeline) animationManager_->runAnimationsForSequenceIdTweenDuration(id, 0, nullptr, nullptr);
}

void ZUBReader::readFrameNames() {
    // Listed frames map a key to several names. A single texture maps to itself: "bg.png" gives
    // the key "bg.png" with the list {"bg.png"}.
    for (const auto& [key, list] : file_->batchzub().frames()) {
        frameNames_[key].assign(list.texturename().begin(), list.texturename().end());
    }
    for (const std::string& name : file_->batchzub().textures().texturename()) frameNames_[name] = {name};
}

const std::string& ZUBReader::readCachedString(int index) const {
    static const std::string none;
    // An index outside the cache, or a reader without a file, gives the empty string. The callers
    // rely on this for fields that are not set.
    return file_ && index >= 0 && index < file_->stringcache_size() ? file_->stringcache(index) : none;
}

// ---- Nodes

Node* ZUBReader::readNodeGraph(Node* parent, const LumoraInfo::Node& message) {
    if (!library_) return nullptr;
    NodeLoader* loader = library_->getNodeLoader(readCachedString(message.classname()));
    // The fallback class is tried if the library has no loader for the first one. If that fails
    // too, the node is left out together with its children; for the root, the whole file gives
    // null.
    if (!loader) loader = library_->getNodeLoader(readCachedString(message.fallbackclassname()));
    Node* node = loader ? loader->createNode(parent, this) : nullptr;
    if (!node) return nullptr;

    auto* const placeholder = dynamic_cast<ZUBFile*>(node);
    // A placeholder must not become the root, because the nested root takes its place below.
    // replacePlaceholder sets the root in that case.
    if (!placeholder) setRootNodeForOrtherManger(node);
    readAnimatedProperties(node, message);
    const ValueMap custom = loader->parseProperties(node, parent, *this, message);
    // From here on `node` is the nested root, so the names, variables, custom properties and
    // children given by the outer file go to it and not to the placeholder.
    if (placeholder) node = replacePlaceholder(placeholder, message);
    node->setCascadeOpacityEnabled(true);
    assignZintraName(message, node);
    assignZUBMemberVariable(message, node);
    assignCustomProperty(custom, node);
    for (const LumoraInfo::Node& child : message.children()) {
        // A child is complete, with all its own children, before it is added. Its listener has
        // therefore been told before that of its parent.
        if (Node* added = readNodeGraph(node, child)) node->addChild(added);
    }

    // If the node is the root of a nested file, its listener was told when that file was read.
    if (placeholder) return node;
    // A node that is a listener itself is told about its own loading, and the general listener is
    // then not called for it.
    auto* listener = dynamic_cast<NodeLoaderListener*>(node);
    if (!listener) listener = listener_;
    if (listener) listener->onNodeLoaded(node, loader);
    return node;
}

// Makes the first node of a file its root. Does nothing for the other nodes.
void ZUBReader::setRootNodeForOrtherManger(Node* node) {
    // Later nodes return here, because the manager already has a root.
    if (animationManager_->getRootNode()) return;
    animationManager_->setRootNode(node);
    if (batch_) {
        ZUBBatchNode* batch = ZUBBatchNode::create();
        batch->setRootNode(node, animationManager_);
        batch->setBatchPlistSpriteNames(frameNames_);
        node->setBatchNode(batch);
    }
    if (!zintraManager_) return;
    zintraManager_->setRootNode(node);
    // If the first node of a file is itself a nested file, both files share one root node. The
    // inner manager is entered first, and this check keeps it there.
    if (isZintraNode() && !load_->zintraManagers.contains(node))
        load_->zintraManagers.insert(node, zintraManager_);
}

void ZUBReader::assignZintraName(const LumoraInfo::Node& message, Node* node) {
    const std::string& name = readCachedString(message.zintraname());
    if (!zintraManager_ || name.empty()) return;
    zintraManager_->onAssignZUBZintraZubManagerZintraName(name, readCachedString(message.zintrakey()), node);
}

void ZUBReader::assignZUBMemberVariable(const LumoraInfo::Node& message, Node* node) {
    // Types other than the document root and the owner have no target, so nothing is assigned. The
    // root is set before this method runs, so the root node can be assigned to a variable of its
    // own.
    const auto type = TargetType(message.membervarassignmenttype());
    Ref* const target = getTarget(type);
    if (!target) return;
    const std::string& member = readCachedString(message.membervarassignmentname());
    if (type == TargetType::Owner) {
        addOwnerOutletName(member);
        addOwnerOutletNode(node);
    } else {
        animationManager_->addDocumentOutletName(member);
        animationManager_->addDocumentOutletNode(node);
    }
    const std::string& className = readCachedString(message.classname());
    // Both methods are called, but only the result of the first decides whether the variable
    // counts as taken.
    const auto assign = [&](ZUBMemberVariableAssigner* assigner) {
        const bool taken = assigner->onAssignZUBMemberVariable(target, member, node);
        assigner->onAssignZUBMemberVariableWithClass(target, member, node, className);
        return taken;
    };
    auto* const own = dynamic_cast<ZUBMemberVariableAssigner*>(target);
    // The target is asked first. The general assigner gets the variable only if the target is no
    // assigner or did not take it.
    if (own && assign(own)) return;
    if (assigner_) assign(assigner_);
}

void ZUBReader::assignCustomProperty(const ValueMap& properties, Node* node) {
    if (properties.empty()) return;
    auto* const own = dynamic_cast<ZUBMemberVariableAssigner*>(node);
    for (const auto& [name, value] : properties) {
        // Here the node itself is asked first, not the owner. The choice is made for each
        // property, so one node can take some of them and leave the rest to the general assigner.
        if (own && own->onAssignZUBCustomProperty(node, name, value)) continue;
        if (assigner_) assigner_->onAssignZUBCustomProperty(node, name, value);
    }
}

Ref* ZUBReader::getTarget(TargetType type) const {
    switch (type) {
        case TargetType::DocumentRoot:
            return animationManager_->getRootNode();
        case TargetType::Owner:
            return owner_;
        default:
            return nullptr;
    }
}

void ZUBReader::addCallback(TargetType target, const std::string& name, Node* node, int events) {
    // A callback adds a name, a node and an event value together, so that the three lists stay in
    // step. Targets other than the owner are recorded for the document.
    if (target == TargetType::Owner) {
        addOwnerCallbackName(name);
        addOwnerCallbackNode(node);
        addOwnerCallbackControlEvents(events);
    } else {
        addDocumentCallbackName(name);
        addDocumentCallbackNode(node);
        addDocumentCallbackControlEvents(events);
    }
}

// ---- Nested files

Node* ZUBReader::readNestedFile(const std::string& name, Node* parent, const std::string& zintraKey) {
    const std::string stem = deletePathExtension(rootPath_ + name);
    // The plain file wins if both kinds exist. For the root path "ui/" and the name "menu",
    // "ui/menu.lumora" is tried first; if it does not exist, "ui/menu.batchlumora" is loaded.
    const bool batch = !FileUtils::getInstance()->fileExists(stem + plainExtension);
    const std::string file = stem + (batch ? batchExtension : plainExtension);
    const LumoraInfo::ZubFile* message = LumoraProtobufCache::getInstance()->addLumoraInfo(file);
    if (!message) {
        logOnce("Scene file " + stem + " is missing or damaged");
        return nullptr;
    }
    for (const ZUBReader* outer = this; outer; outer = outer->parent_) {
        // This compares pointers, so it relies on the cache returning the same message for the
        // same file. Only the files around this one are checked: two siblings may nest the same
        // file, but A inside B inside A throws.
        if (outer->file_ == message) throw LoadError(format("文件【%s】嵌套了自己", file.c_str()));
    }

    ZUBReader reader(*this, *message);
    reader.batch_ = batch;
    reader.animationManager_->setRootContainerSize(animationManager_->getContainerSize(parent));
    reader.animationManager_->setZUBFileName(file);
    Node* root = reader.readFile(zintraKey);
    // The nested file starts its timeline at once, while the outer file is still being read.
    if (root) reader.playFirstTimeline();
    return root;
}

// Returns the root of the nested file, with the position, rotation, scale, tag and visibility that the outer
// file gives it.
Node* ZUBReader::replacePlaceholder(ZUBFile* placeholder, const LumoraInfo::Node& message) {
    Node* const root = placeholder->getZUBFileNode();
    if (!root) {
        // The root is missing if the nested file could not be read. The error names the
        // placeholder and ends the whole load; the variable name is given only if the node has an
        // assignment type.
        const bool hasMember = message.membervarassignmenttype() != 0;
        throw LoadError(format("文件【%s】节点名字【%s】zintraName【%s】加载失败了",
                               animationManager_->getZUBFileName().c_str(),
                               hasMember ? readCachedString(message.membervarassignmentname()).c_str() : "",
                               readCachedString(message.zintraname()).c_str()));
    }
    root->setPosition(placeholder->getPosition());
    root->setRotation(placeholder->getRotation());
    root->setScaleX(placeholder->getScaleX());
    root->setScaleY(placeholder->getScaleY());
    root->setTag(placeholder->getTag());
    root->setVisible(placeholder->isVisible());
    // The animated properties were read for the placeholder before the nested root was known, so
    // they are moved to the node that stays in the tree.
    animationManager_->moveAnimationsFromNode(placeholder, root);
    // If the placeholder was the first node of the outer file, that file has had no root until
    // now.
    setRootNodeForOrtherManger(root);
    return root;
}

// ---- Visual logic

// Makes the manager of this file's trees. A file without trees also gets a manager if a file that was read
// before has trees: those trees may reach into this file. `zintraManagers` does not list the outer file
// before that file has a root, so the outer file is asked separately.
void ZUBReader::readFileLumora(const std::string& zintraKey) {
    const bool isBelowManager = parent_ && parent_->zintraManager_;
    if (!isZintraNode() && !isBelowManager && load_->zintraManagers.empty()) return;
    zintraManager_ = ZintraZubManager::create();
    zintraManager_->setZUBAnimationManager(animationManager_);
    if (isBelowManager) joinManagersAbove(zintraKey);
    if (!isZintraNode()) return;
    // The empty path stands for the file itself. Files without trees return above, so their list
    // holds only managers of outer files.
    zintraManager_->rootManagers.push_back({"", zintraManager_.get()});
    for (const auto& [key, tree] : file_->zintra().zintratrees()) {
        // The table leads from the type and name of a tree back to its key in the file.
        zintraManager_->treeTables[tree.treetype()][tree.treename()] = key;
    }
    for (const auto& [key, params] : file_->zintra().funcparamindexs()) {
        auto& names = zintraManager_->funcParamKeys[key];
        names["boolKeys"].assign(params.boolkeys().begin(), params.boolkeys().end());
        names["stringKeys"].assign(params.stringkeys().begin(), params.stringkeys().end());
    }
}

// Makes this file's manager known to the managers of all outer files with trees. They store it under the path
// that leads down to this file: the keys of the nested files, joined by "::".
void ZUBReader::joinManagersAbove(const std::string& zintraKey) {
    for (const auto& [path, manager] : parent_->zintraManager_->rootManagers) {
        // The parent's own entry has an empty path, so the key is used alone. Say A nests B as
        // "b", B nests C as "c", and both A and B have trees: B stores C under "c", and A stores
        // it under "b::c".
        const bool isParent = manager == parent_->zintraManager_;
        const std::string ownPath = isParent ? zintraKey : path + "::" + zintraKey;
        manager->onAssignZUBZintraZubManagerZintraPath(ownPath, zintraManager_);
        zintraManager_->rootManagers.push_back({ownPath, manager});
    }
}

}  // namespace lumora
