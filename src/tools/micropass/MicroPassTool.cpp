/*
 * Runs a window that shows one pass at a time, chosen by _currentPassCode, with its rewards, squad
 * ranking, comic and paid line. Clicks arrive through the events wired in Listen; handlers act
 * through MicroPassHelper, and RefreshViewModel writes the helper's present data into _viewModel.
 * Two flags keep this in order: a refresh is skipped while IsAnimationBusy is set, and clicks on
 * rewards, passes, comics and purchases are ignored while ClaimRewardIsRunning is set. After a
 * wait, the token, the pass code or IsDestroying is looked at again, for the window may have
 * closed or moved to another pass.
 */
#include "tools/micropass/MicroPassTool.h"

#include "app/managers/MessagesManager.h"
#include "app/signals/PassSignals.h"
#include "assets/remote/TextureDownloadHelper.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Resources.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/story/ComicsHelper.h"
#include "features/story/ComicsLoader.h"
#include "localisation/L10N.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/MessageBoxData.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/micropass/MicroPassPresale.h"
#include "ui/micropass/UIFormMicroPass.h"
#include "ui/story/ComicData.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = MicroPassTool;
using Texts = GlobalConstants::DialogStrings;
using Status = MicroPassRewardItemStatus;

MicroPassTool::MicroPassTool(MapView* view, Data data, MicroPassHelper& microPassHelper, ComicsHelper& comicsHelper,
                             ComicsLoader& comicsLoader, TextureDownloadHelper& pictures)
    : ToolBase(view)
    , _currentPassCode(data.Code)
    , _microPassHelper(microPassHelper)
    , _comicsHelper(comicsHelper)
    , _comicsLoader(comicsLoader)
    , _pictures(pictures)
    , _viewModel(New<UIFormMicroPassViewModel>()) {}

MicroPassTool::~MicroPassTool() = default;

// Another such tool may have answered the question in the meantime.
template <class R, class... Args>
static void Answer(Callback<R(Args...)>& question, const Callback<R(Args...)>& answer, bool listen) {
    // The slot holds one answer and the latest tool to listen wins. If tool A opens, then B, and A
    // closes, the slot no longer equals A's answer, so B's stays in place.
    if (listen)
        question = answer;
    else if (question == answer)
        question = nullptr;
}

// The same list serves for subscribing and for letting go, so an event added here is also
// released. Many of these events are static and shared by all view models of their kind; those of
// _viewModel belong to this window alone.
void MicroPassTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(MicroPassRewardViewModel::OnRewardClicked, &Tool::OnRewardClicked);
    wire(OfferRewardWidgetViewModel::InfoButtonWithArgsClicked, &Tool::OnRewardInfoClicked);
    wire(MicroPassFormButtonViewModel::OnMicroPassButtonClicked, &Tool::OnMicroPassButtonClicked);
    wire(MicroPassRatingWidget::OnSquadInfoClickedEvent, &Tool::OnSquadInfoClicked);
    wire(MicroPassComicsViewModel::ComicsWidgetClicked, &Tool::OnComicsClicked);
    wire(PresaleOfferViewModel::OnPresaleOfferClicked, &Tool::TellThatNothingIsSold);
    Answer(MicroPassRatingViewModel::LoadTopSquadsEvent, {this, &Tool::LoadTopSquads}, listen);
    Answer(MicroPassComicsViewModel::LoadComicDataEvent, {this, &Tool::LoadComicData}, listen);
    wire(_viewModel->OnCloseEvent, &Tool::OnClose);
    wire(_viewModel->OnBuyPremiumClicked, &Tool::OnBuyPremium);
    wire(_viewModel->OnUnlockLevelClicked, &Tool::OnUnlockLevel);
    wire(Holder::LibModel->ModelChangedCallback, &Tool::OnModelChanged);
    wire.Signal<RefreshMicroPassesSignal>(*Holder::Signals, &Tool::OnRefresh);
}

void MicroPassTool::AddAllForms() {
    ShowFormModal<UIFormMicroPass>([this](UIFormMicroPass& form) { FormPassInit(form); });
}

