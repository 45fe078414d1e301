#pragma once

#include <string>

// Returns the code, such as "DE", of the country to which advertisers give this Chinese name, or an empty
// text for an unknown name.
std::string GetCountryCodeByName(const std::string& name);
