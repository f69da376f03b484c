/*
 * Declares the row of mission rewards and the view that feeds it from a bound MissionRewards
 * value. The value reaches the view, which passes its items and outcome to the layout, which
 * refreshes its widgets; a click goes back out through the widget's static event.
 */
#pragma once

#include "features/zerg/MissionRewardData.h"
#include "ui/forms/UIBase.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

// Declared only; the .cpp includes the full types and defines the destructors there.
class Image;
class ZoText;

class UIRuzozMissionRewardWidget : public UIBase { // one find of a mission of the zerg campaign
public:
    ~UIRuzozMissionRewardWidget() override;
    // One event for all widgets: the listener asks the widget it is given for its Data().
    static inline Event<UIRuzozMissionRewardWidget&> OnClickEvent;

    Handle<Image> icon;
    Handle<ZoText> name;

    MissionReward Data() const { return _data; }
    void Refresh(const MissionRewardData& data);
    void OnClickHandler() { OnClickEvent(*this); }

private:
    // Value-initialized, so Data() is defined even before the first Refresh.
    MissionReward _data{};
    BOOST_DESCRIBE_CLASS(UIRuzozMissionRewardWidget, (UIBase), (icon, name, OnClickHandler), (), ())
};

class UIRuzozMissionRewardLayout : public Component { // the row of finds, or why there are none
public:
    ~UIRuzozMissionRewardLayout() override;
    void OnEnable() override;

    std::vector<Handle<UIRuzozMissionRewardWidget>> widgets; // More finds than these are not shown.
    Handle<SceneObject> gotNothingGroup;
    Handle<ZoText> gotNothingTitle, gotNothingLabel;

    void Refresh(const std::vector<MissionRewardData>& data, bool victory);
    BOOST_DESCRIBE_CLASS(UIRuzozMissionRewardLayout, (Component),
                         (widgets, gotNothingGroup, gotNothingTitle, gotNothingLabel), (), ())
};

// Items and Victory come in one value because an empty row needs the outcome to choose its
// explanation.
class MissionRewardsView : public PartView<Ref<MissionRewards>, UIRuzozMissionRewardLayout> {
    void Show(UIRuzozMissionRewardLayout& row, const Ref<MissionRewards>& value) override {
        row.Refresh(value->Items, value->Victory);
    }
    BOOST_DESCRIBE_CLASS(MissionRewardsView, (ValueView), (), (), ())
};

} // namespace orvanta
