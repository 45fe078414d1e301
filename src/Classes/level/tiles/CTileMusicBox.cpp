/*
 * Answers a cleared line with a note that flies to the goal, while the box stays where it is.
 * beatWhenErase reports the item with true at once, waits for the delay on a holder node in the
 * effect layer, lets sendNote fill that holder, and reports the item with false in a later step.
 * The box itself returns to its looping animation after each single one.
 */
#include "Classes/level/tiles/CTileMusicBox.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/flights.h"
#include "_Lib/LibThen.h"
#include "engine/base/Random.h"
#include "ui/core/QCoreLayer.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/ccb.h"

using namespace engine;

// The first of the cells must be the lower left one, because tileShake measures directions from
// it.
CTileMusicBox::CTileMusicBox(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CVexaTileLv(board, cells, type),
      _anchorCell(cells.front()),
      _boxSpine(spine::SkeletonAnimation::create("musicBox.skel", "musicBox.atlas", 1.0f)) {
    play("debut_all");
    addChild(_boxSpine);
}

void CTileMusicBox::play(const std::string& animation) {
    _boxSpine->setAnimation(0, animation, false);
    _boxSpine->addAnimation(0, "normal_1_all", true);
}

void CTileMusicBox::tileShake(Vec2 touched) {
    QjCoreAudio::instance()->playEffect("sound_candy_phonograph_tap.mp3");
    // Picks the animation for the touched quarter. With the anchor at (3, 4), a touch at (4, 4)
    // lies to the right and plays the lower right one; a touch on the anchor itself has no such
    // direction and falls to the default.
    switch (_board->getMap().dirBetweenTpos(_anchorCell, touched)) {
        case eDirUp:
            return play("tap_1_top_left_all");
        case eDirRight:
            return play("tap_1_down_right_all");
        case eDirUpRight:
            return play("tap_1_top_right_all");
        default:
            return play("tap_1_down_left_all");
    }
}

bool CTileMusicBox::beatWhenErase(float delay) {
    CVexaBoardLv* const board = _board;
    board->goalAchieved(eEleMusicBox, 1, true);
    Node* const holder = Node::create();
    holder->setPosition(getPosition());
    holder->setCascadeOpacityEnabled(true);
    _effectLayer->addChild(holder);
    LibThen(holder, "")
        .then(delay)
        .then([this, holder] {
            sendNote(holder);
            return 1.17f;
        })
        .then([board] {
            // This step does not wait for the note's own "飞行结束" notice, so the goal is also told
            // when sendNote could not load a note.
            board->goalAchieved(eEleMusicBox, 1, false);
            return 0.0f;
        })
        .exe();
    return false;
}

void CTileMusicBox::sendNote(Node* holder) {
    play("beat_1_down_all");
    QjCoreAudio::instance()->playEffect("sound_candy_phonograph_beat.mp3");
    auto* const spine = spine::SkeletonAnimation::create("musicBox2.skel", "musicBox2.atlas", 1.0f);
    spine->setAnimation(0, "beat_1_down_all", false);
    holder->addChild(spine);

    auto* const note = CompoZintra::safeLoadFromZintra<QCoreLayer*>("music_effect.lumora",
                                                                    qj::ccb::registerNodeLoaderLibrary());
    if (!note) return;
    // A draw of 1 swaps the picture; with 0 the note keeps the one from its scene.
    if (Random::integer(0, 1)) note->setQjSpriteFrame("goal_pic", "goal_music2.png");
    holder->addChild(note);
    // Registered before the flight starts. Dismissing the holder takes the beat animation and the
    // note away together.
    flights::whenNotified(note, "飞行结束", [holder] { flights::dismiss(holder); });
    const Vec2 goal = _board->getGoalWorldPosition(eEleMusicBox, {0, 0});
    LibThen(note, "")
        .then("normal", 0, false)
        .then([note, goal] {
            CompoZintra::runFunc(note, "飞行", {}, flights::target(goal));
            return 0.0f;
        })
        .exe();
}
