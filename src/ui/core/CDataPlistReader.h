#pragma once

#include <memory>
#include <string>

#include "engine/base/Value.h"

// The texts of a property list, by key.
class CDataPlistReader {
public:
    using Dictionary = std::shared_ptr<const engine::ValueMap>;

    explicit CDataPlistReader(const std::string& file = {});
    virtual ~CDataPlistReader() = default;

    void loadFromFile(const std::string& file);
    std::string getStringForKey(const std::string& key) const;

    virtual Dictionary getDic() const { return plistDictionary; }
    virtual void setDic(Dictionary dictionary) { plistDictionary = std::move(dictionary); }

private:
    Dictionary plistDictionary;
};

// The texts of "proj.plist". Null until the game has started.
inline CDataPlistReader* g_plist = nullptr;