void MicroPassTool::FormPassInit(UIFormMicroPass& form) {
    // The timings are copied before the refresh below, because that refresh may already start the
    // progress animation.
    _viewModel->ProgressAnimationDuration = form.ProgressDuration;
    _viewModel->ProgressRewardDelay = form.RewardDelay;
    const Ref<MicroPassButton> button = _microPassHelper.GetMicroPassesButton(_currentPassCode);
    // The pass can have gone between the request for the window and the arrival of its form.
    if (!button) return OnClose();
    // Remembers how the pass stood when it was opened; ShowPass compares later states with this.
    _allRewardsClaimed[_currentPassCode] = button->MicroPass->AllRewardsClaimed;
    RefreshViewModel(/*scrollToAnimatedItem=*/true);
    form.SetViewModel(_viewModel);
    // A running animation does its own scrolling, so the jump is made only when none was started.
    if (!_viewModel->IsAnimationBusy.Value()) _viewModel->ScrollTo(GetScrollIndex(), /*instantly=*/true);
}

void MicroPassTool::OnClose() {
    Destroy(false);
}

void MicroPassTool::Destroy(bool stopAllJobs) {
    // Closing can be asked for more than once, by the close event and by the box that tells of the
    // end, and the cleanup must run a single time.
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    _viewModel->StopAnimation();
    _pictures.RestorePoolSize();
    // The loaded pages are kept while a comic is still on show, since it draws from them.
    if (!_comicsHelper.IsComicsActive()) _comicsLoader.Clear();
}

// ---- The pass that is shown

static std::optional<int32_t> ScrollIndexOf(const Ref<MicroPassButton>& button) {
    // Picks the first reward that can be claimed, or else the current item. With a first index of
    // 3 and a current item of 7 it gives 3; with -1 and 7 it gives 7. A pass that is missing or
    // fully claimed gives no index.
    if (!button || button->MicroPass->AllRewardsClaimed) return {};
    const int32_t first = button->MicroPass->FirstAvalilableToClaimRewardIndex;
    return first >= 0 ? first : button->MicroPass->CurrentItemIndex;
}

std::optional<int32_t> MicroPassTool::GetScrollIndex() const {
    return ScrollIndexOf(_microPassHelper.GetMicroPassesButton(_currentPassCode));
}

// A row that moves on by itself puts another reward under the finger.
void MicroPassTool::ScrollOn() {
    // Looks the pass up anew, as a claim or a wait may have come before; if it has gone, the row
    // stays where it is.
    if (const Ref<MicroPassButton> button = _microPassHelper.GetMicroPassesButton(_currentPassCode))
        _viewModel->ScrollTo(GetScrollIndex(), /*instantly=*/false, button->MicroPass->RowsToTakeFrom());
}

void MicroPassTool::RefreshViewModel(bool scrollToAnimatedItem) {
    if (IsDestroying() || _viewModel->IsAnimationBusy.Value()) return; // The animation ends with a refresh.
    // Three cases: the pass exists and is shown; it has vanished during a claim, and only the
    // timer text changes so that the claim can finish; or it has vanished otherwise, and the
    // player is told. Claim refreshes once more at its end to reach the last case.
    if (const auto button = _microPassHelper.GetMicroPassesButton(_currentPassCode))
        ShowPass(button, scrollToAnimatedItem);
    else if (ClaimRewardIsRunning && !_viewModel->ShowPresale.Value())
        _viewModel->SetIsOverToButtonTimerText(_currentPassCode);
    else
        TellThatItIsOver();
}

// Rewards that can be had already can be taken while the progress still moves.
static void CopyStatus(const Ref<MicroPassRewardItem>& from, const Ref<MicroPassRewardItem>& to) {
    if (from && to) to->status = from->status;
}

