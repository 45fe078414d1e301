#pragma once

#include <gtest/gtest.h>

#include <GLES2/gl2.h>

#include <array>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/drawing/Image.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "support/testFolder.h"

// A window without a display: tells what a scene looks like, point by point or against a stored picture.
// Makes an empty scene the running one. A point is a pixel, counted from the lower left corner. All screens
// of a test program have one size.
template <int Width, int Height>
class ScreenOf {
public:
    static constexpr int width = Width, height = Height;

    ScreenOf() {
        auto* const director = engine::Director::getInstance();
        if (!director->getView()) {
            director->setView(engine::GLView::create("Test", width, height));
            director->getView()->setDesignResolutionSize(width, height, engine::ResolutionPolicy::FixedWidth);
        }
        scene = engine::Scene::create();
        director->replaceScene(scene);
        show();
    }

    // One frame.
    void show(float seconds = 0) {
        engine::Director::getInstance()->runFrame(seconds);
        pixels_.resize(width * height);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels_.data());
    }

    engine::Color3 at(int x, int y) const {
        const engine::Color4 pixel = pixels_.at(static_cast<size_t>(y * width + x));
        return {pixel.r, pixel.g, pixel.b};
    }

    // Compares with `pictures/<name>.png` beside the test. Small differences of colour do not count, nor do a
    // few pixels along edges. With UPDATE_PICTURES set the stored picture is written instead: look at it.
    testing::AssertionResult looksLike(const std::string& name) const {
        const std::string stored = std::string(testFolder) + "/pictures/" + name + ".png";
        engine::Image shown;
        copyTo(shown);
        if (std::getenv("UPDATE_PICTURES")) {
            std::filesystem::create_directories(std::filesystem::path(stored).parent_path());
            return shown.save(stored) ? testing::AssertionSuccess() : testing::AssertionFailure() << stored;
        }
        engine::Image expected;
        const bool sameSize =
            expected.init(stored) && expected.getWidth() == width && expected.getHeight() == height;
        int different = 0;
        for (size_t i = 0; sameSize && i < width * height * 4; i += 4) {
            int most = 0;
            for (size_t c = i; c < i + 3; ++c)
                most = std::max(most, std::abs(shown.getPixels()[c] - expected.getPixels()[c]));
            different += most > 12;
        }
        if (sameSize && different <= width * height / 500) return testing::AssertionSuccess();
        const std::string seen = (std::filesystem::temp_directory_path() / (name + ".png")).string();
        shown.save(seen);
        return testing::AssertionFailure()
               << (sameSize ? std::to_string(different) + " pixels differ from "
                            : "there is no picture of this size at ")
               << stored << "; see " << seen << ", which UPDATE_PICTURES=1 stores";
    }

    engine::Scene* scene;

private:
    void copyTo(engine::Image& image) const {
        std::vector<engine::Color4> upright;
        for (int y = height; y-- > 0;) {
            for (int x = 0; x < width; ++x) upright.emplace_back(at(x, y));
        }
        image.init(width, height, upright.data(), false);
    }

    std::vector<engine::Color4> pixels_;
};
using Screen = ScreenOf<320, 240>;
#define EXPECT_LOOKS_LIKE(screen, name) EXPECT_TRUE((screen).looksLike(name))

namespace engine {
inline void PrintTo(const Color3& color, std::ostream* out) {
    *out << "(" << int(color.r) << ", " << int(color.g) << ", " << int(color.b) << ")";
}
}  // namespace engine
