#pragma once
// The feedback effects of the classic screen. Each plays a scene file of its own.

#include "Classes/classic/effects/HalvoEffectRunParams.h"
#include "ui/compo/CompoZintra.h"

// The base of the feedback effects. `onRun` places the effect's node and starts its behaviour trees, which
// tell when the next effect may start and when this one has ended. An effect that needs more than
// LibEffectRunParams says which record it takes.
template <class Self>
class FeedbackEffect : public LibEffect {
public:
    static std::shared_ptr<LibEffect> create() { return std::make_shared<Self>(); }
    engine::Node* onCreateOne() override { return CompoZintra::loadWithOneNotify(Self::file); }
    std::vector<std::string> onGetRes() const override {
        if constexpr (requires { Self::picture; }) return {Self::picture};
        return {};
    }
};

using EffectRun = std::shared_ptr<LibEffectRunParams>;

// Shows that several lines were cleared at once. `onRun` takes HalvoEffectRunParams.
class HalvoEffect : public FeedbackEffect<HalvoEffect> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_多消.lumora";
    static constexpr char picture[] = "科技版反馈_多消.webp";
    void onRun(const EffectRun& run) override;
};

// Shows an animation along a cleared line. `onRun` takes HalvoEffectRunParams2.
class HalvoEffect2 : public FeedbackEffect<HalvoEffect2> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_行列消除.lumora";
    static constexpr char picture[] = "科技版反馈_行列消除.webp";
    void onRun(const EffectRun& run) override;
};

// Shows the number of clears in a combo. `onRun` takes HalvoEffectRunParams3. If the effect would reach over
// an edge of the screen, it is moved so that it can be seen completely.
class HalvoEffect3 : public FeedbackEffect<HalvoEffect3> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_连消.lumora";
    static constexpr char picture[] = "科技版反馈_连消.webp";
    void onRun(const EffectRun& run) override;
};

// Celebrates a new best score.
class HalvoEffect4 : public FeedbackEffect<HalvoEffect4> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_破纪录.lumora";
    static constexpr char picture[] = "科技版反馈_破纪录.webp";
    void onRun(const EffectRun& run) override;
};

// Celebrates an empty board.
class HalvoEffect5 : public FeedbackEffect<HalvoEffect5> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_清屏.lumora";
    static constexpr char picture[] = "科技版反馈_清屏.webp";
    void onRun(const EffectRun& run) override;
};

// Shows the points gained. `onRun` takes HalvoEffectRunParams6.
class HalvoEffect6 : public FeedbackEffect<HalvoEffect6> {
public:
    static constexpr char file[] = "科技版反馈_得分数字.lumora";
    void onRun(const EffectRun& run) override;
};
