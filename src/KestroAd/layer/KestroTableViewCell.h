#pragma once

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/widgets/TableViewCell.h"

// The cell for one icon in the row of other ads that a house ad shows.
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
