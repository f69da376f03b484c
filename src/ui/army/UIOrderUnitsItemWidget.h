/*
 * Declares the card of a unit in a factory's list, together with the four states it can be in. The
 * state is worked out from the unit's details by a static method, so other code can ask for it
 * without a card. Clicks leave through static events that all cards share, and a listener tells
 * the cards apart by the argument. The private fields remember what was last drawn, so that a
 * refresh can skip what has not changed.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"
#include "features/army/UnitDetails.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class RectTransform;
class SceneObject;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIOrderUnitsItemWidget : public UIScrollItem { // This is the card of one kind of unit in a factory.
public:
    // ShowState uses these values as indexes into its array of group names, so both must be
    // changed together.
    enum class State : int32_t { new_unit = 0, available = 1, locked = 2, limit = 3 };
    static constexpr std::string_view NEW_UNIT_GROUP_NAME = "new_unit", AVAILABLE_GROUP_NAME = "available",
                                      LOCKED_GROUP_NAME = "locked", LIMIT_GROUP_NAME = "limit";

    static inline Event<UIOrderUnitsItemWidget&> OnInfoClicked, OnItemClicked;
    static inline Event<RectTransform*, int32_t> OnUnlockerTimerClicked; // the button, the unlocker's code

    Handle<SceneObject> IconContainer, InfoButton, UnlockerTimerRoot, LevelCounterRoot;
    Handle<Image> Icon;
    Handle<RectTransform> PopupMarker, UnitsCountGroup, UnlockerTimerArrow, UnlockerTimerButton;
    Handle<ZoText> NameText, CostText, LevelCounter, LockedText, NewItemText, UnitsInQueue;
    Handle<ZoFontStyle> availableStyle, unavailableStyle;
    Handle<ZO_Btn> itemButton;
    Handle<CanvasGroup> canvasGroup;
    // The count sits at the second position when the unit has an unlocker, and at the first
    // otherwise.
    Vector2 unitsCountPositionDefault, unitsCountPositionUnlockers;
    // -1 while the card holds no unit details.
    int32_t ClassId = -1;

    static State GetCurrentState(const UnitDetails& data);
    static bool IsInteractable(State) { return true; } // A locked card can be pressed to learn why.

    void OnRemoved() override;
    void Refresh(const Ref<IScrollItemData>& itemData) override;
    State CurrentState() const { return _currentState; }
    // Empty for new and available units; for locked ones and those at the limit it holds the text
    // shown on the card.
    const std::string& LockedReason() const { return _lockedReason; }
    void SetLockedReason(std::string reason);

    void InfoClick() { OnInfoClicked(*this); }
    // Raised in every state, so a listener has to look at CurrentState before it orders anything.
    void ItemClick() { OnItemClicked(*this); }
    void UnlockerTimerClick();

private:
    void ShowState(State state);
    void ShowContent();
    void ShowPrice();
    void ShowBuiltUnits();
    void SetUnlockerTimerActivity(bool isEnable);

    Ref<UnitDetails> _data;
    // Set only while the unlocker's timer is on; SetUnlockerTimerActivity takes a non-null value
    // to mean that the arrow is already turning.
    Ref<Tween> _unlockerTimerSequence;
    State _currentState = State::new_unit;
    std::string _lockedReason;
    // Empty until the first count is drawn, which keeps "not drawn yet" apart from 0.
    std::optional<int32_t> _lastAlreadyBuiltUnitsCount;
    std::optional<std::tuple<int32_t, ResourceType, bool>> _previousCost; // the last: whether he could pay it
    int32_t _lastUnitClass = 0;
    BOOST_DESCRIBE_CLASS(UIOrderUnitsItemWidget, (UIScrollItem),
                         (IconContainer, InfoButton, UnlockerTimerRoot, LevelCounterRoot, Icon, PopupMarker,
                          UnitsCountGroup, UnlockerTimerArrow, UnlockerTimerButton, NameText, CostText, LevelCounter,
                          LockedText, NewItemText, UnitsInQueue, availableStyle, unavailableStyle, itemButton,
                          canvasGroup, unitsCountPositionDefault, unitsCountPositionUnlockers, InfoClick, ItemClick,
                          UnlockerTimerClick),
                         (), ())
};

} // namespace orvanta
