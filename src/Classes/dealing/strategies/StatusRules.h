#pragma once
// What the strategies of the status machine differ in. The values here are those of BlockShapeStrategyC3;
// every other table names its differences.

#include <climits>
#include <optional>

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

struct StatusRules {
    using enum RefreshShapeType;
    using Status = BlockShapeStrategy::BSStatus;

    static constexpr int bySubId = 0;

    // ---- W: easy deals at the start of a game.

    // It ends when both are reached.
    int easyWaveLimit = 15;
    int easySeconds = 60;
    Status afterEasy = Status::B;

    int easyPhaseTemplate = 9;  // the strategy's phase template meanwhile; 9 afterwards

    int openingWaves = 0;  // so many deals of a game are alike
    Request opening{Template, 16};
    Request easyHighHit{GaoShuang, 15, 3};
    std::optional<Request> easyChaotic{};  // on a chaotic board
    std::array<RequestBand, 4> easyDeals{{
        // by empty cells
        {53, {Template, 16}},
        {46, {Template, 14}},
        {31, {TianKuai_Blast, 14}},
        {0, {TianKuai_Blast, 9}},
    }};

    // A row of such boards is met by `tooEasyDeals`.
    bool (*isTooEasy)(int emptyCells, int chaos) = nullptr;

    // ---- A: fills the board, then tries a trap or death deal.

    int fillDeals = INT_MAX;  // so many at most
    Request openBoardFill{ZhangKuai, 18, 1};
    Request fill{ZhangKuai, 13, 1};
    int fillFrom = 30;                  // with fewer empty cells the board is full
    bool fillMakesCurrent = false;      // makes the template of `fill` the current one
    std::optional<Request> lastFill{};  // once, before the tries
    Request trap{XianJing, 9, 3};
    Request rescue{TianKuai_GaoTianChong, 15};  // after a failed try

    // ---- M: trap and death deals.

    bool trapsDueInM = false;  // they become due in M and not at any deal
    Status afterTrap = Status::A;

    // ---- B: relief.

    int bStatusLength = 20;  // deals
    Request reliefHighHit{GaoShuang, phaseTemplate, 3};
    Request reliefCrowded{TianKuai_Blast, 21};
    std::optional<Request> reliefOpenBoard = Request{Template, 16};
    Request reliefRough{TianKuai_GaoOuHe, 9};
    Request relief{TianKuai_Blast, 9};

    // ---- After a search.

    // The templates made current.
    int templateAfterA = 22;
    bool alsoAfterFailureInA = false;
    int templateAfterWB = phaseTemplate;

    // When the answer to a failure is `biHuoFallbackTemplateId`.
    struct TemplateFallback {
        bool onlyInW;
        bool onlyAfterBiHuo;
    };
    std::optional<TemplateFallback> templateFallback{};

    // ---- After a relive.

    std::optional<int> reliveTemplate{};  // made current
};

}  // namespace SS
