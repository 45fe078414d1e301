#include "Classes/ZubInterstitialAd/KestroGameOverIconAdCell.h"

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroIconLayer.h"

KestroGameOverIconAdCell* KestroGameOverIconAdCell::Layer() {
    return readIconAdScene<KestroGameOverIconAdCell, KestroGameOverIconAdCellLoader>(
        "KestroGameOverIconAdCell");
}

bool KestroGameOverIconAdCell::takeMember(const std::string& name, engine::Node* node) {
    if (name != "nodeIconAd") return false;
    bindMember(nodeIconAd, node, name, __func__, __LINE__);
    return true;
}

void KestroGameOverIconAdCell::setContent(const std::string& iconFile) {
    KestroIconLayer* const icon = KestroIconLayer::Layer(iconFile);
    if (!icon || !nodeIconAd) return;
    setVisible(true);
    icon->toParentLayer(nodeIconAd);
}

void KestroGameOverIconAdCell::completedAnimationSequenceNamed(const std::string& name, int /*sequenceId*/,
                                                               int /*tag*/) {
    if (name == "close") removeFromParent();
}
