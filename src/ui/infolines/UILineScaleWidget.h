/*
 * Declares a card row that draws a value as a bar, with a second bar for the next level, an icon,
 * and an optional factor beside it. Refresh takes the data and redoes the width, bars and icon
 * from it. The prefab's own spacing, icon position and icon size are remembered at the first
 * Refresh, since later ones overwrite them on the scene object.
 */
#pragma once

#include "engine/ui/layout/VerticalLayoutGroup.h"
#include "ui/infolines/LineScaleInfoData.h"

namespace orvanta {

class Image;
class ZO_Btn;
class ZoText;

class UILineScaleSubInfoWidget : public Component { // It shows a factor beside a bar.
public:
    Handle<Image> Icon;
    Handle<ZoText> Text;
    Handle<RectTransform> PopupMarker;
    void Refresh(const LineScaleInfoData& data, bool info);
    BOOST_DESCRIBE_CLASS(UILineScaleSubInfoWidget, (Component), (Icon, Text, PopupMarker), (), ())
};

class UILineScaleWidget : public VerticalLayoutGroup { // This bar shows a value, and behind it that of the next level.
public:
    // Both events are static and so shared by all bars. A listener tells them apart by the widget
    // it is given.
    static inline Event<UILineScaleWidget&> OnInfoButtonClickedEvent, OnSubInfoItemClickedEvent;

    Handle<ZoText> RightUpperLabelTextSprite, RightLowerCounterTextSprite;
    Handle<Image> ScaleIcon, ScaleCounterSprite, ScaleCounterIncreaseSprite;
    Handle<UILineScaleSubInfoWidget> SubInfoItem;
    Handle<ZO_Btn> InfoButton;
    // SetupWidth also turns this on when the data names a width that is not in its table.
    bool KeepPrefabWidth = false;
    float SavingSpaceSpacing = 0;
    int32_t BackToScalesOverWidth = 11; // A full bar is so much narrower than its ground.
    // Refresh takes its spacing from the SavingSpace of the data, not from this field.
    // ResetLineScaleWidgets clears both flags.
    bool SavingSpace = false, busy = false;

    void Refresh(const Ref<LineScaleInfoData>& data, bool info);
    // Null until the first Refresh.
    const Ref<LineScaleInfoData>& Data() const { return _data; }
    void OnInfoButtonClicked() { OnInfoButtonClickedEvent(*this); }
    void OnSubInfoItemClicked() { OnSubInfoItemClickedEvent(*this); }
    static void ResetLineScaleWidgets(const std::vector<Handle<UILineScaleWidget>>& widgets);

private:
    void SetupWidth();
    void SetupIcon();

    Ref<LineScaleInfoData> _data;
    std::optional<float> _defaultSpacing;
    // Filled together by SetupIcon, so testing one of them is enough.
    std::optional<Vector2> _defaultIconPosition, _defaultIconSize;
    BOOST_DESCRIBE_CLASS(UILineScaleWidget, (VerticalLayoutGroup),
                         (RightUpperLabelTextSprite, RightLowerCounterTextSprite, ScaleIcon, ScaleCounterSprite,
                          ScaleCounterIncreaseSprite, SubInfoItem, InfoButton, KeepPrefabWidth, SavingSpaceSpacing,
                          BackToScalesOverWidth, OnInfoButtonClicked, OnSubInfoItemClicked),
                         (), ())
};

} // namespace orvanta
