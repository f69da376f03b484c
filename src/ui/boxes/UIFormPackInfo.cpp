/*
 * Runs the window of a pack: it fills the info page, brings the model in, turns to the content and
 * lets cards fly from the model to their places in the deck. GoToPackInfoState and
 * GoToPackContentState each restart _page, so the steps of the page before see their token
 * cancelled. On the content page the transition comes first, then the opening, then ShowItems,
 * FlyCard and Land. The deck has to be filled before that, because ShowItems collects the cards it
 * finds there.
 */
#include "ui/boxes/UIFormPackInfo.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/boxes/HarvesterModelRendererController.h"
#include "ui/boxes/UIPackInfo3DRendererController.h"
#include "ui/boxes/UIPackInfoAnimationController.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/motion/UIRaysController.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPackInfo> registered;

UIFormPackInfo::~UIFormPackInfo() = default;

void UIFormPackInfo::OnEnable() {
    UIFormWithInfoPopup::OnEnable();
    // Both events are static and reach every form that listens, so OnDisable has to remove the
    // same two handlers.
    UIDeckPackContentItemWidget::OnDeckItemsRefreshedEvent.Add(this, &UIFormPackInfo::OnDeckItemsRefreshed);
    UIPackItemWidget::OnPackItemClickedEvent.Add(this, &UIFormPackInfo::OnPackItemClicked);
}

void UIFormPackInfo::OnDisable() {
    UIDeckPackContentItemWidget::OnDeckItemsRefreshedEvent.Remove(this, &UIFormPackInfo::OnDeckItemsRefreshed);
    UIPackItemWidget::OnPackItemClickedEvent.Remove(this, &UIFormPackInfo::OnPackItemClicked);
    UIFormWithInfoPopup::OnDisable();
}

void UIFormPackInfo::AfterFormOpened() {
    UIFormWithInfoPopup::AfterFormOpened();
    InvokeUIAction(FormOpenedEvent);
}

void UIFormPackInfo::SetContentType(ContentMode contentType) {
    // The close button is hidden only on the change to the content, and Land brings it back with
    // the last card. A repeated call leaves it alone.
    if (contentType == ContentMode::PackContent && _contentType != contentType)
        PackContentCloseButton->SetActive(false);
    _contentType = contentType;
}

void UIFormPackInfo::SetMode(PackOpenModeType mode) {
    // The exchange stores the new mode and compares the old one, so setting the same mode twice
    // leaves the groups alone.
    if (std::exchange(_mode, mode) == mode) return;
    DisableAllLogicalGroups();
    // The order must follow the values of PackOpenModeType: Open is 2 and finds OpenGroupId.
    // OpenContent and None lie past the end, so all groups stay off.
    const std::array groups{InfoFragmentsGroupId, InfoFragmentsWithRestpointsGroupId, OpenGroupId,
                            OpenWithRestpointsGroupId};
    if (const auto index = static_cast<size_t>(mode); index < groups.size()) EnableLogicalGroup(groups[index]);
}

void UIFormPackInfo::SetElemenentsToStartState() {
    for (const Handle<SceneObject>& group : {PackInfoGroup, PackContentGroup, OverlaysGroup}) group->SetActive(false);
    // _isHiding has to be cleared here, or a form shown again would ignore its close button.
    isAnimating = paused = _isHiding = false;
}

// ---- What the first page tells

void UIFormPackInfo::SetupTitle(std::string_view title) {
    Title->SetText(title);
    TitleContentMode->SetText(title);
}

void UIFormPackInfo::SetInfoText(std::string_view text) {
    InfoText->SetText(text);
    SetShown(InfoTextBack, !text.empty());
}

void UIFormPackInfo::SetupCardFragmentsCount(int32_t value) {
    const std::string count = TextHelper::ToDigitNumber(value);
    CardsFragmentsCounter->SetText(L10N::Format("ds_x_count_orange", {count}));
    CardsFragmentsLabel->SetText(L10N::Format("cf_civil_cards_label_short", {count}));
    // This label belongs to the layout without rest points; both layouts are filled, and
    // SetLabelsGroupsVisibility picks the one that shows.
    PackInfoNoRestpointsFromAvailableClassesText->SetText(L10N::Format("cf_civil_cards_label", {count}));
}

void UIFormPackInfo::SetupRestPoints(int32_t value) {
    RestPointsCounter->SetText(L10N::Format("ds_x_count_orange", {TextHelper::ToDigitNumber(value)}));
}

