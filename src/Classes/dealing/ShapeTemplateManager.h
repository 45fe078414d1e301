#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/dealing/ShapeTemplate.h"
#include "Classes/dealing/WeightFile.h"

// The shapes that one search may choose from. Equal positions in the three lists belong to the same shape.
struct ShapesGroup {
    std::vector<std::vector<engine::Vec2>> cellLists;
    std::vector<int> weights;
    std::vector<int> globalIds;
};

// Keeps the templates: sets of shapes with weights, from which the searches choose.
class ShapeTemplateManager {
public:
    void init(const std::string& sheetFile, const std::string& weightsFile);

    // Makes the template with this id the current one. Returns false, and changes nothing, when there is no
    // such template.
    bool setTemplateID(int id);
    bool setAllShapeTemplateID(int id);

    // Returns the shapes of the current template, or an empty group if the table lacks this template.
    ShapesGroup getTemplateSG() const { return groupOf(templateID); }
    ShapesGroup getAllTemplateSG() const { return groupOf(allShapeTemplateID); }
    ShapesGroup getShapesGroup(int id) const { return groupOf(id); }

    // ---- All shapes of the sheet, by global id.

    int getShapesCountGlobal() const { return shapeTemplate.getShapesCount(); }
    std::vector<engine::Vec2> getShapeTposesGlobal(int globalId) const;
    std::vector<std::vector<engine::Vec2>> getShapeTposesGlobal(const std::vector<int>& globalIds) const;
    std::vector<std::vector<engine::Vec2>> getAllShapesTposesGlobal() const;
    int getShapeColorGlobal(int globalId) const;  // colour of the shape, 1 to 6
    std::vector<int> getIndexByName(const std::string& letter) const;

    // ---- The shapes of the current template, by position.

    int getShapesCount() const { return static_cast<int>(groupOf(templateID).globalIds.size()); }
    const std::vector<int>& getWeights() const { return groupOf(templateID).weights; }
    const std::vector<std::vector<engine::Vec2>>& getAllShapes() const {
        return groupOf(templateID).cellLists;
    }
    const std::vector<std::vector<engine::Vec2>>& getAllShapesByAllShapeTemplate() const {
        return groupOf(allShapeTemplateID).cellLists;
    }
    int getGlobalIndex(int position) const { return groupOf(templateID).globalIds.at(position); }
    std::vector<int> getMutiGlobalIndex(const std::vector<int>& positions) const;
    std::vector<engine::Vec2> getShapeTposes(int position) const { return getAllShapes().at(position); }

private:
    const ShapesGroup& groupOf(int id) const;

    int templateID = 1;
    int allShapeTemplateID = 1;
    ShapeTemplate shapeTemplate;
    WeightFile weightFile;
    std::map<int, ShapesGroup> groups;  // the shapes of each template, by template id
};
