/*
 * Runs the window that previews a box or opens several in a row, and gives other tools coroutines
 * that put this window up as their child and report how it ended. Setting up the form asks a Lua
 * function for the content and fills the view model; in the mode without preview it also starts
 * the first opening, which otherwise waits for the open event. Each opening lowers a shared
 * counter, and each loot event opens the next box or closes the tool. The result has to be written
 * before Destroy, because the callback and the waiting coroutine read it from then on.
 */
#include "tools/boxes/UniversalBoxTool.h"

#include "app/managers/MessagesManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/skins/FragmentsObserver.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/Label.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/boxes/CardInfo.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/boxes/UIFormUniversalBox.h"
#include "ui/boxes/UIUniversalBoxItemViewModel.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/skins/DroppedCardFragmentViewModelBase.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = UniversalBoxTool;
using Mode = UniversalBox::PreviewMode;

Ref<Tool> UniversalBoxTool::Create(MapView* view, ToolSetupData setup) {
    return FactorySlot<Tool>().Create(view, std::move(setup));
}

// The count is taken from the member, not from the parameter, which has been moved from by then.
// This relies on _toolSetupData being declared before _boxesCountToOpen.
UniversalBoxTool::UniversalBoxTool(MapView* view, ToolSetupData setup)
    : ToolBase(view)
    , _toolSetupData(std::move(setup))
    , _viewModel(New<UIFormUniversalBoxViewModel>(ToolCancellationToken()))
    , _boxesCountToOpen(_toolSetupData.BoxesCount) {}

UniversalBoxTool::~UniversalBoxTool() = default;

void UniversalBoxTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(_viewModel->OnCloseEvent, &Tool::OnClose);
    wire(_viewModel->OnOpenEvent, &Tool::OnOpen);
    wire(_viewModel->OnLootEvent, &Tool::OnLoot);
    // This event and the next one belong to their classes, not to this window's view model, so
    // they are not tied to one item.
    wire(UIUniversalBoxItemViewModel::OnInfoBtnClickedEvent, &Tool::OnItemInfo);
    wire(DroppedCardFragmentViewModelBase::OnClickedEvent, &Tool::OnDroppedCardFragmentItemClickedEventHandler);
}

void UniversalBoxTool::AddAllForms() {
    ShowFormModal<UIFormUniversalBox>([this](UIFormUniversalBox& form) { SetupFormUniversalBox(form); });
}

// A repeated call returns before the callback, so the end is not reported again. The callback gets
// true for Buy as well as for Closed; only Error turns it to false.
void UniversalBoxTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    _toolSetupData.ToolDestroyedCallback(_result != Result::Error);
}

// The wait takes no token: it ends when the tool begins to be destroyed, whatever the reason.
Task<UniversalBoxTool::Result> UniversalBoxTool::WaitDestroyWithResult() {
    co_await Frame::Until([this] { return IsDestroying(); });
    co_return _result;
}

void UniversalBoxTool::SetupFormUniversalBox(UIFormUniversalBox& form) {
    auto data = Holder::LuaHelper->CallFunction<UniversalBoxWindowData>("zo.getUniversalBoxPreviewData",
                                                                        LuaHelper::Twice(_toolSetupData.BoxId));
    // Without data there is nothing to show, so the tool logs, tells the user and closes with an
    // error before the view model is touched.
    if (!data || !data->UniversalBox) {
        zoLog::Error(this, "SetupFormUniversalBox() -> universalBoxViewModelData == null");
        return Fail(L10N::GetLocalizedL10NInfo("box_unknown"));
    }
    data->Mode = _toolSetupData.PreviewMode;
    data->HarvesterMoveFromScrPoint = _toolSetupData.HarvesterMoveFromScrPoint;
    // Without a price the button keeps the text that came from Lua.
    if (_toolSetupData.PriceText) data->OpenButtonText = *_toolSetupData.PriceText;
    const bool opensAtOnce = data->Mode == Mode::OpenBoxWithoutPreview;
    if (opensAtOnce) {
        // Nothing is previewed in this mode, so the list of possible rewards is emptied and the
        // description replaced before the view model gets the data.
        data->PossibleRewards.clear();
        data->BoxDescription = {.Key = "ds_universal_container_box_description_open"};
    }
    // The data is moved away here, so nothing below may read it; the mode was kept in opensAtOnce
    // for that reason.
    _viewModel->SetModel(std::move(*data));
    form.SetViewModel(_viewModel);
    // Comes last, so that the form already has its view model when the animation starts.
    if (opensAtOnce) OpenBoxWithoutPreview().Forget();
}

