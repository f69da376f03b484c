#pragma once

#include "scripting/steps/StepParts.h"
#include "scripting/steps/TargetSearch.h"

namespace orvanta {

class RectTransform;
class TouchControl;
class UISelectableItem;

class PlayerInputListener : public RefCounted { // It tells tutorials of the player's touches.
public:
    inline static bool IgnoreNextClick = false; // He has only collected something.

    ~PlayerInputListener() override { Unsubscribe(); }
    // Ends two frames after the touch was released.
    Task<> WaitAnyTouch(CancellationToken cancellationToken);
    static Task<> WaitPlayerDrag(CancellationToken cancellationToken);

private:
    void Subscribe();
    void Unsubscribe();
    void OnTouchEndedHandler();

    bool _playerTouched = false, _subscribed = false;
};

// Waits for a touch, or for a drag of the map.
class AnyTouchCondition : public ICompleteCondition {
public:
    Task<bool> WaitTargetAction(CancellationToken cancellationToken) override;
};

// Waits for a click on the element that a search finds.
class ButtonClickCompletition : public ICompleteCondition {
public:
    explicit ButtonClickCompletition(Ref<RectTransformSearch> search) : _search(std::move(search)) {}
    ~ButtonClickCompletition() override { Listen({}); }
    Task<bool> WaitTargetAction(CancellationToken cancellationToken) override;

private:
    // It listens to this element alone.
    void Listen(RectTransform* element);
    void OnTargetButtonClicked();
    void OnTargetSelectableClicked(Ref<UISelectableItem>);
    static bool LockClickEvent();

    const Ref<RectTransformSearch> _search;
    Handle<RectTransform> _target;
    bool _targetClicked = false;
};

} // namespace orvanta
