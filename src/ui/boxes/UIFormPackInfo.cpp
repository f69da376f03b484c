#include "ui/boxes/UIFormPackInfo.h"

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/AvailableCardClassData.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/boxes/HarvesterModelRendererController.h"
#include "ui/boxes/UIAvailableCardItem.h"
#include "ui/boxes/UIPackInfo3DRendererController.h"
#include "ui/boxes/UIPackInfoAnimationController.h"
#include "ui/boxes/UIPackItemWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIForm.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/motion/UIRaysController.h"
#include "ui/scroll/UIDeck.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPackInfo> registered;

UIFormPackInfo::~UIFormPackInfo() = default;

void UIFormPackInfo::OnDisable() {
    isAnimating = paused = _isHiding = false;
    UIForm::OnDisable();
}

void UIFormPackInfo::SetupCounts(int32_t fragments, int32_t restPoints) {
    CardsInfoGroup->SetActive(fragments > 0);
    RestPointsInfoGroup->SetActive(restPoints > 0);
    OrLabel->SetActive(fragments > 0 && restPoints > 0);
    CardsFragmentsCounter->SetText(L10N::Format("ds_x_count_orange", {TextHelper::ToDigitNumber(fragments)}));
    RestPointsCounter->SetText(L10N::Format("ds_x_count_orange", {TextHelper::ToDigitNumber(restPoints)}));
}

void UIFormPackInfo::SetupAvailableClassesCards(const std::vector<Ref<AvailableCardClassData>>& classes) {
    for (const Ref<AvailableCardClassData>& card : classes) {
        UIAvailableCardItem* item = SceneObject::Instantiate(*AvailableClassPrefab, *AvailableClasses);
        item->GetSceneObject().SetActive(true);
        item->RefreshBase(card);
    }
}

void UIFormPackInfo::OpenButtonClicked() {
    ModelController->Stop(/*setToTargetPosition=*/true);
    InvokeUIAction(OpenButtonClickedEvent);
}

void UIFormPackInfo::RestPointsButtonClicked() {
    ModelController->Stop(/*setToTargetPosition=*/true);
    InvokeUIAction(RestPointsButtonClickedEvent);
}

void UIFormPackInfo::CloseButtonClicked() {
    if (!std::exchange(_isHiding, true)) Hide().Forget();
}

Task<> UIFormPackInfo::Hide() {
    const Ref self(this);
    _page.Cancel();
    ModelController->Stop(/*setToTargetPosition=*/false);
    Rays->ShowHideRays(false);
    co_await AnimationController->GoToHideState(/*delay=*/0);
    InvokeUIAction(CloseEvent);
}

// ---- Pages

CancellationToken UIFormPackInfo::ShowPage(SceneObject& page) {
    page.SetActive(true);
    PackContentCloseButton->SetActive(false);
    ChangeSpeed(1);
    isAnimating = true;
    return _page.Restart({DestroyToken()});
}

Task<> UIFormPackInfo::Pause(float seconds, CancellationToken token) {
    for (float time = 0; time < seconds || paused; time += paused ? 0 : Time::UnscaledDelta() * _speed)
        co_await Frame::Next(token);
}

Task<> UIFormPackInfo::ShowModel(Vector2 fromScreenPoint, bool contentMode, CancellationToken token) {
    const Handle<SceneObject> model =
        co_await SkinsHelper::GetHarvesterModel(HarvesterModelCode, token, /*forRenderer=*/true);
    token.ThrowIfCancelled();
    if (!model) co_return;
    ModelController->GetSceneObject().SetActive(true);
    ModelRenderer->SetObjectToRender(model.Get());
    ModelController->MoveFromTo(HarvesterIndex, fromScreenPoint, contentMode).Forget();
}

Task<> UIFormPackInfo::GoToPackInfoState(Vector2 fromScreenPoint) {
    const Ref self(this);
    const CancellationToken token = ShowPage(*PackInfoGroup);
    co_await ShowModel(fromScreenPoint, /*contentMode=*/false, token);
    co_await AnimationController->GoToPackInfoState(TransitionDelay);
    isAnimating = false;
}

