/*
 * Supplies a createController that ignores its parameters and returns a plain base controller.
 */
#include "Classes/dealing/BlockShapeSystem.h"

std::unique_ptr<SS::BlockShapeStrategyCtrlBase> createController(const BlockShapeSystemSetupParams&) {
    return std::make_unique<SS::BlockShapeStrategyCtrlBase>();
}
