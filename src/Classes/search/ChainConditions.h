#pragma once
// The common part of the death, sudden-death, dying and trap searches. Each of these runs four searches at
// once, one for each ChainKind, on copies of the board and the candidates.

#include "Classes/search/SearchFrame.h"
#include "Classes/search/ShapeChains.h"

// Searches for triples of shapes by all four kinds of chains at once. If `Frame` is FirstFindSearch, the
// first find ends the search; if it is CollectingSearch, all finds are gathered.
template <class Frame>
class ChainConditions : protected Frame {
protected:
    using typename Frame::Found;
    using typename Frame::Infos;
    using typename Frame::Shapes;
    using typename Frame::StopFlag;

    explicit ChainConditions(bool lastFits) : lastFits(lastFits) {}

    // Returns whether the search wants this triple, and may write further results to `triple`. Called on
    // several threads at once.
    virtual bool judge(AlgoSolution& triple, ChainKind kind, const BoardGrid& board, const Shapes& shapes,
                       const Infos& infos) const = 0;

    auto searchChains(const BoardGrid& board, const Shapes& shapes, const Infos& infos,
                      std::chrono::milliseconds budget) {
        return this->runConditions(4, budget, [&](int condition) {
            const BoardGrid ownBoard = board;
            const Shapes ownShapes = shapes;
            Infos ownInfos = infos;
            bool done = false;
            Found found = findIn(ChainKind(condition), ownBoard, ownShapes, ownInfos, done, this->stopFlag);
            this->handIn(condition, std::move(found), done);
        });
    }

    Found findIn(ChainKind kind, const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                 const StopFlag& stopFlag) {
        auto found = ShapeChains{kind, lastFits}.find(
            board, shapes, infos, stopFlag, Frame::mostFinds,
            [&](AlgoSolution& triple) { return judge(triple, kind, board, shapes, infos); });
        return Frame::terminateAlgo(done, this->doneMutex, std::move(found));
    }

private:
    const bool lastFits;
};

// Searches for triples that end the game: the last shape has no place left. Each of the four functions
// searches for one ChainKind.
template <class Frame>
class DeathConditions : public ChainConditions<Frame> {
protected:
    using Base = ChainConditions<Frame>;
    using typename Base::Found, typename Base::Infos, typename Base::Shapes, typename Base::StopFlag;

public:
    DeathConditions() : Base(false) {}

    Found deathCondition_1(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
    }
    Found deathCondition_2(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
    }
    Found deathCondition_3(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
    }
    Found deathCondition_4(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
    }
};

// Searches for triples that leave the player a narrow escape: the last shape has a single place. Each of the
// four functions searches for one ChainKind.
template <class Frame>
class DyingConditions : public ChainConditions<Frame> {
protected:
    using Base = ChainConditions<Frame>;
    using typename Base::Found, typename Base::Infos, typename Base::Shapes, typename Base::StopFlag;

public:
    DyingConditions() : Base(true) {}

    Found dyingCondition_1(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::ClearClear, board, shapes, infos, done, stopFlag);
    }
    Found dyingCondition_2(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::ClearFit, board, shapes, infos, done, stopFlag);
    }
    Found dyingCondition_3(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::FitClear, board, shapes, infos, done, stopFlag);
    }
    Found dyingCondition_4(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                           const StopFlag& stopFlag) {
        return this->findIn(ChainKind::FitFit, board, shapes, infos, done, stopFlag);
    }
};
