/*
 * Builds a cell from its scene file and later puts an icon into it. While the file is read,
 * `takeMember` stores the two named nodes that `setContent` needs, so a cell must come from
 * `Layer` before it can show anything.
 */
#include "Classes/ZubInterstitialAd/KestroGameOverIconAdCell.h"

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroIconLayer.h"
#include "ui/qj/label.h"

KestroGameOverIconAdCell* KestroGameOverIconAdCell::Layer() {
    return readIconAdScene<KestroGameOverIconAdCell, KestroGameOverIconAdCellLoader>(
        "KestroGameOverIconAdCell");
}

bool KestroGameOverIconAdCell::takeMember(const std::string& name, engine::Node* node) {
    if (name == "nodeIconAd")
        bindMember(nodeIconAd, node, name);
    else if (name == "lbMark")
        bindMember(lbMark, node, name);
    else
        return false;
    return true;
}

void KestroGameOverIconAdCell::setContent(const std::string& iconFile) {
    KestroIconLayer* const icon = KestroIconLayer::Layer(iconFile);
    // Leaves before `setVisible`, so a failed read doesn't reveal a cell that was hidden.
    if (!icon || !nodeIconAd) return;
    setVisible(true);
    icon->toParentLayer(nodeIconAd);
    // In many languages the word is longer than "Ad", and would run into that of the next icon.
    if (lbMark) qj::label::setLabelAutoLayout(lbMark, lbMark->getString(), {getContentSize().width - 8, 0});
}

void KestroGameOverIconAdCell::completedAnimationSequenceNamed(const std::string& name, int /*sequenceId*/,
                                                               int /*tag*/) {
    // The parent may hold the last reference to this cell, so nothing may use its members after
    // this call.
    if (name == "close") removeFromParent();
}
