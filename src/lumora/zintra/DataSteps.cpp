// Steps of visual-logic trees that store and compute values.

#include <array>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/labels/Localization.h"
#include "engine/services/Log.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "lumora/zintra/ZubBehaviacTree.h"

using namespace engine;
using namespace lumora;

namespace zub {

// ---- Numbers and texts that a run of a tree stores for itself

template <class Value>
Value ZubBehaviacTree::findStored(const std::map<std::string, Value>& values, const std::string& name,
                                  const char* kind) {
    // A name that was not stored is reported, and the step still goes on with a default value: 0
    // for a number, false for a bool, an empty text for a string. The steps below that combine
    // variables build on this.
    const auto found = values.find(name);
    if (found != values.end()) return found->second;
    processError("", {ZintraErrorInfo::Tree, format("%s[%s]没有被储存", kind, name.c_str()), name.empty()});
    return Value();
}

// Replaces what was stored under the same name. Numbers and texts lie in separate maps, so one
// name can hold both at once, and getLocalTreeFloat does not find what was stored as a text.
void ZubBehaviacTree::storageTemporaryVariables(const std::string& name, float value) {
    numbers_[name] = value;
}

void ZubBehaviacTree::storageTemporaryVariablesString(const std::string& name, const std::string& value) {
    strings_[name] = value;
}

float ZubBehaviacTree::getLocalTreeFloat(const std::string& name) {
    return findStored(numbers_, name, "数字临时变量");
}

std::string ZubBehaviacTree::getLocalTreeString(const std::string& name) {
    return findStored(strings_, name, "字符串临时变量");
}

bool ZubBehaviacTree::getFunBoolVar(const std::string& name) {
    return findStored(funBoolParams_, name, "Bool函数参数");
}

std::string ZubBehaviacTree::getFunStringVar(const std::string& name) {
    return findStored(funStringParams_, name, "字符串函数参数");
}

// Gathers the parameter in callBoolParams_. getFunBoolVar reads another map, funBoolParams_, which
// this step leaves alone, so adding a parameter does not change what that getter returns.
void ZubBehaviacTree::addFunLocalBoolToMap(const std::string& name, bool value) {
    callBoolParams_[name] = value;
}

void ZubBehaviacTree::addFunLocalStringToMap(const std::string& name, const std::string& value) {
    callStringParams_[name] = value;
}

// The two add steps set single entries and remove none, so without this step older names would
// stay among the new ones. The parameters in funBoolParams_ and funStringParams_ are kept.
void ZubBehaviacTree::clearFunLocalMap() {
    callBoolParams_.clear();
    callStringParams_.clear();
}

// ---- Variables that outlive a run of a tree

float ZubBehaviacTree::getGlobalFloat(const std::string& name) {
    return ask("", &Manager::getGlobalFloat, name);
}

std::string ZubBehaviacTree::getGlobalString(const std::string& name) {
    return ask("", &Manager::getGlobalString, name);
}

void ZubBehaviacTree::setGlobalDataVar(const std::string& block, const std::string& name,
                                       const std::string& value) {
    onTreeStepStart(block);
    manager_->setGlobalDataVar(name, value);
}

float ZubBehaviacTree::getCoderFloat(const std::string& name) {
    return ask("", &Manager::getCoderFloat, name);
}

std::string ZubBehaviacTree::getCoderString(const std::string& name) {
    return ask("", &Manager::getCoderString, name);
}

void ZubBehaviacTree::setCoderDataVar(const std::string& block, const std::string& name,
                                      const std::string& value) {
    onTreeStepStart(block);
    manager_->setCoderDataVar(name, value);
}

void ZubBehaviacTree::setSubZintraCoderDataVar(const std::string& block, const std::string& path,
                                               const std::string& name, const std::string& value) {
    // The value goes to the manager passed in as `below`, which is looked up by `path`, and not to
    // this tree's own manager_. The lambda refers to `name` and `value` without copying them, so
    // it must not be kept beyond this step.
    change(
        block, [&](Manager& below) { below.setCoderDataVar(name, value); },
        &Manager::getZintraZubManagerByPath, path);
}

float ZubBehaviacTree::getCustomFloat(const std::string& name) {
    return ask("", &Manager::getCustomFloat, name);
}

std::string ZubBehaviacTree::getCustomString(const std::string& name) {
    return ask("", &Manager::getCustomString, name);
}

void ZubBehaviacTree::setCustomDataVar(const std::string& block, const std::string& name,
                                       const std::string& value) {
    onTreeStepStart(block);
    manager_->setCustomDataVar(name, value);
}

// Adds `delta` to a variable. The sum is cut off after six decimals, so that small errors do not add up.
// Adding 0.0 turns -0 into 0.
void ZubBehaviacTree::addCustomDataVar(const std::string& block, const std::string& name, float delta) {
    onTreeStepStart(block);
    // Counts in millionths: 1.5 plus 0.25 gives 1750000, which is stored as "1.750000". From
    // 8388608 on, a float holds whole numbers only, so for sums above about 8.39 there is no
    // fraction left to cut, and the spacing of floats decides what is kept.
    const float millionths = (ask(block, &Manager::getCustomFloat, name) + delta) * 1000000;
    // The cut goes towards zero. A sum of -0.0000004 is -0.4 millionths and becomes -0, which
    // would be stored as "-0.000000" without the added 0.0.
    const double sum = std::trunc(double(millionths)) / 1000000 + 0.0;
    manager_->setCustomDataVar(name, std::to_string(static_cast<float>(sum)));
}

// ---- Lists

void ZubBehaviacTree::globalListVarAdd(const std::string& block, const std::string& list,
                                       const std::string& value) {
    onTreeStepStart(block);
    manager_->listVarAdd(list, value);
}

void ZubBehaviacTree::globalListVarDeleteAll(const std::string& block, const std::string& list) {
    onTreeStepStart(block);
    manager_->listVarDeleteAll(list);
}

void ZubBehaviacTree::globalListVarDeleteOne(const std::string& block, const std::string& list, int index) {
    // The index is passed on unchecked, here and in the other list steps that take one, so its
    // range is a matter for the manager.
    serve(block, &Manager::listVarDeleteOne, list, index);
}

void ZubBehaviacTree::globalListVarInsertBefore(const std::string& block, const std::string& list, int index,
                                                const std::string& value) {
    serve(block, &Manager::listVarInsertBefore, list, index, value);
}

void ZubBehaviacTree::globalListVarReplace(const std::string& block, const std::string& list, int index,
                                           const std::string& value) {
    serve(block, &Manager::listVarReplace, list, index, value);
}

float ZubBehaviacTree::globalListVarCount(const std::string& list) {
    return manager_->listVarCount(list);
}

bool ZubBehaviacTree::globalListVarHasValue(const std::string& list, const std::string& value) {
    return manager_->listVarHasValue(list, value);
}

float ZubBehaviacTree::globalListVarFindValueID(const std::string& list, const std::string& value) {
    return ask("", &Manager::listVarFindValueID, list, value);
}

std::string ZubBehaviacTree::globalListVarIndexValue(const std::string& list, int index) {
    return ask("", &Manager::listVarIndexValue, list, index);
}

// ---- Texts. Operands are read in their order, because each missing one is reported.

bool ZubBehaviacTree::stringEqual(const std::string& aVariable, const std::string& bVariable) {
    // Two calls within one comparison could run in either order, so the first operand gets its own
    // statement. Two variables that are both missing count as equal, since each reads as an empty
    // text.
    const std::string a = getLocalTreeString(aVariable);
    return a == getLocalTreeString(bVariable);
}

float ZubBehaviacTree::stringLen(const std::string& variable) {
    // Counts bytes, not characters: in UTF-8, a text of two common Chinese characters has length
    // 6.
    return static_cast<float>(getLocalTreeString(variable).size());
}

std::string ZubBehaviacTree::stringLink(const std::string& aVariable, const std::string& bVariable) {
    const std::string a = getLocalTreeString(aVariable);
    return a + getLocalTreeString(bVariable);
}

std::string ZubBehaviacTree::stringLinkMoreOperator(const std::string& aVariable,
                                                    const std::string& bVariable,
                                                    const std::string& cVariable,
                                                    const std::string& dVariable,
                                                    const std::string& eVariable) {
    std::string joined;
    // Each of the five names is looked up, even an empty one. A name that is not stored adds
    // nothing to the text but is reported, so joining three texts with two names left empty
    // normally gives two reports.
    for (const std::string* variable : {&aVariable, &bVariable, &cVariable, &dVariable, &eVariable}) {
        joined += getLocalTreeString(*variable);
    }
    return joined;
}

std::string ZubBehaviacTree::localizedText(const std::string& key, const std::string& variable) {
    const auto& lookup = localizationLookups().first;
    // Without a lookup function, the key itself serves as the text.
    std::string text = lookup ? lookup(key, {true, false, "", key}) : key;
    const size_t gap = text.find("%s");
    // Fills the first "%s" only: "Level %s of %s" with "7" becomes "Level 7 of %s". The variable
    // is not read when the text has no gap, so a missing one is not reported then.
    return gap == std::string::npos ? text : text.replace(gap, 2, getLocalTreeString(variable));
}

bool ZubBehaviacTree::findSubString(const std::string& textVariable, const std::string& partVariable) {
    const std::string text = getLocalTreeString(textVariable);
    // An empty part is found in every text, so a missing part variable gives true after its
    // report.
    return text.find(getLocalTreeString(partVariable)) != std::string::npos;
}

float ZubBehaviacTree::stringToFloat(const std::string& text) {
    return readFloat(text);
}

std::string ZubBehaviacTree::floatToString(float value) {
    // Writes six decimals, so 2 becomes "2.000000". floatFormat gives fewer.
    return std::to_string(value);
}

std::string ZubBehaviacTree::floatFormat(float value, int decimals) {
    std::string text = std::to_string(value);
    const size_t wanted = decimals > 0 ? static_cast<size_t>(decimals) : 0;
    const size_t point = text.find('.');
    // Drops the point as well: 2.9 becomes "2", and -0.4 becomes "-0". Infinity and NaN have no
    // point, and substr then returns them whole.
    if (wanted == 0) return text.substr(0, point);
    if (point == std::string::npos) text += '.';  // std::to_string writes infinity and NaN without a point
    // Cuts or pads, but does not round: 2.567 with two decimals becomes "2.56", and 1.5 with eight
    // becomes "1.50000000". `point` still tells how the text was before a point was added, so
    // infinity with two decimals takes the other branch and becomes "inf.00".
    text.resize((point == std::string::npos ? text.size() : point + 1) + wanted, '0');
    return text;
}

// ---- Numbers

float ZubBehaviacTree::numberOperator(const std::string& variable, int operation) {
    using Operation = double (*)(float);
    // The operations that trees can use. A tree names an operation by its index in this table. Angles are in
    // radians.
    static constexpr std::array<Operation, 14> operations = {
        [](float x) { return double(std::abs(x)); },       // 0
        [](float x) { return double(std::floor(x)); },     // 1
        [](float x) { return double(std::ceil(x)); },      // 2
        [](float x) { return double(std::sqrt(x)); },      // 3
        [](float x) { return double(std::sin(x)); },       // 4
        [](float x) { return double(std::cos(x)); },       // 5
        [](float x) { return double(std::tan(x)); },       // 6
        [](float x) { return double(std::asin(x)); },      // 7
        [](float x) { return double(std::acos(x)); },      // 8
        [](float x) { return double(std::atan(x)); },      // 9
        [](float x) { return double(std::log(x)); },       // 10
        [](float x) { return double(std::log10(x)); },     // 11
        [](float x) { return double(std::exp(x)); },       // 12
        [](float x) { return std::pow(10.0, double(x)); }  // 13
    };
    // Read before the operation is checked, so a missing variable is reported even if the
    // operation is unknown too.
    const float x = getLocalTreeFloat(variable);
    // A negative index turns into a huge unsigned one, so the single comparison below rejects both
    // ends of the range.
    const auto place = static_cast<unsigned>(operation);
    // Operation 3 turns 9 into 3, and operation 13 turns 2 into 100. Inputs outside a function's
    // domain are not reported: the root of -1 is passed on as NaN.
    if (place < operations.size()) return static_cast<float>(operations[place](x));
    processError("", {ZintraErrorInfo::Tree, format("数学处理类型[%d]，我不认识", operation)});
    return 0;
}

float ZubBehaviacTree::numModOperator(const std::string& dividendVariable,
                                      const std::string& divisorVariable) {
    // The divisor comes first, so a zero ends the step before the dividend is read. A missing
    // divisor reads as 0 and is thus reported twice, once as missing and once as zero.
    const float divisor = getLocalTreeFloat(divisorVariable);
    // The result takes the dividend's sign: 7.5 and 2 give 1.5, while -7 and 3 give -1.
    if (divisor != 0) return std::fmod(getLocalTreeFloat(dividendVariable), divisor);
    processError("", {ZintraErrorInfo::Tree, "被除数不能是0，亲"});
    return 0;
}

std::string ZubBehaviacTree::numRandOperator(const std::string& variable) {
    // The added half makes the conversion round up from a half: 2.6 becomes 3.1 and ends as 3.
    // Nothing is drawn at random here.
    return std::to_string(toInt(getLocalTreeFloat(variable) + 0.5));
}

float ZubBehaviacTree::randOperator(const std::string& aVariable, const std::string& bVariable) {
    const float a = getLocalTreeFloat(aVariable), b = getLocalTreeFloat(bVariable);
    // The bounds may come in either order: 5 and 2 draw from the same range as 2 and 5. A missing
    // variable counts as 0 and so becomes one of the bounds.
    return Random::real(std::min(a, b), std::max(a, b));
}

}  // namespace zub