void UIFormPackInfo::SetLabelsGroupsVisibility(bool cardsFragmentsIsVisible, bool restPointsIsVisible,
                                               bool hasAvailableClasses) {
    // Rest points win: with both classes and rest points the usual layout stays.
    const bool namesClasses = hasAvailableClasses && !restPointsIsVisible;
    PackInfoTextLayout->SetActive(!namesClasses);
    PackInfoFromAvailableItemsTextLayout->SetActive(namesClasses);
    CardsInfoGroup->SetActive(cardsFragmentsIsVisible);
    RestPointsInfoGroup->SetActive(restPointsIsVisible);
    OrLabel->SetActive(cardsFragmentsIsVisible && restPointsIsVisible);
}

void UIFormPackInfo::SetupAvailableClassesCards(const std::vector<Ref<AvailableCardClassData>>& classes) {
    const bool has = !classes.empty();
    MiddleGroupLayoutElement->SetPreferredHeight(has ? MiddleGroupAvailableClassesPrefferedHeight
                                                     : MiddleGroupDefaultPrefferedHeight);
    BottomGroupLayoutElement->SetMinHeight(has ? BottomGroupAvailableClassesMinHeight : BottomGroupDefaultMinHeight);
    UIScrollList& list = *AvailableClassesScroll;
    list.GetSceneObject().SetActive(has);
    if (!has) return list.Clear();
    list.centerContent = std::cmp_less_equal(classes.size(), CenterContentCardItemsCount);
    // The handler is set before Refresh, so a report that comes during it is not missed.
    list.ScrollPopulated.Set({this, &UIFormPackInfo::OnAvailableClassesPopulated});
    list.Refresh({classes.begin(), classes.end()});
}

void UIFormPackInfo::OnAvailableClassesPopulated(UIScrollList& list) {
    // One report for each refresh is enough, so the handler takes itself off.
    list.ScrollPopulated.Clear();
    // A list that fits has nothing to scroll, so it is locked and its buttons are hidden.
    const bool fits = list.ContentSizeLessThenScrollSize();
    if (fits)
        list.Lock();
    else
        list.Unlock();
    AvailableClassesScrollButtons->SetActive(!fits);
}

void UIFormPackInfo::SetupButton(const Handle<ZO_Btn>& button, std::string_view text, bool grayscale, bool visible) {
    button->SetText(text);
    UIExtentions::SetGrayScale(button.Get(), grayscale);
    button->GetSceneObject().SetActive(visible);
}

void UIFormPackInfo::SetupOpenButton(std::string_view text, bool grayscale, bool visible) {
    SetupButton(OpenButton, text, grayscale, visible);
}

void UIFormPackInfo::SetupRestPointsButton(std::string_view text, bool grayscale, bool visible) {
    SetupButton(RestPointsButton, text, grayscale, visible);
}

// ---- Buttons

void UIFormPackInfo::OpenButtonClicked() {
    // The flight ends before the owner hears of the click, since the owner may turn the page in
    // answer.
    ModelController->Stop(/*setToTargetPosition=*/true);
    InvokeUIAction(OpenButtonClickedEvent);
}

void UIFormPackInfo::RestPointsButtonClicked() {
    ModelController->Stop(/*setToTargetPosition=*/true);
    InvokeUIAction(RestPointsButtonClickedEvent);
}

void UIFormPackInfo::CloseButtonClicked() {
    // Only the first click starts the hiding; the flag then stays set until the form is put back
    // to its start state.
    if (!std::exchange(_isHiding, true)) Hide().Forget();
}

Task<> UIFormPackInfo::Hide() {
    // The page is cancelled first, so no more cards set off while the form hides. CloseEvent waits
    // for the end of that animation.
    _page.Cancel();
    ModelController->Stop(/*setToTargetPosition=*/false);
    Rays->ShowHideRays(false);
    co_await AnimationController->GoToHideState(/*delay=*/0);
    InvokeUIAction(CloseEvent);
}

void UIFormPackInfo::OnPackItemClicked(UIPackItemWidget& card) {
    if (card.Data) InvokeUIAction(PackItemClickedEvent, *card.Data);
}

// ---- Turning the pages

