// Keeps the variables and lists of a scene file's trees. This is a part of ZintraZubManager.

#include <algorithm>

#include "engine/services/Log.h"
#include "lumora/zintra/BTManger.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/ZintraZubManager.h"

using engine::format;

namespace lumora {

void ZintraZubManager::setGlobalDataVar(const std::string& name, const std::string& value) {
    // Global variables live in the BTManger singleton and not in this manager, so the trees of all
    // scene files share them.
    BTManger::getInstance()->setGlobalDataVar(name, value);
}

std::string ZintraZubManager::getGlobalString(const std::string& name, ZintraErrorInfo& error) const {
    return BTManger::getInstance()->getGlobalDataVar(name, error);
}

float ZintraZubManager::getGlobalFloat(const std::string& name, ZintraErrorInfo& error) const {
    return readFloat(getGlobalString(name, error));
}

// Serves both the coder and the custom variables. An unset name returns an empty string and an
// error marked as usual, which keeps it out of the log. The float getters pass that empty string
// on to readFloat, so they return a number even when `error` is set.
std::string ZintraZubManager::readVariable(const Variables& variables, const std::string& name,
                                           ZintraErrorInfo& error) const {
    const auto found = variables.find(name);
    if (found != variables.end()) return found->second;
    error = {ZintraErrorInfo::Manager, format("[%s]中的没有找到[%s]变量", zintraId_.c_str(), name.c_str()),
             true};
    return {};
}

std::string ZintraZubManager::getCoderString(const std::string& name, ZintraErrorInfo& error) const {
    return readVariable(coderVars_, name, error);
}

float ZintraZubManager::getCoderFloat(const std::string& name, ZintraErrorInfo& error) const {
    return readFloat(getCoderString(name, error));
}

std::string ZintraZubManager::getCustomString(const std::string& name, ZintraErrorInfo& error) const {
    return readVariable(customVars_, name, error);
}

float ZintraZubManager::getCustomFloat(const std::string& name, ZintraErrorInfo& error) const {
    return readFloat(getCustomString(name, error));
}

// ---- Lists

bool ZintraZubManager::checkIndex(const std::string& list, int index, const char* action,
                                  ZintraErrorInfo& error) {
    // operator[] adds an empty list for an unknown name, so such a list counts as having 0 entries
    // and every index fails. Negative indexes are ruled out before the cast, which would turn them
    // into huge numbers. With 3 entries, 0 to 2 pass, while -1 and 3 fail.
    const size_t count = lists_[list].size();
    if (index >= 0 && static_cast<size_t>(index) < count) return true;
    error = {ZintraErrorInfo::Manager,
             format("%s下标【%d】超出的全局数组【%s】的上限【%zu】", action, index, list.c_str(), count)};
    return false;
}

void ZintraZubManager::listVarDeleteOne(const std::string& name, int index, ZintraErrorInfo& error) {
    if (checkIndex(name, index, "删除的", error)) lists_[name].erase(lists_[name].begin() + index);
}

std::string ZintraZubManager::listVarIndexValue(const std::string& name, int index, ZintraErrorInfo& error) {
    return checkIndex(name, index, "取值时", error) ? lists_[name][static_cast<size_t>(index)]
                                                    : std::string();
}

// The index must belong to an existing entry. With 3 entries, the last possible place is 2, in
// front of the final entry, and an empty list accepts no insertion.
void ZintraZubManager::listVarInsertBefore(const std::string& name, int index, const std::string& value,
                                           ZintraErrorInfo& error) {
    if (checkIndex(name, index, "插入时，", error)) lists_[name].insert(lists_[name].begin() + index, value);
}

void ZintraZubManager::listVarReplace(const std::string& name, int index, const std::string& value,
                                      ZintraErrorInfo& error) {
    if (checkIndex(name, index, "替换时，", error)) lists_[name][static_cast<size_t>(index)] = value;
}

// Returns the position of the first match, so later duplicates are not seen. A missing value
// returns 0, which is also the position of the first entry; only `error` tells them apart.
float ZintraZubManager::listVarFindValueID(const std::string& name, const std::string& value,
                                           ZintraErrorInfo& error) {
    const std::vector<std::string>& list = lists_[name];
    const auto found = std::find(list.begin(), list.end(), value);
    if (found != list.end()) return static_cast<float>(found - list.begin());
    error = {ZintraErrorInfo::Manager, format("数组【%s】中没有找到【%s】", name.c_str(), value.c_str()),
             true};
    return 0;
}

// Does the same search without reporting an error, for trees that only need a yes or no.
bool ZintraZubManager::listVarHasValue(const std::string& name, const std::string& value) {
    const std::vector<std::string>& list = lists_[name];
    return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace lumora
