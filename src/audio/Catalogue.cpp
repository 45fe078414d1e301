// Finds sound banks, and the events, switches, states and parameters in them.

#include <algorithm>

#include "audio/ZWTools.h"
#include "audio/ZubWise.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

using engine::FileUtils;
using zw::ZWTools;

namespace {

std::string bankOf(const std::string& bankFile) {
    return ZWTools::removeExtension(ZWTools::getLastPathComponent(bankFile));
}

// Removes "assets" from the start of a folder's path, because the sound engine takes paths relative to the
// package.
std::string withoutPackage(const std::string& folder) {
    const std::string package = "assets";
    if (!folder.starts_with(package)) return folder;
    // The slash goes too: "assets/audio" becomes "audio", and "assets" alone becomes an empty
    // path.
    return folder.substr(folder.starts_with(package + "/") ? package.size() + 1 : package.size());
}

}  // namespace

// ---- Banks

void ZubWise::readBankInfo() {
    for (const std::string& bank : getAllBanksName()) {
        // Null must not enter the catalogue, because the searches below use its entries without a
        // check.
        if (const auto info = readOneBank(bank)) catalogue_[bank] = info;
    }
}

// Lists the package's banks first, then those found just in update folders. If `packageFiles`
// gives nothing, returns an empty list without a look at the update folders.
std::vector<std::string> ZubWise::getAllBanksName() {
    std::vector<std::string> banks;
    const auto shipped = FileUtils::getInstance()->packageFiles(getResourceDirFor_WwiseIO());
    if (!shipped) return banks;
    const std::string extension = ".bnk";
    for (std::string bank : *shipped) {
        const size_t end = bank.rfind(extension);
        if (end != std::string::npos) banks.push_back(bank.erase(end, extension.size()));
    }
    for (const std::string& path : getUpdateFolders()) {
        for (const std::string& file : FileUtils::getInstance()->listFiles(path)) {
            // Compares with the list as it grows, so a bank that lies in several update folders,
            // or also in the package, is not added again.
            const bool isNew = std::find(banks.begin(), banks.end(), bankOf(file)) == banks.end();
            if (file.ends_with(extension) && isNew) banks.push_back(bankOf(file));
        }
    }
    return banks;
}

// Returns null for `Init` alone; any other name gives an object, so a result does not prove that
// the text could be read.
std::shared_ptr<const ZWBankInfo> ZubWise::readOneBank(const std::string& bank) {
    if (bank == "Init") {
        messages_.addError("Warn:不读取Init.txt");
        return nullptr;
    }
    const std::string text = FileUtils::getInstance()->readText(bank + ".txt");
    return std::make_shared<ZWBankInfo>(readBankDescription(bank, text, messages_));
}

// Reads the bank's description afresh and leaves the catalogue and the search paths alone. The
// text is asked for by its bare name, so its folder has to be among the search paths already.
ZWLumoraInfo ZubWise::getEventsByBnk(const std::string& bankFile) {
    ZWLumoraInfo info;
    messages_ = {};
    if (!FileUtils::getInstance()->fileExists(bankFile)) {
        messages_.addError("Error : 找不到文件`" + bankFile + "`!");
    } else if (const auto bank = readOneBank(bankOf(bankFile))) {
        for (const auto& [name, event] : bank->events) {
            info.events.push_back({name, {}});
            for (const std::string& parameter : event.parameters)
                info.events.back().params.push_back({parameter});
        }
    } else {
        messages_.addError("Error : 解析失败`" + bankFile + "`!");
    }
    info.messages = takeMessages();
    return info;
}

// Returns whether the file exists and its bank is in the catalogue. Adds the bank first if it is not there
// yet.
bool ZubWise::knowsBank(const std::string& bankFile) {
    // Unlike in `getEventsByBnk`, the new messages stay in `messages_` after the call, until
    // `takeMessages` fetches them or a later call clears them.
    messages_ = {};
    if (!FileUtils::getInstance()->fileExists(bankFile)) {
        messages_.addError("Error : 找不到文件`" + bankFile + "`!");
        return false;
    }
    const std::string bank = bankOf(bankFile);
    if (catalogue_.contains(bank)) return true;
    // Must come before `readOneBank`, which asks for the text by its bare name and so needs the
    // folder among the search paths.
    addSearchPath(bankFile);
    const auto info = readOneBank(bank);
    if (info) {
        catalogue_[bank] = info;
    } else {
        messages_.addError("Error : 解析失败`" + bankFile + "`!");
    }
    return info != nullptr;
}

ZWMessages ZubWise::takeMessages() {
    return std::exchange(messages_, {});
}

// ---- Events, switches, states and parameters of banks