static void CopyStatusOfFirstRewards(const MicroPassData& from, const Ref<MicroPassButton>& to) {
    const std::vector<MicroPassReward>& rows = to->MicroPass->Rewards;
    // A missing index becomes -1 and then the largest size_t, so the range check below rejects it
    // together with an index that is too high. Both lists are checked, as they may differ in
    // length.
    const size_t index = size_t(ScrollIndexOf(to).value_or(-1));
    if (index >= rows.size() || index >= from.Rewards.size()) return;
    const Ref<MicroPassItem> source = from.Rewards[index].PassItem, target = rows[index].PassItem;
    if (!source || !target) return;
    CopyStatus(source->Free, target->Free);
    CopyStatus(source->Paid, target->Paid);
}

void MicroPassTool::ShowPass(const Ref<MicroPassButton>& button, bool scrollToAnimatedItem) {
    const MicroPassData& pass = *button->MicroPass;
    UIFormMicroPassModel model{.Buttons = _microPassHelper.GetMicroPassesButtons()->Buttons, .Shown = button};
    // Needs the pass to have been fully claimed when it was opened and to be so now. If the last
    // reward is taken while the window is open, the remembered value is still false and the
    // rewards stay in view.
    const bool allTaken = _allRewardsClaimed[_currentPassCode] && pass.AllRewardsClaimed;
    model.OnlyTopSquads = allTaken || pass.EventForPlayerEndedByTopCooldown;
    const Ref<MicroPassButton> previous = _microPassHelper.TryGetPreviousButton(_currentPassCode);
    // Progress made since the last showing is played as an animation: the old button is shown
    // first and moves up to the new total. Without an older, lower total the present button is
    // shown at once.
    if (!button->Presale && previous && previous->ProgressTotal < button->ProgressTotal) {
        CopyStatusOfFirstRewards(pass, previous);
        model.Shown = previous;
        // With an old total of 40 and a new one of 100 the bar has 60 to go. The model still shows
        // the old button until CompleteCallback runs.
        model.ProgressAnimationData = {.Progress = button->ProgressTotal - previous->ProgressTotal,
                                       .ScrollToFirstRewardToClaim = !scrollToAnimatedItem,
                                       .CompleteCallback = {this, &Tool::OnAnimationComplete}};
    }
    _viewModel->SetModel(std::move(model));
}

void MicroPassTool::OnAnimationComplete() {
    // The old button is dropped before the refresh; otherwise ShowPass would find the same
    // difference and play the animation again.
    _microPassHelper.ResetPreviousButton(_currentPassCode);
    RefreshViewModel(/*scrollToAnimatedItem=*/false);
}

// The box takes the place of this tool, which ends with it.
void MicroPassTool::TellThatItIsOver() {
    const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr;
    const Ref<MicroPassButton> shown = _viewModel->Model.Shown;
    // A presale, or a window that has not shown a pass yet, has no ended event to report and
    // simply closes.
    if (!root || !shown || shown->Presale) return OnClose();
    // The title is copied now, as the form of the box may be set up later.
    const std::string name = _viewModel->Title.Value();
    const auto tell = [name](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, name, Texts::EventIsOver.Text());
    };
    // The captured Ref keeps this tool alive until the box is destroyed.
    const auto close = [self = Ref(this)](const UIEventArgs&) { self->OnClose(); };
    root->AddMessageBoxTool({.Modal = true, .SetUp = tell, .Destroyed = close}).Forget();
}

void MicroPassTool::OnMicroPassButtonClicked(int32_t code) {
    // Changing the pass in the middle of a claim would make its later steps work on the wrong
    // code, since they read _currentPassCode again.
    if (ClaimRewardIsRunning || code == _currentPassCode) return;
    const Ref<MicroPassButton> button = _microPassHelper.GetMicroPassesButton(code);
    // A pass without an end date gets 0 and never counts as over. With an end of 1000 it is over
    // from server second 1000 on, that second included.
    const int32_t end = button ? button->EndDate().value_or(0) : 0;
    const bool isOver = end > 0 && Holder::SyncQueue->ServerTimeSec() >= end;
    if (!button || isOver) return ShowMessage(Texts::EventIsOver.Text());
    // Must come before the refresh, which turns back while an animation is busy and would leave
    // the old pass on screen.
    _viewModel->StopAnimation();
    _currentPassCode = code;
    // The ranking belongs to the pass just left, so the next request has to load anew.
    _cachedTopSquads.reset();
    _allRewardsClaimed[_currentPassCode] = button->MicroPass->AllRewardsClaimed;
    RefreshViewModel(/*scrollToAnimatedItem=*/true);
    if (!_viewModel->IsAnimationBusy.Value()) _viewModel->ScrollTo(GetScrollIndex(), /*instantly=*/true);
}

