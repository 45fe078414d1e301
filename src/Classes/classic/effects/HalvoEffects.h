#pragma once
// The feedback effects of the classic screen. Each plays a scene file of its own.

#include "Classes/classic/effects/HalvoEffectRunParams.h"
#include "ui/compo/CompoZintra.h"

// A run puts the node in its place and starts a function of its visual logic, which asks for the next effect
// and reports the end. It is given the parameters that belong to the effect.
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

// Several lines cleared at once: HalvoEffectRunParams.
class HalvoEffect : public FeedbackEffect<HalvoEffect> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_多消.lumora";
    static constexpr char picture[] = "科技版反馈_多消.webp";
    void onRun(const EffectRun& run) override;
};

// A sweep along a cleared line: HalvoEffectRunParams2.
class HalvoEffect2 : public FeedbackEffect<HalvoEffect2> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_行列消除.lumora";
    static constexpr char picture[] = "科技版反馈_行列消除.webp";
    void onRun(const EffectRun& run) override;
};

// Clears in a row: HalvoEffectRunParams3. It moves as far as it must to be seen completely.
class HalvoEffect3 : public FeedbackEffect<HalvoEffect3> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_连消.lumora";
    static constexpr char picture[] = "科技版反馈_连消.webp";
    void onRun(const EffectRun& run) override;
};

// A new best score.
class HalvoEffect4 : public FeedbackEffect<HalvoEffect4> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_破纪录.lumora";
    static constexpr char picture[] = "科技版反馈_破纪录.webp";
    void onRun(const EffectRun& run) override;
};

// An empty board.
class HalvoEffect5 : public FeedbackEffect<HalvoEffect5> {
public:
    static constexpr char file[] = "科技版反馈_反馈效果_清屏.lumora";
    static constexpr char picture[] = "科技版反馈_清屏.webp";
    void onRun(const EffectRun& run) override;
};

// The score gained: HalvoEffectRunParams6.
class HalvoEffect6 : public FeedbackEffect<HalvoEffect6> {
public:
    static constexpr char file[] = "科技版反馈_得分数字.lumora";
    void onRun(const EffectRun& run) override;
};
