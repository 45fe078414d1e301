#pragma once

#include <climits>
#include <optional>

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

// The rules by which strategies of the status machine differ. The default values are the rules of
// BlockShapeStrategyC3; each other strategy names only what it changes.
struct StatusRules {
    using enum RefreshShapeType;
    using Status = BlockShapeStrategy::BSStatus;

    static constexpr int bySubId = 0;  // a limit with this value depends on `subId`

    // ---- Status W: easy deals at the start of a game.

    int easyWaveLimit = 15;        // a game begins with at least this many easy deals
    int easySeconds = 60;          // the easy deals last at least so many seconds
    Status afterEasy = Status::B;  // the status that follows the easy deals

    // Value of `phaseTemplateId` during the easy deals; after them the value is 9.
    int easyPhaseTemplate = 9;

    int openingWaves = 0;  // number of deals at the start of a game for which `opening` is requested
    Request opening{Template, 16};
    Request easyHighHit{GaoShuang, 15, 3};
    // The easy deal on a chaotic board; if not set, `easyDeals` decides.
    std::optional<Request> easyChaotic{};
    // The usual easy deals, by the number of empty cells.
    std::array<RequestBand, 4> easyDeals{{
        {53, {Template, 16}},
        {46, {Template, 14}},
        {31, {TianKuai_Blast, 14}},
        {0, {TianKuai_Blast, 9}},
    }};

    // Returns whether a board is too easy. Harder deals follow when several boards in a row are too easy.
    // Null: no board is too easy.
    bool (*isTooEasy)(int emptyCells, int chaos) = nullptr;

    // ---- Status A: deals that fill the board, then a trap or death deal.

    // The largest number of deals that fill the board. After them come `lastFill`, if it is set, and a trap
    // or death deal.
    int fillDeals = INT_MAX;
    Request openBoardFill{ZhangKuai, 18, 1};
    Request fill{ZhangKuai, 13, 1};
    int fillFrom = 30;              // `fill` is dealt only on boards with at least this many empty cells
    bool fillMakesCurrent = false;  // whether `fill` makes its template the current one: see `setMobanId`
    // the last deal that fills the board, just before trap and death deals are tried
    std::optional<Request> lastFill{};
    Request trap{XianJing, 9, 3};
    // The deal after a search has failed in status A. It is dealt only if a trap or death deal was tried
    // since the last rescue.
    Request rescue{TianKuai_GaoTianChong, 15};

    // ---- Status M: trap and death deals.

    // Whether trap and death deals can become due only in status M. Otherwise chance can make them due at
    // every deal.
    bool trapsDueInM = false;
    Status afterTrap = Status::A;  // the status after a trap or death deal has been found

    // ---- Status B: relief, which means deals that help the player.

    int bStatusLength = 20;  // number of relief deals after which status B ends
    Request reliefHighHit{GaoShuang, phaseTemplate, 3};
    Request reliefCrowded{TianKuai_Blast, 21};
    std::optional<Request> reliefOpenBoard = Request{Template, 16};
    Request reliefRough{TianKuai_GaoOuHe, 9};
    Request relief{TianKuai_Blast, 9};

    // ---- After a search.

    // The template that becomes current after a successful search in status A: see `setMobanId`.
    int templateAfterA = 22;
    bool alsoAfterFailureInA = false;  // whether `templateAfterA` also becomes current after a failed search
    // The template that becomes current after a successful search in status W (easy deals) or B (relief): see
    // `setMobanId`.
    int templateAfterWB = phaseTemplate;

    // Tells after which failed searches the shapes are chosen at random from the template
    // `biHuoFallbackTemplateId`.
    struct TemplateFallback {
        bool onlyInW;
        bool onlyAfterBiHuo;
    };
    std::optional<TemplateFallback> templateFallback{};

    // ---- After a relive.

    // The template that becomes current when the player continues a lost game: see `setMobanId`. Empty: no
    // change.
    std::optional<int> reliveTemplate{};
};

}  // namespace SS
