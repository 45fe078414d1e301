#pragma once
// A house ad shows a row with the icons of other ads. This is the cell for one icon.

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/widgets/TableViewCell.h"

class KestroTableViewCell : public HouseAdScene<engine::TableViewCell> {
public:
    // Makes a cell of the row of icons. Returns null when the cell's scene file is missing.
    static KestroTableViewCell* Layer();

    void setContent(const std::string& iconFile);

    void onEnter() override;

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeIconAd = nullptr;  // the node in which the icon is shown
};

using KestroTableViewCellLoader = HouseAdLoader<KestroTableViewCell>;
