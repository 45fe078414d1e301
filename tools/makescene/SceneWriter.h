#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "Lines.h"
#include "Resources.h"
#include "Trees.h"
#include "Values.h"
#include "lumora/reader/NodeLoader.h"
#include "sceneformat/SceneBuilder.h"

namespace scenes {

// Turns the lines of one source into a scene file.
class SceneWriter {
public:
    SceneWriter(Report& report, Resources& resources, Trees& trees, Nested nested);

    LumoraInfo::ZubFile write(const std::vector<Line>& lines, bool isBatch);

private:
    struct Timeline {
        LumoraInfo::Sequences* message = nullptr;
        // Whether the source gives the length. If not, the timeline ends with its last keyframe or event.
        bool hasLength = false;
    };

    // The node whose lines are being read.
    struct Place {
        LumoraInfo::Node& message;
        const lumora::PropertyTable& properties;
        const std::string className;
        bool isRoot;
    };

    void declareTimelines(const Line& line);
    void declareTimeline(const std::string& name, Words words);
    void writeTimeline(const Line& line, Timeline& timeline);
    void writeEvent(const Line& line, float time, LumoraInfo::Sequences& timeline);
    Timeline& findTimeline(const std::string& name);
    std::vector<Timeline*> findTimelines(const std::string& names);
    void checkTime(float time, Timeline& timeline) const;

    void writeNode(LumoraInfo::Node& message, const Line& line, bool isRoot);
    const lumora::NodeLoader& writeHead(LumoraInfo::Node& message, const Line& line);
    void writeProperty(const Place& node, const Line& line);

    void writeTracks(const Place& node, const Line& line);
    void writeTrack(const Place& node, const Line& line, const std::string& name, Timeline& timeline);
    LumoraInfo::PropertyType trackType(const Place& node, const std::string& name) const;
    const LumoraInfo::Value* findBase(const Place& node, const std::string& name,
                                      LumoraInfo::PropertyType type);
    void writePlainValues(LumoraInfo::Node& node);

    const LumoraInfo::ZubFile* findNested(const Place& node) const;
    void checkLayers(const LumoraInfo::Node& matte) const;
    bool isMatteLayer(const LumoraInfo::ZubFile& file, const LumoraInfo::Node& node) const;
    void writeTrees(const Line& line);
    void writeBatch();

    Report& report_;
    Resources& resources_;
    Trees& trees_;
    Nested nested_;
    LumoraInfo::SceneBuilder scene_;
    Values values_;
    std::map<std::string, Timeline> timelines_;
    std::set<std::string> members_;
    // Whether the root can have members and handlers. Only the game's own classes can have them.
    bool rootTakesNames_ = false;
};

}  // namespace scenes
