#pragma once
// A row or column of a table view.

#include "engine/scene/Node.h"

namespace engine {

class TableViewCell : public Node {
public:
    static TableViewCell* create() { return createObject<TableViewCell>(); }

    int getIdx() const { return index_; }  // -1 while it is in no table
    void setIdx(int index) { index_ = index; }

private:
    int index_ = -1;
};

}  // namespace engine
