#pragma once

#include <vector>

#include "Classes/analysis/BoardRecords.h"

// Functions that find the largest entry of a list, or its position. If several entries are the largest, the
// first one counts. If no entry is above 0, the functions return 0.
struct IndexMaxFunc {
    static int maxSizeMemberIndex(const std::vector<std::vector<AlgoVec2>>& lists);
    static int maxSizeMember(const std::vector<std::vector<AlgoVec2>>& lists);
    static int maxIntMemberIndex(const std::vector<int>& values);
    static int maxIntAndFloatMemberIndex(const std::vector<int>& values, const std::vector<float>& unused);
    static int maxIntMember(const std::vector<int>& values);
    static int maxFloatMemberIndex(const std::vector<float>& values);
    static float maxFloatMember(const std::vector<float>& values);
};
