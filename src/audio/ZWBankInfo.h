#pragma once
// What a sound bank holds, by name. A text file beside each bank tells it.

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "audio/ZWMessages.h"

struct ZWEventInfo {
    std::string name;
    uint32_t id = 0;
    std::string bank;
    // What changes how the event sounds.
    std::set<std::string> switchGroups, stateGroups, parameters;
};

struct ZWParameterInfo {
    std::string name;
    uint32_t id = 0;
    std::vector<std::string> ownerEvents;  // that it changes
};

struct ZWGroupInfo : ZWParameterInfo {
    std::set<std::string> members;
};
using ZWSwitchGroupInfo = ZWGroupInfo;
using ZWStateGroupInfo = ZWGroupInfo;

struct ZWMemberInfo {
    std::string name;
    uint32_t id = 0;
    std::string group;
};
using ZWSwitchInfo = ZWMemberInfo;
using ZWStateInfo = ZWMemberInfo;

struct ZWBankInfo {
    std::string name, fileName;
    std::map<std::string, ZWEventInfo> events;
    std::map<std::string, ZWSwitchGroupInfo> switchGroups;
    std::map<std::string, ZWStateGroupInfo> stateGroups;
    std::map<std::string, ZWSwitchInfo> switches;
    std::map<std::string, ZWStateInfo> states;
    std::map<std::string, ZWParameterInfo> parameters;
};

// Lines end in LF. A line of titles opens a section, and one that holds only a CR ends it. What cannot be
// read is 0 or empty.
ZWBankInfo readBankDescription(const std::string& bank, const std::string& text, ZWMessages& messages);
