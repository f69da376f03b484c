/*
 * Declares a window with two pages, one for what a pack can hold and one for the cards that came
 * out of it, plus a layer on top for cards in flight. A caller fills the labels and buttons
 * through the Set methods and moves between pages with the GoTo tasks. Clicks and progress go back
 * out as UIAction events. The pages share one state: the current content type, a speed factor, and
 * the flags that say whether an animation runs and whether flying is paused.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/skins/AvailableCardClassData.h"
#include "ui/boxes/PackOpenModeType.h"
#include "ui/boxes/UIPackItemWidget.h"
#include "ui/forms/UIActions.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

// Forward declarations are enough here because the header uses these types through Handle,
// references and a pointer-to-member type. Code that calls into them has to include their own
// headers.
class LayoutElement;
class SceneObject;
class ScrollButtonsController;
class UIDeck;
class UIPackInfo3DRendererController;
class UIPackInfoAnimationController;
class UIRaysController;
class UIRenderer3D;
class UIScrollList;
class ZO_Btn;
class ZoText;

// It shows a pack of cards: first what it can hold, then, once it is opened, the cards that fly out of its model.
// PackInfoTool fills it, and turns its pages.
class UIFormPackInfo : public UIFormWithInfoPopup, public ILocalAnimationSpeedChangable {
public:
    // The numbers are written out, so reordering the names does not change them. None is the start
    // value of _contentType: until a page is set, ContentType reports neither of the two.
    enum class ContentMode : int32_t { PackInfo = 0, PackContent = 1, None = 2 };
    static constexpr size_t LockItemsCount = 8; // Fewer cards than these need no scrolling.
    // HurriedSpeed is a factor against the normal speed of 1, which RestoreAnimationSpeed goes
    // back to.
    static constexpr float HurriedSpeed = 5, TransitionDelay = 0.23f, FromNothingDelay = 0.15f, RestoreSpeedDelay = 3;

    ~UIFormPackInfo() override;

    UIAction<> FormOpenedEvent, CloseEvent, OpenButtonClickedEvent, RestPointsButtonClickedEvent,
        PackItemsRefreshedEvent, AllCardsShownEvent;
    UIAction<FragmentData> PackItemClickedEvent;
    UIAction<> OnCardDiscoveredEvent; // It carries the card. The others wait until UnpauseFlyingCards.

    Handle<SceneObject> PackInfoGroup, PackContentGroup; // the two pages
    Handle<SceneObject> OverlaysGroup;                   // above them: the flying copies
    Handle<ZoText> Title, TitleContentMode, InfoText;
    Handle<SceneObject> InfoTextBack;
    Handle<SceneObject> PackInfoTextLayout; // counts of fragments and of rest points, or in place of both:
    Handle<SceneObject> PackInfoFromAvailableItemsTextLayout;
    Handle<ZoText> PackInfoNoRestpointsFromAvailableClassesText;
    Handle<SceneObject> CardsInfoGroup, RestPointsInfoGroup, OrLabel;
    Handle<ZoText> CardsFragmentsLabel, CardsFragmentsCounter, RestPointsCounter;
    Handle<UIScrollList> AvailableClassesScroll;
    Handle<ScrollButtonsController> AvailableClassesScrollButtons;
    Handle<LayoutElement> MiddleGroupLayoutElement, BottomGroupLayoutElement; // counts and classes; buttons
    Handle<ZO_Btn> OpenButton, RestPointsButton;
    Handle<SceneObject> PackContentCloseButton;
    Handle<UIRenderer3D> ModelRenderer;
    Handle<UIPackInfo3DRendererController> ModelController;
    Handle<UIPackInfoAnimationController> AnimationController;
    Handle<UIRaysController> Rays;
    Handle<UIDeck> PackContentDeck;
    std::vector<Handle<UIPackItemWidget>> FlyingWidgets;
    std::string InfoFragmentsGroupId, InfoFragmentsWithRestpointsGroupId, OpenGroupId, OpenWithRestpointsGroupId;
    // With available classes on show the middle group's preferred height grows from 67 to 117,
    // while the bottom group's minimum drops from 96 to 76. The extra 50 is therefore partly
    // offset by the 20 that the buttons give up.
    float MiddleGroupDefaultPrefferedHeight = 67, BottomGroupDefaultMinHeight = 96;
    float MiddleGroupAvailableClassesPrefferedHeight = 117, BottomGroupAvailableClassesMinHeight = 76;
    int32_t CenterContentCardItemsCount = 6; // More classes than these begin at the left.
    float ItemsAppearanceStartAnimationsDelay = 1.5f, ItemsFlyDelay = 0.3f, ItemsFlyTime = 0.4f;
    int32_t HarvesterIndex = -1, HarvesterModelCode = -1;

    void OnEnable() override;
    void OnDisable() override;
    void AfterFormOpened() override;

    // This is the same flag that CloseTriggerClicked tests, so a caller can tell beforehand
    // whether such a click will hurry or close.
    bool IsAnimating() const { return isAnimating; }
    ContentMode ContentType() const { return _contentType; }
    void SetContentType(ContentMode contentType);
    void SetMode(PackOpenModeType mode);
    void SetElemenentsToStartState();

    // The first page
    void SetupTitle(std::string_view title);
    void SetInfoText(std::string_view text);
    void SetupCardFragmentsCount(int32_t value);
    void SetupRestPoints(int32_t value);
    void SetupAvailableClassesCards(const std::vector<Ref<AvailableCardClassData>>& classes);
    void SetLabelsGroupsVisibility(bool cardsFragmentsIsVisible, bool restPointsIsVisible, bool hasAvailableClasses);
    void SetupOpenButton(std::string_view text, bool grayscale, bool visible);
    void SetupRestPointsButton(std::string_view text, bool grayscale, bool visible);
    Task<> GoToPackInfoState(Vector2 fromScreenPoint);

    // The second page. PackItemsRefreshedEvent tells that its cards lie in their places.
    void UpdatePackContentDeck(Ref<PackContentData> content);
    Task<> GoToPackContentState(Vector2 fromScreenPoint, bool fromNoneState);
    // This raises a flag and stops nothing by itself; the code that flies the cards has to look at
    // it. Each pause needs a matching UnpauseFlyingCards, as nothing in this header clears the
    // flag on its own.
    void PauseFlyingCards() { paused = true; }
    void UnpauseFlyingCards() { paused = false; }
    void ChangeSpeed(float speed) override;
    // This has no parameter, which lets it be described and called by name with the fixed factor.
    // Code that needs another factor uses ChangeSpeed.
    void ChangeAnimationsSpeed() { ChangeSpeedOfAll(HurriedSpeed); }
    void RestoreAnimationSpeed() { ChangeSpeedOfAll(1); }

    void OpenButtonClicked();
    void RestPointsButtonClicked();
    void CloseButtonClicked();
    // One click does one of two things, by the state at that moment. During an animation it raises
    // the speed to 5 and leaves the window open; a click after isAnimating has dropped goes the
    // same way as the close button. A player who clicks twice during one animation therefore still
    // does not close the window.
    void CloseTriggerClicked() {
        if (isAnimating)
            ChangeAnimationsSpeed();
        else
            CloseButtonClicked();
    }

private:
    using Transition = Task<> (UIPackInfoAnimationController::*)(float delay);
    static void SetupButton(const Handle<ZO_Btn>& button, std::string_view text, bool grayscale, bool visible);
    void OnAvailableClassesPopulated(UIScrollList& list);
    void OnDeckItemsRefreshed(UIDeckPackContentItemWidget& deck);
    void OnPackItemClicked(UIPackItemWidget& card);
    // The private steps take a cancellation token while the public GoTo methods take none. A new
    // step should accept the token and hand it on, or it could not stop together with the run it
    // belongs to.
    Task<> RefreshDeck(Ref<PackContentData> content, CancellationToken token);
    Task<> ShowModel(Vector2 fromScreenPoint, bool contentMode, CancellationToken token);
    // The transition is passed as a pointer to a method of the animation controller, so one
    // routine can serve different page changes. A method fits if it takes a float delay and
    // returns Task<>.
    Task<> TurnPage(Transition transition, float delay, CancellationToken token);
    Task<> ShowItems(float delay, CancellationToken token);
    Task<> Pause(float seconds, CancellationToken token);
    // The handles are taken by value, because a coroutine keeps its own copies of such parameters
    // across a suspension. A reference could outlive what it points to while the card is in the
    // air.
    Task<> FlyCard(Handle<UIPackItemWidget> copy, Handle<UIPackItemWidget> target, CancellationToken token);
    void Land(UIPackItemWidget& card);
    Task<> RestoreSpeedLater(CancellationToken token);
    void ChangeSpeedOfAll(float speed);
    Task<> Hide();

    ContentMode _contentType = ContentMode::None;
    PackOpenModeType _mode = PackOpenModeType::None;
    RunSlot _page, _restoreSpeed;
    // The counter is unsigned: lowering it at 0 would wrap round to a huge number, so it must go
    // down at most once for each card counted in.
    size_t _cardsToLand = 0;
    float _speed = 1;
    bool isAnimating = false, paused = false, _isHiding = false;

    // Members listed here can be reached by name through Boost.Describe, including the click
    // handlers. The events and HarvesterModelCode are not in the list, so code that walks the
    // description does not see them. Renaming a listed member also changes the name that such code
    // finds.
    BOOST_DESCRIBE_CLASS(
        UIFormPackInfo, (UIFormWithInfoPopup),
        (PackInfoGroup, PackContentGroup, OverlaysGroup, Title, TitleContentMode, InfoText, InfoTextBack,
         PackInfoTextLayout, PackInfoFromAvailableItemsTextLayout, PackInfoNoRestpointsFromAvailableClassesText,
         CardsInfoGroup, RestPointsInfoGroup, OrLabel, CardsFragmentsLabel, CardsFragmentsCounter, RestPointsCounter,
         AvailableClassesScroll, AvailableClassesScrollButtons, MiddleGroupLayoutElement, BottomGroupLayoutElement,
         OpenButton, RestPointsButton, PackContentCloseButton, ModelRenderer, ModelController, AnimationController,
         Rays, PackContentDeck, FlyingWidgets, InfoFragmentsGroupId, InfoFragmentsWithRestpointsGroupId, OpenGroupId,
         OpenWithRestpointsGroupId, MiddleGroupDefaultPrefferedHeight, BottomGroupDefaultMinHeight,
         MiddleGroupAvailableClassesPrefferedHeight, BottomGroupAvailableClassesMinHeight, CenterContentCardItemsCount,
         ItemsAppearanceStartAnimationsDelay, ItemsFlyDelay, ItemsFlyTime, HarvesterIndex, OpenButtonClicked,
         RestPointsButtonClicked, CloseButtonClicked, CloseTriggerClicked, PauseFlyingCards, UnpauseFlyingCards,
         ChangeAnimationsSpeed, RestoreAnimationSpeed),
        (), ())
};

} // namespace orvanta