Task<> UniversalBoxTool::OpenBoxWithoutPreview() {
    co_await _viewModel->StartSetupHarvesterAnimation(ToolCancellationToken());
    // The window may be closed during the animation, and then no box may be opened. The flag tells
    // the view model that the harvester's setup has already been played.
    if (!IsDestroying()) co_await TryOpenBox(/*withoutHarvesterSetupAnimation=*/true);
}

Task<> UniversalBoxTool::TryOpenBox(bool withoutHarvesterSetupAnimation) {
    // Either the caller's flag or the test mode is enough to make the opening a dry one.
    const bool dry = _toolSetupData.DryMode || _toolSetupData.PreviewMode == Mode::PreviewWithOpenButtonTest;
    // The box is opened before any animation, so the loot is settled by the time it is shown, and
    // an error closes the tool with the counter untouched.
    const auto loot = Holder::UniversalBoxHelper->OpenBox(_toolSetupData.BoxId, dry);
    if (!loot.Error.empty()) co_return Fail(loot.Error);
    // Lowered before the animation, so the window shows how many boxes remain after this one: with
    // a single box it shows 0.
    _viewModel->SetupBoxesCounterToOpen(--_boxesCountToOpen);
    co_await _viewModel->OpenContainer(loot.Value, /*withOpenAnimation=*/true, withoutHarvesterSetupAnimation,
                                       ToolCancellationToken());
}

// The common way out for errors in setup and in opening: the same text goes to the log and to the
// user, then the tool closes with Error as its result.
void UniversalBoxTool::Fail(const std::string& error) {
    zoLog::Error(this, Format("Ошибка при работе с контейнером {0}, {1}", _toolSetupData.BoxId, error));
    ShowMessage(error, MessageDetailsType::Critical);
    _result = Result::Error;
    Destroy(false);
}

// With a buy button nothing is opened here. The tool closes with Buy, and the purchase is left to
// whoever reads the result.
void UniversalBoxTool::OnOpen() {
    if (_toolSetupData.PreviewMode != Mode::PreviewWithBuyButton)
        return TryOpenBox(/*withoutHarvesterSetupAnimation=*/false).Forget();
    _result = Result::Buy;
    Destroy(false);
}

void UniversalBoxTool::OnLoot() {
    // With BoxesCount 3 the openings bring the counter to 2, 1 and 0. The loot events after the
    // first two open another box, and the one after the third closes the window.
    if (_boxesCountToOpen < 1) return Destroy(false);
    TryOpenBox(/*withoutHarvesterSetupAnimation=*/false).Forget();
}

void UniversalBoxTool::OnItemInfo(UIUniversalBoxItemViewModel& card, ZO_Btn* button) {
    const auto bubble = New<PopupTextData>();
    bubble->Text = TextHelper::ToFirstCapital(card.Model.Item->GetDescriptionText());
    // No bubble appears for an item without a description, and the button is needed because its
    // rectangle places the bubble.
    if (bubble->Text.empty() || !button) return;
    bubble->Show = true;
    bubble->Position = &button->Rectangle();
    // A text counts as long if cutting it to 49, one less than LongText, changes it. It then gets
    // a fixed width and wraps; a text that the cut leaves whole keeps the widget's own layout.
    if (Strings::Cut(bubble->Text, LongText - 1) != bubble->Text)
        bubble->OnSetupCallback = [](UIPopupInfoTextWidget* content) {
            content->SetPreferredWidth(LongTextWidth);
            content->SetWordWrap(true);
        };
    _viewModel->ShowHideInfoPopup.SetValue(bubble);
}

void UniversalBoxTool::OnDroppedCardFragmentItemClickedEventHandler(DroppedCardFragmentViewModelBase& sender) {
    if (!sender.Card) return zoLog::Error(this, "OnDroppedCardFragmentItemClickedEventHandler -> sender.Card == null");
    ShowCardInfo(*this, *sender.Card);
}

// ---- The windows that UniversalBoxHelper opens

static Task<UniversalBoxResult> RunWindow(Ref<ToolBase> parent, Tool::ToolSetupData setup) {
    // Holding the window in a Ref lets its result be read after its destruction has begun. The
    // parent and the setup are taken by value, so they live in the coroutine across its waits.
    const Ref<Tool> window = Tool::Create(parent->View(), std::move(setup));
    co_await parent->AddChildTool(window);
    co_return co_await window->WaitDestroyWithResult();
}

