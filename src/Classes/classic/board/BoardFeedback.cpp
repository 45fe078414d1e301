#include "Classes/classic/board/BoardFeedback.h"

#include <algorithm>
#include <utility>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/effects/HalvoEffectRunParams.h"
#include "_Lib/LibThen.h"
#include "engine/scene/Director.h"

using engine::Node;
using engine::RefPtr;
using engine::Vec2;

namespace {

enum EffectNumber : int { Lines = 1, Line = 2, Combo = 3, NewRecord = 4, BoardCleared = 5, Score = 6 };

// The names of the nodes on which the screen shows the effects.
constexpr const char* comboAnchor = "连消节点";
constexpr const char* lineAnchor = "行列消节点";
constexpr const char* linesAnchor = "多消节点";
constexpr const char* recordAnchor = "破纪录节点";
constexpr const char* clearedAnchor = "清屏节点";

template <class Params>
std::shared_ptr<Params> makeRun(BoardScreen* screen, const char* anchorName) {
    auto run = std::make_shared<Params>();
    run->parent = screen->getEffectAnchor(anchorName);
    run->anchor = {0.5f, 0.5f};
    return run;
}

// Plays the effect on a node from the effect's pool, and puts the node back at the end. The node keeps `run`
// alive, so nothing in `run` may keep the node or the effect alive.
void play(const std::weak_ptr<BoardFeedback::Runs>& runs, const std::shared_ptr<LibEffect>& effect,
          const std::shared_ptr<LibEffectRunParams>& run, std::function<void()> ended = nullptr) {
    const auto shown = runs.lock();
    if (!shown || !effect || !run->parent) return;
    std::erase_if(*shown, [](const auto& one) { return one.expired(); });
    shown->push_back(run);
    if (effect->heldObjects.empty())
        for (int i = 0; i < effect->poolLimit; ++i) effect->heldObjects.pushBack(effect->onCreateOne());
    const RefPtr<Node> node(effect->heldObjects.front());
    effect->heldObjects.erase(0);
    run->node = node;
    run->onAniEnd = [weak = std::weak_ptr(effect), played = node.get(), ended = std::move(ended)] {
        const RefPtr<Node> kept(played);
        played->removeFromParent(false);
        if (const auto owner = weak.lock()) owner->heldObjects.insert(0, played);
        if (ended) ended();
        return 0.0f;
    };
    effect->onRun(run);
}

// Plays effects in turn; each tells when the next one may start. The first turn belongs to the effect along
// the cleared lines, which the caller plays.
class Turns {
public:
    explicit Turns(std::weak_ptr<BoardFeedback::Runs> shown) : runs(std::move(shown)) {}

    engine::Handler<float()> next() const {
        return [now = now] {
            ++*now;
            return 0.0f;
        };
    }

    void playInTurn(const std::shared_ptr<LibEffect>& effect,
                    const std::shared_ptr<LibEffectRunParams>& run) {
        if (!effect || !run->parent) return;
        run->onNextAni = next();
        const auto start = [runs = runs, effect, run] {
            play(runs, effect, run);
            return 0.0f;
        };
        LibThen(run->parent, "")
            .then(true, [runs = runs, now = now, turn = ++last] { return *now >= turn || runs.expired(); })
            .then(start)
            .exe();
    }

private:
    std::weak_ptr<BoardFeedback::Runs> runs;
    int last = 1;
    std::shared_ptr<int> now = std::make_shared<int>(1);
};

}  // namespace

// Counts a placement and returns whether it cleared lines. The combo goes from 1 to 5 and then begins again
// at 1. Three placements in a row that clear nothing end the combo.
bool BoardFeedback::countCombo(bool cleared) {
    if (!cleared) {
        if (--life <= 0) combo = 0;
        return false;
    }
    life = 3;
    combo = combo >= 5 ? 1 : combo + 1;
    return true;
}

// Returns `worldPoint`, moved away from the board's upper or lower edge if it is too near. Texts about the
// last clear may still be seen at these edges.
Vec2 BoardFeedback::keepOffEdges(Vec2 worldPoint) const {
    constexpr float above = 115, below = 150;
    Node* const tiles = board->getGameLayer();
    const float bottom = tiles->convertToWorldSpace({0, below}).y;
    const float top = tiles->convertToWorldSpace({0, tiles->getContentSize().height - above}).y;
    return {worldPoint.x, std::max(std::min(worldPoint.y, top), bottom)};
}

void BoardFeedback::show(int score, Vec2 clearPoint, const std::vector<EraseObj>& cleared) {
    if (!countCombo(!cleared.empty())) return;
    const Vec2 worldPoint = keepOffEdges(clearPoint);
    if (score > 0) showScore(score, worldPoint);
    if (combo > 1) {
        const auto run = makeRun<HalvoEffectRunParams3>(screen, comboAnchor);
        run->position = worldPoint;
        run->combo = combo;
        play(runs, screen->getFeedbackEffect(Combo), run);
    }
    if (board->getGame().newRecord && !recordShown && !board->isGuiding()) {
        recordShown = true;
        play(runs, screen->getFeedbackEffect(NewRecord), makeRun<HalvoEffectRunParams>(screen, recordAnchor));
    }
    showLines(cleared);
}

void BoardFeedback::leaveScreen() {
    const Runs shown = *std::exchange(runs, nullptr);
    for (const auto& one : shown)
        if (const auto run = one.lock(); run && run->node->getParent()) run->onAniEnd();
}

void BoardFeedback::showScore(int score, Vec2 worldPoint) {
    screen->playEraseTip();
    board->addScoreKernal(score);
    const auto run = makeRun<HalvoEffectRunParams6>(screen, comboAnchor);
    constexpr float halfOfScore = 120;  // half the width of the text with the score
    const float right = engine::Director::getInstance()->getWindowSize().width - halfOfScore;
    run->position = {std::clamp(worldPoint.x, halfOfScore, right), worldPoint.y};
    run->score = score;
    play(runs, screen->getFeedbackEffect(Score), run, [shown = engine::WeakPtr<CVexaBoard>(board)] {
        if (shown) shown->onScoreArrived();
    });
}

void BoardFeedback::showLines(const std::vector<EraseObj>& cleared) {
    Turns turns(runs);
    for (const EraseObj& line : cleared) {
        const bool isRow = line.axis == 0;
        const Vec2 cell = line.lineCells.at(3).cell;
        const Vec2 middle =
            isRow ? board->position({4, cell.y}, eAnchorLeft) : board->position({cell.x, 4}, eAnchorTop);
        const auto run = makeRun<HalvoEffectRunParams2>(screen, lineAnchor);
        run->position = board->getGameLayer()->convertToWorldSpace(middle);
        run->horizontal = isRow;
        if (&line == &cleared.front()) run->onNextAni = turns.next();
        play(runs, screen->getFeedbackEffect(Line), run);
    }
    if (cleared.size() > 1) {
        const auto run = makeRun<HalvoEffectRunParams>(screen, linesAnchor);
        run->value = static_cast<int>(cleared.size());
        turns.playInTurn(screen->getFeedbackEffect(Lines), run);
    }
    if (board->getBlankTileCount() == board->getBoardTileTotal() && board->getGame().score > 200)
        turns.playInTurn(screen->getFeedbackEffect(BoardCleared),
                         makeRun<LibEffectRunParams>(screen, clearedAnchor));
}
