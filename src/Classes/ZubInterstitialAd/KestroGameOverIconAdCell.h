#pragma once

#include "Classes/ZubInterstitialAd/IconAdScene.h"
#include "engine/labels/Label.h"
#include "engine/widgets/TableViewCell.h"

// Shows the icon of one house ad, in the row of icons at the end of a game.
class KestroGameOverIconAdCell : public IconAdScene<engine::TableViewCell> {
public:
    // Makes a cell without an icon. Returns null when the cell's scene file cannot be read.
    static KestroGameOverIconAdCell* Layer();

    // Reads an icon from its scene file and shows it. Changes nothing when the file cannot be read.
    void setContent(const std::string& iconFile);

    void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) override;

    // Does nothing, and neither does `onCloseClick`: KestroGameOverIconAdLayer handles the touches of all
    // icons.
    void onDownloadClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}
    void onCloseClick(engine::Ref* /*sender*/, engine::Control::EventType /*event*/) {}

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeIconAd = nullptr;  // the parent of the icon
    engine::Label* lbMark = nullptr;     // the word that marks the icon as an ad
};

using KestroGameOverIconAdCellLoader = lumora::LoaderOf<KestroGameOverIconAdCell>;
