/*
 * Turns SDL's key, text and paste input into calls on the receiver that holds the keyboard.
 * `start` and `stop` set the shared `current` and add or remove the event watch. `watch` may run
 * on another thread, so it hands its input to `post`, which delivers it on the main thread.
 */
#include "engine/widgets/TextInput.h"

#include <SDL.h>

#include <map>
#include <memory>
#include <utility>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

namespace {

TextInputReceiver* current = nullptr;

template <class Function>
void post(Function function) {
    Director::getInstance()->getScheduler()->runOnMainThread([function = std::move(function)] {
        // The receiver is looked up on delivery, not when the event arrives: input is dropped if
        // no field is active by then, and goes to the new field if the keyboard has changed hands.
        if (current) function(current);
    });
}

// Pastes text without its line breaks: fields have one line, and a line break would count as the return key.
void paste(TextInputReceiver* field) {
    const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
    std::string text = copied ? copied.get() : "";
    std::erase_if(text, [](char c) { return c == '\n' || c == '\r'; });
    field->insertText(text);
}

void watchKey(const SDL_Keysym& key) {
    static const std::map<SDL_Keycode, EditKey> editKeys = {
        {SDLK_BACKSPACE, EditKey::Backspace}, {SDLK_DELETE, EditKey::Delete}, {SDLK_LEFT, EditKey::Left},
        {SDLK_RIGHT, EditKey::Right},         {SDLK_HOME, EditKey::Home},     {SDLK_END, EditKey::End}};
    if (const auto found = editKeys.find(key.sym); found != editKeys.end())
        post([pressed = found->second](TextInputReceiver* field) { field->pressKey(pressed); });
    if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER)
        post([](TextInputReceiver* field) { field->insertText("\n"); });
    if (key.sym == SDLK_v && key.mod & (KMOD_CTRL | KMOD_GUI)) post(paste);
}

}  // namespace

int TextInput::watch(void* /*data*/, SDL_Event* event) {
    // The text is copied because the event may be gone when the function runs.
    if (event->type == SDL_TEXTINPUT)
        post([text = std::string(event->text.text)](TextInputReceiver* field) { field->insertText(text); });
    if (event->type == SDL_KEYDOWN) watchKey(event->key.keysym);
    return 0;
}

void TextInput::start(TextInputReceiver* receiver) {
    if (current == receiver) return;
    // `current` still names the old receiver here, so a call to `stop` from its `closeKeyboard`
    // takes effect.
    if (current) current->closeKeyboard();
    current = receiver;
    SDL_AddEventWatch(watch, nullptr);
    SDL_StartTextInput();
}

void TextInput::stop(TextInputReceiver* receiver) {
    if (current != receiver) return;
    current = nullptr;
    SDL_DelEventWatch(watch, nullptr);
    SDL_StopTextInput();
}

}  // namespace engine
