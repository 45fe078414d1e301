/*
 * Makes the class ZubBehaviacTree usable from trees by declaring its properties and methods under
 * text names. addMetaToZubLader only hands three functions to the ZubBehaviorLoader; nothing is
 * declared at that moment. When the loader's load runs, it calls createMeta, which fills in the
 * description, and later registerMeta, which publishes it. unLoad calls unRegisterMeta. The
 * functions have no state of their own and meet in TreeType<ZubBehaviacTree>.
 */
#include "lumora/zintra/zintraBtLoader.h"

#include "lumora/zintra/ZubBehaviacTree.h"
#include "lumora/zintra/ZubBehaviorLoader.h"

using zub::ZubBehaviacTree;

namespace behaviac {

// The three functions have the same type, so the compiler would not notice if two of them were
// swapped here. A second call would add them again, and load would then run createMeta and
// registerMeta twice.
void zintraBtLoader::addMetaToZubLader() {
    ZubBehaviorLoader::getInstance()->addAgentMeta(createMeta, registerMeta, unRegisterMeta);
}

// Relies on createMeta having run; load keeps that order.
void zintraBtLoader::registerMeta() {
    TreeType<ZubBehaviacTree>::publish();
}

// The loader keeps its entries after unLoad, so a later load would declare and publish the type
// again.
void zintraBtLoader::unRegisterMeta() {
    TreeType<ZubBehaviacTree>::withdraw();
}

void zintraBtLoader::createMeta() {
    // The reference matters: the calls below have to add to the declared type itself, not to a
    // local copy.
    auto& type = TreeType<ZubBehaviacTree>::declare("zub::ZubBehaviacTree");

// The member's name serves both as text and as code: PROPERTY(videoIsSuccess) becomes
// type.property("videoIsSuccess", &ZubBehaviacTree::videoIsSuccess). Renaming a member therefore
// also changes the name that trees have to use, while a name that the class lacks does not
// compile.
#define PROPERTY(name) type.property(#name, &ZubBehaviacTree::name)
    PROPERTY(temporaryVariablesBool);
    PROPERTY(temporaryVariablesFloat);
    PROPERTY(temporaryVariablesInt);
    PROPERTY(temporaryVariablesString);
    PROPERTY(videoIsSuccess);
#undef PROPERTY

// Works like PROPERTY, but with type.method. It uses the local variable `type`, so it can stand
// only after the declaration above. An overloaded method would need more than its name here, since
// the address alone does not tell which overload is meant.
#define METHOD(name) type.method(#name, &ZubBehaviacTree::name)
    // A method that is added to ZubBehaviacTree is not declared by itself; it needs its own line
    // in this list.
    METHOD(showNode);
    METHOD(showZubNode);
    METHOD(hiddenNode);
    METHOD(hiddenZubNode);
    METHOD(showSelf);
    METHOD(hiddenSelf);
    METHOD(isHiddenNode);
    METHOD(isHiddenZubNode);
    METHOD(nodeSetPos);
    METHOD(sceneNodeSetPos);
    METHOD(setNodeScale);
    METHOD(setSubzubNodeScale);
    METHOD(setNodeRotation);
    METHOD(setSubzubNodeRotation);
    METHOD(nodeGetPosX);
    METHOD(nodeGetPosY);
    METHOD(sceneNodeGetPosX);
    METHOD(sceneNodeGetPosY);
    METHOD(nodeGetGlobalPosX);
    METHOD(nodeGetGlobalPosY);
    METHOD(sceneNodeGetGlobalPosX);
    METHOD(sceneNodeGetGlobalPosY);
    METHOD(setButtonEnable);
    METHOD(setSubzubButtonEnable);
    METHOD(setLabelTitle);
    METHOD(setSceneLabelTitle);
    METHOD(labelNumberIncrease);
    METHOD(sceneLabelNumberIncrease);
    METHOD(zubProgressBar);
    METHOD(sceneProgressBar);
    METHOD(progressBarUpdate);
    METHOD(sceneProgressBarUpdate);
    METHOD(setSpriteImage);
    METHOD(setSubzubSpriteImage);
    METHOD(setSpritePlist);
    METHOD(setSubzubSpritePlist);
    METHOD(setSpineSkeletonSkin);
    METHOD(setSubZubSpineSkeletonSkin);
    METHOD(setSpineSkelFrame);
    METHOD(setSubZubSpineSkelFrame);
    METHOD(setSpine4SkeletonSkin);
    METHOD(setSubZubSpine4SkeletonSkin);
    METHOD(setSpine4SkelFrame);
    METHOD(setSubZubSpine4SkelFrame);
    METHOD(playWiseSound);
    METHOD(playTimeLine);
    METHOD(playSubzubTimeLine);
    METHOD(stopTimeLine);
    METHOD(stopSubzubTimeLine);
    // Variants with Wait or WithCallBack in their names are methods of their own, and listing the
    // plain one does not bring them along.
    METHOD(playTimeLineWait);
    METHOD(playSubzubTimeLineWait);
    METHOD(playTimeLineWithCallBack);
    METHOD(playSubzubTimeLineWithCallBack);
    METHOD(nodeSetAnimAction);
    METHOD(nodeSetAnimWaitAction);
    METHOD(nodeSetAnimActionWithCallBack);
    METHOD(storageTemporaryVariables);
    METHOD(storageTemporaryVariablesString);
    METHOD(getLocalTreeFloat);
    METHOD(getLocalTreeString);
    METHOD(getFunBoolVar);
    METHOD(getFunStringVar);
    METHOD(addFunLocalBoolToMap);
    METHOD(addFunLocalStringToMap);
    METHOD(clearFunLocalMap);
    METHOD(getGlobalFloat);
    METHOD(getGlobalString);
    METHOD(setGlobalDataVar);
    METHOD(getCoderFloat);
    METHOD(getCoderString);
    METHOD(setCoderDataVar);
    METHOD(setSubZintraCoderDataVar);
    METHOD(getCustomFloat);
    METHOD(getCustomString);
    METHOD(setCustomDataVar);
    METHOD(addCustomDataVar);
    METHOD(globalListVarAdd);
    METHOD(globalListVarDeleteAll);
    METHOD(globalListVarDeleteOne);
    METHOD(globalListVarInsertBefore);
    METHOD(globalListVarReplace);
    METHOD(globalListVarCount);
    METHOD(globalListVarHasValue);
    METHOD(globalListVarFindValueID);
    METHOD(globalListVarIndexValue);
    METHOD(stringEqual);
    METHOD(stringLen);
    METHOD(stringLink);
    METHOD(stringLinkMoreOperator);
    METHOD(localizedText);
    METHOD(findSubString);
    METHOD(stringToFloat);
    METHOD(floatToString);
    METHOD(floatFormat);
    METHOD(numberOperator);
    METHOD(numModOperator);
    METHOD(numRandOperator);
    METHOD(randOperator);
    METHOD(customFunc);
    METHOD(zubCustomFunc);
    METHOD(startLoop);
    METHOD(getLoopTimes);
    METHOD(onLoopEnd);
    METHOD(messageSend);
    METHOD(showInterstitialAds);
    METHOD(showRewardVideoAds);
    METHOD(rewardVideoIsLoad);
    METHOD(notifyDevelopment);
    METHOD(notifyDevelopmentWait);
    METHOD(notifyDevelopmentWithParam);
    METHOD(notifyDevelopmentWithParamWait);
    METHOD(notifyDevelopmentWithParamAndNode);
    METHOD(notifyDevelopmentWithParamAndNodeWait);
    METHOD(notifyDevelopmentWithParamAndSubzubNode);
    METHOD(notifyDevelopmentWithParamAndSubzubNodeWait);
    METHOD(updateSubZintraVariables);
    METHOD(getTimeLineState);
    METHOD(getSubzubTimeLineState);
    METHOD(getNodeAnimState);
    METHOD(getTreeState);
    METHOD(getSubZubTreeState);
    METHOD(getLoopState);
    METHOD(getNotifyDevelopmentState);
    METHOD(getInterstitialAdsState);
    METHOD(getRewardVideoAdsState);
#undef METHOD
}

}  // namespace behaviac
