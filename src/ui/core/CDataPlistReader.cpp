/*
 * Loads a property list into a shared dictionary and looks up texts in it, giving an empty text
 * while none is set.
 */
#include "ui/core/CDataPlistReader.h"

#include "engine/files/FileUtils.h"

using namespace engine;

CDataPlistReader::CDataPlistReader(const std::string& file) {
    // During construction setDic runs in this class's version, not in a subclass's override.
    if (!file.empty()) loadFromFile(file);
}

void CDataPlistReader::loadFromFile(const std::string& file) {
    setDic(std::make_shared<ValueMap>(FileUtils::getInstance()->readPropertyList(file)));
}

std::string CDataPlistReader::getStringForKey(const std::string& key) const {
    return plistDictionary ? valueAt(*plistDictionary, key).asString() : std::string();
}
