#pragma once

#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "ui/core/FillText.h"

// The game's texts in the player's language.
class CGString {
public:
    static CGString* instance();

    // Reads the texts from a property list, which has a dictionary for each language code. Takes the
    // dictionary for the phone's language or, if there is none, the English one. Always returns true.
    bool setUpLoc(const std::string& file);

    // Returns the text for a key, or an empty text if the key is unknown. Conversions in the text, such as
    // "%d", show the arguments in their order.
    template <class... Arguments>
    std::string lString(const std::string& key, const Arguments&... arguments) const {
        return textOf(key, {TextArgument(arguments)...});
    }

private:
    CGString() = default;

    std::string textOf(const std::string& key, const std::vector<TextArgument>& arguments) const;

    engine::ValueMap languageTable;
    size_t formatBufferSize = 10240;  // the most bytes that a text with arguments may have, plus 1
};

// The object that `CGString::instance` returns. Null until the game has started.
inline CGString* g_str = nullptr;
