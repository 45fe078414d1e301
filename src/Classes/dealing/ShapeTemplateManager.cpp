/*
 * Joins the shape sheet and the weight table into one group of shapes per template id. The groups
 * are built in init; afterwards a change of template only switches an id, and lookups by position
 * go through the group of the current id to global ids.
 */
#include "Classes/dealing/ShapeTemplateManager.h"

void ShapeTemplateManager::init(const std::string& sheetFile, const std::string& weightsFile) {
    shapeTemplate.initWithFile(sheetFile);
    weightFile.readFromFile(weightsFile);
    for (const auto& [id, letters] : weightFile.weights) {
        ShapesGroup group;
        for (const auto& [letter, weight] : letters) {
            if (weight < 1) continue;
            const std::vector<int> ids = getIndexByName(letter);
            for (const int globalId : ids) {
                group.cellLists.push_back(getShapeTposesGlobal(globalId));
                // A letter's weight is split evenly among its shapes, in whole numbers. The factor
                // 8 keeps more of the ratio: weight 5 for three shapes gives 40 / 3 = 13 each,
                // where 5 / 3 would give 1.
                group.weights.push_back(weight * 8 / static_cast<int>(ids.size()));
                group.globalIds.push_back(globalId);
            }
        }
        groups[id] = std::move(group);
    }
}

bool ShapeTemplateManager::setTemplateID(int id) {
    if (!groups.contains(id)) return false;
    templateID = id;
    return true;
}

bool ShapeTemplateManager::setAllShapeTemplateID(int id) {
    if (!groups.contains(id)) return false;
    allShapeTemplateID = id;
    return true;
}

const ShapesGroup& ShapeTemplateManager::groupOf(int id) const {
    // Static, because callers get a reference that must outlive this call.
    static const ShapesGroup none;
    const auto found = groups.find(id);
    return found == groups.end() ? none : found->second;
}

std::vector<engine::Vec2> ShapeTemplateManager::getShapeTposesGlobal(int globalId) const {
    return shapeTemplate.getShapeTposes(globalId);
}

std::vector<std::vector<engine::Vec2>> ShapeTemplateManager::getShapeTposesGlobal(
    const std::vector<int>& globalIds) const {
    std::vector<std::vector<engine::Vec2>> shapes;
    for (const int id : globalIds) shapes.push_back(getShapeTposesGlobal(id));
    return shapes;
}

std::vector<std::vector<engine::Vec2>> ShapeTemplateManager::getAllShapesTposesGlobal() const {
    std::vector<std::vector<engine::Vec2>> shapes;
    for (const ShapeConfig& shape : shapeTemplate.shapes) shapes.push_back(shape.cells);
    return shapes;
}

int ShapeTemplateManager::getShapeColorGlobal(int globalId) const {
    const std::string name = shapeTemplate.getShapeName(globalId);
    // The character code decides: "A" is 65, and 65 % 6 + 1 = 6. "K" would get 4 without the
    // exception.
    return name.empty() || name == "K" ? 1 : name[0] % 6 + 1;
}

std::vector<int> ShapeTemplateManager::getIndexByName(const std::string& letter) const {
    return shapeTemplate.getIndexByName(letter);
}

// Positions count within the current template, so convert them before setTemplateID switches to
// another one. A position out of range throws.
std::vector<int> ShapeTemplateManager::getMutiGlobalIndex(const std::vector<int>& positions) const {
    std::vector<int> ids;
    for (const int position : positions) ids.push_back(getGlobalIndex(position));
    return ids;
}
