#pragma once
// A text and a list that are reference-counted, so that they can be used where a `Ref` is needed.

#include <string>
#include <utility>

#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"

namespace engine {

class String : public Ref {
public:
    static String* create(std::string text = {}) { return createObject<String>(std::move(text)); }
    bool init(std::string value) {
        text = std::move(value);
        return true;
    }

    std::string text;
};

class Array : public Ref {
public:
    static Array* create() { return createObject<Array>(); }
    bool init() { return true; }

    RefVector<Ref*> items;
};

}  // namespace engine
