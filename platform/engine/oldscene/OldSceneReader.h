#pragma once
// Builds the nodes of older scene files.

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

// Files come from a server: a damaged one gives no root. Each file's root has the file's animation manager as
// its user object.
class OldSceneReader {
public:
    explicit OldSceneReader(OldSceneLoaderLibrary* library) : library_(library) {}

    // The name has its suffix. Null, after one log line, when there is no such scene.
    Node* read(const std::string& file);

    // Of the file read last.
    CCBAnimationManager* getAnimationManager() const { return manager_; }

private:
    friend class OldSceneValue;

    // A node before its properties are read.
    struct Piece {
        Node* node = nullptr;
        OldSceneLoader* loader = nullptr;
        std::set<std::string> openProperties;  // what a file around a root may change of it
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

    // Of the file being read.
    const LumoraInfo::ZubFile* file_ = nullptr;
    std::vector<std::string> openFiles_;  // its full path, behind those of the files around it
    Node* root_ = nullptr;                // from the moment it is made
    Piece rootPiece_;
    bool damaged_ = false;
};

}  // namespace engine
