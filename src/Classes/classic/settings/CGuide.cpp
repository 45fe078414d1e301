/*
 * Reads the tutorial's texts once, when the single instance is first asked for, so `g_plist` must
 * be set by then.
 */
#include "Classes/classic/settings/CGuide.h"

#include "ui/core/CDataPlistReader.h"

CGuide* CGuide::instance() {
    static CGuide guide;
    return &guide;
}

void CGuide::init() {
    for (int part = 0; part <= 4; ++part) {
        for (int step = 1; step <= 3; ++step) {
            const std::string key = "step" + std::to_string(part) + std::to_string(step);
            stepTexts[key] = g_plist->getStringForKey(key);
        }
    }
}
