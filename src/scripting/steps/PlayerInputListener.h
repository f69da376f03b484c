#pragma once

#include "scripting/steps/StepParts.h"
#include "scripting/steps/TargetSearch.h"

namespace orvanta {

class RectTransform;
class TouchControl;
class UISelectableItem;

class PlayerInputListener : public RefCounted { // tells tutorials of the player's touches
public:
    inline static bool IgnoreNextClick = false; // the player has only collected something

    ~PlayerInputListener() override { Unsubscribe(); }
    Task<> WaitAnyTouch(CancellationToken cancellationToken); // released; two frames later
    static Task<> WaitPlayerDrag(CancellationToken cancellationToken);

private:
    void Subscribe();
    void Unsubscribe();
    void OnTouchEndedHandler();

    bool _playerTouched = false, _subscribed = false;
};

class AnyTouchCondition : public ICompleteCondition { // a touch, or a drag of the map
public:
    Task<bool> WaitTargetAction(CancellationToken cancellationToken) override;
};

class ButtonClickCompletition : public ICompleteCondition { // a click on the element that a search finds
public:
    explicit ButtonClickCompletition(Ref<RectTransformSearch> search) : _search(std::move(search)) {}
    ~ButtonClickCompletition() override { Listen({}); }
    Task<bool> WaitTargetAction(CancellationToken cancellationToken) override;

private:
    void Listen(RectTransform* element); // to this one alone
    void OnTargetButtonClicked();
    void OnTargetSelectableClicked(Ref<UISelectableItem>);
    static bool LockClickEvent();

    const Ref<RectTransformSearch> _search;
    Handle<RectTransform> _target;
    bool _targetClicked = false;
};

} // namespace orvanta
