/*
 * Fills a new vocabulary with its one built-in method, whose text is logged through "%s" so that
 * percent signs stay plain text.
 */
#include "trees/TreeVocabulary.h"

#include "engine/services/Log.h"

namespace trees {

Vocabulary::Vocabulary() {
    methods["LogMessage"] = {Kind::None, {Kind::Text}, [](TreeAgent&, std::vector<Value>& arguments) {
                                 engine::log("%s", std::get<std::string>(arguments.front()).c_str());
                                 return Value();
                             }};
}

}  // namespace trees
