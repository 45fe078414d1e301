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

    static constexpr int bySubId = 0;  // stands for a limit that the sub id sets

    // ---- W: easy deals at the start of a game.

    int easyWaveLimit = 15;        // first wave at which the easy deals may end
    int easySeconds = 60;          // seconds that the easy deals last at least
    Status afterEasy = Status::B;  // status after the easy deals

    int easyPhaseTemplate = 9;  // `phaseTemplateId` during the easy deals; 9 afterwards

    int openingWaves = 0;  // how many deals at the start of a game ask for `opening`
    Request opening{Template, 16};
    Request easyHighHit{GaoShuang, 15, 3};
    std::optional<Request> easyChaotic{};  // asked for on a chaotic board, if set
    // The usual easy deals, by the number of empty cells.
    std::array<RequestBand, 4> easyDeals{{
        {53, {Template, 16}},
        {46, {Template, 14}},
        {31, {TianKuai_Blast, 14}},
        {0, {TianKuai_Blast, 9}},
    }};

    // Whether a board is too easy. After a row of such boards harder deals follow. Null: no board is.
    bool (*isTooEasy)(int emptyCells, int chaos) = nullptr;

    // ---- A: fills the board, then tries a trap or death deal.

    int fillDeals = INT_MAX;  // greatest number of deals that fill the board
    Request openBoardFill{ZhangKuai, 18, 1};
    Request fill{ZhangKuai, 13, 1};
    int fillFrom = 30;                  // with fewer empty cells than this the board is full enough
    bool fillMakesCurrent = false;      // whether `fill` makes its template the current one
    std::optional<Request> lastFill{};  // asked for once, before trap and death deals are tried
    Request trap{XianJing, 9, 3};
    Request rescue{TianKuai_GaoTianChong, 15};  // asked for after a failed trap or death deal

    // ---- M: trap and death deals.

    bool trapsDueInM = false;  // whether trap and death deals become due only in status M, not at any deal
    Status afterTrap = Status::A;  // status after a successful trap or death deal

    // ---- B: relief.

    int bStatusLength = 20;  // number of relief deals
    Request reliefHighHit{GaoShuang, phaseTemplate, 3};
    Request reliefCrowded{TianKuai_Blast, 21};
    std::optional<Request> reliefOpenBoard = Request{Template, 16};
    Request reliefRough{TianKuai_GaoOuHe, 9};
    Request relief{TianKuai_Blast, 9};

    // ---- After a search.

    int templateAfterA = 22;              // template that becomes current after a deal in status A
    bool alsoAfterFailureInA = false;     // `templateAfterA` also becomes current after a failed search
    int templateAfterWB = phaseTemplate;  // template that becomes current after a deal in status W or B

    // Tells when a failed search is followed by a draw from the template `biHuoFallbackTemplateId`.
    struct TemplateFallback {
        bool onlyInW;
        bool onlyAfterBiHuo;
    };
    std::optional<TemplateFallback> templateFallback{};

    // ---- After a relive.

    std::optional<int> reliveTemplate{};  // template that becomes current after a relive
};

}  // namespace SS
