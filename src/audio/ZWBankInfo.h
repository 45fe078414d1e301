#pragma once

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
    // The names of the switch groups, state groups and parameters that change how the event sounds.
    std::set<std::string> switchGroups, stateGroups, parameters;
};

struct ZWParameterInfo {
    std::string name;
    uint32_t id = 0;
    std::vector<std::string> ownerEvents;  // events that this parameter or group changes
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

// The events, switches, states and parameters of a sound bank, by name. They are read from the text file
// beside the bank.
struct ZWBankInfo {
    std::string name, fileName;
    std::map<std::string, ZWEventInfo> events;
    std::map<std::string, ZWSwitchGroupInfo> switchGroups;
    std::map<std::string, ZWStateGroupInfo> stateGroups;
    std::map<std::string, ZWSwitchInfo> switches;
    std::map<std::string, ZWStateInfo> states;
    std::map<std::string, ZWParameterInfo> parameters;
};

// Reads the text file of a bank. A line of titles starts each section, and a line that holds only a CR ends
// it. Lines end with LF. Ids and names that cannot be read become 0 or empty.
ZWBankInfo readBankDescription(const std::string& bank, const std::string& text, ZWMessages& messages);
