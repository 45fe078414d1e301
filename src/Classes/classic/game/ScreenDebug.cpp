// Buttons and labels for testers. Most of them belong to the debug overlay. The testers' own group gets the
// tools for replays even without the overlay.

#include "Classes/classic/game/CVexaGameLayer.h"
#include "Classes/classic/replay/CVexaBoardPlayer.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/blockGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "_Lib/LibEditor.h"
#include "_Lib/LibFile.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "sdk/game/GameAds.h"
#include "ui/compo/CompoButton.h"
#include "ui/compo/CompoInput.h"
#include "ui/compo/CompoLabel.h"
#include "ui/qj/str.h"

using namespace engine;

namespace {

constexpr char groupPrefix[] = "分组:";
constexpr Vec2 leftEdge(0, 0.5f), rightEdge(1, 0.5f);

// Drops everything but the digits 0 to 9, a minus sign included: "分组:-12" becomes "12".
std::string digitsOf(const std::string& text) {
    return qj::str::str_regex_replace(text, {{"[^0-9]", ""}});
}

// Text without a digit gives 0, because strtol finds nothing to convert in an empty string.
int numberIn(const std::string& text) {
    return static_cast<int>(std::strtol(digitsOf(text).c_str(), nullptr, 10));
}

// The player and the game number of the recorded game that was shown last.
std::string replayUuid, replayLevelId;

}  // namespace

// Only stores the two values. The labels from addReplayTools read them whenever they ask for their
// text, so nothing has to be refreshed here.
void CVexaGameLayer::showDealState(int chaosDegree, int blankCount) {
    _chaosDegree = chaosDegree;
    _blankCount = blankCount;
}

// Builds a column at the left edge, from 55 % of the height down to 15 % in steps of 5, and a path
// field at the right edge. The callbacks look up _board when they run instead of capturing it,
// because _onStart can replace the board while the buttons stay.
void CVexaGameLayer::addDebugButtons() {
    const auto button = [this](float y, CompoButton::Callback click, CompoButton::Caption caption) {
        return CompoButton::addClickButton(this, {0, y}, leftEdge, std::move(click), std::move(caption));
    };
    // Wraps a fixed title as a function, since captions are passed as functions. Only the pointer
    // is captured, so the title must outlive the button, as string literals do.
    const auto titled = [](const char* title) {
        return [title](ControlButton*) { return std::string(title); };
    };
    const auto quit = [] { Director::getInstance()->end(); };

    const auto lose = [this] {
        if (_board) _board->endByDebug();
    };
    const auto doubleScore = [this] {
        if (_board) _board->doubleDebugScore();
    };
    const auto scoreCaption = [this](ControlButton*) {
        return _board ? "分数X" + std::to_string(_board->getDebugScoreFactor()) : std::string();
    };
    ControlButton* const loseButton = button(55, lose, titled("快速失败"));
    ControlButton* const scoreButton = button(50, doubleScore, scoreCaption);
    // Quits right after clearing, so that the running game does not carry on with data that is
    // gone.
    const auto clearData = [quit] {
        _LibDebug.clearAppData({});
        quit();
    };
    ControlButton* const clearButton = button(45, clearData, titled("Mac删档"));

    const std::string group = groupPrefix + std::to_string(g_group);
    // Restores the prefix and removes other characters after an edit: "分组:1a2" becomes "分组:12".
    // Text that already has this form is left alone, so setting it does not lead to another
    // change.
    const auto keepDigits = [](EditBox* box, const std::string& text) {
        const std::string wanted = groupPrefix + digitsOf(text);
        if (wanted != text) box->setText(wanted);
    };
    CompoInput* const inputs = CompoInput::GetOrCreateFrom(this);
    EditBox* const groupBox =
        inputs->addDebugInput({0, 40}, leftEdge, group, nullptr, keepDigits, 20, "", 150);
    groupBox->setText(group);
    const auto switchGroup = [this, groupBox, quit] {
        // Removes the board first. Otherwise it would store its game again when the program ends.
        if (_board) _board->removeFromParent();
        // The number is read at the click, so it is the one that the caption of the button shows.
        _blockGroups()->clearDataAndSetGroup(numberIn(groupBox->getText()));
        quit();
    };
    const auto switchCaption = [groupBox](ControlButton*) {
        return "切换至" + std::to_string(numberIn(groupBox->getText()));
    };
    ControlButton* const groupButton = button(35, switchGroup, switchCaption);

    Label* const level = CompoLabel::addDebugLabel(this, {0, 30}, leftEdge, [this](Label*) {
        return _board ? std::to_string(_board->getPlayerLevel()) : std::string();
    });
    EditBox* const pathBox =
        inputs->addDebugInput({100, 85}, rightEdge, "路径", nullptr, nullptr, 20, "", 150);
    // These three read the path field at the click, not when the button is made. They hold a plain
    // pointer to it, so the field must live as long as the buttons.
    const auto logPackage = [pathBox] { _LibDebug.logFilesInAndroidWrite(pathBox->getText()); };
    const auto logFolder = [pathBox] { _LibDebug.logFilesInAppleWrite(pathBox->getText()); };
    const auto logPack = [pathBox] { _LibDebug.logFilesInBigFile(pathBox->getText()); };
    ControlButton* const packageButton = button(25, logPackage, titled("AndroidFiles"));
    ControlButton* const folderButton = button(20, logFolder, titled("AppleFiles"));
    ControlButton* const packButton = button(15, logPack, titled("BigFiles"));
    // Hands the controls made so far to the debug library as one list. A new control belongs in
    // this list if it is to be treated like the others; the strategy label below is not part of
    // it.
    _LibDebug.addDebugNodes({loseButton, clearButton, scoreButton, groupBox, groupButton, level, pathBox,
                             packageButton, folderButton, packButton});

    CompoLabel::addDebugLabel(this, {50, 90}, {0.5f, 1},
                              [this](Label*) { return _shapeSystem->getStrategyDebugInfo(); });
    listen("ShapeStrategyInfo", [this](CustomEvent* event) {
        // The cast is unchecked: whoever sends "ShapeStrategyInfo" must pass a pointer to a
        // json11::Json that lives until the listener returns.
        const auto& info = *static_cast<const json11::Json*>(event->getUserData());
        if (_lbCurLvl) {
            _lbCurLvl->setString(info["debugstr1"].string_value());
            _lbCurLvl->setColor({255, 0, 0});
        }
        setQjLableStr("lbVideoType",
                      info["debugstr2"].string_value() + " | " + info["debugstr3"].string_value());
    });
}

