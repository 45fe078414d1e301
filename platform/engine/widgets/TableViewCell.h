#pragma once

#include "engine/scene/Node.h"

namespace engine {

// A row or column of a table view.
class TableViewCell : public Node {
public:
    static TableViewCell* create() { return createObject<TableViewCell>(); }
    bool init() override {
        setCascadeColorEnabled(true);
        setCascadeOpacityEnabled(true);
        return true;
    }

    // Returns the cell's place in the table, counted from 0. The table sets it when it shows the cell.
    int getIdx() const { return index_; }
    void setIdx(int index) { index_ = index; }

private:
    int index_ = -1;
};

}  // namespace engine
