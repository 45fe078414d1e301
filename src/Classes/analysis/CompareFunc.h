#pragma once
// The orderings by which searches sort candidates and solutions. Searches name an ordering by its number.
//
// An ordering gives each entry a list of keys. Two entries are compared by the first keys in which they
// differ; the entry with the larger key comes first. A sort computes the keys of each entry only once.

#include <array>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

using SortMethods = int;           // the number of an ordering of candidates; 0 shuffles them
using SortMethods_Solution = int;  // the number of an ordering of solutions; 0 shuffles them

// The list of keys by which one entry is sorted. Earlier keys count more than later ones.
class OrderKeys {
public:
    // Adds a key: entries with a larger value come first.
    OrderKeys& larger(double value) {
        if (!complete) keys[used++] = value;
        return *this;
    }
    // Adds a key: entries with a smaller value come first.
    OrderKeys& smaller(double value) { return larger(-value); }

    // Adds a key: entries for which this list is empty come last. Keys that are added later do not count for
    // such entries.
    template <class List>
    OrderKeys& emptyLast(const List& list) {
        larger(!list.empty());
        complete |= list.empty();
        return *this;
    }

    bool before(const OrderKeys& other) const { return keys > other.keys; }

private:
    std::array<double, 8> keys{};
    int used = 0;
    bool complete = false;
};

template <class Record>
struct RecordOrder {
    OrderKeys (*keysOf)(const Record&);

    // Returns whether the record at position `a` comes before the record at position `b`.
    bool operator()(int a, int b, const std::vector<Record>& records) const {
        return keysOf(records[a]).before(keysOf(records[b]));
    }
};
using ShapeOrder = RecordOrder<MatchInfo>;
using SolutionOrder = RecordOrder<AlgoSolution>;

struct CompareFunc {
    // Returns the ordering of candidates with this number, or null when there is none.
    static const ShapeOrder* shapeOrder(SortMethods number);
    static const SolutionOrder* solutionOrder(SortMethods_Solution number);

    static const ShapeOrder compareByMatchMap;
    static const ShapeOrder compareByMatchRate;
    static const ShapeOrder compareByMatchCounts;
    static const ShapeOrder compareByReshapeCounts;
    static const ShapeOrder compareByReshapeCountsDown;
    static const ShapeOrder compareByReshapeArea;
    static const ShapeOrder compareByReshapeAreaDown;
    static const ShapeOrder compareByHitMap;
    static const ShapeOrder compareByHitRate;
    static const ShapeOrder compareByHitCounts;
    static const ShapeOrder compareByMatchAndHitCounts;
    static const ShapeOrder compareComboCondition;
    static const ShapeOrder compareComboIteraCondition;
    static const ShapeOrder compareNoHitHighMatchCondition;
    static const ShapeOrder compareNoHitLowMatchCondition;
    static const ShapeOrder compareNoHitIteraCondition;
    static const ShapeOrder compareNoHitLargeShapeCondition;
    static const ShapeOrder compareDyingCondition;
    static const ShapeOrder compareDyingConditionMatchPointDown;
    static const ShapeOrder compareByCoupling;
    static const ShapeOrder compareByCoupling_Down;
    static const ShapeOrder compareByCouplingTest;
    static const ShapeOrder compareByCouplingTest_2;
    static const ShapeOrder compareByFillingHighFill;
    static const ShapeOrder compareByCouplingBlast;
    static const ShapeOrder compareByCouplingBlast_Down;

    static const SolutionOrder compareByMatchAscending;
    static const SolutionOrder compareByMatchDescending;
    static const SolutionOrder compareByModeAscending;
    static const SolutionOrder compareByModeDescending;
    static const SolutionOrder compareByBestCoupInfo;
    static const SolutionOrder compareByAverageCoupInfo;
    static const SolutionOrder compareTrap_0;
    static const SolutionOrder compareTrap_1;
    static const SolutionOrder compareTrap_2;
    static const SolutionOrder compareTrap_3;
    static const SolutionOrder compareTrap_4;
    static const SolutionOrder compareByTrapHardInfo;
    static const SolutionOrder compareTrap_Coup;
    static const SolutionOrder compareSurvive;
};
