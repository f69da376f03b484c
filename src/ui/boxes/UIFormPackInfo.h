#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/skins/AvailableCardClassData.h"
#include "ui/boxes/UIPackItemWidget.h"
#include "ui/forms/UIActions.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class RectTransform;
class SceneObject;
class UIAvailableCardItem;
class UIDeck;
class UIPackInfo3DRendererController;
class UIPackInfoAnimationController;
class UIPackItemWidget;
class UIRaysController;
class UIRenderer3D;
class ZoText;
struct PackContentData;

// It shows a pack of cards: first what it can hold, then, once it is opened, the cards that fly out of its model.
class UIFormPackInfo : public UIFormWithInfoPopup {
public:
    static constexpr size_t LockItemsCount = 8;
    static constexpr float HurriedSpeed = 5, TransitionDelay = 0.23f, FromNothingDelay = 0.15f;

    ~UIFormPackInfo() override;

    UIAction<> CloseEvent, OpenButtonClickedEvent, RestPointsButtonClickedEvent, AllCardsShownEvent;
    UIAction<> OnCardDiscoveredEvent; // It carries the card. The others wait until UnpauseFlyingCards.

    Handle<ZoText> Title, InfoText, CardsFragmentsCounter, RestPointsCounter;
    Handle<SceneObject> OpenButton, RestPointsButton, PackContentCloseButton, CardsInfoGroup, RestPointsInfoGroup,
        OrLabel;
    Handle<SceneObject> PackInfoGroup, PackContentGroup; // the two pages
    Handle<RectTransform> AvailableClasses;
    Handle<UIAvailableCardItem> AvailableClassPrefab;
    Handle<UIRenderer3D> ModelRenderer;
    Handle<UIPackInfo3DRendererController> ModelController;
    Handle<UIPackInfoAnimationController> AnimationController;
    Handle<UIRaysController> Rays;
    Handle<UIDeck> PackContentDeck;
    std::vector<Handle<UIPackItemWidget>> FlyingWidgets;
    float ItemsAppearanceStartAnimationsDelay = 1.5f, ItemsFlyDelay = 0.3f, ItemsFlyTime = 0.4f;
    int32_t HarvesterIndex = -1, HarvesterModelCode = -1;

    bool IsAnimating() const { return isAnimating; }
    void OnDisable() override;
    void SetupCounts(int32_t fragments, int32_t restPoints); // What is 0 does not show.
    void SetupAvailableClassesCards(const std::vector<Ref<AvailableCardClassData>>& classes);
    Task<> GoToPackInfoState(Vector2 fromScreenPoint);
    Task<> GoToPackContentState(Vector2 fromScreenPoint, Ref<PackContentData> content);
    void UnpauseFlyingCards() { paused = false; }

    void OpenButtonClicked();
    void RestPointsButtonClicked();
    void CloseButtonClicked();
    void CloseTriggerClicked() { isAnimating ? ChangeSpeed(HurriedSpeed) : CloseButtonClicked(); }

private:
    CancellationToken ShowPage(SceneObject& page);
    Task<> ShowModel(Vector2 fromScreenPoint, bool contentMode, CancellationToken token);
    Task<> Hide();
    Task<> Pause(float seconds, CancellationToken token);
    Task<> FlyCard(Handle<UIPackItemWidget> copy, Handle<UIPackItemWidget> target, CancellationToken token);
    void Land(UIPackItemWidget& card);
    void ChangeSpeed(float speed);

    RunSlot _page;
    size_t _cardsToLand = 0;
    float _speed = 1;
    bool isAnimating = false, paused = false, _isHiding = false;

    BOOST_DESCRIBE_CLASS(UIFormPackInfo, (UIFormWithInfoPopup),
                         (Title, InfoText, CardsFragmentsCounter, RestPointsCounter, OpenButton, RestPointsButton,
                          PackContentCloseButton, CardsInfoGroup, RestPointsInfoGroup, OrLabel, PackInfoGroup,
                          PackContentGroup, AvailableClasses, AvailableClassPrefab, ModelRenderer, ModelController,
                          AnimationController, Rays, PackContentDeck, FlyingWidgets,
                          ItemsAppearanceStartAnimationsDelay, ItemsFlyDelay, ItemsFlyTime, HarvesterIndex,
                          OpenButtonClicked, RestPointsButtonClicked, CloseButtonClicked, CloseTriggerClicked),
                         (), ())
};

} // namespace orvanta
