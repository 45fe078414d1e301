/*
 * Checks that a window of 540 by 960, times the density, is shrunk to fit the display's room,
 * keeps its 9:16 shape and is centred.
 */
#include "app/WindowPlace.h"

#include <gtest/gtest.h>

TEST(WindowPlace, IsAsLargeAsTheGameLikesWhereTheDisplayHasRoom) {
    struct Case {
        SDL_Rect room;
        float density;
        SDL_Rect window;
    };
    // Fractions are cut. In the last case the height is limited to 1080, so the width is 1080 * 9
    // / 16 = 607.5, cut to 607, and x is 1920 + (1920 - 607) / 2 = 2576.
    for (const auto& [room, density, window] : {
             Case{{0, 0, 1920, 1080}, 1, {690, 60, 540, 960}},
             Case{{1, 20, 1364, 747}, 1, {473, 20, 420, 747}},
             Case{{0, 30, 300, 900}, 1, {0, 213, 300, 533}},
             Case{{0, 0, 3840, 2160}, 2, {1380, 120, 1080, 1920}},
             Case{{1920, 0, 1920, 1080}, 2, {2576, 0, 607, 1080}},
         }) {
        const SDL_Rect place = windowIn(room, density);
        EXPECT_TRUE(SDL_RectEquals(&place, &window))
            << place.x << ", " << place.y << ": " << place.w << " x " << place.h;
    }
}
