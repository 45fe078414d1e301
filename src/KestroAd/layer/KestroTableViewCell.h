#pragma once
// One icon in the row of other ads.

#include "KestroAd/layer/HouseAdScene.h"
#include "engine/widgets/TableViewCell.h"

class KestroTableViewCell : public HouseAdScene<engine::TableViewCell> {
public:
    static KestroTableViewCell* Layer();  // null when its scene file is missing

    void setContent(const std::string& iconFile);

    void onEnter() override;

protected:
    bool takeMember(const std::string& name, engine::Node* node) override;

private:
    engine::Node* nodeIconAd = nullptr;  // the icon's frame
};

using KestroTableViewCellLoader = HouseAdLoader<KestroTableViewCell>;
