#pragma once
// Builds the node tree of a scene file, with its timelines, and binds it to its owner.

#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/RefMap.h"
#include "engine/base/RefVector.h"
#include "engine/base/Value.h"
#include "engine/files/Data.h"
#include "lumora/reader/NodeLoaderLibrary.h"
#include "lumora/reader/SceneOwner.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "sceneformat/SceneFile.pb.h"

namespace engine {
class Scene;
class SpriteFrame;
}  // namespace engine

namespace lumora {

// Gives up the whole read. It never leaves the outermost one, which logs it and has no scene.
class LoadError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Reads one file, once. Names of members and handlers are resolved by the object that the file names, its
// root or the owner, and after that by the three interfaces given here; each may be null.
class ZUBReader : public engine::Ref {
public:
    using AnimationManagers = engine::RefMap<engine::Node*, ZUBAnimationManager*>;  // by root of a file
    using ZintraManagers = engine::RefMap<engine::Node*, ZintraZubManager*>;

    explicit ZUBReader(NodeLoaderLibrary* library = nullptr, ZUBMemberVariableAssigner* assigner = nullptr,
                       ZUBSelectorResolver* resolver = nullptr, NodeLoaderListener* listener = nullptr);
    ~ZUBReader() override;

    // ---- Reading. Null when there is no such file or it cannot be read. The root carries its timeline
    // player as user object, and the file's first timeline runs.
    engine::Node* readNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr);
    engine::Node* readNodeGraphFromFile(const std::string& name, engine::Ref* owner, engine::Size container);
    engine::Node* readNodeGraphFromData(const LumoraInfo::ZubFile& file, engine::Ref* owner,
                                        engine::Size container);
    engine::Scene* createSceneWithNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr);

    // Timelines and frame names of a file without its nodes.
    bool readFrameNamesFromFile(const std::string& name);

    // ---- What the file being read holds. Indexes that it lacks give an empty text.
    const std::string& readCachedString(int index) const;
    bool isBatchFile() const { return batch_; }

    // From the cache, a sheet or a picture of its own; else the default picture, if wanted; else null.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                              bool useDefault);

    ZUBAnimationManager* getAnimationManager() const { return animationManager_; }
    const AnimationManagers& getAnimationManagers() const { return *animationManagers_; }
    engine::Ref* getOwner() const { return owner_; }
    ZUBSelectorResolver* getZUBSelectorResolver() const { return resolver_; }

    // The trees' manager of this file, null when neither it nor a file above has trees; and all managers of
    // files with trees, by root.
    ZintraZubManager* getZintraZubManager() const { return zintraManager_; }
    std::shared_ptr<ZintraManagers> getZintraZubManagerMapPtr() const { return zintraManagers_; }
    bool isZintraNode() const { return carriesTrees_; }

    // ---- Settings, before a file is read.
    void setZUBRootPath(const std::string& path);  // in front of every picture, sheet and nested file
    const std::string& getZUBRootPath() const { return rootPath_; }
    void setPlist(const std::set<std::string>& plists, const std::set<std::string>& secondPlists);
    const std::set<std::string>& getPlists() const { return plists_; }

    // Multiplies the lengths of all files read from now on; percentages stay.
    static float getResolutionScale() { return resolutionScale_; }
    static void setResolutionScale(float scale) { resolutionScale_ = scale; }

private:
    // ---- Timelines.
    void readSequences();
    void readCallbackKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readSoundKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readWiseKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readShakeKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message);
    void readAnimatedProperties(engine::Node* node, const LumoraInfo::Node& message);
    ZUBKeyframe* readKeyframe(LumoraInfo::PropertyType type, const LumoraInfo::Keyframe& message);

    const LumoraInfo::ZubFile* file_ = nullptr;
    bool batch_ = false;
    std::set<std::string> animatedProperties_;  // of the node being read
    std::set<std::string> plists_;
    std::string rootPath_;
    engine::RefPtr<engine::Ref> owner_;
    engine::RefPtr<NodeLoaderLibrary> library_;
    ZUBMemberVariableAssigner* assigner_;
    ZUBSelectorResolver* resolver_;
    NodeLoaderListener* listener_;
    engine::RefPtr<ZUBAnimationManager> animationManager_;
    std::shared_ptr<AnimationManagers> animationManagers_;  // shared with the readers of nested files
    engine::RefPtr<ZintraZubManager> zintraManager_;
    std::shared_ptr<ZintraManagers> zintraManagers_;
    bool carriesTrees_ = false;

    static inline float resolutionScale_ = 1;
};

}  // namespace lumora
