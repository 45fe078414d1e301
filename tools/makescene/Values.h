#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Lines.h"
#include "Resources.h"
#include "sceneformat/Layout.h"
#include "sceneformat/SceneBuilder.h"

namespace scenes {

// Walks through the words of one value. If the next word is not what the caller expects, throws a Mistake
// that tells what was expected.
class Words {
public:
    explicit Words(const std::vector<Word>& words, size_t first = 0) : words_(words), next_(first) {}

    bool atEnd() const { return next_ == words_.size(); }
    const Word* peek() const { return atEnd() ? nullptr : &words_[next_]; }
    std::string_view nextText() const { return atEnd() ? std::string_view() : words_[next_].text; }
    void skip() { ++next_; }
    bool take(const char* plain);  // if the next word is `plain`, skips it and returns true
    void expect(const char* plain);
    void expectEnd();
    [[noreturn]] void fail(const std::string& expected) const;

    std::string text(const std::string& expected);
    float number(const std::string& expected = "a number");
    int integer(int least, int most, const std::string& expected = "a whole number");
    float seconds();  // reads a time such as "0.3s"

private:
    const std::vector<Word>& words_;
    size_t next_;
};

// A length along one side of the parent, such as "20" for points or "50%".
struct Length {
    float value;
    LumoraInfo::PositionUnit unit;
};
Length readLength(Words& words);

// Reads a sound event: "EVENT in BANK", then perhaps the word "flag" and settings such as NAME=NUMBER. The
// word "flag" sets `playflag`, which is passed to the sound service.
void readSound(Words& words, LumoraInfo::Wise& sound);

// The name of a member, a handler or a callback, and whom it belongs to: "owner.x" belongs to the owner of
// the scene, "x" to the root of the file.
struct Binding {
    std::string name;
    int target;
};

// Turns the words of a source into the values of a scene file.
class Values {
public:
    using Check = std::function<void(const std::string&)>;

    // `checkNested` throws when the file is no scene that can be nested, and `checkBinding` when the root
    // cannot have a member or handler of this name.
    Values(LumoraInfo::SceneBuilder& scene, Resources& resources, Check checkNested, Check checkBinding)
        : scene_(scene), resources_(resources), checkNested_(checkNested), checkBinding_(checkBinding) {}

    // Reads a value of this type. Some types hold numbers that sources write as words, such as "left"; the
    // property's name decides which words.
    void read(Words& words, LumoraInfo::PropertyType type, const std::string& name, LumoraInfo::Value& value);

    Binding readBinding(const std::string& text);

private:
    int readString(Words& words, const std::string& expected);
    int readFile(Words& words);
    void readFrame(Words& words, LumoraInfo::SpriteFrame& frame);

    LumoraInfo::SceneBuilder& scene_;
    Resources& resources_;
    Check checkNested_, checkBinding_;
};

}  // namespace scenes
