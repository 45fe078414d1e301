/*
 * Turns JSON values into text and back, and picks the user store or a file by the asFile flag. A
 * value must be loaded and deleted with the same flag it was saved with, because the two places
 * know nothing of each other.
 */
#include "ui/core/CDataJsonSer.h"

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "json11/parseOrNull.h"

using namespace engine;
using json11::Json;

namespace {

std::string pathOf(const std::string& name) {
    // No separator is put between folder and name.
    return FileUtils::getInstance()->writablePath() + name;
}

}  // namespace

Json CDataJsonSer::_loadData(const std::string& name, bool asFile, bool nameFirst) {
    std::string text;
    if (!asFile) {
        text = UserStore::getInstance()->getText(name);
    } else {
        const FileUtils* const files = FileUtils::getInstance();
        if (nameFirst) text = files->readText(name);
        // An empty file found under the plain name counts as missing, so the writable folder is
        // tried as well.
        if (text.empty()) text = files->readText(pathOf(name));
    }
    return json11::parseOrNull(text);
}

void CDataJsonSer::_saveData(const std::string& name, const Json& value, bool asFile) {
    if (asFile) {
        FileUtils::getInstance()->writeText(value.dump(), pathOf(name));
    } else {
        UserStore::getInstance()->setText(name, value.dump());
        UserStore::getInstance()->flush();
    }
}

void CDataJsonSer::_deleteData(const std::string& name, bool asFile) {
    if (asFile) {
        FileUtils::getInstance()->removeFile(pathOf(name));
    } else {
        UserStore::getInstance()->setText(name, "");
    }
}
