/*
 * Creates scroll views, table views and sliders, and maps the properties of these and other
 * widgets to their setters. The tables form chains: a table view builds on the scroll view, and
 * the check box, slider and edit box build on the common widget table. Pictures arrive as lists of
 * paths, which one shared helper hands out to load methods by position. Events arrive as a target
 * and a name, which another helper turns into a handler with the reader's help.
 */
#include "lumora/reader/WidgetLoader.h"

#include <algorithm>

#include "engine/base/RefVector.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TableView.h"
#include "lumora/reader/ZUBReader.h"

using namespace engine;

namespace lumora {

// ---- Scroll views

Node* ScrollViewLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    return ScrollView::create();
}

const PropertyTable& ScrollViewLoader::getProperties() const {
    using namespace kinds;
    // The "contentSize" of the file goes to setViewSize, so it sets the size of the view and not
    // that of the container.
    static const PropertyTable table(
        {
            {size, "contentSize", &ScrollView::setViewSize},
            {check, "clipsToBounds", &ScrollView::setClippingToBounds},
            {check, "bounces", &ScrollView::setBounceable},
            {zubFile, "container",
             [](ScrollView& view, Node* container) {
                 // The container must be in place before updateInsets, so that the insets are
                 // worked out with the new one.
                 view.setContainer(container);
                 view.updateInsets();
             }},
            {number, "scale", [](ScrollView& view, float scale) { view.setScale(scale); }},
            {integerLabeled, "direction", &ScrollView::setDirection},
        },
        &NodeLoader::getProperties());
    return table;
}

namespace {

// The table reports this number however many nodes it holds. With two nodes, the cell at index 2
// stays empty; with four, the last node is not shown.
constexpr int cellCount = 3;

// A table view that is its own data source.
class SelfFedTableView : public TableView, private TableViewDataSource {
public:
    static SelfFedTableView* create() { return createObject<SelfFedTableView>(); }
    // The view passes itself as the data source, so it may be asked for cells before any node has
    // been added. tableCellAtIndex then returns empty cells, because index 0 is already past the
    // end of nodes_.
    bool init() override { return TableView::init(this, {200, 200}); }

    // Adds to the nodes of earlier calls instead of replacing them. Null entries are skipped and
    // later nodes move up: {a, null, c} puts a in cell 0 and c in cell 1, and cell 2 stays empty.
    void addCellNodes(const std::vector<Node*>& nodes) {
        for (Node* node : nodes) {
            if (node) nodes_.pushBack(node);
        }
        // Cells that were built before this call do not show the new nodes, so the table has to
        // ask for them again.
        reloadData();
    }

private:
    int numberOfCellsInTableView(TableView* /*table*/) override { return cellCount; }
    Size cellSizeForTable(TableView* /*table*/) override { return {50, 50}; }
    TableViewCell* tableCellAtIndex(TableView* table, int index) override {
        // A reused cell may still hold the node of another index. It is emptied before the range
        // check below, so that an index without a node gives an empty cell and not an old picture.
        TableViewCell* cell = table->dequeueCell();
        if (!cell) cell = TableViewCell::create();
        cell->removeAllChildren(false);
        if (index >= static_cast<int>(nodes_.size())) return cell;
        Node* const node = nodes_[static_cast<size_t>(index)];
        // The node may still sit in the cell that showed it last. It has to leave that parent
        // before it can be added to this cell.
        if (node->getParent()) node->removeFromParent(false);
        cell->addChild(node);
        return cell;
    }

    // In cell order: the cell at index i shows entry i. The list stays as it is while cells are
    // emptied and reused.
    RefVector<Node*> nodes_;
};

}  // namespace

Node* TableViewLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    // The property "tableviewZubFile" calls a method of this class, so the loader must create this
    // type and not a plain TableView.
    return SelfFedTableView::create();
}

const PropertyTable& TableViewLoader::getProperties() const {
    using namespace kinds;
    // "container" is listed here without a setter, unlike in the scroll view's table. The content
    // of a table view comes from addCellNodes instead.
    static const PropertyTable table(
        {
            {zubFile, "container"},
            {tableviewZubFile, "tableviewZubFile", &SelfFedTableView::addCellNodes},
            {integerLabeled, "vordering", &TableView::setVerticalFillOrder},
        },
        &ScrollViewLoader::getProperties());
    return table;
}

// ---- Widgets

const PropertyTable& WidgetLoader::getProperties() const {
    // The file stores a number: 0 turns the bright state off, and any other value turns it on.
    static const PropertyTable table({{kinds::integerLabeled, "bright",
                                       [](Widget& widget, int bright) { widget.setBright(bright != 0); }}},
                                     &NodeLoader::getProperties());
    return table;
}

