#pragma once
// Hands what is typed to the one field that is being edited.

#include <string>

namespace engine {

class TextInputReceiver {
public:
    virtual ~TextInputReceiver() = default;
    virtual void insertText(const std::string& text) = 0;  // a line break for the return key
    virtual void deleteBackward() = 0;
    virtual void closeKeyboard() = 0;  // another field takes the keyboard
};

// Typed text arrives at the start of the frame's scheduler pass.
class TextInput {
public:
    static void start(TextInputReceiver* receiver);
    static void stop(TextInputReceiver* receiver);  // nothing when another one has the keyboard
};

}  // namespace engine