Task<UniversalBoxResult> UniversalBoxHelper::OpenUniversalBox(ToolBase& tool, int32_t boxCode) {
    // Turns the numeric code into the box's string id. An unknown box or one with an empty id ends
    // in Error, and no window is shown.
    const Ref<UniversalBox> box = GetUniversalBoxPreviewItem(boxCode);
    if (box && !box->code.empty())
        co_return co_await OpenUniversalBox(tool, box->code, 1, {}, /*waitOpenObjectEffectCompleted=*/false);
    zoLog::Error(&tool, Format("OpenUniversalBox -> boxCode: {0}", boxCode));
    co_return UniversalBoxResult::Error;
}

Task<UniversalBoxResult> UniversalBoxHelper::OpenUniversalBox(ToolBase& tool, std::string boxId, int32_t boxesCount,
                                                              std::optional<Vector2> harvesterMoveFromScrPoint,
                                                              bool waitOpenObjectEffectCompleted) {
    // The parameter is a plain reference; this Ref holds on to the tool across the waits below.
    const Ref parent(&tool);
    if (tool.IsDestroying()) {
        zoLog::Error(&tool, "OpenUniversalBox -> but tool.IsDestroying, boxId: " + boxId);
        co_return UniversalBoxResult::Error;
    }
    const UniversalBoxResult result =
        co_await RunWindow(parent, {.BoxId = boxId,
                                    .PreviewMode = Mode::OpenBoxWithoutPreview,
                                    .BoxesCount = boxesCount,
                                    .HarvesterMoveFromScrPoint = harvesterMoveFromScrPoint});
    if (result == UniversalBoxResult::Error)
        zoLog::Error(&tool, "OpenUniversalBox -> result is false, boxId: " + boxId);
    // After an error, or once the parent is closing, no cards are revealed and
    // GetPreviewDataAndClear is not called.
    if (result == UniversalBoxResult::Error || tool.IsDestroying()) co_return result;
    std::vector<OpenObjectSetupData> newCards = _fragmentsObserver->Get().GetPreviewDataAndClear();
    // Stays null when the boxes brought no new cards, and then both steps below are skipped.
    const Ref<OpenObjectEffectTool> reveal =
        newCards.empty() ? nullptr : OpenObjectEffectTool::Create(tool.View(), std::move(newCards));
    if (reveal) co_await tool.AddChildTool(reveal);
    // The reveal is added either way; the flag only decides whether the caller also waits until it
    // is over.
    if (reveal && waitOpenObjectEffectCompleted) co_await reveal->WaitDestroy(tool.ToolCancellationToken());
    co_return result;
}

Task<> UniversalBoxHelper::OpenBoxes(ToolBase& tool, Boxes boxes, CancellationToken token, float startDelay,
                                     Callback<std::optional<Vector3>(int32_t)> getHarvesterStartScrPoint) {
    constexpr float pause = 0.2f;
    const Ref parent(&tool);
    // A true from Quietly means that the wait was cut short by the token, which ends the whole
    // series.
    if (co_await Frame::Delay(startDelay, TimeKind::Unscaled, token).Quietly()) co_return;
    int32_t opened = 0;
    for (const auto& [boxId, count] : boxes) {
        // The callback gets the position of the entry, not of the single box: for 3 boxes of one
        // kind and 1 of another it is asked with 0 and then 1. Without a callback there is no
        // starting point.
        const std::optional<Vector3> from =
            getHarvesterStartScrPoint ? getHarvesterStartScrPoint(opened++) : std::nullopt;
        // Each kind gets one window that opens all its boxes, and the next waits until that window
        // and the reveal are done. The result is not looked at, so an error with one kind does not
        // stop the others.
        co_await OpenUniversalBox(tool, boxId, count, from ? std::optional(Vector2{from->x, from->y}) : std::nullopt,
                                  /*waitOpenObjectEffectCompleted=*/true);
        if (co_await Frame::Delay(pause, TimeKind::Unscaled, token).Quietly()) co_return;
    }
}

Task<> UniversalBoxHelper::OpenUniversalBoxInfo(ToolBase& tool, std::string boxId,
                                                std::optional<Vector2> harvesterMoveFromScrPoint) {
    // A plain preview has no outcome to act on, so the result is dropped.
    co_await RunWindow(
        &tool, {.BoxId = boxId, .PreviewMode = Mode::Preview, .HarvesterMoveFromScrPoint = harvesterMoveFromScrPoint});
}

Task<UniversalBoxResult> UniversalBoxHelper::OpenUniversalBoxWithBuyButton(ToolBase& tool, std::string boxId,
                                                                           Label priceText, CancellationToken) {
    // Hands on the task of RunWindow as it is. A caller that gets Buy has to carry out the
    // purchase itself.
    return RunWindow(&tool, {.BoxId = boxId, .PreviewMode = Mode::PreviewWithBuyButton, .PriceText = priceText});
}

} // namespace orvanta
