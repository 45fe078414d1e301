#include "FullScreenAd.h"

#include <string>
#include <utility>

#include "WindowEvents.h"
#include "engine/drawing/Renderer.h"
#include "engine/labels/Label.h"
#include "engine/scene/Application.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "jni/Java.h"

using namespace engine;

static std::string text;  // of the card; empty without one
static bool drawn = false;

bool FullScreenAd::isShown() {
    return !text.empty();
}

void FullScreenAd::close() {
    Java::call<void>("phone/Phone", "close");
}

// The game stays in the background when its window has lost the focus too.
void FullScreenAd::follow() {
    std::string present = Java::call<std::string>("phone/Phone", "screen").value_or("");
    if (present == text) return;
    const bool wasShown = isShown();
    text = std::move(present);
    drawn = false;
    if (isShown() == wasShown) return;
    Application* application = Application::getInstance();
    if (isShown()) {
        application->enterBackground();
    } else if (hasFocus()) {
        application->enterForeground();
    }
}

void FullScreenAd::forgetCard() {
    drawn = false;
}

// The game's scene stands still, so the card is a frame of its own.
void FullScreenAd::drawCard() {
    if (std::exchange(drawn, true)) return;
    Director* const director = Director::getInstance();
    const Size window = director->getWindowSize(), card(window.width * 0.8f, window.height * 0.4f);
    const RefPtr<Node> page(ColorLayer::create(Color4(50, 50, 50, 255), window.width, window.height));
    Node* const paper = ColorLayer::create(Color4(230, 230, 230, 255), card.width, card.height);
    paper->setPosition((window.width - card.width) / 2, (window.height - card.height) / 2);
    page->addChild(paper);

    constexpr float fontSize = 28, margin = 24;
    Label* const words = Label::createWithSystemFont(text, "", fontSize);
    words->setDimensions(card.width - 2 * margin, card.height - 2 * margin);
    words->setAlignment(HorizontalAlignment::Center, VerticalAlignment::Center);
    words->setColor(Color3(40, 40, 40));
    words->setPosition(card.width / 2, card.height / 2);
    paper->addChild(words);

    Renderer* const renderer = director->getRenderer();
    renderer->forgetPicture();
    renderer->beginFrame();
    page->visit(renderer, Mat4(), 0);
    if (renderer->endFrame()) director->getView()->swapBuffers();
}
