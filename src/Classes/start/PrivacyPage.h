#pragma once

#include <functional>
#include <string>

#include "engine/base/Handler.h"
#include "engine/scene/Node.h"
#include "engine/widgets/ControlButton.h"
#include "json11/json11.hpp"
#include "storage/Vz_UserDefault.h"

class QCoreLayer;

namespace engine {
class Scene;
}

struct PrivacyPageParams {
    // The settings of the page. "now": the scene file, with the buttons "gameButton", "dotButton" and
    // "urlButton"; "plist": the sheet with its pictures, which is unloaded when the page is left; "dotPicOn",
    // "dotPicOff": pictures of the consent box; "url": address of the policy; "delay": seconds until the page
    // continues by itself.
    json11::Json config;
    std::function<void()> onFinish;  // called when the page is left; opens the next page
};

// A page before the game that asks for consent to the privacy policy. After a while the page continues to the
// game by itself.
class PrivacyPage : public engine::Node {
public:
    // Returns a scene with the page, or null when the scene file cannot be read or lacks a button that the
    // page needs.
    static engine::Scene* getPrivacyPageScene(const PrivacyPageParams& params);
    static PrivacyPage* create(const PrivacyPageParams& params) {
        return engine::createObject<PrivacyPage>(params);
    }
    using Node::init;
    bool init(const PrivacyPageParams& params);

    void clickGameButton(engine::Ref* sender, engine::Control::EventType event);
    void clickDotButton(engine::Ref* sender, engine::Control::EventType event);
    void clickUrlButton(engine::Ref* sender, engine::Control::EventType event);

    // The timelines and the sound that a button plays. Each name may be empty. If `normal` is empty, `click`
    // is played when the finger leaves the button.
    struct ButtonEffects {
        QCoreLayer* layer = nullptr;
        std::string press, click, normal;  // names of timelines that `layer` plays
        std::string sound;
    };
    // Plays the effects of a button and, for a click, calls `action`. Ignores a click that follows too soon
    // after another one, even on another button.
    static void click(engine::Control::EventType event, const engine::Handler<void()>& action,
                      const ButtonEffects& effects);

    bool hasConsent() const { return consent; }

private:
    void continueLater(float seconds);
    void fillDotButton();
    static void _removeTexture(const std::string& sheet, bool withFrames);

    // The box in which the player gives consent; belongs to the page's layer.
    engine::ControlButton* dotButton = nullptr;
    bool consent = true;
    std::string plist, dotPicOn, dotPicOff, url;
    engine::Handler<void()> onFinish;
    Vz_UserDefault store;
};
