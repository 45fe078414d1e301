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

static std::string text;  // the text on the card; empty while no card is shown
static bool drawn = false;

bool FullScreenAd::isShown() {
    return !text.empty();
}

void FullScreenAd::close() {
    Java::call<void>("phone/Phone", "close");
}

// Sends the game to the background when something covers it, and brings it back afterwards if the game's
// window has the focus.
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

static void addWords(Node* paper, const std::string& words, float size, Color3 color, float y) {
    constexpr float margin = 40;
    Label* const label = Label::createWithSystemFont("", "", size);
    label->setLocalizationModel({true, false, "", ""});
    label->setLocalizationString(words);
    label->setDimensions(paper->getContentSize().width - 2 * margin, 0);
    label->setAlignment(HorizontalAlignment::Center, VerticalAlignment::Center);
    label->setColor(color);
    label->setPosition(paper->getContentSize().width / 2, y);
    paper->addChild(label);
}

// Draws the card as a frame of its own, because the game draws no frames while something covers it.
void FullScreenAd::drawCard() {
    if (std::exchange(drawn, true)) return;
    Director* const director = Director::getInstance();
    const Size window = director->getWindowSize(), card(540, 560);
    const RefPtr<Node> page(ColorLayer::create(Color4(35, 42, 90, 255), window.width, window.height));
    Node* const paper = ColorLayer::create(Color4(243, 245, 255, 255), card.width, card.height);
    paper->setPosition((window.width - card.width) / 2, (window.height - card.height) / 2);
    page->addChild(paper);

    const size_t end = text.find("\n\n");
    addWords(paper, text.substr(0, end), 40, Color3{50, 60, 120}, card.height - 70);
    addWords(paper, text.substr(end + 2), 28, Color3{50, 60, 120}, card.height / 2);
    addWords(paper, "phone.close", 20, Color3{130, 138, 180}, 40);

    Renderer* const renderer = director->getRenderer();
    renderer->beginFrame();
    page->visit(renderer, Mat4(), 0);
    if (renderer->endFrame()) director->getView()->swapBuffers();
    renderer->forgetPicture();  // the window no longer shows the game's last frame
}
