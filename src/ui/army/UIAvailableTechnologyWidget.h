/*
 * Declares tiles that take a record, cast it to the type they expect and draw it. The records are
 * shared, so a mark that a tile sets on its record is seen by others who hold the same one. Clicks
 * leave as static events, except for the remove button, which calls a handler by name on the
 * objects above.
 */
#pragma once
// These tiles of lists each show one unit, or something like one.

#include "ui/army/AvailableTechnologyItem.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class ProfileArmyData;
class Slider;
class Tween;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// Shows a technology's icon, level and count, with a mode for removing units. The marks live on
// the record and not in the tile, so drawing the same record again brings the same count back.
class UIAvailableTechnologyWidget : public UIScrollItem {
public:
    ~UIAvailableTechnologyWidget() override;
    static inline Event<UIAvailableTechnologyWidget&> OnInfoButtonEvent;

    Handle<SceneObject> CounterGroup, IconContainer, LevelCounterGroup;
    Handle<ZoText> Counter, TextNew, LevelCounter;
    Handle<Image> Icon;
    Handle<ZO_Btn> RemoveButton, InfoButton;
    Handle<ZoFontStyle> NormalCounterFontStyle, RemoveModeCounterFontStyle;
    // Has to match the name of a method on the receiver, as in the squad block. Renaming one side
    // alone would cut the link.
    std::string removeMessageHandlerName = "RemoveAvailableTechnologyItem"; // called on the objects above

    void OnEnable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    // Null while there is no record of this type, so callers check it first.
    Ref<AvailableTechnologyItem> Data() const { return As<AvailableTechnologyItem>(ScrollItemData); }
    void OnRemove();
    void OnInfoButtonClicked() { OnInfoButtonEvent(*this); }

private:
    void ShowCount(const AvailableTechnologyItem& item);
    BOOST_DESCRIBE_CLASS(UIAvailableTechnologyWidget, (UIScrollItem),
                         (CounterGroup, IconContainer, LevelCounterGroup, Counter, TextNew, LevelCounter, Icon,
                          RemoveButton, InfoButton, NormalCounterFontStyle, RemoveModeCounterFontStyle,
                          removeMessageHandlerName, OnRemove, OnInfoButtonClicked),
                         (), ())
};

class UIAvailableZergWidget : public UIScrollItem { // It shows a cell of the zerg army.
public:
    ~UIAvailableZergWidget() override;
    // Static, so a listener hears the clicks of all zerg tiles and has to pick out its own.
    static inline Event<UIScrollItem&> OnWidgetClickedEvent;

    Handle<Image> icon;
    Handle<ZoText> larvaCount, SliderValue, NumCell;
    Handle<SceneObject> LarvaCountContainer, SliderContainer, BackLocked, IconLocked, Vacancy;
    Handle<ZoFontStyle> enoughLarvaFontStyle, lackOfLarvaeFontStyle;
    Handle<Slider> SliderProgress;
    Handle<Transform> LevelDisplay; // Each image in it is the mark of one level.
    Handle<ZO_Btn> ButtonWidget;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnWidgetClicked() { OnWidgetClickedEvent(*this); }

private:
    // Lights the first images up to the level; a level above their number lights them all.
    void SetLevel(int32_t level);
    BOOST_DESCRIBE_CLASS(UIAvailableZergWidget, (UIScrollItem),
                         (icon, larvaCount, SliderValue, NumCell, LarvaCountContainer, SliderContainer, BackLocked,
                          IconLocked, Vacancy, enoughLarvaFontStyle, lackOfLarvaeFontStyle, SliderProgress,
                          LevelDisplay, ButtonWidget, OnWidgetClicked),
                         (), ())
};

// Adds no field or behaviour to UIScrollItem, but is registered as a class of its own.
class UIAvailableRuzozGeneticLabWidget : public UIScrollItem {
    BOOST_DESCRIBE_CLASS(UIAvailableRuzozGeneticLabWidget, (UIScrollItem), (), (), ())
};

class UIArmyUnitProfileItem : public UIScrollItem { // It shows a unit, perk, hero or ship in a player's profile.
public:
    UIArmyUnitProfileItem();
    ~UIArmyUnitProfileItem() override;
    static inline Event<RectTransform*, int32_t> OnUnlockerTimerClicked; // the timer, the unlocker's code

    Handle<SceneObject> LevelCounterRoot, IconContainer, UnlockerTimerRoot;
    Handle<ZoText> LevelCounter, HeroLevelCounter;
    Handle<Image> Icon;
    Handle<ZO_Btn> Button;
    Handle<RectTransform> UnlockerTimerArrow;
    // Set by RefreshBase; while it is null, a click on the timer does nothing.
    Ref<ProfileArmyData> Data;

    using UIScrollItem::RefreshBase;
    // Without the using line above, this override would hide the base class's other overloads of
    // the name.
    void RefreshBase(const Ref<IScrollItemData>& data) override;
    void UnlockerTimerClick();

private:
    void TurnArrow(bool turns);
    // Kept so that the next refresh can kill the sequence that still turns the arrow.
    Ref<Tween> _timerSequence;
    BOOST_DESCRIBE_CLASS(UIArmyUnitProfileItem, (UIScrollItem),
                         (LevelCounterRoot, IconContainer, UnlockerTimerRoot, LevelCounter, HeroLevelCounter, Icon,
                          Button, UnlockerTimerArrow, UnlockerTimerClick),
                         (), ())
};

} // namespace orvanta