// ---- Rewards

void MicroPassTool::OnRewardClicked(MicroPassRewardViewModel& reward, ZO_Btn* button) {
    if (!IsDestroying() && !ClaimRewardIsRunning) Claim(&reward, button).Forget();
}

// Reward and button are taken as Ref and Handle rather than as plain references, because the steps
// wait in between and the click that brought them is long over.
Task<> MicroPassTool::Claim(Ref<MicroPassRewardViewModel> reward, Handle<ZO_Btn> button) {
    ClaimRewardIsRunning = true;
    try {
        co_await ClaimSteps(reward, button);
    } catch (...) {
        // Errors are caught and logged here so that the flag below is cleared whatever happens;
        // left set, it would block further clicks.
        zoLog::Error("MicroPassTool", std::current_exception());
    }
    ClaimRewardIsRunning = false;
    // The pass may have ended during the claim, when the refresh only changed the timer text. The
    // flag has to be down by now for the refresh to tell the player.
    if (!_microPassHelper.GetMicroPassesButton(_currentPassCode)) RefreshViewModel(/*scrollToAnimatedItem=*/false);
}

Task<> MicroPassTool::ClaimSteps(Ref<MicroPassRewardViewModel> reward, Handle<ZO_Btn> button) {
    using Limit = InventoryHelper::CheckRewardLimitResult;
    const Ref<MicroPassRewardItem> item = reward->Model;
    // The view may lag behind the model, so a reward already received is passed over without a
    // word.
    if (item->status == Status::Received) co_return;
    if (item->rewardError) {
        const std::string error = item->rewardError->Text();
        // A reward that lacks only the paid pass explains itself in a bubble at the button; other
        // errors appear as a message.
        co_return item->status == Status::LockedWithoutPaidPass ? ShowInfo(error, button.Get()) : ShowMessage(error);
    }
    if (const auto error = _microPassHelper.CanClaimReward(_currentPassCode, item->passType))
        co_return ShowMessage(error->Text());
    // Boxes take a path of their own: they are claimed first and opened afterwards, without the
    // claim animation or the inventory check.
    if (item->reward->BoxReward) co_return co_await ClaimBox(item);
    Limit limit = Limit::NoLimit;
    const auto code = Strings::ParseInt(item->code);
    // The inventory limit is checked only for a rarity reward of the free line whose code reads as
    // a number; in other cases the limit stays NoLimit.
    if (item->reward->RarityReward && code && item->passType == MicroPassType::free)
        limit = co_await InventoryHelper::CheckInventoryItemLimit(*this, *code, item->reward->RarityReward->CountValue,
                                                                  ToolCancellationToken());
    // The check can wait for the player, so the tool may have been closed meanwhile. Nothing has
    // been claimed up to here, and stopping costs nothing.
    if (limit == Limit::Cancel || IsDestroying()) co_return;
    // With SellLimit the animation is left out, but the claim below is still made.
    if (limit != Limit::SellLimit) co_await PlayClaimAnimation(reward);
    _microPassHelper.ClaimReward(_currentPassCode, item->passType);
    ScrollOn();
}

Task<> MicroPassTool::ClaimBox(Ref<MicroPassRewardItem> item) {
    // The claim yields the changes from which the boxes are read; without changes there is nothing
    // to open.
    const auto changes = _microPassHelper.ClaimReward(_currentPassCode, item->passType);
    if (!changes) co_return;
    // Taken before the wait, so that the check after the boxes still refers to the token this
    // claim began with.
    const CancellationToken token = ToolCancellationToken();
    co_await Holder::UniversalBoxHelper->OpenBoxes(*this, UniversalBoxHelper::GetBoxes(*changes), token,
                                                   /*startDelay=*/0.4f);
    if (!token.IsCancelled()) ScrollOn();
}

