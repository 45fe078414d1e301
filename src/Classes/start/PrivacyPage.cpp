/*
 * Shows a page with a consent switch, a link and a button that starts the game. Pictures, link and
 * delay come from the configuration, and the consent is kept in a store. All three buttons pass
 * their events to `click`, which plays effects and runs the action on release unless another click
 * was too recent. The page ends through `onFinish`, either after the game button or after the
 * delay, which takes the same path.
 */
#include "Classes/start/PrivacyPage.h"

#include <regex>

#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"
#include "ui/core/QCoreLayer.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/ccb.h"
#include "ui/qj/sprite.h"

using engine::Control;
using engine::ControlButton;

namespace {

constexpr char consentKey[] = "ConfirmPrivacy";
// Key of the timer that runs while further clicks are ignored.
constexpr char clickKey[] = "2021_08_04_22_59_Qmt_Click";
constexpr float clickPause = 0.3f;  // seconds after a click during which further clicks are ignored

// The running timer itself is the flag. The scheduler is also the timer's target, so the pause
// belongs to no single page and holds for all of them.
bool isClickHeldOff() {
    engine::Scheduler* const scheduler = engine::Director::getInstance()->getScheduler();
    return scheduler->isScheduled(clickKey, scheduler);
}

void holdOffClicks(float seconds) {
    engine::Scheduler* const scheduler = engine::Director::getInstance()->getScheduler();
    // The timer does nothing when it fires; clicks are accepted again because it is then no longer
    // scheduled.
    scheduler->scheduleOnce([](float) {}, scheduler, seconds, clickKey);
}

void play(const PrivacyPage::ButtonEffects& effects, const std::string& timeline) {
    if (effects.layer && !timeline.empty()) effects.layer->playAnimation(timeline);
}

}  // namespace

engine::Scene* PrivacyPage::getPrivacyPageScene(const PrivacyPageParams& params) {
    PrivacyPage* const page = create(params);
    if (!page) return nullptr;
    engine::Scene* const scene = engine::Scene::create();
    scene->addChild(page);
    return scene;
}

bool PrivacyPage::init(const PrivacyPageParams& params) {
    if (!Node::init()) return false;
    onFinish = params.onFinish;
    plist = params.config["plist"].string_value();
    dotPicOn = params.config["dotPicOn"].string_value();
    dotPicOff = params.config["dotPicOff"].string_value();
    url = params.config["url"].string_value();
    store.setMainDataKey("2022_08_01_BlockPrivacy_By_Qmt", false);
    // Counts as given until the player has stored another choice.
    consent = store.getBoolForKey(consentKey, true);

    auto* const layer = qj::ccb::safeLoadFromCCB<QCoreLayer*>(params.config["now"].string_value());
    if (!layer) return false;
    auto* const gameButton = layer->getMember<ControlButton>("gameButton");
    dotButton = layer->getMember<ControlButton>("dotButton");
    auto* const urlButton = layer->getMember<ControlButton>("urlButton");
    // The code below uses these pointers without a test, so a layer that lacks one of the buttons
    // makes `init` fail.
    if (!gameButton || !dotButton || !urlButton) return false;
    // All events, not only the release, because `click` also reacts to pressing and to dragging in
    // and out.
    gameButton->addTarget(this, &PrivacyPage::clickGameButton, Control::AllEvents);
    dotButton->addTarget(this, &PrivacyPage::clickDotButton, Control::AllEvents);
    urlButton->addTarget(this, &PrivacyPage::clickUrlButton, Control::AllEvents);
    fillDotButton();
    continueLater(static_cast<float>(params.config["delay"].int_value()));
    addChild(layer);
    return true;
}

// Lets the page continue by itself after this time, as if the player had clicked its game button. If the
// player has just clicked something, waits a moment more, because a second click so soon would be ignored.
void PrivacyPage::continueLater(float seconds) {
    const auto go = [this](float) {
        // Tries again after 0.3 seconds, as often as needed, since each try checks anew.
        if (isClickHeldOff()) return continueLater(clickPause);
        clickGameButton(this, Control::TouchUpInside);
    };
    scheduleOnce(go, seconds, "StartGame");
}

// Pressing or dragging back in plays the press timeline; dragging out plays the normal one or,
// without it, the click one. Only a release inside the button runs the action. The buttons of this
// page pass empty effects, so they have neither timelines nor sound, and their pause is
// `clickPause`.
void PrivacyPage::click(Control::EventType event, const engine::Handler<void()>& action,
                        const ButtonEffects& effects) {
    if (event == Control::TouchDown || event == Control::DragEnter) return play(effects, effects.press);
    if (event == Control::DragExit) {
        return play(effects, effects.normal.empty() ? effects.click : effects.normal);
    }
    if (event != Control::TouchUpInside || isClickHeldOff()) return;

    const bool hasTimeline = effects.layer && !effects.click.empty();
    // Lasts as long as the click timeline, so that a second click cannot cut it short.
    holdOffClicks(hasTimeline ? effects.layer->getAnimationTime(effects.click) : clickPause);
    if (!effects.sound.empty()) QjCoreAudio::instance()->playEffect(effects.sound);
    if (hasTimeline) {
        std::vector<std::string> timelines = {effects.click};
        if (!effects.normal.empty()) timelines.push_back(effects.normal);
        effects.layer->playAnimations(timelines);
    } else {
        play(effects, effects.normal);
    }
    // Comes last, because the action may end the page: the game button's action calls `onFinish`.
    action();
}

void PrivacyPage::clickGameButton(engine::Ref* /*sender*/, Control::EventType event) {
    const auto leave = [this] {
        _removeTexture(plist, true);
        onFinish();
    };
    click(event, leave, {});
}

void PrivacyPage::clickDotButton(engine::Ref* /*sender*/, Control::EventType event) {
    const auto change = [this] {
        consent = !consent;
        store.setBoolForKey(consentKey, consent);
        store.flush();
        fillDotButton();
    };
    click(event, change, {});
}

void PrivacyPage::clickUrlButton(engine::Ref* /*sender*/, Control::EventType event) {
    click(event, [this] { engine::Application::getInstance()->openURL(url); }, {});
}

void PrivacyPage::fillDotButton() {
    engine::SpriteFrame* const frame = qj::sprite::getSpriteFrameU(consent ? dotPicOn : dotPicOff);
    dotButton->setBackgroundSpriteFrameForState(frame, Control::Normal);
}

// Takes the sheet's name with or without its ending: "a.plist" and "a" both lead to "a.plist",
// "a.png" and "a.webp".
void PrivacyPage::_removeTexture(const std::string& sheet, bool withFrames) {
    const std::string name = std::regex_replace(sheet, std::regex("\\.(plist|png|webp)"), "");
    auto* const frames = engine::SpriteFrameCache::getInstance();
    auto* const textures = engine::TextureCache::getInstance();
    frames->removeSheet(name + ".plist");
    for (const char* ending : {".png", ".webp"}) {
        const engine::Texture* const texture = textures->find(name + ending);
        if (!texture) continue;
        // Must come before the texture is removed, since the frames are found by their texture.
        if (withFrames) frames->removeFramesOf(texture);
        textures->remove(texture);
    }
}
