#pragma once
// Shapes to deal, boards to deal them for, and a main loop that hears the answers.

#include <stdlib.h>

#include <chrono>
#include <filesystem>
#include <functional>
#include <string>
#include <thread>

#include "Classes/analysis/Boards.h"
#include "Classes/dealing/ShapeTemplateManager.h"
#include "Classes/shapes/ShapeGrids.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "json11/json11.hpp"

// A shape sheet with every shape of the classic mode and a weight file, found by the names that the game
// uses. Each shape stands under the letter of its size: "A" for one cell, "B" for two.
class ShapeFiles {
public:
    // Templates 1 and 9 hold every shape, 2 those of four cells only.
    static constexpr const char* allWeights =
        "id,A,B,C,D,E,F,G,H,I\n"
        "1,10,10,10,10,10,10,10,10,10\n"
        "2,0,0,0,10,0,0,0,0,0\n"
        "9,10,10,10,10,10,10,10,10,10\n";

    explicit ShapeFiles(const std::string& weights = allWeights) {
        std::string name = (std::filesystem::temp_directory_path() / "shapesXXXXXX").string();
        folder_ = std::string(mkdtemp(name.data())) + "/";
        files().writeText(sheet(), folder_ + "AllBlockShapes.json");
        files().writeText(weights, folder_ + "ShapeGenTest.csv");
        files().addSearchPath(folder_, true);
    }
    ~ShapeFiles() {
        files().setSearchPaths(before_);
        std::filesystem::remove_all(folder_);
    }

private:
    static engine::FileUtils& files() { return *engine::FileUtils::getInstance(); }

    static std::string sheet() {
        using json11::Json;
        constexpr int width = ShapeTemplate::sheetWidth;
        std::vector<int> shapes(width * ShapeTemplate::sheetHeight), names = shapes;
        int count = 0;
        for (const auto& [key, grids] : g_shapeGrids) {
            for (const ShapeGrid& grid : grids) {
                const engine::Vec2 slot = ShapeTemplate::shapeTposFromIdx(count++);
                const int corner = static_cast<int>(slot.y) * 6 * width + static_cast<int>(slot.x) * 6;
                const auto cells = pattern2Vecs(grid, SQUARE_SHAPE_GRID);
                names[corner] = 400 + static_cast<int>(cells.size());
                for (const engine::Vec2 cell : cells)
                    shapes[corner + static_cast<int>(cell.y) * width + static_cast<int>(cell.x)] = 1;
            }
        }
        return Json(Json::object{
                        {"properties", Json::object{{"shapeCnt", count}}},
                        {"layers", Json::array{Json::object{{"name", "shapes"}, {"data", shapes}},
                                               Json::object{{"name", "names"}, {"data", names}}}},
                    })
            .dump();
    }

    std::string folder_;
    const std::vector<std::string> before_ = files().searchPaths();
};

// Runs frames as time passes, until the condition holds. False when it does not within ten seconds.
inline bool runUntil(const std::function<bool()>& condition) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    for (auto last = start; !condition();) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const auto now = Clock::now();
        if (now - start > std::chrono::seconds(10)) return false;
        engine::Director::getInstance()->getScheduler()->update(
            std::chrono::duration<float>(now - last).count());
        last = now;
    }
    return true;
}

// Long enough for whatever is still under way to arrive.
inline void runFor(std::chrono::milliseconds time) {
    const auto end = std::chrono::steady_clock::now() + time;
    runUntil([end] { return std::chrono::steady_clock::now() >= end; });
}

// Half full, with room for every shape.
inline BoardGrid playedBoard() {
    return drawnBoard("......../......../#....#../##..####/###.##.#/####.###/.#######/#######.");
}

// Single holes, none beside another, that complete no line.
inline BoardGrid boardOfHoles() {
    return drawnBoard("#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#");
}

inline BoardGrid fullBoard() {
    return BoardGrid(8, std::vector<int>(8, 1));
}
