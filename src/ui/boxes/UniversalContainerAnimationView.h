#pragma once

#include "engine/base/tasks/Task.h"
#include "ui/mvvm/ValueViewBase.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

class UICamera;
class UIDeck;
class UIRaysController;
class UIUniversalBoxItemViewModel;
class UIUniversalContainerHarvesterView;
struct UniversalContainerItemParams;

// The parameters are compared by value, so the same wish again starts nothing.
struct UniversalContainerParams {
    // They choose the looks of the model.
    int32_t ContainerIndex = 0, TagIndex = 0;
    // Otherwise the opening is only prepared.
    bool StartOpenAnimation = false;
    std::vector<Ref<UIUniversalBoxItemViewModel>> ItemViews;
    // It is also called when the animation was cut short after it had begun.
    Callback<void()> OnAnimationEndCallback;
    Callback<void()> OnHarvesterSetupAnimationFinished;
    bool WithoutHarvesterSetupAnimation = false;
    std::optional<orvanta::CancellationToken> CancellationToken;
    // From this place it flies in. Counts pixels.
    std::optional<Vector2> fromScrPoint;
    bool operator==(const UniversalContainerParams&) const = default;
};

// How a box opens: it comes in, lets its first things fly into the deck one by one, and the others follow together.
class UniversalContainerAnimationView : public PartView<std::optional<UniversalContainerParams>, Transform> {
public:
    using Params = UniversalContainerParams;
    void Construct(UICamera& uiCamera) { _uiCamera = &uiCamera; }
    Task<> SetupHarvester(Params params, CancellationToken token);
    Task<> SetupHarvesterFireAndForget(Params params);
    Task<> PlayOpenHarvesterAnimation(Params params);

private:
    void Show(Transform& element, const std::optional<Params>& value) override;
    CancellationToken TokenFor(const Params& params);
    Task<> ShowItems(Params params, UniversalContainerItemParams itemParams, CancellationToken token);

    Handle<RectTransform> harvesterDefaultPosition;
    Handle<UIDeck> deck;
    Handle<UIUniversalContainerHarvesterView> harvesterView;
    Handle<UIRaysController> _raysController;
    float itemsFlyAnimationDelayTime = 1.5f, itemFlyAnimationTime = 0.2f;
    int32_t itemsToAnimateCount = 10;
    float harvesterSetupDuration = 0.5f;
    float harvesterSetupDurationFromPosition = 0.6f, harvesterSetupStartAlphaFromPosition = 0.4f;
    bool _harvesterInitializationStarted = false;
    std::optional<Params> _params;
    Handle<UICamera> _uiCamera;
    BOOST_DESCRIBE_CLASS(UniversalContainerAnimationView, (ValueView), (), (),
                         (harvesterDefaultPosition, deck, harvesterView, _raysController, itemsFlyAnimationDelayTime,
                          itemFlyAnimationTime, itemsToAnimateCount, harvesterSetupDuration,
                          harvesterSetupDurationFromPosition, harvesterSetupStartAlphaFromPosition))
};

} // namespace orvanta
