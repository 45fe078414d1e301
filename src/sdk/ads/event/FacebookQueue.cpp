#include "sdk/ads/event/FacebookQueue.h"

#include <vector>

#include "sdk/ads/event/ListTexts.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

namespace ad::event {

namespace {

// The keys of the three lists in which the queue is stored. All three lists have the same length.
constexpr char indexKey[] = "eventIndexVectorSaveKey_list";
constexpr char valueKey[] = "eventSendWorthFloatSaveKey_list";
constexpr char nameKey[] = "eventCustomEventName_list";
constexpr char separator = '*';

constexpr int purchase = 8;  // number of the purchase event; older versions stored no values for other events

}  // namespace

// Reads the stored queue. Also reads queues of older versions of the game, which stored no names, and values
// only for purchases.
void FacebookQueue::read() {
    std::vector<int> indexes;
    std::vector<float> values;
    string2Vector(indexes, store().getText(indexKey), separator);
    string2Vector(values, store().getText(valueKey), separator);
    const std::vector<std::string> names = split1(store().getText(nameKey), std::string(1, separator));

    events.clear();
    const bool hasAllValues = values.size() == indexes.size();
    size_t nextValue = 0;
    for (size_t i = 0; i < indexes.size(); ++i) {
        Event event{.index = indexes[i]};
        if ((hasAllValues || event.index == purchase) && nextValue < values.size()) {
            event.value = values[nextValue++];
        }
        if (i < names.size() && !names[i].empty()) event.name = names[i];
        events.push_back(event);
    }
    if (!events.empty() && (!hasAllValues || names.size() != indexes.size())) save();
}

void FacebookQueue::add(Event event) {
    events.push_back(std::move(event));
    save();
}

void FacebookQueue::sendFirst() {
    if (events.empty()) return;
    const Event event = events.front();
    if (event.index == customEvent) {
        platform().UserLogCustomerEvent(event.name, event.value, {});
    } else {
        platform().UserAdWorthEventAllIn1(event.index, event.value);
    }
    events.pop_front();
    save();
}

void FacebookQueue::save() const {
    std::vector<int> indexes;
    std::vector<float> values;
    std::vector<std::string> names;
    for (const Event& event : events) {
        indexes.push_back(event.index);
        values.push_back(event.value);
        // A separator within a name would split the name in two when the list is read.
        names.push_back(replaceString(event.name, std::string(1, separator), "_"));
    }
    store().setText(indexKey, vector2StringNoParen(indexes, separator));
    store().setText(valueKey, vector2StringNoParen(values, separator));
    store().setText(nameKey, vector2StringNoParen(names, separator));
    store().flush();
}

}  // namespace ad::event
