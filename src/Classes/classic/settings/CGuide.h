#pragma once

#include <map>
#include <string>

#include "engine/base/Vec2.h"

// Holds the texts and cells of the tutorial by keys: "step12" is a text, "stepPt12" a cell. The first digit
// is the part of the tutorial, from 0 to 4. The second digit is the step, from 1 on.
class CGuide {
public:
    static CGuide* instance();

    const std::map<std::string, std::string>& getStepTexts() const { return stepTexts; }
    const std::map<std::string, engine::Vec2>& getStepPoints() const { return stepPoints; }

private:
    CGuide() { init(); }
    void init();  // reads the texts of "proj.plist"

    std::map<std::string, std::string> stepTexts;
    const std::map<std::string, engine::Vec2> stepPoints = {
        {"stepPt01", {2, 2}}, {"stepPt02", {2, 2}}, {"stepPt11", {2, 2}}, {"stepPt12", {2, 2}},
        {"stepPt21", {1, 2}}, {"stepPt22", {2, 3}}, {"stepPt31", {1, 2}}, {"stepPt32", {0, 1}},
        {"stepPt41", {1, 2}}, {"stepPt42", {0, 1}}};
};

inline CGuide* g_guide = nullptr;  // the texts and cells of the tutorial; made at start-up
