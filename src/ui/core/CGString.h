#pragma once
// The game's texts in the player's language.

#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "ui/core/FillText.h"

class CGString {
public:
    static CGString* instance();

    // A property list with a dictionary of texts for each language code. The phone's language counts, else
    // English. Always true.
    bool setUpLoc(const std::string& file);

    // Empty for an unknown key. The text's conversions, such as "%d", show the arguments in their order.
    template <class... Arguments>
    std::string lString(const std::string& key, const Arguments&... arguments) const {
        return textOf(key, {TextArgument(arguments)...});
    }

private:
    CGString() = default;

    std::string textOf(const std::string& key, const std::vector<TextArgument>& arguments) const;

    engine::ValueMap languageTable;
    size_t formatBufferSize = 10240;  // bytes of a filled text, with a final zero
};

// Set once the game has started.
inline CGString* g_str = nullptr;
