/*
 * Builds the classic mode's scene from a file and answers its buttons. `createScene` registers the
 * loaders, loads the layer and then tells it that loading is done; `onResolveZUBCCControlSelector`
 * turns button names into methods. The pause menu reports each choice as a text key to `onChoice`,
 * which switches the sound, replays the entrance or builds a fresh scene.
 */
#include "Classes/start/ClassicScreen.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "lumora/reader/LayerLoader.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/ccb.h"

using namespace engine;

namespace {

class ClassicScreenLoader : public lumora::LayerLoader {
public:
    static ClassicScreenLoader* create() { return createObject<ClassicScreenLoader>(); }
    Node* createNode(Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return ClassicScreen::create();
    }
};

}  // namespace

Scene* ClassicScreen::createScene() {
    // Must be registered before the file is loaded: the loaders tell which object to make for a
    // class name, and "CVexaGameLayer" stands for a ClassicScreen.
    const qj::ccb::NodeLoaders loaders = {{"QCoreLayer", QCoreLayerLoader::create()},
                                          {"CVexaGameLayer", ClassicScreenLoader::create()}};
    CompoZintra::registerNodeLoaderLibrary(loaders);
    qj::ccb::registerNodeLoaderLibrary(loaders);
    auto* const screen = CompoZintra::safeLoadFromZintra<ClassicScreen*>("gameLayer.lumora");
    if (!screen) return nullptr;
    Scene* const scene = Scene::create();
    scene->addChild(screen);
    screen->onLayerDidLoad();
    return scene;
}

// The base class answers first, so a name it knows cannot be redefined here. Null means that the
// name is unknown or the target is another object.
lumora::ControlSelector ClassicScreen::onResolveZUBCCControlSelector(Ref* target, const std::string& name) {
    if (const auto known = QGameLayer::onResolveZUBCCControlSelector(target, name)) return known;
    if (target != this) return nullptr;
    if (name == "onPause") return static_cast<lumora::ControlSelector>(&ClassicScreen::onPause);
    if (name == "onModeExchange") return static_cast<lumora::ControlSelector>(&ClassicScreen::onModeExchange);
    return nullptr;
}

void ClassicScreen::_initUI() {
    buttonSound = "btn.mp3";
    enter();
}

void ClassicScreen::enter() {
    playAnimation("come");
    playAnimationOther(getMember<QCoreLayer>("boardEfx"), "come");
}

void ClassicScreen::onModeExchange(Ref* /*sender*/, Control::EventType /*event*/) {
    _playBtnEfx();
    enter();
}

void ClassicScreen::onPause(Ref* /*sender*/, Control::EventType /*event*/) {
    _playBtnEfx();
    // The menu stays a child of the screen after the first press, so later presses reuse it and
    // the callback is registered only once for each menu.
    if (!pauseMenu) {
        pauseMenu = CompoZintra::loadWithOneNotify("pauseLayer1.lumora");
        if (!pauseMenu) return;
        addChild(pauseMenu);
        CompoZintra::GetOrCreateFrom(pauseMenu)->registerOnNotify(
            [this](auto*, auto*, const std::string& key, const std::string&, bool, Node*) { onChoice(key); });
    }
    const std::string sound = QjCoreAudio::instance()->isEffectsOn() ? "1" : "0";
    CompoZintra::runFunc(pauseMenu, "进入设置界面", {}, {});
    CompoZintra::runFunc(pauseMenu, "更新音效按钮开关状态", {}, {{"开关状态", sound}});
}

void ClassicScreen::onChoice(const std::string& choice) {
    QjCoreAudio* const audio = QjCoreAudio::instance();
    if (choice == "音效打开" || choice == "音效关闭") {
        // `switchEFSound` takes no wanted state, so it is called only when the current one
        // differs: with the sound on, "音效打开" changes nothing.
        if (audio->isEffectsOn() != (choice == "音效打开")) audio->switchEFSound();
    }
    _playBtnEfx();
    if (choice == "点击重玩按钮") enter();
    if (choice == "点击返回主页按钮") Director::getInstance()->replaceScene(createScene());
}
