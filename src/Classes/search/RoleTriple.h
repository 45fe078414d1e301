#pragma once
// Three different shapes to be placed one after another, each of which has a role at its turn: to complete a
// line, or to fit without being able to complete one.

#include <array>
#include <stop_token>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

enum class Role { Quiet, Clearing };

// The first triple found, with the placements that give each shape its role, or the empty solution. All
// shapes but a clearing first one are quiet on the board as it is; `order` says which are tried first.
// `infos` is left with the analysis of the board.
AlgoSolution roleTriple(const BoardGrid& board, const std::vector<Reshape>& shapes,
                        std::vector<MatchInfo>& infos, const std::array<Role, 3>& roles, SortMethods order,
                        const std::stop_token& stopToken);
