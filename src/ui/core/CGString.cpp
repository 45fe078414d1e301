#include "ui/core/CGString.h"

#include "engine/files/FileUtils.h"
#include "engine/services/Device.h"

using namespace engine;

namespace {

// At most so many bytes, without half a character at the end.
void shorten(std::string& text, size_t size) {
    if (text.size() <= size) return;
    while (size > 0 && (text[size] & 0xC0) == 0x80) --size;
    text.resize(size);
}

}  // namespace

CGString* CGString::instance() {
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
    if (text.find('%') == std::string::npos) return text;
    text = fillText(text, arguments);
    shorten(text, formatBufferSize - 1);
    return text;
}
