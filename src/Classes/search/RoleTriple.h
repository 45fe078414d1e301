#pragma once
// Finds three different shapes that are placed one after another. Each has a role at its turn: to complete a
// line, or to fit without being able to complete one.

#include <array>
#include <stop_token>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// What a shape can do at its turn: a Quiet shape fits but cannot complete a line, a Clearing shape can.
enum class Role { Quiet, Clearing };

// Finds a triple in which each shape plays its role, and returns it with its placements. Returns the empty
// solution when there is none. The second and the third shape are chosen among those that cannot complete a
// line on the board as it is. `order` says which shapes are tried first. `infos` receives the analysis of the
// board.
AlgoSolution roleTriple(const BoardGrid& board, const std::vector<Reshape>& shapes,
                        std::vector<MatchInfo>& infos, const std::array<Role, 3>& roles, SortMethods order,
                        const std::stop_token& stopToken);