// Adds the tools for replays at the right edge, below the mode button.
void CVexaGameLayer::addReplayTools() {
    enableInterstitialAd(0);
    // Static, so the editor outlives this call. The replay callback below uses it without
    // capturing it, and a second call sets up the same object again.
    static LibEditor editor;
    editor.setUp({.frameSize = {1000, 1000}, .isEditor = true, .onInit = nullptr});

    Scheduler* const scheduler = Director::getInstance()->getScheduler();
    const auto label = [this](float y, std::function<std::string()> text) {
        CompoLabel::addDebugLabel(this, {100, y}, rightEdge, [text](Label*) { return text(); });
    };
    // Looks the record up anew at each call, because a replay puts another board in place. The
    // result is null when there is no board or when the board is not a CVexaBoardPlayer, and the
    // labels below then show their titles without a value.
    const auto record = [this]() -> const Record* {
        const auto* const player = dynamic_cast<const CVexaBoardPlayer*>(_board.get());
        return player ? &player->getPlayedRecord() : nullptr;
    };

    // The overlay's field for a path stands at 85 %.
    label(89, [] { return "uuid:" + replayUuid; });
    label(50, [] { return "关卡ID:" + replayLevelId; });
    const auto replay = [this] {
        const std::vector<std::string> chosen = editor.getListInFinder();
        // Without a chosen file the running game and both ids stay as they are.
        if (chosen.empty() || chosen.front().empty()) return;
        // Takes the ids from the file name, not from its content: "ab12-7-x" gives the player
        // "ab12" and the game "7". A name without a "-" leaves the game number empty.
        const auto parts = qj::str::strSplit(_libFile()->removePathFast(chosen.front()), '-');
        replayUuid = parts.empty() ? "" : parts[0];
        replayLevelId = parts.size() < 2 ? "" : parts[1];
        _onStart(false, FileUtils::getInstance()->readText(chosen.front()));
    };
    CompoButton::addClickButton(this, {100, 80}, rightEdge, replay,
                                [](ControlButton*) { return std::string("运行录屏"); });
    // Returns a function that changes the speed of time, but never to 0: otherwise the button itself would
    // stop working while it is held.
    const auto speedUp = [scheduler](float step) {
        // With a step of -0.1, a speed of 0.15 would fall to 0.05 and is therefore held at 0.1.
        // The scheduler belongs to the director, so the changed speed applies beyond this layer.
        return
            [scheduler, step] { scheduler->setTimeScale(std::max(0.1f, scheduler->getTimeScale() + step)); };
    };
    CompoButton::addDragButton(
        this, {100, 75}, rightEdge, speedUp(0.1f), speedUp(-0.1f),
        [scheduler](ControlButton*) { return format("时间速率%.1f", scheduler->getTimeScale()); });
    label(70, [record] {
        const Record* const played = record();
        if (!played) return std::string("播放进度:");
        const int count = static_cast<int>(played->operations.size());
        // The cursor may stand past the last operation, so it is capped: a cursor of 6 with 5
        // operations shows "5/5".
        return format("播放进度:%d/%d", std::min(played->cursor, count), count);
    });
    label(65, [record] {
        static constexpr const char* reasons[] = {"未知", "不能放置", "重玩"};
        const Record* const played = record();
        // Guards the index into the three reasons above. A value such as -1 or 3 shows no reason,
        // while 0 shows the first one. A new entry in the table needs a higher bound here.
        const bool isKnown = played && played->endReason >= 0 && played->endReason <= 2;
        return std::string("失败原因:") + (isKnown ? reasons[played->endReason] : "");
    });
    label(60, [this] { return "混乱度:" + std::to_string(_chaosDegree); });
    label(55, [this] { return "空格数:" + std::to_string(_blankCount); });
}
