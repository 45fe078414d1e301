#pragma once

#include <algorithm>

#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

// The days from "start" to "end", both included. The range ends after a hundred years at the latest.
class DayRange {
public:
    explicit DayRange(const Members& members, int absentStart = -1)
        : start(std::max(_initInt("start", absentStart, members), -1)),
          end(std::min(_initInt("end", -1, members), 36500)) {
        QXASSERT(end >= start, "参数非法! 开始日期不可以大于结束日期.");
    }

    bool isValid() const { return start >= 0 && end >= start; }
    bool contains(int day) const { return start <= day && day <= end; }

    template <class Condition>
    int count(Condition holds) const {
        int found = 0;
        for (int day = start; day <= end; ++day) found += holds(day) ? 1 : 0;
        return found;
    }
    template <class Condition>
    bool all(Condition holds) const {
        for (int day = start; day <= end; ++day) {
            if (!holds(day)) return false;
        }
        return true;
    }

private:
    int start;
    int end;
};

}  // namespace ad::event
