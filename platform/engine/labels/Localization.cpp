#include "engine/labels/Localization.h"

namespace engine {

LocalizationLookups& localizationLookups() {
    static auto* lookups = new LocalizationLookups;  // never destroyed: labels may be static objects
    return *lookups;
}

}  // namespace engine
