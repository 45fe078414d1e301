#pragma once
// Loaders of widgets and scroll views.

#include "engine/widgets/CheckBox.h"
#include "engine_ext/ZUBEditBox.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class ScrollViewLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

// Loads a table view with three cells. Each shows its own copy of the scene file that the property
// "tableviewZubFile" names.
class TableViewLoader : public ScrollViewLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

// The base class of CheckBoxLoader, SliderLoader and EditBoxLoader.
class WidgetLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class CheckBoxLoader : public LoaderOf<engine::CheckBox, WidgetLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class SliderLoader : public WidgetLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class EditBoxLoader : public LoaderOf<ZUBEditBox, WidgetLoader> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
