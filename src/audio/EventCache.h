#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/base/Handler.h"

// Lists the sound events that are playing, with the callbacks for their ends. An event may be playing several
// times at once, each time with a playing id of its own.
class EventCache {
public:
    using Callback = engine::Handler<void()>;

    bool isActive(uint32_t event) const { return events_.contains(event); }

    void addPlayInfoOfEvent(uint32_t event, uint32_t playingId, Callback end) {
        events_[event].try_emplace(playingId, std::move(end));
    }

    std::vector<uint32_t> getPlayIDsByEvent(uint32_t event) const {
        std::vector<uint32_t> ids;
        if (const auto found = events_.find(event); found != events_.end())
            for (const auto& [id, end] : found->second) ids.push_back(id);
        return ids;
    }

    // Removes the playing id of a sound that has ended, and returns the callback for its end.
    Callback removePlayInfoOfEvent(uint32_t event, uint32_t playingId) {
        const auto found = events_.find(event);
        if (found == events_.end()) return {};
        const auto ended = found->second.extract(playingId);
        if (found->second.empty()) events_.erase(found);
        return ended ? ended.mapped() : Callback();
    }

private:
    std::map<uint32_t, std::map<uint32_t, Callback>> events_;
};
