#include "engine/labels/Localization.h"

namespace engine {

LocalizationLookups& localizationLookups() {
    static auto* lookups = new LocalizationLookups;  // labels may outlive static objects
    return *lookups;
}

}  // namespace engine
