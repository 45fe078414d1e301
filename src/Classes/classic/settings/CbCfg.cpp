/*
 * Answers questions about the player's group from g_group and the group records, so the answers
 * hold only after setCurrentGroup has run.
 */
#include "Classes/classic/settings/CbCfg.h"

#include "Classes/classic/settings/PlayerGroups.h"

// Other values leave both fields as they are, so going from 30 to 2 keeps dealSolveTries at 1.
void CbCfg::setDealTests(int shapeAlgorithm) {
    const bool isLarge = shapeAlgorithm == 30 || shapeAlgorithm == 31;  // deals many large shapes
    if (isLarge || shapeAlgorithm == 2 || shapeAlgorithm == 4) dealSolveCheck = true;
    if (isLarge) dealSolveTries = 1;
}

bool CbCfg::useShapeSystem() const {
    return findDealtGroup(g_group) != nullptr;
}

bool CbCfg::shouldSendCustomInt5() const {
    return g_group < 2 || g_group > 4;
}

int CbCfg::getStategyGroupID() const {
    constexpr int usual = 11;
    const DealtGroup* const group = findDealtGroup(g_group);
    return group ? group->strategyGroup : usual;
}

bool CbCfg::useBlock3dLevel() const {
    return _group15.isCurrent || _group16.isCurrent || _group20.isCurrent || _group21.isCurrent ||
           _group22.isCurrent;
}
