#pragma once
// The names of ad types in configuration files, and checks of settings.

#include <optional>
#include <set>
#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// Finds an ad type by its name, such as "AdType_Video_Admob". Returns nothing for an unknown name.
std::optional<AdType> findAdType(const std::string& name);
// Finds a show type by its name, such as "VIDEO". Returns nothing for an unknown name.
std::optional<AdShowType> findAdShowType(const std::string& name);

// Reads a list of show types. Leaves out unknown names.
std::set<AdShowType> readShowTypes(const json11::Json& names, const char* owner);

// States in the code what a setting must be like. Does nothing at run time: wrong settings are read as empty
// values.
void checkConfig(bool isRight, const char* owner, const char* problem);

}  // namespace ad
