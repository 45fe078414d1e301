#pragma once
// A page before the game that asks for consent to the privacy policy, and goes on by itself after a while.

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
    // "now": the scene file, with the buttons "gameButton", "dotButton" and "urlButton"; "plist": its sheet,
    // which is unloaded in the end; "dotPicOn", "dotPicOff": frames of the dot; "url": the policy; "delay":
    // seconds until the page goes on.
    json11::Json config;
    std::function<void()> onFinish;  // called when the page goes on; shows what comes next
};

class PrivacyPage : public engine::Node {
public:
    // Returns a scene with the page, or null when the scene file lacks what the page needs.
    static engine::Scene* getPrivacyPageScene(const PrivacyPageParams& params);
    static PrivacyPage* create(const PrivacyPageParams& params) {
        return engine::createObject<PrivacyPage>(params);
    }
    using Node::init;
    bool init(const PrivacyPageParams& params);

    void clickGameButton(engine::Ref* sender, engine::Control::EventType event);
    void clickDotButton(engine::Ref* sender, engine::Control::EventType event);
    void clickUrlButton(engine::Ref* sender, engine::Control::EventType event);

    // The timelines and the sound that a button plays, by name. Empty names play nothing.
    struct ButtonEffects {
        QCoreLayer* layer = nullptr;
        std::string press, click, normal;  // timelines of `layer`
        std::string sound;
    };
    // Plays the effects of a button and, for a click, runs the action. Ignores a click that follows too soon
    // after another one, on whichever button.
    static void click(engine::Control::EventType event, const engine::Handler<void()>& action,
                      const ButtonEffects& effects);

    bool hasConsent() const { return consent; }

private:
    void continueLater(float seconds);
    void fillDotButton();
    static void _removeTexture(const std::string& sheet, bool withFrames);

    engine::ControlButton* dotButton = nullptr;  // the consent box, a part of the page's layer
    bool consent = true;
    std::string plist, dotPicOn, dotPicOff, url;
    engine::Handler<void()> onFinish;
    Vz_UserDefault store;
};
