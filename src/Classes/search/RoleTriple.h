#pragma once
// Three different shapes to be placed one after another, each of which has a role at its turn: to complete a
// line, or to fit without being able to complete one.

#include <array>
#include <stop_token>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// What a shape can do at its turn: Quiet fits but can complete no line, Clearing completes one.
enum class Role { Quiet, Clearing };

// Returns the first triple found, with placements that give each shape its role, or the empty solution. On
// the board as it is, only the first shape may complete a line, if that is its role. `order` says which
// shapes are tried first. `infos` holds the analysis of the board afterwards.
AlgoSolution roleTriple(const BoardGrid& board, const std::vector<Reshape>& shapes,
                        std::vector<MatchInfo>& infos, const std::array<Role, 3>& roles, SortMethods order,
                        const std::stop_token& stopToken);
