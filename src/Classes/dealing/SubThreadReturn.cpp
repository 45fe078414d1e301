/*
 * Copies a search's solution into a result whose shape ids and candidates are still empty.
 */
#include "Classes/dealing/SubThreadReturn.h"

#include "Classes/analysis/BoardRecords.h"

SubThreadReturn::SubThreadReturn(const AlgoSolution& solution)
    : solvable(solution.solvable()),
      usedTimeMs(solution.time),
      shapeIndices(solution.indices),
      points(solution.points) {}
