#include "engine/widgets/TextInput.h"

#include <SDL.h>

#include <utility>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {

namespace {

TextInputReceiver* current = nullptr;

template <class Function>
void post(Function function) {
    Director::getInstance()->getScheduler()->runOnMainThread([function = std::move(function)] {
        if (current) function(current);
    });
}

// SDL calls this for every event while it gathers them, on whatever thread that happens.
int watchEvent(void* /*data*/, SDL_Event* event) {
    if (event->type == SDL_TEXTINPUT) {
        post([text = std::string(event->text.text)](TextInputReceiver* field) { field->insertText(text); });
    } else if (event->type == SDL_KEYDOWN) {
        const SDL_Keycode key = event->key.keysym.sym;
        if (key == SDLK_BACKSPACE) post([](TextInputReceiver* field) { field->deleteBackward(); });
        if (key == SDLK_RETURN || key == SDLK_KP_ENTER) {
            post([](TextInputReceiver* field) { field->insertText("\n"); });
        }
    }
    return 0;
}

}  // namespace

void TextInput::start(TextInputReceiver* receiver) {
    if (current == receiver) return;
    if (current) current->closeKeyboard();
    current = receiver;
    SDL_AddEventWatch(watchEvent, nullptr);
    SDL_StartTextInput();
}

void TextInput::stop(TextInputReceiver* receiver) {
    if (current != receiver) return;
    current = nullptr;
    SDL_DelEventWatch(watchEvent, nullptr);
    SDL_StopTextInput();
}

}  // namespace engine
