#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

class CanvasGroup;
class HarvesterModelRendererController;
class RectTransform;
class UIRenderer3D;

// It flies the picture of a pack's model from where the pack was on the screen to its place in the form.
class UIPackInfo3DRendererController : public Component, public ILocalAnimationSpeedChangable {
public:
    static constexpr float StopMoveEpsilon = 1;
    ~UIPackInfo3DRendererController() override;
    void OnDisable() override { Stop(/*setToTargetPosition=*/false); }

    Handle<UIRenderer3D> Renderer;
    Handle<CanvasGroup> AlphaGroup;
    Vector2 TargetAnchoredPosition, TargetContentModeAnchoredPosition;
    float BecameVisibleByAlphaTime = 0.1f;
    std::vector<float> MoveTime; // by the kind of harvester; for a number without an entry, the nearest

    // A new flight ends the old one.
    Task<> MoveFromTo(int32_t harvester, Vector2 fromScreenPosition, bool contentMode);
    void Stop(bool setToTargetPosition);
    void SetToTargetPositionAndAlpha();
    HarvesterModelRendererController* GetHarvesterModelController(); // none while there is no model
    void ChangeSpeed(float speed) override;

private:
    RectTransform& Place() const;
    Vector2 GetTargetAnchoredPosition() const;
    bool StartModelHelloAnimation(int32_t harvester);
    Task<> Fly(float seconds, CancellationToken token);

    Handle<HarvesterModelRendererController> _modelController;
    RunSlot _flight;
    bool _contentMode = false;
    float _localAnimationsSpeed = 1;

    BOOST_DESCRIBE_CLASS(UIPackInfo3DRendererController, (Component),
                         (Renderer, AlphaGroup, TargetAnchoredPosition, TargetContentModeAnchoredPosition,
                          BecameVisibleByAlphaTime, MoveTime),
                         (), ())
};

} // namespace orvanta
