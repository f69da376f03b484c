/*
 * Describes a scroll entry whose look rests on two separate values: a private state, changed
 * through SetCurrentState so that the widgets follow it, and a public UpdatingState that takes
 * effect only when SetupContentByUpdatingState runs. Timer, stars, icon and lock reason are set
 * one by one by whoever fills the list.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class RectTransform;
class SceneObject;
class Slider;
class UIIconValueCostCounter;
class ZO_Btn;
class ZoText;

class UILaboratoryOrderItem : public UIScrollItem { // one unit or perk in the laboratory
public:
    enum class State : int32_t { Normal = 0, Locked = 1, MaxLevel = 2 };
    enum class UpdatingStates : int32_t { None = 0, NotUpdating = 1, Updating = 2 }; // NotUpdating: another one is

    Handle<CanvasGroup> GlobalCanvasGroup;
    Handle<SceneObject> IconContainer, LockedGroup, ProgressGroup;
    Handle<Image> Icon;
    Handle<UIIconValueCostCounter> CostCounter;
    Handle<ZO_Btn> Button;
    Handle<ZoText> NameText, LockedReasonText, LevelCounter, MaxLevelText, timer;
    Handle<Slider> slider;
    Handle<RectTransform> PopupMarker;
    float LockedAlphaValue = 0.5f;
    // Writing this field alone does not change the picture.
    UpdatingStates UpdatingState = UpdatingStates::None;
    int32_t Class = 0, Code = 0;

    void OnEnable() override;
    State CurrentState() const { return _currentState; }
    void SetCurrentState(State state);
    const std::string& LockedReason() const { return _lockedReason; }
    void SetLockedReason(std::string reason);
    void SetLockedStatus(bool locked) { SetCurrentState(locked ? State::Locked : _currentState); }
    // It goes through SetCurrentState, so the cost and the lock group are hidden in the same step.
    void SetMaxLevelStatus() { SetCurrentState(State::MaxLevel); }
    void SetupContentByUpdatingState();
    void UpdateTimer(int32_t time, float percent);
    void MakeGray(bool gray);
    void SetStars(int32_t number);
    void SetupIcon(int32_t unitClass);
    void ItemClicked();

private:
    State _currentState = State::Normal;
    // A copy of the text on the label, so that LockedReason can hand it out without asking the
    // widget.
    std::string _lockedReason;
    // UpdatingState, Class and Code are not described, so they are set from code and cannot be
    // found by name.
    BOOST_DESCRIBE_CLASS(UILaboratoryOrderItem, (UIScrollItem),
                         (GlobalCanvasGroup, IconContainer, LockedGroup, ProgressGroup, Icon, CostCounter, Button,
                          NameText, LockedReasonText, LevelCounter, MaxLevelText, timer, slider, PopupMarker,
                          LockedAlphaValue, ItemClicked),
                         (), ())
};

} // namespace orvanta