Task<> UIFormPackInfo::ShowModel(Vector2 fromScreenPoint, bool contentMode, CancellationToken token) {
    const Handle<SceneObject> model =
        co_await SkinsHelper::GetHarvesterModel(HarvesterModelCode, token, /*forRenderer=*/true);
    // The page may have been left while the model loaded. The exception also ends the caller, so
    // the old page does not turn.
    token.ThrowIfCancelled();
    // Without a model the page still turns, and ShowItems then lands the cards without a flight.
    if (!model) co_return;
    ModelController->GetSceneObject().SetActive(true);
    ModelRenderer->SetObjectToRender(model.Get());
    // The flight is not awaited, so it runs beside the transition that follows.
    ModelController->MoveFromTo(HarvesterIndex, fromScreenPoint, contentMode).Forget();
}

// Another window may cover the form meanwhile, which stops all that moves: the page turns anew when it is back.
Task<> UIFormPackInfo::TurnPage(Transition transition, float delay, CancellationToken token) {
    // A cancelled transition comes back as a result and not as an exception, so the loop can start
    // it again.
    while ((co_await (AnimationController.Get()->*transition)(delay).Quietly()).Cancelled) {
        co_await Frame::Until([this] { return GetSceneObject().ActiveInHierarchy(); }, token);
        ModelController->Stop(/*setToTargetPosition=*/true);
    }
    // The transition takes no token, so a page left meanwhile is noticed here, before the caller
    // goes on.
    token.ThrowIfCancelled();
}

Task<> UIFormPackInfo::GoToPackInfoState(Vector2 fromScreenPoint) {
    const CancellationToken token = _page.Restart({DestroyToken()});
    RestoreAnimationSpeed();
    isAnimating = true;
    PackInfoGroup->SetActive(true);
    co_await ShowModel(fromScreenPoint, /*contentMode=*/false, token);
    co_await TurnPage(&UIPackInfoAnimationController::GoToPackInfoState, TransitionDelay, token);
    // A cancelled page does not get this far, so it cannot clear the flag that the next page has
    // set.
    isAnimating = false;
}

Task<> UIFormPackInfo::GoToPackContentState(Vector2 fromScreenPoint, bool fromNoneState) {
    using Controller = UIPackInfoAnimationController;
    const CancellationToken token = _page.Restart({DestroyToken()});
    RestoreAnimationSpeed();
    isAnimating = true;
    // Coming from the info page the model is already there, so it is loaded only when that page
    // was skipped.
    if (fromNoneState) co_await ShowModel(fromScreenPoint, /*contentMode=*/true, token);
    co_await TurnPage(fromNoneState ? &Controller::GoToPackContentStateFromNoneState
                                    : &Controller::GoToPackContentState,
                      fromNoneState ? TransitionDelay : 0, token);
    // The opening and the first card get the same extra delay, which keeps them in step.
    const float delay = fromNoneState ? FromNothingDelay : 0;
    if (HarvesterModelRendererController* model = ModelController->GetHarvesterModelController()) {
        MasterAudioHelper::Play2DSound("gui", "chest_open");
        // The callback holds its own handle to the rays and not the form, and tests it because it
        // runs later.
        model->GoToOpenState(delay, [rays = Rays] {
            if (rays) rays->ShowHideRays(true);
        });
    }
    // isAnimating stays set after this; Land clears it when the last card has arrived.
    co_await ShowItems(ItemsAppearanceStartAnimationsDelay + delay, token);
}

// ---- The cards

void UIFormPackInfo::UpdatePackContentDeck(Ref<PackContentData> content) {
    // The refresh hangs on the life of the form and not on the page, so turning the page does not
    // drop it.
    RefreshDeck(std::move(content), DestroyToken()).Forget();
}

Task<> UIFormPackInfo::RefreshDeck(Ref<PackContentData> content, CancellationToken token) {
    co_await Frame::Until([this] { return GetSceneObject().ActiveInHierarchy(); }, token);
    PackContentGroup->SetActive(true);
    PackContentDeck->Refresh(content, /*stopMoving=*/true, /*controlZeroAnchoredPosition=*/true);
    // The limit itself still scrolls: were LockItemsCount 4, three cards would lock the deck and
    // four would not.
    if (content->DataList.size() < LockItemsCount)
        PackContentDeck->Lock();
    else
        PackContentDeck->Unlock();
}

void UIFormPackInfo::OnDeckItemsRefreshed(UIDeckPackContentItemWidget& deck) {
    // Decks of other forms report through the same event, so only the form's own one is passed on.
    if (&deck == PackContentDeck->Widget()) InvokeUIAction(PackItemsRefreshedEvent);
}

