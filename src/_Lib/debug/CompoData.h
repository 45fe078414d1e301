#pragma once

#include <string>
#include <unordered_map>

#include "_Lib/Compo.h"

namespace libdebug {

// A component for notes that the debugging tools keep on a node.
class CompoData : public Compo<CompoData> {
public:
    static constexpr const char* Name = "CompoData_";

    void setValue(const std::string& key, const std::string& value) { values_[key] = value; }
    std::string getValue(const std::string& key, const std::string& fallback) const {
        const auto found = values_.find(key);
        return found == values_.end() ? fallback : found->second;
    }

    // ---- Pointers that can be seen in a debugger. The component does not retain the objects.

    void setPtr(const std::string& key, void* pointer) { pointers_[key] = pointer; }
    void setRefPtr(const std::string& key, engine::Ref* object) { objects_[key] = object; }

private:
    std::unordered_map<std::string, std::string> values_;
    std::unordered_map<std::string, void*> pointers_;
    std::unordered_map<std::string, engine::Ref*> objects_;
};

}  // namespace libdebug
