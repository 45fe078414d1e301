#pragma once
// Finds countries by the Chinese names that advertisers use.

#include <string>

// Returns the country's code, such as "DE", or an empty text for an unknown name.
std::string GetCountryCodeByName(const std::string& name);
