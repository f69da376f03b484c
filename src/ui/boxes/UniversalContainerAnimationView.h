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

// They are compared by value: the same wish again starts nothing.
struct UniversalContainerParams {
    int32_t ContainerIndex = 0, TagIndex = 0; // looks of the model
    bool StartOpenAnimation = false;          // else it is only prepared
    // The cards of the deck.
    std::vector<Ref<UIUniversalBoxItemViewModel>> ItemViews;
    Callback<void()> OnAnimationEndCallback; // also when it was cut short after it had begun
    Callback<void()> OnHarvesterSetupAnimationFinished;
    bool WithoutHarvesterSetupAnimation = false;
    std::optional<orvanta::CancellationToken> CancellationToken;
    std::optional<Vector2> fromScrPoint; // where it flies in from, in pixels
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
