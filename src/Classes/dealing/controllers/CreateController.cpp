/*
 * Turns the strategy group of a game into the controller that deals for it. Groups 201 to 204 have
 * fixed controllers, and 203 and 204 share a class that differs by its argument. Only the default
 * controller receives the data keys.
 */
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/dealing/controllers/BSSCtrlJewelNowF5.h"
#include "Classes/dealing/controllers/BlockShapeStrategyCtrl.h"
#include "Classes/dealing/controllers/BlockShapeStrategyCtrlOrigin.h"

std::unique_ptr<SS::BlockShapeStrategyCtrlBase> createController(const BlockShapeSystemSetupParams& params) {
    switch (params.strategyGroupId) {
        case 201:
            return std::make_unique<SS::BlockShapeStrategyCtrlOrigin>();
        case 202:
            return std::make_unique<SS::BlockShapeStrategyCtrlOriginWithC3W>();
        case 203:
            return std::make_unique<SS::BSSCtrlJewelNowF5>(0);
        case 204:
            return std::make_unique<SS::BSSCtrlJewelNowF5>(1);
        default:
            return std::make_unique<SS::BlockShapeStrategyCtrl>(params.ctrlDataKey, params.strategyDataKey);
    }
}
