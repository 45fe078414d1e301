#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/oldscene/CCBAnimationManager.h"
#include "engine/oldscene/OldSceneLoaderLibrary.h"

namespace LumoraInfo {
class Keyframe;
class Node;
class Property;
class Value;
class ZubFile;
}  // namespace LumoraInfo

namespace engine {

// Builds the nodes of scene files of the older format. Files may come from a server, so damaged ones do no
// harm: reading them returns null. The root of each file has the file's animation manager as its user object.
class OldSceneReader {
public:
    explicit OldSceneReader(OldSceneLoaderLibrary* library) : library_(library) {}

    // Builds the nodes of a scene file and returns the root. `file` is the name with its suffix. Returns
    // null, after one log line, when the file is missing or damaged.
    Node* read(const std::string& file);

    // Returns the animation manager of the file that was read last; null when reading failed.
    CCBAnimationManager* getAnimationManager() const { return manager_; }

private:
    friend class OldSceneValue;

    // A new node, and what is needed to set its properties.
    struct Piece {
        Node* node = nullptr;
        OldSceneLoader* loader = nullptr;
        // If this node is the root of a nested scene: the names of the additional properties that the file
        // around that scene may set.
        std::set<std::string> openProperties;
    };

    Node* read(const std::string& file, Size container);
    void readSequences();
    Node* readNode(const LumoraInfo::Node& message, const Node* parent);
    Piece makeNode(const std::string& className, const LumoraInfo::Node& message);
    Piece makeNestedScene(const LumoraInfo::Node& message, const Node* parent);
    std::string findNestedFile(const LumoraInfo::Node& message);
    Size getContainerSize(const Node* parent) const;

    void readProperty(const LumoraInfo::Property& property, Node* node, const Node* parent,
                      OldSceneLoader* loader);
    void readAnimations(const LumoraInfo::Node& message, Node* node);
    OldSceneKeyframe readKeyframe(const LumoraInfo::Keyframe& message, LumoraInfo::PropertyType type);
    Value readValue(const LumoraInfo::Value& value, LumoraInfo::PropertyType type, bool inKeyframe);
    SpriteFrame* readFrame(const LumoraInfo::Value& value, LumoraInfo::PropertyType type);
    void assignMember(const LumoraInfo::Node& message, Node* node);

    std::string readText(int index);
    SpriteFrame* findFrame(const std::string& sheet, const std::string& name);
    Ref* findTarget(int target) const;

    RefPtr<OldSceneLoaderLibrary> library_;
    RefPtr<CCBAnimationManager> manager_;

    // The file that is being read.
    const LumoraInfo::ZubFile* file_ = nullptr;
    // The full paths of the files that are being read: the outermost first, then the files nested in each
    // other.
    std::vector<std::string> openFiles_;
    Node* root_ = nullptr;  // the file's root, once it is made
    Piece rootPiece_;
    bool damaged_ = false;
};

}  // namespace engine