const ZWEventInfo* ZubWise::findEvent(const std::string& name) const {
    // The pointer returned leads into the bank's info, which the catalogue holds. It may dangle
    // once `readBankInfo` has put a new info in that bank's place, so callers should not keep it.
    for (const auto& [bankName, bank] : catalogue_) {
        if (const auto found = bank->events.find(name); found != bank->events.end()) return &found->second;
    }
    return nullptr;
}

// Events are filed by name, so a search by ID goes through them one by one. Returns null if no
// bank has the ID.
const ZWEventInfo* ZubWise::searchEventByID(uint32_t id) const {
    for (const auto& [bankName, bank] : catalogue_) {
        for (const auto& [name, event] : bank->events)
            if (event.id == id) return &event;
    }
    return nullptr;
}

// Looks for a switch or a state of the bank. `members` and `groups` are the bank's switches and their groups,
// or its states and their groups.
static std::optional<ZubWise::Choice> findChoice(const std::string& name, const ZWBankInfo& bank,
                                                 const std::map<std::string, ZWMemberInfo>& members,
                                                 const std::map<std::string, ZWGroupInfo>& groups) {
    const auto member = members.find(name);
    if (member == members.end()) return std::nullopt;
    // The owner starts empty and stays so if the group is not listed or has no owner event; the
    // choice is returned all the same.
    ZubWise::Choice choice{member->second.group, {}, bank.name};
    const auto group = groups.find(choice.group);
    if (group != groups.end() && !group->second.ownerEvents.empty())
        choice.owner = group->second.ownerEvents.front();
    return choice;
}

std::optional<ZubWise::Choice> ZubWise::searchSwitch(const std::string& name) const {
    for (const auto& [bankName, bank] : catalogue_) {
        if (const auto choice = findChoice(name, *bank, bank->switches, bank->switchGroups)) return choice;
    }
    return std::nullopt;
}

std::optional<ZubWise::Choice> ZubWise::searchState(const std::string& name) const {
    for (const auto& [bankName, bank] : catalogue_) {
        if (const auto choice = findChoice(name, *bank, bank->states, bank->stateGroups)) return choice;
    }
    return std::nullopt;
}

// Passes over banks in which the parameter has no owner event and goes on to the next, whereas
// `searchSwitch` and `searchState` stop at the first bank that has the name. Returns an empty
// string if no owner is found.
std::string ZubWise::searchParameter(const std::string& name) const {
    for (const auto& [bankName, bank] : catalogue_) {
        const auto found = bank->parameters.find(name);
        if (found != bank->parameters.end() && !found->second.ownerEvents.empty())
            return found->second.ownerEvents.front();
    }
    return {};
}

// ---- Folders of banks

std::string ZubWise::getDirForEngineIO(const std::string& bankFile) {
    return ZWTools::removeLastPathComponent(FileUtils::getInstance()->fullPath(bankFile));
}

std::string ZubWise::getDirForWwiseIO(const std::string& bankFile) {
    return withoutPackage(getDirForEngineIO(bankFile));
}

std::vector<std::string> ZubWise::getUpdateFolders() {
    // A copy, so that erasing leaves the search paths of `FileUtils` as they are.
    std::vector<std::string> paths = FileUtils::getInstance()->searchPaths();
    std::erase_if(paths, [](const std::string& path) { return path.starts_with("assets/"); });
    return paths;
}

// Returns the folder of the game's own banks, which is the one with "Init.bnk". Looks in the package first,
// because an update may have brought another file of that name.
std::string ZubWise::getResourceDirFor_EngineIO_In_MAC_IOS() {
    // Looked up once and then kept, so search paths added later do not change the answer. An empty
    // result does not count as found: the next call looks again.
    if (engineFolder_.empty()) {
        const std::vector<std::string> paths = FileUtils::getInstance()->searchPaths();
        const auto own = std::find_if(paths.begin(), paths.end(), [](const std::string& path) {
            return path.starts_with("assets/") && FileUtils::getInstance()->fileExists(path + "Init.bnk");
        });
        engineFolder_ =
            own == paths.end() ? getDirForEngineIO("Init.bnk") : ZWTools::removeLastPathComponent(*own);
        engine::log("Sound banks lie in \"%s\"", engineFolder_.c_str());
    }
    return engineFolder_;
}

std::string ZubWise::getResourceDirFor_WwiseIO() {
    if (soundEngineFolder_.empty()) {
        soundEngineFolder_ = withoutPackage(getResourceDirFor_EngineIO_In_MAC_IOS());
        engine::log("The sound engine finds them in \"%s\"", soundEngineFolder_.c_str());
    }
    return soundEngineFolder_;
}

// Both get the bank's folder, each in its own form: the sound engine without the leading "assets",
// `FileUtils` with the path unchanged.
void ZubWise::addSearchPath(const std::string& bankFile) {
    QmtWwise::GetInstance()->AddSearchPath(getDirForWwiseIO(bankFile));
    FileUtils::getInstance()->addSearchPath(getDirForEngineIO(bankFile));
}