namespace {

// Returns a function that loads the pictures of a widget: the first path with the first method of `load`, and
// so on. If the file lists fewer pictures than there are methods, the other pictures stay as they are.
template <class WidgetClass, class... Method>
auto pictures(Method... load) {
    // The method pointers are captured by value, because the returned function is kept in a static
    // table and outlives this call.
    return [=](WidgetClass& widget, const std::vector<FramePath>& paths) {
        size_t index = 0;
        // The fold below calls this once for each method, from left to right, so that path i meets
        // method i. For a check box with two backgrounds, the normal and the selected picture are
        // loaded, and the call for the disabled one returns early.
        const auto next = [&](auto method) {
            if (index >= paths.size()) return;
            const FramePath& path = paths[index++];
            (widget.*method)(
                path.path, path.isSpriteFrame ? Widget::PictureKind::SpriteFrame : Widget::PictureKind::File);
        };
        (next(load), ...);
    };
}

// Returns the handler that the file asks for, bound to its target. Returns an empty handler if nobody has a
// handler of this name.
template <class... Arguments>
Handler<void(Arguments...)> bind(
    ZUBReader& reader, const CallbacksData& callbacks,
    void (Ref::* (ZUBSelectorResolver::*ask)(Ref*, const std::string&))(Arguments...)) {
    // The argument types are deduced from `ask`, so the handler has the signature that this kind
    // of event needs.
    const auto selector = reader.resolveSelector(callbacks.target, callbacks.name, ask);
    if (!selector) return nullptr;
    return bindWeakly(callbacks.target, selector);
}

}  // namespace

const PropertyTable& CheckBoxLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {check, "isSelected", &CheckBox::setSelected},
            {frameSet, "backgrounds",
             pictures<CheckBox>(&CheckBox::loadBackground, &CheckBox::loadBackgroundSelected,
                                &CheckBox::loadBackgroundDisabled)},
            {frameSet, "frontCross",
             pictures<CheckBox>(&CheckBox::loadFrontCross, &CheckBox::loadFrontCrossDisabled)},
            {callbacks, "clickEvent",
             [](CheckBox& box, const CallbacksData& callbacks, ZUBReader& reader) {
                 // Without a target the box keeps the listener it has. With a target but no
                 // matching selector, bind returns an empty handler, which takes the place of the
                 // earlier listener.
                 if (!callbacks.target) return;
                 box.setEventListener(
                     bind(reader, callbacks, &ZUBSelectorResolver::onResolveZUBUICheckBoxSelector));
             }},
        },
        &WidgetLoader::getProperties());
    return table;
}

Node* SliderLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    Slider* slider = Slider::create();
    if (slider) slider->ignoreContentAdaptWithSize(false);
    return slider;
}

const PropertyTable& SliderLoader::getProperties() const {
    using namespace kinds;
    // For "bar", the first path is the bar itself and the second one is the progress bar.
    static const PropertyTable table(
        {
            {frameSet, "bar", pictures<Slider>(&Slider::loadBar, &Slider::loadProgressBar)},
            // A file may list a ball for each state of the slider. All states show the first one.
            {frameSet, "ball", pictures<Slider>(&Slider::loadBall)},
            {percent, "percent", &Slider::setPercent},
            {callbacks, "valueEvent",
             [](Slider& slider, const CallbacksData& callbacks, ZUBReader& reader) {
                 // As with the check box, a missing target leaves the listener alone, while an
                 // unknown name sets an empty one.
                 if (!callbacks.target) return;
                 slider.setEventListener(
                     bind(reader, callbacks, &ZUBSelectorResolver::onResolveZUBUISliderSelector));
             }},
        },
        &WidgetLoader::getProperties());
    return table;
}

namespace {

void setBoxEvent(ZUBEditBox& box, const CallbacksData& callbacks, ZUBReader& reader,
                 void (ZUBEditBoxDelegate::*set)(ZUBEditBoxDelegate::Event)) {
    // The handler is stored in the events object of the box, so there is nothing to set if the box
    // has none. Both edit box events resolve their names in the same way and differ only in `set`.
    if (!callbacks.target || !box.getEvents()) return;
    (box.getEvents()->*set)(bind(reader, callbacks, &ZUBSelectorResolver::onResolveZUBUIEditBoxSelector));
}

}  // namespace

const PropertyTable& EditBoxLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {string, "placeHolder", &EditBox::setPlaceHolder},
            {string, "text", &EditBox::setText},
            {integerLabeled, "inputMode", &EditBox::setInputMode},
            {fontTTF, "fontName", &EditBox::setFontName},
            {check, "password",
             [](EditBox& box, bool password) {
                 // False leaves the input flag as it is; it does not clear a flag that was set
                 // before.
                 if (password) box.setInputFlag(0);
             }},
            {frameSet, "background", pictures<ZUBEditBox>(&ZUBEditBox::loadBackgroundTexture)},
            {color4, "fontColor", &EditBox::setFontColor},
            {floatScale, "fontSize",
             [](EditBox& box, float size) { box.setFontSize(engine::Value(size).asInt()); }},
            {number, "insetLeft", &ZUBEditBox::setInsetLeft},
            {number, "insetRight", &ZUBEditBox::setInsetRight},
            {number, "insetTop", &ZUBEditBox::setInsetTop},
            {number, "insetBottom", &ZUBEditBox::setInsetBottom},
            {integer, "maxLength", &EditBox::setMaxLength},
            {callbacks, "textChangedEvent",
             [](ZUBEditBox& box, const CallbacksData& callbacks, ZUBReader& reader) {
                 setBoxEvent(box, callbacks, reader, &ZUBEditBoxDelegate::setTextChangeEvent);
             }},
            {callbacks, "returnEvent",
             [](ZUBEditBox& box, const CallbacksData& callbacks, ZUBReader& reader) {
                 setBoxEvent(box, callbacks, reader, &ZUBEditBoxDelegate::setReturnEvent);
             }},
        },
        &WidgetLoader::getProperties());
    return table;
}

}  // namespace lumora
