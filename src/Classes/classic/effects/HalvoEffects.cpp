/*
 * Runs the feedback effects: each `onRun` attaches the effect's node to its parent and then starts
 * a named function of the node's visual logic, passing numbers and choices as texts. Messages from
 * that logic come back through one handler, which forwards them to the callbacks of the run. The
 * combo effect also listens for a node that marks its extent, and shifts itself once that node is
 * known.
 */
#include "Classes/classic/effects/HalvoEffects.h"

#include "ui/compo/CompoBasic.h"

using engine::Node;
using engine::Size;
using engine::Vec2;

namespace {

// The anchor is a fraction of the parent's size: in a parent 600 wide, x = 0.5 gives 300.
void placeByAnchor(const LibEffectRunParams& run) {
    const Size size = run.parent->getContentSize();
    run.node->setPosition({size.width * run.anchor.x, size.height * run.anchor.y});
    run.parent->addChild(run.node);
}

void placeByPosition(const LibEffectRunParams& run) {
    // The position is given in world coordinates, so it is converted into those of the parent.
    run.node->setPosition(run.parent->convertToNodeSpace(run.position));
    run.parent->addChild(run.node);
}

using Notice = std::function<void(const std::string& key, const std::string& parameter, Node* node)>;

// Starts `function`, which belongs to the visual logic of the effect's node. From then on the node keeps
// `run` alive.
void start(const EffectRun& run, const char* function, const CompoZintra::Texts& texts = {},
           const Notice& other = nullptr) {
    CompoZintra* const logic = CompoZintra::GetOrCreateFrom(run->node);
    // The handler is set before the function runs, so that messages sent during the call itself
    // are not lost.
    logic->resetNotify(
        [run, other](auto*, auto*, const std::string& key, const std::string& parameter, bool, Node* node) {
            if (key == "播放下一个效果") run->onNextAni();
            if (key == "动画结束") run->onAniEnd();
            if (other) other(key, parameter, node);
        });
    // Reported before the logic runs, so the beginning comes before the end even if the logic
    // reports the end at once.
    run->onAniBegin();
    logic->runFunc(function, {}, texts);
}

}  // namespace

void HalvoEffect::onRun(const EffectRun& run) {
    // The cast is unchecked: the caller must pass the record that belongs to this effect, here and
    // in the other casts below.
    const int lines = static_cast<const HalvoEffectRunParams&>(*run).value;
    placeByAnchor(*run);
    start(run, "多消动画", {{"行数", std::to_string(lines)}});
}

void HalvoEffect2::onRun(const EffectRun& run) {
    const bool horizontal = static_cast<const HalvoEffectRunParams2&>(*run).horizontal;
    placeByPosition(*run);
    start(run, "消除动画", {{"消除方向", horizontal ? "横向" : "纵向"}});
}

void HalvoEffect3::onRun(const EffectRun& run) {
    const int combo = static_cast<const HalvoEffectRunParams3&>(*run).combo;
    placeByPosition(*run);

    // The part of the effect that must not reach over the edge of the screen. The effect's visual logic names
    // this node while the two functions below start; nodes that it names later are ignored.
    const auto area = std::make_shared<engine::WeakPtr<Node>>();
    // The handler outlives this call, so it holds `area` weakly; once `onRun` returns, the lock
    // fails and later messages change nothing.
    const auto takeArea = [asked = std::weak_ptr(area)](const std::string& key, const std::string& parameter,
                                                        Node* node) {
        const auto found = asked.lock();
        if (found && key == "设置程序节点" && parameter == "动画区域") *found = node;
    };
    start(run, "连击动画", {{"连击次数", std::to_string(combo)}}, takeArea);
    // Runs after `start`, because the handler that catches the area must already be in place.
    CompoZintra::runFunc(run->node, "程序初始化", {}, {});
    // Without a named area there is nothing to measure, and the effect stays where it was placed.
    if (!*area) return;

    Vec2 offset, middle;
    CompoBasic::GetOrCreateFrom(area->get())->getFitScreenOffset(offset, middle, Size());
    run->node->setPosition(run->node->getPosition() + offset);
}

void HalvoEffect4::onRun(const EffectRun& run) {
    placeByAnchor(*run);
    start(run, "破纪录动画");
}

void HalvoEffect5::onRun(const EffectRun& run) {
    placeByAnchor(*run);
    start(run, "清屏动画");
}

void HalvoEffect6::onRun(const EffectRun& run) {
    const int score = static_cast<const HalvoEffectRunParams6&>(*run).score;
    placeByPosition(*run);
    start(run, "播放得分动画", {{"分数", std::to_string(score)}});
}
