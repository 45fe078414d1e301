#pragma once
// One icon in the row at the end of a game.

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/widgets/TableViewCell.h"

class KestroGameOverIconAdCell : public IconAdScene<engine::TableViewCell> {
public:
    static KestroGameOverIconAdCell* Layer();  // null when its scene file cannot be read

    void setContent(const std::string& iconFile);  // shows the icon; changes nothing when it cannot be read

    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

    // Does nothing, like `onCloseClick`: the row handles the touches of its icons.
    void onDownloadClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}
    void onCloseClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeIconAd = nullptr;  // the icon is put into it
};

using KestroGameOverIconAdCellLoader = IconAdLoader<KestroGameOverIconAdCell>;
