/*
 * Keeps the texts of one language, which setUpLoc selects, and fills arguments into them on
 * lookup.
 */
#include "ui/core/CGString.h"

#include "_Lib/TextCuts.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Device.h"

using namespace engine;

CGString* CGString::instance() {
    // Created on the first call and never deleted, so the pointer stays valid.
    static CGString* const only = new CGString;
    return only;
}

bool CGString::setUpLoc(const std::string& file) {
    const ValueMap languages = FileUtils::getInstance()->readPropertyList(file);
    const Value& own = valueAt(languages, Device::languageCode());
    languageTable = (own.getType() == Value::Type::Map ? own : valueAt(languages, "en")).asValueMap();
    return true;
}

std::string CGString::textOf(const std::string& key, const std::vector<TextArgument>& arguments) const {
    std::string text = valueAt(languageTable, key).asString();
    // Without a percent sign there is nothing to fill in, so such texts also skip the cut to 10239
    // bytes.
    if (text.find('%') == std::string::npos) return text;
    return TextCuts::shorten(fillText(text, arguments), formatBufferSize - 1);
}
