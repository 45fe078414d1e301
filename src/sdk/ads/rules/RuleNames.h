#pragma once
// Names in configuration files of ads, and notes about what is wrong with them.

#include <optional>
#include <set>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// Nothing for a name that there is not.
std::optional<AdType> findAdType(const std::string& name);          // as in "AdType_Video_Admob"
std::optional<AdShowType> findAdShowType(const std::string& name);  // as in "VIDEO"

std::set<AdShowType> readShowTypes(const json11::Json& names, const char* owner);  // without unknown ones

// Notes that a setting is not what its owner needs. Reading goes on with an empty value.
void checkConfig(bool isRight, const char* owner, const char* problem);

}  // namespace ad