Task<> UIFormPackInfo::GoToPackContentState(Vector2 fromScreenPoint, Ref<PackContentData> content) {
    const Ref self(this);
    const bool fromNothing = !PackInfoGroup->ActiveSelf();
    const CancellationToken token = ShowPage(*PackContentGroup);
    co_await Frame::Until([this] { return GetSceneObject().ActiveInHierarchy(); }, token);
    PackContentDeck->Refresh(content, /*stopMoving=*/true, /*controlZeroAnchoredPosition=*/true);
    content->DataList.size() < LockItemsCount ? PackContentDeck->Lock() : PackContentDeck->Unlock();
    const auto found = PackContentDeck->GetSceneObject().GetComponentsBelow<UIPackItemWidget>(Search::ActiveOnly);
    const std::vector<Handle<UIPackItemWidget>> cards(found.begin(), found.end());
    _cardsToLand = cards.size();
    if (fromNothing) co_await ShowModel(fromScreenPoint, /*contentMode=*/true, token);
    co_await (fromNothing ? AnimationController->GoToPackContentStateFromNoneState(TransitionDelay)
                          : AnimationController->GoToPackContentState(/*delay=*/0));
    token.ThrowIfCancelled();
    HarvesterModelRendererController* model = ModelController->GetHarvesterModelController();
    if (!model) { // Without a model nothing can fly, and the player must not be locked in.
        for (const auto& card : cards) Land(*card);
        co_return;
    }
    const float delay = fromNothing ? FromNothingDelay : 0;
    MasterAudioHelper::Play2DSound("gui", "chest_open");
    model->GoToOpenState(delay, [rays = Rays] {
        if (rays) rays->ShowHideRays(true);
    });
    for (size_t i = 0; i < cards.size(); ++i) {
        co_await Pause(i == 0 ? ItemsAppearanceStartAnimationsDelay + delay : ItemsFlyDelay, token);
        paused = !cards[i]->Data->DiscoveredTextValue.empty();
        FlyCard(FlyingWidgets[i % FlyingWidgets.size()], cards[i], token).Forget();
    }
}

Task<> UIFormPackInfo::FlyCard(Handle<UIPackItemWidget> copy, Handle<UIPackItemWidget> target,
                               CancellationToken token) {
    const Ref self(this);
    MasterAudioHelper::Play2DSound("gui", "card_fly_start");
    if (auto* model = ModelController->GetHarvesterModelController()) model->OnCardStartFlying();
    copy->GetSceneObject().SetActive(true);
    copy->Refresh(*target->Data, /*NoScale=*/true);
    co_await copy->Fly(ItemsFlyTime, ModelRenderer->GetTransform().Position(), target->GetTransform().Position());
    if (token.IsCancelled()) co_return;
    copy->GetSceneObject().SetActive(false);
    ChangeSpeed(1);
    Land(*target);
}

void UIFormPackInfo::Land(UIPackItemWidget& card) {
    card.AlphaGroup->SetAlpha(1);
    card.SetInteractable(true);
    card.ShowAndStartRefreshProgress().Forget();
    card.ShowCanUpdate().Forget();
    if (--_cardsToLand == 0) {
        isAnimating = false;
        PackContentCloseButton->SetActive(true);
        InvokeUIAction(AllCardsShownEvent);
    }
    if (!card.Data->DiscoveredTextValue.empty())
        InvokeUIAction(OnCardDiscoveredEvent, New<UIEventArgsWithObj>(this, Ref(&card)));
}

void UIFormPackInfo::ChangeSpeed(float speed) {
    _speed = speed;
    for (const auto& copy : FlyingWidgets) copy->ChangeSpeed(speed);
    ModelController->ChangeSpeed(speed);
    AnimationController->ChangeSpeed(speed);
}

} // namespace orvanta