// An animation that never ends must not hold up the claim.
Task<> MicroPassTool::PlayClaimAnimation(Ref<MicroPassRewardViewModel> reward) {
    constexpr float MostSeconds = 5;
    MasterAudioHelper::Play2DSound("gui", "micro_pass_claim");
    // Shared with the callback, which may still fire after the time limit has ended this coroutine
    // and its locals.
    const auto ended = std::make_shared<bool>(false);
    const auto data = New<AnimationData>();
    data->OnComplete = [ended] { *ended = true; };
    reward->StartClaimAnimation(data);
    // Real time sets the limit: begun at second 100, the wait ends at the latest just after 105,
    // and the claim goes on.
    const float till = Time::Real() + MostSeconds;
    co_await Frame::Until([ended, till] { return *ended || Time::Real() > till; }, ToolCancellationToken()).Quietly();
}

void MicroPassTool::OnRewardInfoClicked(const Ref<OfferRewardWidgetModel>& reward, ZO_Btn* button) {
    if (reward->BoxReward)
        Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, reward->BoxReward->BoxId).Forget();
    else
        ShowInfo(reward->GetRewardInfo(), button);
}

void MicroPassTool::ShowInfo(const std::string& text, ZO_Btn* button) {
    // The button may be missing by now, and a bubble without a place or a text is not shown.
    if (!button || text.empty()) return;
    const Vector3 place = button->GetTransform().Position();
    const auto bubble = New<PopupTextData>();
    bubble->Show = true;
    bubble->Text = text;
    bubble->Position = &button->rectTransform();
    // The sign of the position tells the half of the screen, so the bubble leans towards the
    // middle. A button at x 3, y -2 gets a pivot of 0.8 and the arrow at the bottom.
    bubble->Pivot = place.x > 0 ? 0.8f : 0.2f;
    bubble->ArrowPosition =
        place.y > 0 ? UIUniversalPopupWidget::ArrowPosition::top : UIUniversalPopupWidget::ArrowPosition::bottom;
    // The length is judged now and kept as a flag, since the widget only arrives when the bubble
    // is set up.
    bubble->OnSetupCallback = [isLong = Strings::Units(text).size() > LargeTextLength](UIPopupInfoTextWidget* widget) {
        widget->SetWordWrap(true);
        widget->SetPreferredWidth(isLong ? PopupLargeTextWidth : PopupDefaultWidth);
    };
    _viewModel->ShowHideInfoPopup.SetValue(bubble);
}

// ---- The ranking of squads

Task<MicroPassTopSquads> MicroPassTool::LoadTopSquads(std::string passId, Callback<void()> startsLoading) {
    // The cache has two layers: an empty outer value means that nothing was asked yet, an empty
    // inner one that the answer brought no ranking. Such an answer is kept too and gives an empty
    // result below.
    if (!_cachedTopSquads) {
        startsLoading();
        // Remembers which pass the question was for. If the player moves from pass 7 to pass 9
        // while it loads, the answer for 7 is reported as cancelled and not cached under 9.
        const int32_t code = _currentPassCode;
        const CancellationToken token = ToolCancellationToken();
        const auto top = co_await _microPassHelper.GetTopSquads(std::move(passId), token);
        if (token.IsCancelled() || code != _currentPassCode) co_return {.IsCancelled = true};
        _cachedTopSquads = top;
    }
    if (!*_cachedTopSquads) co_return {};
    const Halvex::TopSquadsForMicropassResponse& top = **_cachedTopSquads;
    co_return {.Items = *top.TopSquads, .Time = DateTimeUtils::UtcToLocalShortString(top.UpdatedAt)};
}

void MicroPassTool::OnSquadInfoClicked(int32_t squadId) {
    // The squad window opens only above the main builder tool and after its login check; with
    // another active tool the click does nothing.
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    if (root && root->OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), squadId)).Forget();
}

