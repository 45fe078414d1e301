/*
 * Turns the text beside a sound bank into maps by name. The text is first split into sections,
 * then each section's lines are read into records. Groups and parameters name the events that they
 * change, and the last step turns this around, so that each event names its groups and parameters.
 * Odd entries lead to messages, and reading goes on.
 */
#include "audio/ZWBankInfo.h"

#include <algorithm>
#include <sstream>

#include "audio/ZWTools.h"

namespace {

using Lines = std::vector<std::string>;
using Members = std::vector<ZWMemberInfo>;

enum ZWTitleType { Event = 1, SwitchGroup, Switch, StateGroup, State, GameParameter };

struct Title {
    ZWTitleType type;
    const char *first, *second;  // the first two words of the line that starts the section
};
// Both words are needed to tell the sections apart: "Switch Group" starts the groups, "Switch ID"
// the switches.
constexpr Title titles[] = {{Event, "Event", "ID"},   {SwitchGroup, "Switch", "Group"},
                            {Switch, "Switch", "ID"}, {StateGroup, "State", "Group"},
                            {State, "State", "ID"},   {GameParameter, "Game", "Parameter"}};

// What the reader needs to know of switches, or of states: which sections list their groups and members, and
// how messages name them.
struct ChoiceKind {
    ZWTitleType groups, members;
    const char* name;
    const char* warning;
};
constexpr ChoiceKind switchKind{SwitchGroup, Switch, "Switch", ""};
constexpr ChoiceKind stateKind{StateGroup, State, "State", "Warn: "};

using Sections = std::map<ZWTitleType, Lines>;

// Returns null if the line is no known title. The pointer stays valid while other sections are
// added, because a map does not move its elements.
Lines* findSection(Sections& sections, const std::string& line) {
    std::string first, second;
    std::istringstream(line) >> first >> second;
    for (const Title& title : titles) {
        if (first == title.first && second == title.second) return &sections[title.type];
    }
    return nullptr;
}

// While `section` is null, each line is tried as a title, so unknown sections are passed over.
// While it is set, lines are taken as entries unread, so a title is noticed only after a line that
// holds just a CR.
Sections splitSections(const std::string& text) {
    Sections sections;
    Lines* section = nullptr;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (line == "\r") {
            section = nullptr;
        } else if (section) {
            section->push_back(line);
        } else {
            section = findSection(sections, line);
        }
    }
    return sections;
}

// Reads the id, name and group of switches, states or events. Events have no group: their lines hold
// something else in its place, which is not used.
Members readMembers(const Lines& lines) {
    Members members;
    for (const std::string& line : lines) {
        ZWMemberInfo& member = members.emplace_back();
        // The stream skips the tabs between columns and stops at the CR. If the id cannot be read,
        // name and group stay empty too.
        std::istringstream(line) >> member.id >> member.name >> member.group;
    }
    return members;
}

// Reads parameters or groups. Each line has an id, a name, a remark that is not used, and the events that the
// parameter or group changes.
std::vector<ZWParameterInfo> readParameters(const Lines& lines) {
    std::vector<ZWParameterInfo> parameters;
    // A copy, because `splitString` cuts its argument short.
    for (std::string line : lines) {
        Lines fields;
        zw::ZWTools::splitString(line, '\t', fields);
        // Short lines get empty fields, so that `fields[3]` exists. In a line of tab, 12, tab,
        // Volume, tab, note, tab, "Play,Stop", the empty piece before the first tab is dropped, so
        // the id is in `fields[0]` and the events are in `fields[3]`.
        fields.resize(std::max<size_t>(fields.size(), 4));
        ZWParameterInfo& parameter = parameters.emplace_back();
        std::istringstream(fields[0]) >> parameter.id;
        parameter.name = fields[1];
        zw::ZWTools::splitString(fields[3], ',', parameter.ownerEvents);
    }
    return parameters;
}

// If Volume lists Play and Stop as its events, the result for Play contains Volume.
std::set<std::string> findThoseOf(const std::string& event, const std::vector<ZWParameterInfo>& parameters) {
    std::set<std::string> names;
    for (const ZWParameterInfo& parameter : parameters) {
        for (const std::string& owner : parameter.ownerEvents)
            if (owner == event) names.insert(parameter.name);
    }
    return names;
}

void addChoices(const ChoiceKind& kind, const std::vector<ZWParameterInfo>& groups, const Members& members,
                const std::string& bank, std::map<std::string, ZWGroupInfo>& groupsByName,
                std::map<std::string, ZWMemberInfo>& membersByName, ZWMessages& messages) {
    const std::string name = kind.name;
    std::map<std::string, std::set<std::string>> namesByGroup;
    for (const ZWMemberInfo& member : members) namesByGroup[member.group].insert(member.name);
    for (const ZWParameterInfo& group : groups) {
        // A group without members is reported but still listed, with an empty set.
        if (!namesByGroup.contains(group.name))
            messages.addError("没有找到" + group.name + "(" + name + "Group)的" + name + "集");
        groupsByName[group.name] = {group, namesByGroup[group.name]};
    }
    for (const ZWMemberInfo& member : members) {
        // The first member of a name is kept. If Low is in groups A and B, in this order,
        // `membersByName` has it with A, while the sets of both groups contain it.
        if (!membersByName.try_emplace(member.name, member).second)
            messages.addWarning(kind.warning + bank + ".txt中," + member.name + "(" + name +
                                ")命名重复,建议更改");
    }
}

}  // namespace

ZWBankInfo readBankDescription(const std::string& bank, const std::string& text, ZWMessages& messages) {
    // Not const, because asking for a section that the text lacks adds an empty one.
    Sections sections = splitSections(text);
    const auto switchGroups = readParameters(sections[SwitchGroup]);
    const auto stateGroups = readParameters(sections[StateGroup]);
    const auto parameters = readParameters(sections[GameParameter]);

    ZWBankInfo info;
    info.name = bank;
    info.fileName = bank + ".bnk";
    addChoices(switchKind, switchGroups, readMembers(sections[Switch]), bank, info.switchGroups,
               info.switches, messages);
    addChoices(stateKind, stateGroups, readMembers(sections[State]), bank, info.stateGroups, info.states,
               messages);
    for (const ZWParameterInfo& parameter : parameters) info.parameters[parameter.name] = parameter;
    // Of two events with the same name, the later one replaces the earlier, unlike switches and
    // states.
    for (const ZWMemberInfo& event : readMembers(sections[Event])) {
        info.events[event.name] = {event.name,
                                   event.id,
                                   bank,
                                   findThoseOf(event.name, switchGroups),
                                   findThoseOf(event.name, stateGroups),
                                   findThoseOf(event.name, parameters)};
    }
    return info;
}
