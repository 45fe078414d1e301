#pragma once
// One icon in the row at the end of a game.

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/widgets/TableViewCell.h"

class KestroGameOverIconAdCell : public IconAdScene<engine::TableViewCell> {
public:
    static KestroGameOverIconAdCell* Layer();  // null without its scene

    void setContent(const std::string& iconFile);  // stays as it is when the icon cannot be read

    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

    // Buttons of the scene could call these. Touches belong to the row.
    void onDownloadClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}
    void onCloseClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeIconAd = nullptr;  // the icon's frame
};

using KestroGameOverIconAdCellLoader = IconAdLoader<KestroGameOverIconAdCell>;