Task<> UIFormPackInfo::ShowItems(float delay, CancellationToken token) {
    const auto found = PackContentDeck->GetSceneObject().GetComponentsBelow<UIPackItemWidget>(Search::ActiveOnly);
    const std::vector<Handle<UIPackItemWidget>> cards(found.begin(), found.end());
    // The count has to stand before the first card lands, as Land counts it down to find the last
    // one.
    _cardsToLand = cards.size();
    if (!ModelController->GetHarvesterModelController()) { // Nothing can fly, and the player must not be locked in.
        for (const Handle<UIPackItemWidget>& card : cards) Land(*card);
        co_return;
    }
    OverlaysGroup->SetActive(true);
    for (size_t i = 0; i < cards.size(); ++i) {
        co_await Pause(i == 0 ? delay : ItemsFlyDelay, token);
        // This card still takes off, but the Pause before the next one lasts as long as paused is
        // set.
        if (!cards[i]->Data->DiscoveredTextValue.empty()) PauseFlyingCards();
        // The copies take turns: with three of them, the fourth card flies with the first again.
        // So there must be at least one, and it has to be back before its next turn.
        FlyCard(FlyingWidgets[i % FlyingWidgets.size()], cards[i], token).Forget();
    }
}

Task<> UIFormPackInfo::Pause(float seconds, CancellationToken token) {
    const auto waits = [this] { return paused || !GetSceneObject().ActiveInHierarchy(); };
    // Time stands still while the form is paused or covered, and even a wait of 0 seconds lasts
    // until that ends. At a _speed of 2, a wait of 0.4 seconds takes 0.2.
    for (float time = 0; time < seconds || waits(); time += waits() ? 0 : Time::UnscaledDelta() * _speed)
        co_await Frame::Next(token);
}

Task<> UIFormPackInfo::FlyCard(Handle<UIPackItemWidget> copy, Handle<UIPackItemWidget> target,
                               CancellationToken token) {
    MasterAudioHelper::Play2DSound("gui", "card_fly_start");
    if (auto* model = ModelController->GetHarvesterModelController()) model->OnCardStartFlying();
    copy->GetSceneObject().SetActive(true);
    copy->Refresh(*target->Data, /*NoScale=*/true);
    co_await copy->Fly(ItemsFlyTime, ModelRenderer->GetTransform().Position(), target->GetTransform().Position());
    // Fly gets no token, so the test comes after it: a card of a page left behind must not count
    // down _cardsToLand for the new one.
    if (token.IsCancelled()) co_return;
    copy->GetSceneObject().SetActive(false);
    // A hurried pace lasts until the next landing; the cards after it fly at the usual speed
    // unless it is raised again.
    ChangeSpeed(1);
    Land(*target);
}

void UIFormPackInfo::Land(UIPackItemWidget& card) {
    // The card in the deck appears just as its flying copy is switched off.
    card.AlphaGroup->SetAlpha(1);
    card.SetInteractable(true);
    card.ShowAndStartRefreshProgress().Forget();
    card.ShowCanUpdate().Forget();
    if (--_cardsToLand == 0) {
        isAnimating = false;
        // The restart drops a restore that still waits from an earlier round.
        RestoreSpeedLater(_restoreSpeed.Restart({DestroyToken()})).Forget();
        PackContentCloseButton->SetActive(true);
        InvokeUIAction(AllCardsShownEvent);
    }
    // For the last card this event follows AllCardsShownEvent, so listeners have to expect that
    // order.
    if (!card.Data->DiscoveredTextValue.empty())
        InvokeUIAction(OnCardDiscoveredEvent, New<UIEventArgsWithObj>(this, Ref(&card)));
}

// ---- Speed

void UIFormPackInfo::ChangeSpeed(float speed) {
    // _speed sets the pace of the waits in Pause, while the copies need it for their own flights.
    _speed = speed;
    for (const Handle<UIPackItemWidget>& copy : FlyingWidgets) copy->ChangeSpeed(speed);
}

void UIFormPackInfo::ChangeSpeedOfAll(float speed) {
    // A repeated call with the current speed does not go out to the items again.
    if (_speed != speed) ChangeILocalSpeedChangableItemsSpeed(speed);
}

// The last cards count up at the pace at which they came.
Task<> UIFormPackInfo::RestoreSpeedLater(CancellationToken token) {
    co_await Frame::Delay(RestoreSpeedDelay, TimeKind::Real, token);
    ChangeILocalSpeedChangableItemsSpeed(1);
}

} // namespace orvanta
