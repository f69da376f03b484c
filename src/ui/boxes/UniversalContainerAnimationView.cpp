/*
 * Runs the opening of a box from start to end. Each new value either only prepares the model or
 * plays everything: wait for the deck, bring the box in, park the cards at it, lock the deck, open
 * the box and deal the cards. Cards are moved by handing new parameters to their view models, not
 * by touching their transforms. One token, joined from the caller's and the view's own, ends every
 * wait.
 */
#include "ui/boxes/UniversalContainerAnimationView.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/boxes/UIUniversalBoxItemViewModel.h"
#include "ui/boxes/UIUniversalContainerHarvesterView.h"
#include "ui/motion/UIRaysController.h"
#include "ui/scroll/UIDeck.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UniversalContainerAnimationView> registered;

CancellationToken UniversalContainerAnimationView::TokenFor(const Params& params) { // ends with the view as well
    // Without a token from the caller, the life of the view is the only limit.
    if (!params.CancellationToken) return DestroyToken();
    return CancellationSource::Create({*params.CancellationToken, DestroyToken()}).Token();
}

void UniversalContainerAnimationView::Show(Transform&, const std::optional<Params>& value) {
    _params = value;
    // The tasks run on by themselves and take the parameters by value, so each keeps its own copy
    // across its waits while _params may already hold a newer wish.
    if (value->StartOpenAnimation)
        PlayOpenHarvesterAnimation(*value).Forget();
    else
        SetupHarvesterFireAndForget(*value).Forget();
}

Task<> UniversalContainerAnimationView::SetupHarvesterFireAndForget(Params params) {
    // Quietly() turns a cancelled setup into a normal end, so the callback below is still reached.
    co_await SetupHarvester(params, TokenFor(params)).Quietly();
    if (_params && !IsDestroyed()) _params->OnHarvesterSetupAnimationFinished(); // of the latest wish
}

Task<> UniversalContainerAnimationView::SetupHarvester(Params params, CancellationToken token) {
    co_await harvesterView->SetupHarvesterToRenderer(params.ContainerIndex, params.TagIndex, token);
    // The materials are already set by now; only the flight is skipped. It happens once per view.
    // A wish without the animation does not set the flag, so a later one can still fly.
    if (_harvesterInitializationStarted || params.WithoutHarvesterSetupAnimation) {
        zoLog::Warn(this, "Skip harvester setup");
        co_return;
    }
    // Set before the flight is awaited, so a second call during the flight does not start another.
    _harvesterInitializationStarted = true;
    if (token.IsCancelled()) co_return;
    Vector3 start;
    float duration = harvesterSetupDuration, alpha = 0;
    const RectTransform* plane = RectTransform::Of(harvesterView->GetTransform().Parent());
    // With a usable screen point the box starts there, partly visible, by default at alpha 0.4 for
    // 0.6 seconds. Otherwise it fades in from 0 over 0.5 seconds.
    if (params.fromScrPoint && plane && _uiCamera &&
        plane->ScreenToWorld(*params.fromScrPoint, _uiCamera->CameraComponent.Get(), start)) {
        duration = harvesterSetupDurationFromPosition;
        alpha = harvesterSetupStartAlphaFromPosition;
    }
    co_await harvesterView->MoveFromTo(start, harvesterDefaultPosition->Position(), duration, alpha, token);
}

Task<> UniversalContainerAnimationView::PlayOpenHarvesterAnimation(Params params) {
    const CancellationToken token = TokenFor(params);
    // The deck's widget may come later than this view, and its transform is needed below as the
    // cards' final parent.
    if (co_await Frame::Until([this] { return !deck || deck->Widget(); }, token).Quietly()) co_return;
    co_await SetupHarvester(params, token).Quietly();
    // Up to here a cancel ends the task without calling either callback. Once the opening has
    // begun, the end callback is called in any case.
    if (token.IsCancelled()) co_return;
    params.OnHarvesterSetupAnimationFinished();

    // The deck comes first and the box second, in the order of the struct's fields; swapped, the
    // cards would fly the wrong way.
    const UniversalContainerItemParams waiting{AnimationItemState::Initial, &deck->Widget()->GetTransform(),
                                               &harvesterDefaultPosition->GetSceneObject().GetTransform(),
                                               itemFlyAnimationTime};
    // All cards are parked at the box before the first one is dealt.
    for (const auto& item : params.ItemViews) item->SetOpenAnimationViewData(waiting);
    deck->Lock();
    MasterAudioHelper::Play2DSound("gui", "chest_open");
    harvesterView->StartOpenAnimation();
    const bool wasCancelled = co_await Frame::Delay(itemsFlyAnimationDelayTime, TimeKind::Real, token).Quietly();
    if (!wasCancelled) {
        if (_raysController) _raysController->ShowHideRays(true);
        co_await ShowItems(params, waiting, token);
    }
    // Reached after a full run and after a cancel alike, so the lock taken above is given back on
    // both paths.
    if (deck) deck->Unlock();
    params.OnAnimationEndCallback();
}

Task<> UniversalContainerAnimationView::ShowItems(Params params, UniversalContainerItemParams itemParams,
                                                  CancellationToken token) {
    const auto hand = [&](size_t i, AnimationItemState state) {
        itemParams.AnimationItemState = state;
        params.ItemViews[i]->SetOpenAnimationViewData(itemParams);
    };
    // A negative count becomes 0 before the cast; otherwise it would turn into a huge unsigned
    // number and every card would fly.
    const auto flying = size_t(std::max(itemsToAnimateCount, 0));
    for (size_t i = 0; i < params.ItemViews.size(); ++i) {
        params.ItemViews[i]->SetItemActivity(true);
        if (i < flying) {
            hand(i, AnimationItemState::Fly);
            MasterAudioHelper::Play2DSound("gui", "card_fly_start");
            // The pause is as long as one flight, so at normal speed a card starts when the one
            // before has landed. With 12 cards and the defaults, cards 0 to 9 take 0.2 seconds
            // each, 2 seconds in all.
            if (co_await Frame::Delay(itemFlyAnimationTime, TimeKind::Real, token).Quietly()) co_return;
        } else {
            // One frame passes before the first card that does not fly; in the example card 10
            // waits for it and card 11 follows in the same frame.
            if (i == flying && co_await Frame::Next(token).Quietly()) co_return;
            hand(i, AnimationItemState::Final);
        }
    }
}

} // namespace orvanta
