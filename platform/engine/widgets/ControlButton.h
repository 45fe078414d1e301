#pragma once

#include <map>
#include <string>

#include "engine/labels/Localization.h"
#include "engine/widgets/ZoomingControl.h"

namespace engine {

class Label;
class NineSliceSprite;
class SpriteFrame;

// A button that grows while it is pressed, with a title and a background for each state. A state that has no
// title, font, size, colour or background of its own shows that of the normal state.
class ControlButton : public ZoomingControl {
public:
    static ControlButton* create() { return createObject<ControlButton>(); }
    ControlButton();
    ~ControlButton() override;
    bool init() override;

    void setTitleForState(const std::string& title, State state);
    std::string getTitleForState(State state) const;
    void setTitleFontForState(const std::string& file, State state);
    void setTitleFontSizeForState(float size, State state);
    void setTitleColorForState(Color3 color, State state);
    Color3 getTitleColorForState(State state) const;
    // Sets the picture behind the title for this state. If `frame` is null, the old picture stays.
    void setBackgroundSpriteFrameForState(SpriteFrame* frame, State state);
    SpriteFrame* getBackgroundSpriteFrameForState(State state) const;

    const std::string& getCurrentTitle() const;
    Label* getTitleLabel() const { return title_; }
    void setLabelAnchorPoint(Vec2 anchor);

    // Sets the size of the button and its touch area. With (0, 0) the button is as large as its title and
    // background need.
    void setPreferredSize(Size size);
    Size getPreferredSize() const { return preferredSize_; }

    // Stores where the title's translations are. Does not change the title, which the scene reader sets.
    void setLocalizationModel(const LocalizationModel& model) { localization_ = model; }
    const LocalizationModel& getLocalizationModel() const { return localization_; }
    void setLocalizationModelV2(const LocalizationModelV2& model) { localizationV2_ = model; }
    const LocalizationModelV2& getLocalizationModelV2() const { return localizationV2_; }

    void setContentSize(Size size) override;
    void needsLayout() override;

private:
    std::map<State, std::string> titles_;
    std::map<State, std::string> fonts_;
    std::map<State, float> fontSizes_;
    std::map<State, Color3> colors_;
    std::map<State, RefPtr<SpriteFrame>> frames_;

    RefPtr<Label> title_;
    RefPtr<NineSliceSprite> background_;
    Size preferredSize_;
    LocalizationModel localization_;
    LocalizationModelV2 localizationV2_;
};

}  // namespace engine
