#pragma once

#include <string>

union SDL_Event;

namespace engine {

enum class EditKey { Backspace, Delete, Left, Right, Home, End };

class TextInputReceiver {
public:
    virtual ~TextInputReceiver() = default;
    // Takes typed text. A line break stands for the return key.
    virtual void insertText(const std::string& text) = 0;
    virtual void pressKey(EditKey key) = 0;
    virtual void closeKeyboard() = 0;  // called when another field takes the keyboard
};

// Gives the keyboard to one receiver at a time. Typed and pasted text reaches the receiver at the start of
// the next scheduler pass.
class TextInput {
public:
    static void start(TextInputReceiver* receiver);
    // Takes the keyboard from the receiver. Does nothing when another receiver has it.
    static void stop(TextInputReceiver* receiver);

    // While a field is edited, SDL calls this for every event, on the thread that the event comes from.
    static int watch(void* data, SDL_Event* event);
};

}  // namespace engine
