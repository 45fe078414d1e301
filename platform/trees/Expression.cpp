/*
 * Turns the attribute texts of a tree into checked expressions and tests, and later computes them
 * for an agent. The read functions each lay a Reader over one text; it consumes the text from the
 * front, calls itself for nested arguments, looks names up in the vocabulary and keeps the first
 * mistake. Kinds are checked while reading, so `evaluate` and `holds` rely on them without
 * checking again. Compute an expression or test only after its read function has returned an empty
 * text.
 */
#include "trees/Expression.h"

#include <charconv>
#include <cmath>
#include <utility>

#include <fast_float/fast_float.h>

namespace trees {
namespace {

// Limits how deep brackets may be nested. Trees are files from outside, and too many brackets would use up
// the stack.
constexpr int deepestBrackets = 50;

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

bool isNamePart(char c) {
    return isDigit(c) || c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Returns whether a value of this kind can be stored, compared or passed on.
bool isData(Kind kind) {
    return kind != Kind::None && kind != Kind::Status;
}

// Reads a text from left to right. After the first mistake nothing more is read.
class Reader {
public:
    Reader(std::string_view text, const Vocabulary& vocabulary) : rest_(text), vocabulary_(vocabulary) {}

    // Narrows `any` to kinds that hold data, so a method that returns nothing or a status is
    // refused as an argument or operand. readCall uses `any` directly, because it accepts such
    // methods.
    Expression value() {
        Expression value = any();
        if (mistake_.empty() && !isData(value.kind())) fail("a method without a value stands only in <do>");
        return value;
    }

    Expression any() {
        skipBlanks();
        if (rest_.empty()) return fail("a value is missing");
        if (rest_.front() == '\'') return text();
        if (rest_.front() == '-' || isDigit(rest_.front())) return number();
        return named();
    }

    std::string_view word() {
        skipBlanks();
        size_t size = 0;
        while (size < rest_.size() && isNamePart(rest_[size])) ++size;
        const std::string_view word = rest_.substr(0, size);
        rest_.remove_prefix(size);
        return word;
    }

    bool atEnd() {
        skipBlanks();
        return rest_.empty();
    }

    // Returns the first mistake; empty if there is none. Text that is left unread is a mistake, too.
    std::string finish() {
        if (mistake_.empty() && !atEnd()) fail("\"" + std::string(rest_) + "\" is too much");
        return mistake_;
    }

    // Keeps the first mistake, since later ones may only follow from it. Emptying `rest_` ends the
    // loops and makes `atEnd` true, and the empty expression lets callers return the result of
    // `fail` directly.
    Expression fail(std::string mistake) {
        if (mistake_.empty()) mistake_ = std::move(mistake);
        rest_ = {};
        return {};
    }

private:
    void skipBlanks() {
        while (!rest_.empty() && rest_.front() == ' ') rest_.remove_prefix(1);
    }

    bool take(char c) {
        skipBlanks();
        if (!rest_.starts_with(c)) return false;
        rest_.remove_prefix(1);
        return true;
    }

    Expression text() {
        std::string text;
        rest_.remove_prefix(1);
        while (!rest_.empty()) {
            char c = rest_.front();
            rest_.remove_prefix(1);
            if (c == '\'') return {.constant = std::move(text)};
            if (c == '\\') {
                // A backslash at the very end gives '\0', which is refused, so the removal below
                // never meets an empty `rest_`.
                c = rest_.empty() ? '\0' : rest_.front();
                if (c != '\'' && c != '\\' && c != 'n') return fail("\\ stands only before ', \\ and n");
                if (c == 'n') c = '\n';
                rest_.remove_prefix(1);
            }
            text += c;
        }
        return fail("a text has no end");
    }

    // Reads a float if the number has a point, otherwise an int.
    Expression number() {
        // Starts at 1 because `any` has already seen a digit or a minus here. Points are collected
        // without counting, so 1.2.3 arrives whole; the conversion below then stops at the second
        // point and the number is refused.
        size_t size = 1;
        while (size < rest_.size() && (isDigit(rest_[size]) || rest_[size] == '.')) ++size;
        const std::string digits(rest_.substr(0, size));
        rest_.remove_prefix(size);
        const size_t point = digits.find('.');
        const char* const end = digits.data() + digits.size();
        if (point == std::string::npos) {
            int whole;
            const auto [stop, error] = std::from_chars(digits.data(), end, whole);
            if (error != std::errc() || stop != end) return fail(digits + " is no int");
            return {.constant = whole};
        }
        // `point` is at least 1, because the first character is a digit or a minus. So -.5 and 5.
        // are refused, while -0.5 passes.
        if (!isDigit(digits[point - 1]) || point + 1 == digits.size()) {
            return fail(digits + " lacks a digit beside its point");
        }
        float fraction = 0;
        const char* const stop = fast_float::from_chars(digits.data(), end, fraction).ptr;
        if (stop != end || !std::isfinite(fraction)) return fail(digits + " is no float");
        return {.constant = fraction};
    }

    Expression named() {
        const std::string name(word());
        if (name.empty()) return fail("\"" + std::string(rest_) + "\" is no value");
        if (take('(')) return call(name);
        if (name == "true" || name == "false") return {.constant = name == "true"};
        const auto property = vocabulary_.properties.find(name);
        if (property == vocabulary_.properties.end()) return fail("there is no property " + name);
        return {.property = &property->second};
    }

    Expression call(const std::string& name) {
        const auto method = vocabulary_.methods.find(name);
        if (method == vocabulary_.methods.end()) return fail("there is no method " + name);
        // 50 calls within one another are accepted; the 51st is refused before its arguments are
        // read. After a mistake `depth_` stays raised, which does not matter, because nothing more
        // is read.
        if (++depth_ > deepestBrackets) return fail("calls are nested too deeply");
        Expression call{.method = &method->second};
        while (!take(')')) {
            // In f(1,) the comma is taken, then `value` meets the bracket and fails, so a trailing
            // comma is a mistake.
            if (!call.arguments.empty() && !take(','))
                return fail("a comma or bracket is missing in " + name);
            call.arguments.push_back(value());
            if (!mistake_.empty()) return {};
        }
        --depth_;
        return checkArguments(name, call.method->parameters, call.arguments) ? call : Expression();
    }

    // Kinds must match exactly: if f wants a float, f(1) fails and f(1.0) passes. When the counts
    // differ, `mistake_` is set and the loop is skipped, so `wanted[i]` stays in range.
    bool checkArguments(const std::string& name, const std::vector<Kind>& wanted,
                        const std::vector<Expression>& given) {
        if (given.size() != wanted.size()) {
            fail(name + " takes " + std::to_string(wanted.size()) + " arguments, not " +
                 std::to_string(given.size()));
        }
        for (size_t i = 0; i < given.size() && mistake_.empty(); ++i) {
            if (given[i].kind() == wanted[i]) continue;
            fail("argument " + std::to_string(i + 1) + " of " + name + " is " + nameOf(wanted[i]) + ", not " +
                 nameOf(given[i].kind()));
        }
        return mistake_.empty();
    }

    std::string_view rest_;
    const Vocabulary& vocabulary_;
    std::string mistake_;
    int depth_ = 0;
};

// `True` has no word here, because readTest takes it as the sign that no word matched.
constexpr std::pair<std::string_view, Test::Comparison> comparisons[] = {
    {"eq", Test::Equal},       {"ne", Test::Unequal}, {"lt", Test::Less},
    {"le", Test::LessOrEqual}, {"gt", Test::Greater}, {"ge", Test::GreaterOrEqual},
};

}  // namespace

const char* nameOf(Kind kind) {
    // Indexed by the number of the kind, so the names must stand in the order of Kind's
    // enumerators.
    constexpr const char* names[] = {"nothing", "bool", "int", "float", "text", "status"};
    return names[static_cast<size_t>(kind)];
}

Kind Expression::kind() const {
    if (method) return method->result;
    return property ? property->kind : kindOf(constant);
}

// Arguments are computed from left to right before the method is called. They go into a fresh
// vector, because the method may move them out, and the expression must keep its constants for the
// next tick.
Value Expression::evaluate(TreeAgent& agent) const {
    if (property) return property->get(agent);
    if (!method) return constant;
    std::vector<Value> values;
    values.reserve(arguments.size());
    for (const Expression& argument : arguments) values.push_back(argument.evaluate(agent));
    return method->call(agent, values);
}

bool Test::holds(TreeAgent& agent) const {
    const Value first = left.evaluate(agent);
    // `std::get` throws for any other kind; readTest has made sure that a test without a
    // comparison is bool.
    if (comparison == True) return std::get<bool>(first);
    const Value second = right.evaluate(agent);
    switch (comparison) {
        case Equal:
            return first == second;
        case Unequal:
            return first != second;
        case Less:
            return first < second;
        case LessOrEqual:
            return first <= second;
        case Greater:
            return first > second;
        default:
            return first >= second;
    }
}

std::string readValue(std::string_view text, const Vocabulary& vocabulary, Expression& value) {
    Reader reader(text, vocabulary);
    value = reader.value();
    return reader.finish();
}

std::string readCall(std::string_view text, const Vocabulary& vocabulary, Expression& call) {
    Reader reader(text, vocabulary);
    call = reader.any();
    const std::string mistake = reader.finish();
    return mistake.empty() && !call.method ? "only a method can be called" : mistake;
}

// Reads a lone bool, or two values with a word between them, such as 3 lt 5. `test` must arrive
// with `comparison` at True, because an unknown word is recognised by that value being unchanged.
std::string readTest(std::string_view text, const Vocabulary& vocabulary, Test& test) {
    Reader reader(text, vocabulary);
    test.left = reader.value();
    const Kind kind = test.left.kind();
    // After a mistake in `left` the text counts as ended, too; `fail` then keeps the earlier
    // message.
    if (reader.atEnd()) {
        if (kind != Kind::Bool) reader.fail(std::string("a test is bool, not ") + nameOf(kind));
        return reader.finish();
    }
    const std::string_view word = reader.word();
    for (const auto& [name, comparison] : comparisons) {
        if (name == word) test.comparison = comparison;
    }
    if (test.comparison == Test::True) {
        reader.fail("values are compared by eq, ne, lt, le, gt or ge");
        return reader.finish();
    }
    test.right = reader.value();
    const std::string mistake = reader.finish();
    if (!mistake.empty()) return mistake;
    if (test.right.kind() != kind) {
        return std::string(nameOf(kind)) + " cannot be compared with " + nameOf(test.right.kind());
    }
    // Both sides have the same kind by now, so checking one is enough.
    const bool ordered = kind == Kind::Int || kind == Kind::Float;
    const bool needsOrder = test.comparison != Test::Equal && test.comparison != Test::Unequal;
    return needsOrder && !ordered ? std::string(nameOf(kind)) + " knows only eq and ne" : "";
}

}  // namespace trees
