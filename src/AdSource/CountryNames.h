#pragma once
// Countries by the Chinese names that advertisers give them.

#include <string>

std::string GetCountryCodeByName(const std::string& name);  // empty for an unknown one