// ---- The comic of a pass

Task<Handle<ComicData>> MicroPassTool::LoadComicData(std::string path) {
    return _comicsLoader.Load(std::move(path), ToolCancellationToken());
}

void MicroPassTool::OnComicsClicked(const Ref<MicroPassArtItem>& item) {
    ShowComicsInternal(item).Forget();
}

// The exchange stands last in the test below, so _showsComic is set only when no claim runs and
// there is a path. Placed earlier, a refused click would leave it set and bar later comics.
Task<> MicroPassTool::ShowComicsInternal(Ref<MicroPassArtItem> item) {
    // The second press of a double click would take the pictures away from what the first has opened.
    if (ClaimRewardIsRunning || item->ComicsPath.empty() || std::exchange(_showsComic, true)) co_return;
    LockablePagesComic comic{co_await LoadComicData(item->ComicsPath)};
    if (comic.Data) {
        // The locks are carried over by position: page view model 0 decides on page 0 of the
        // comic, and so on.
        const auto pages = _viewModel->GetComicsViewModels();
        for (size_t i = 0; i < pages.size(); ++i) comic.SetPageLocked(int32_t(i), pages[i]->IsLocked.Value());
        // Opens at the page that was clicked. An index of 4 stays 4, while a missing or negative
        // one becomes 0.
        co_await _comicsHelper.ShowComics(std::move(comic), ToolCancellationToken(),
                                          std::max(item->PageIndex().value_or(0), 0));
    }
    _showsComic = false;
}

// ---- The paid line, and the stage that fills

void MicroPassTool::TellThatNothingIsSold() {
    ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
}

void MicroPassTool::OnBuyPremium() {
    const Ref<MicroPassButton> button = _microPassHelper.GetMicroPassesButton(_currentPassCode);
    if (ClaimRewardIsRunning || !button) return;
    // A paid line priced as an in-app purchase only brings the message; one priced in a resource
    // is unlocked through the helper, which gets this tool to work with.
    if (button->MicroPass->UnlockPaidLineData.InApp)
        TellThatNothingIsSold();
    else
        _microPassHelper.UnlockMicroPassPaidLineForResource(_currentPassCode, *this);
}

void MicroPassTool::OnUnlockLevel() {
    // ConfirmFill is handed on as a callback, so the question about the price comes only once the
    // helper's own prompts are through.
    if (!ClaimRewardIsRunning)
        _microPassHelper.CheckFillCurrentRewardProgressPrompts(*this, _currentPassCode, {this, &Tool::ConfirmFill});
}

void MicroPassTool::ConfirmFill() {
    const auto answer = _microPassHelper.GetFillProgressMessageBoxData(_currentPassCode);
    if (!answer) return;
    // An answer without box data means that the fill cannot be offered; its error is shown if it
    // has one.
    if (!answer->MessageBoxData) {
        if (answer->Error) ShowMessage(answer->Error->Text(), MessageDetailsType::Critical);
        return;
    }
    // The box data is copied into the lambda, because the answer is a local that ends with this
    // method.
    const auto ask = [data = *answer->MessageBoxData](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, data);
    };
    const auto fill = [this](const UIEventArgs&) { _microPassHelper.FillCurrentRewardProgress(_currentPassCode); };
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = Owned(this, fill)}).Forget();
}

void MicroPassTool::OnModelChanged(const Changes& changes) {
    // Changes are keyed by the pass code as text, so pass 12 is looked up as "12". A paid line
    // bought for another pass does not move the rows shown here.
    if (changes.FindChange(WorldSections::MicroPasses, std::to_string(_currentPassCode), "paid_line_bought"))
        ScrollToIndexWidthDelayAsync(0.1f).Forget();
}

Task<> MicroPassTool::ScrollToIndexWidthDelayAsync(float delay) {
    // Scrolls only if the wait ran its course; when the tool's token cuts it short, the rows are
    // left alone.
    if (!co_await Frame::Delay(delay, TimeKind::Unscaled, ToolCancellationToken()).Quietly()) ScrollOn();
}

} // namespace orvanta
