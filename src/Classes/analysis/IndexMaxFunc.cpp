/*
 * Scans lists for their largest entry with two templates, one for the position and one for the
 * value. Both start from 0 and accept only something larger, which settles ties and lists without
 * a positive entry. A returned position of 0 can mean the first entry or no entry, so callers must
 * rule out an empty list before they use it.
 */
#include "Classes/analysis/IndexMaxFunc.h"

namespace {

// Returns the position of the first largest value, or 0 when no value is above 0.
template <class List, class Value>
int positionOfLargest(const List& list, Value valueOf) {
    int position = 0;
    // `decltype` does not evaluate `list[0]`, so an empty list does no harm here. {3, 7, 7} gives
    // position 1, because the second 7 is not larger.
    decltype(valueOf(list[0])) best = 0;
    for (size_t i = 0; i < list.size(); ++i)
        if (const auto value = valueOf(list[i]); value > best) {
            best = value;
            position = static_cast<int>(i);
        }
    return position;
}

template <class Value>
Value largest(const std::vector<Value>& values) {
    // {-5, -2} gives 0, although 0 is not in the list.
    Value best = 0;
    for (const Value value : values)
        if (value > best) best = value;
    return best;
}

}  // namespace

int IndexMaxFunc::maxSizeMemberIndex(const std::vector<std::vector<AlgoVec2>>& lists) {
    return positionOfLargest(lists, [](const std::vector<AlgoVec2>& list) { return list.size(); });
}

int IndexMaxFunc::maxSizeMember(const std::vector<std::vector<AlgoVec2>>& lists) {
    // For an empty list the position would be 0, where there is no entry to read.
    return lists.empty() ? 0 : static_cast<int>(lists[maxSizeMemberIndex(lists)].size());
}

int IndexMaxFunc::maxIntMemberIndex(const std::vector<int>& values) {
    return positionOfLargest(values, [](int value) { return value; });
}

int IndexMaxFunc::maxIntAndFloatMemberIndex(const std::vector<int>& values, const std::vector<float>&) {
    return maxIntMemberIndex(values);
}

int IndexMaxFunc::maxIntMember(const std::vector<int>& values) {
    return largest(values);
}

int IndexMaxFunc::maxFloatMemberIndex(const std::vector<float>& values) {
    return positionOfLargest(values, [](float value) { return value; });
}

float IndexMaxFunc::maxFloatMember(const std::vector<float>& values) {
    return largest(values);
}
