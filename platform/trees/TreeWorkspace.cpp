/*
 * Reads trees from XML files and keeps them, so that a second request for the same path and
 * vocabulary needs no file access. `load` looks in the map through `find`, then reads the file,
 * hands its content to `trees::readTree` and stores the tree if that succeeds. The folder must be
 * set before the first load, because it is put in front of the path at that moment. Frame and time
 * are plain values that are set from outside and read back.
 */
#include "trees/TreeWorkspace.h"

#include <map>
#include <utility>

#include "engine/services/Log.h"
#include "trees/Tree.h"
#include "trees/TreeFileManager.h"
#include "trees/TreeLoader.h"

struct TreeWorkspace::State {
    std::string filePath;
    int frame = 0;
    double time = 0;
    // The loaded trees, by the vocabulary of the agent's type and the path. A tree keeps its vocabulary
    // alive, so that no other vocabulary can get the same address.
    std::map<std::pair<const trees::Vocabulary*, std::string>, std::shared_ptr<const trees::Tree>> trees;
};

// Returns the content of a file; empty if the file is missing or cannot be read.
static std::string readFile(const std::string& path) {
    TreeFileManager* const manager = TreeFileManager::getInstance();
    TreeFile* const file = manager ? manager->FileOpen(path, TreeFileManager::Mode::Read) : nullptr;
    if (!file) return {};
    std::string content(file->GetSize(), '\0');
    // An empty file is not read at all and gives the same result as a missing one.
    const bool good = !content.empty() && file->Read(content.data(), file->GetSize()) == 1;
    manager->FileClose(file);
    return good ? content : std::string();
}

TreeWorkspace* TreeWorkspace::getInstance() {
    static TreeWorkspace* const only = new TreeWorkspace;
    return only;
}

TreeWorkspace::TreeWorkspace() : state_(std::make_unique<State>()) {}

void TreeWorkspace::setFilePath(const std::string& path) {
    state_->filePath = path;
}

void TreeWorkspace::setFileFormat(int format) {
    if (format != xml) engine::log("Trees are read as XML, not as format %d", format);
}

void TreeWorkspace::setFrame(int frame) {
    state_->frame = frame;
}

void TreeWorkspace::setTime(double seconds) {
    state_->time = seconds;
}

int TreeWorkspace::frame() const {
    return state_->frame;
}

double TreeWorkspace::time() const {
    return state_->time;
}

void TreeWorkspace::cleanup() {
    // The map holds shared pointers, so this destroys only the trees that nobody else holds.
    state_->trees.clear();
    TreeLoader::unloadLoaded();
}

std::shared_ptr<const trees::Tree> TreeWorkspace::load(
    const std::shared_ptr<const trees::Vocabulary>& vocabulary, const std::string& path) {
    if (auto tree = find(vocabulary.get(), path)) return tree;
    const std::string content = readFile(state_->filePath + "/" + path + ".xml");
    // This is the message for a missing or empty file, for which `readTree` is not called.
    std::string mistake = path + ".xml: there is no such tree";
    auto tree = content.empty() ? nullptr : trees::readTree(content, path + ".xml", vocabulary, mistake);
    // A failure is not stored, so the next call for the same path tries the file again.
    if (tree)
        state_->trees[{vocabulary.get(), path}] = tree;
    else
        engine::log("%s", mistake.c_str());
    return tree;
}

// The vocabulary is compared by its address: two vocabularies with equal content have separate
// trees.
std::shared_ptr<const trees::Tree> TreeWorkspace::find(const trees::Vocabulary* vocabulary,
                                                       const std::string& path) const {
    const auto found = state_->trees.find({vocabulary, path});
    return found == state_->trees.end() ? nullptr : found->second;
}
