/*
 * Runs the dialog in which the player views the layout slots of the home base and the war base,
 * and edits, activates or copies one. Loading starts once the local copies are updated and the
 * squad's data has arrived; it then reads both sets of slots, settles the active one in each,
 * brings the pictures up to date and fills the form. Activating and copying share one route: a
 * question box that stays open, a single cancellable operation, and a result that either refreshes
 * the form or reloads the base and ends the tool. Both maps of slots are rebuilt by each load, so
 * the handlers find a slot through the form's item.
 */
#include "tools/layouts/SelectBaseTool.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormManageBaseConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/draw/Texture.h"
#include "features/layouts/SaveData.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefs.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/layouts/LayoutState.h"
#include "ui/layouts/UIFormManageBase.h"
#include "ui/layouts/UIManageBaseItem.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Helper = BaseEditorHelper;
using Dialogs = GlobalConstants::DialogStrings;
using Texts = GlobalConstants::FormManageBaseConstants;
using Sheet = UIFormManageBase::SheetType;

Ref<SelectBaseTool> SelectBaseTool::Create(MapView* view, bool squadWar, bool openedFromBuilder) {
    return FactorySlot<SelectBaseTool>().Create(view, squadWar, openedFromBuilder);
}

SelectBaseTool::SelectBaseTool(MapView* view, bool squadWar, bool openedFromBuilder)
    : ToolBase(view)
    , _squadWar(squadWar)
    , _openedFromBuilder(openedFromBuilder) {
    // This static picture outlives the tool. It is emptied here so that a stale one can't be used
    // before MakeActiveBaseLayoutScreenshot takes a new one. When the tool is opened from
    // elsewhere it is kept, as the fallback for an active layout without a picture.
    if (openedFromBuilder) BuilderMapView::LastMainBuilderBaseScreeenshot.clear();
}

// Connecting and disconnecting run through the same lines, with the flag choosing between them, so
// an event added here is also released. The war event exists only on a BuilderMapView; with
// another view it is left out.
void SelectBaseTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &SelectBaseTool::SquadInfoLoaded);
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->SquadWarStateChangedCallback, &SelectBaseTool::SquadWarStateChangedHandler);
}

void SelectBaseTool::Initialize() {
    Listen(true);
    UpdateLocalKeys().Forget();
}

void SelectBaseTool::UnsubscribeToEvents() {
    Listen(false);
}

// Ids, locks and pictures were worked out for the previous war state, so the tool closes instead
// of patching them.
void SelectBaseTool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    Destroy(false);
}

// The operation is cancelled before the base class tears the tool down. A running activation or
// copy then finds its token cancelled after its wait and returns without touching the form.
void SelectBaseTool::Destroy(bool stopAllJobs) {
    ReleaseCtsOperation();
    ToolBase::Destroy(stopAllJobs);
}

void SelectBaseTool::AddAllForms() {
    ShowFormModal<UIFormManageBase>([this](UIFormManageBase& form) { FormInitialSetup(form); });
}

void SelectBaseTool::FormInitialSetup(UIFormManageBase& form) {
    using Tool = SelectBaseTool;
    Subscribe(form.CloseClickEvent, &Tool::CloseClicked);
    Subscribe(form.EditBaseClickEvent, &Tool::EditLayout);
    Subscribe(form.MakeBaseActiveClickEvent, &Tool::SetAsActiveLayout);
    Subscribe(form.CopyLayoutToEvent, &Tool::CopyLayout);
    Subscribe(form.CopyAbandonedEvent, &Tool::CopyAbandonedHandler);
    Subscribe(form.EditBaseUnactiveButtonClickEvent, &Tool::EditBaseUnactiveButtonClickHandler);
    Subscribe(form.CopyLayoutToUnactiveButtonClickEvent, &Tool::CopyLayoutToUnactiveButtonClickHandler);
    Subscribe(form.MakeBaseActiveUnactiveButtonClickEvent, &Tool::MakeBaseActiveUnactiveButtonClickHandler);
    Subscribe(form.MilitaryBaseUnactiveButtonClickEvent, &Tool::MilitaryBaseUnactiveButtonClickHandler);
    Subscribe(form.CurrentSheetChangedEvent, &Tool::OnCurrentSheetChangedEventHandler);
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpenedEventHandler);
    // The form stays in this state until RefreshForm fills it at the end of the first load.
    form.SetFormToLoadingState();
    _sheetToOpen =
        _squadWar && UIFormManageBase::CanMilitaryBaseButtonBeActive() ? Sheet::MilitaryBase : Sheet::NormalBase;
}

void SelectBaseTool::OnFormOpenedEventHandler() {
    const bool needsWarBase = SquadsGetInfoAction::NeedsSquadWarWorld(); // It comes only with another load.
    // The slots can't load before SquadDataLoadingComplete has been raised at least once, because
    // SquadInfoLoaded sets one of the two flags that InitLayoutsAndRefreshForm waits for.
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/needsWarBase, std::nullopt);
}

void SelectBaseTool::OnCurrentSheetChangedEventHandler() {
    // RefreshForm sets the sheet anew each time. Without this note of the player's choice, a
    // reload would throw them back to the sheet that was opened first.
    _sheetToOpen = GetForm<UIFormManageBase>()->CurrentSheet();
}

// ---- Loading the slots waits for their local copies, and for the news of the squad

// Without an answer the copies are shown as they are.
Task<> SelectBaseTool::UpdateLocalKeys() {
    const std::vector<std::string> layoutKeys = Helper::GetLayoutKeys();
    zoLog::Debug(this, Format("layoutKeys {0}", Json::Write(WriteField(layoutKeys))));
    std::vector<TavikKeyValuePair> held;
    for (const std::string& key : layoutKeys)
        held.push_back(
            {.Key = Helper::GetBaseEditorStateKey(key), .Version = Helper::GetBaseEditorStateKeyVersion(key)});
    try {
        co_await Holder::TavikHolder->GetTavikPrefs().UpdateLocalKeys<Value>(std::move(held), ToolCancellationToken());
    } catch (const std::exception& failure) {
        // Destroying the tool cancels the token given to the update, so a failure at that moment
        // is expected and isn't logged.
        if (!IsDestroying()) zoLog::Error(this, Format("{0} Inner: {1}", failure.what(), ""));
    }
    if (IsDestroying()) co_return;
    _localKeysUpdated = true;
    InitLayoutsAndRefreshForm().Forget();
}

void SelectBaseTool::SquadInfoLoaded() {
    _squadInfoLoaded = true;
    InitLayoutsAndRefreshForm().Forget();
}

// News of the squad start it again, but never beside a load that runs.
Task<> SelectBaseTool::InitLayoutsAndRefreshForm() {
    // Whichever of the two callers comes first leaves here, and the second starts the load.
    // Neither flag is lowered again in these methods, so later news passes straight through.
    if (!_squadInfoLoaded || !_localKeysUpdated) co_return;
    _loadAgain = true;
    // The request is noted before this test, so a caller that finds a load running can leave and
    // the loop makes another pass for it. Three calls during one pass leave a single flag raised
    // and so cost one extra pass, not three.
    if (std::exchange(_isLoading, true)) co_return;
    while (!IsDestroying() && std::exchange(_loadAgain, false)) {
        co_await InitLayouts();
        if (!IsDestroying()) RefreshForm(/*setModeToNormal=*/false, /*skipFrame=*/true);
    }
    _isLoading = false;
}

Task<> SelectBaseTool::InitLayouts() {
    zoLog::Debug(this, "Init layouts");
    // The ids must be set first, since SetLayouts passes both of them on for every slot it reads.
    InitLastIds();
    co_await UpdateLayouts();
    zoLog::Debug(this, "Update layouts done");
    if (IsDestroying()) co_return;
    co_await MakeActiveBaseLayoutScreenshot();
    zoLog::Debug(this, "MakeActiveBaseLayoutScreenshot done");
}

void SelectBaseTool::InitLastIds() {
    LibModel& model = *Holder::LibModel;
    if (_lastId == 0) _lastId = View()->LastObjectId();
    // Without an editable war base in an active or preparing war, the war base shares the home id:
    // if _lastId is 500, both are 500. MakeActiveBaseLayoutScreenshot later reads this equality as
    // a sign that the war base has no id of its own. Otherwise the model is asked once, and a
    // value other than 0 is kept.
    if (!model.CanEditWarBase() || !SyncData::WarStateIsActiveOrPreparing(model.GetWarState()))
        _lastIdSquadWarId = _lastId;
    else if (_lastIdSquadWarId == 0)
        _lastIdSquadWarId = model.GetLastSquadWarId();
}

Task<> SelectBaseTool::UpdateLayouts() {
    co_await SetLayouts(_builderLayouts, /*squadWar=*/false);
    if (IsDestroying()) co_return;
    co_await SetLayouts(_squadWarLayouts, /*squadWar=*/true);
    if (IsDestroying()) co_return;
    // FixState runs only after both bases have their single active slot, so it sees the settled
    // states.
    for (const auto& [key, layout] : _builderLayouts) Helper::FixState(*layout, /*squadWar=*/false);
    for (const auto& [key, layout] : _squadWarLayouts) Helper::FixState(*layout, /*squadWar=*/true);
}

// Afterwards exactly one slot of the base is active.
template <class Key> Task<> SelectBaseTool::SetLayouts(std::map<Key, Ref<SaveData>>& layouts, bool squadWar) {
    bool hasActive = false;
    std::vector<Ref<SaveData>> slots;
    for (const Key key : MembersOf<Key>()) {
        const Ref<SaveData> layout = layouts[key] =
            Helper::GetSavedLayoutState(NameOf(key), _lastId, _lastIdSquadWarId, squadWar);
        slots.push_back(layout);
        // The first active slot passes, because exchange returns the old false; a further one gets
        // true and falls through to be demoted and saved. With Active, NotFinishedOrOld, Active,
        // the first stays and the third becomes NotFinishedOrOld. The state is tested first so
        // that an inactive slot can't set hasActive.
        if (layout->State != LayoutState::Active || !std::exchange(hasActive, true)) continue;
        layout->State = LayoutState::NotFinishedOrOld;
        layout->IsActive = false;
        co_await Helper::SaveStateBySaveData(*layout, ToolCancellationToken());
        if (IsDestroying()) co_return;
    }
    if (hasActive) co_return;
    // The result is used at once, so FindLive has to return a slot even though none is marked
    // active. State and IsActive are changed together here, as in the demotion above.
    const Ref<SaveData> live = Helper::FindLive(slots, squadWar);
    live->State = LayoutState::Active;
    live->IsActive = true;
    live->HasRemovedItems = false;
    // _activeLayout is assigned after the slots are read, so here it is still the home layout of
    // the previous pass, and null on the first one.
    if (live->Screenshot.empty() && _activeLayout) live->Screenshot = _activeLayout->Screenshot;
    co_await Helper::SaveStateBySaveData(*live, ToolCancellationToken()); // A stored arrangement stays in it.
}

// The war base begins as the home base, and so does its picture.
Task<> SelectBaseTool::MakeActiveBaseLayoutScreenshot() {
    _activeLayout = GetActiveBuilderLayout();
    const Ref<SaveData> war = GetActiveSquadWarLayout();
    if (!_activeLayout || !war) co_return Destroy(false);
    std::string& last = BuilderMapView::LastMainBuilderBaseScreeenshot;
    // The picture is taken once per tool, however many passes the load makes. The helper leaves it
    // in the layout's Screenshot, which the next line reads, so the returned engine object can be
    // destroyed at once.
    if (_openedFromBuilder && !std::exchange(_isPictured, true)) {
        DestroyObject(Helper::MakeBaseScreenshot(_activeLayout.get(), *View()));
        last = _activeLayout->Screenshot;
    }
    // Each pass reads the slots anew, so a tool opened from the builder puts the fresh picture
    // back every time. Otherwise only an empty picture is filled.
    if (_openedFromBuilder || _activeLayout->Screenshot.empty()) _activeLayout->Screenshot = last;

    const bool isPreparing = Holder::LibModel->GetWarState() == SquadWarState::preparing;
    bool copyPicture = Holder::LibModel->CanNotEditWarBaseAllChecks();
    if (isPreparing) {
        copyPicture |= war->Screenshot.empty() && _lastId == _lastIdSquadWarId;
        PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
        const int32_t now = Holder::SyncQueue->ServerTimeSec();
        // At the first preparation the clock starts now, so the difference below is 0 and this
        // check copies nothing.
        if (!prefs.HasKey(LAST_PREPARING_TIME_KEY)) prefs.SetInt(LAST_PREPARING_TIME_KEY, now);
        // A longer gap than this counts as a new preparation: the picture is copied once and the
        // clock restarts. If the limit were 100 and the stored time 1000, then 1100 would not
        // copy, while 1101 would copy and be stored.
        if (now - prefs.GetInt(LAST_PREPARING_TIME_KEY) > MINIMUM_WAR_TIME_SEC) {
            copyPicture = true;
            prefs.SetInt(LAST_PREPARING_TIME_KEY, now);
        }
    }
    // During preparation an empty home picture must not wipe the one the war base has. Outside
    // preparation it is copied even when empty.
    if (!copyPicture || (isPreparing && _activeLayout->Screenshot.empty())) co_return;
    war->Screenshot = _activeLayout->Screenshot;
    co_await Helper::SaveStateBySaveData(*war, ToolCancellationToken());
}

void SelectBaseTool::RefreshForm(bool setModeToNormal, bool skipFrame) {
    const auto show = [this, setModeToNormal](UIFormManageBase& form) {
        form.SetCurrentSheet(_sheetToOpen);
        // The exchange hands over the target of the last copy and clears it, so a later refresh
        // doesn't select that item again.
        if (setModeToNormal) form.SetModeToNormalAndSelectImemCopiedLayoutIn(std::exchange(_copyToItem, nullptr).Get());
        form.Refresh(_builderLayouts, _squadWarLayouts);
    };
    SetupUIForm<UIFormManageBase>(show, skipFrame);
}

void SelectBaseTool::SetFormManageBaseModeToNormal() {
    SetupUIForm<UIFormManageBase>([](UIFormManageBase& form) { form.SetModeToNormal(); }, /*setupSkipFrame=*/true);
}

// ---- The slots

template <class Key> Ref<SaveData> SelectBaseTool::GetActive(const std::map<Key, Ref<SaveData>>& layouts) {
    const auto active =
        std::ranges::find_if(layouts, [](auto& slot) { return slot.second->State == LayoutState::Active; });
    return active == layouts.end() ? nullptr : active->second;
}

// If the war base has no active slot, the home base's active layout stands in, so the result is
// null only when that is missing too.
Ref<SaveData> SelectBaseTool::GetActiveStateFrom(bool squadWar) const {
    const Ref<SaveData> war = squadWar ? GetActiveSquadWarLayout() : nullptr;
    return war ? war : GetActiveBuilderLayout();
}

template <class Key>
static Ref<SaveData> LayoutAt(const std::map<Key, Ref<SaveData>>& layouts, const UIManageBaseItem& item) {
    // The item's index is the numeric value of the key. An index without a slot gives null.
    const auto slot = layouts.find(Key(item.LayoutIndex));
    return slot == layouts.end() ? nullptr : slot->second;
}

Ref<SaveData> SelectBaseTool::GetStateFrom(const UIManageBaseItem* item) const {
    if (!item) return nullptr;
    return item->MilitaryLayoutItem ? LayoutAt(_squadWarLayouts, *item) : LayoutAt(_builderLayouts, *item);
}

// ---- Editing

void SelectBaseTool::EditLayout() {
    const auto* form = GetForm<UIFormManageBase>();
    if (!form || !form->OpenedSheetSelectedItem()) return;
    // The item travels inside the box as its parameter, and YesHandler takes it back out of the
    // event's arguments.
    const auto setUp = [item = Ref(form->OpenedSheetSelectedItem())](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNoClose, Dialogs::EnterEditQuestion, Dialogs::EnterEditMessage, Value(item));
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = MessageBoxOptions::Handler(this, &SelectBaseTool::YesHandler),
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void SelectBaseTool::YesHandler(const UIEventArgs& args) {
    UIManageBaseItem* item = nullptr;
    auto* base = dynamic_cast<BuilderMapView*>(View());
    if (!base || !UIEventArgsWithObj::GetParamT(args, item)) return;
    // The view's token is passed rather than the tool's, so that closing this tool doesn't cancel
    // the switch to edit mode.
    if (const Ref<SaveData> layout = GetStateFrom(item))
        base->EnterEditMode(item->MilitaryLayoutItem, layout, base->DestroyToken()).Forget();
}

// ---- Activating and copying. The question stays, without buttons, until the store has answered.

static bool ShowWaiting(const UIEventArgs& args) {
    auto* box = dynamic_cast<UIFormMessageBox*>(args.Sender());
    if (box) box->SetMessage(ButtonsSetup::NoButtons, Dialogs::CopyLayoutQuestion, Dialogs::Loading);
    return box != nullptr;
}

void SelectBaseTool::SetAsActiveLayout() {
    const auto setUp = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNoClose, Dialogs::SetActiveLayoutTitle, Dialogs::SetActiveLayoutQuestion);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = MessageBoxOptions::Handler(this, &SelectBaseTool::SetActiveYesHandler),
                       .DestroyOnYes = false})
        .Forget();
}

void SelectBaseTool::SetActiveYesHandler(const UIEventArgs& args) {
    if (!ShowWaiting(args)) return RemoveChildTool(false);
    // ActivateOperation makes its token only after a frame, so an earlier operation is cancelled
    // here to keep it from finishing in between.
    ReleaseCtsOperation();
    ActivateOperation().Forget();
}

Task<> SelectBaseTool::ActivateOperation() {
    if (co_await SkipFrame()) co_return;
    const auto* form = GetForm<UIFormManageBase>();
    // The reference keeps the item alive while the operation waits, even if the form drops it.
    const Ref<UIManageBaseItem> item(form ? form->OpenedSheetSelectedItem() : nullptr);
    if (!item) co_return OperationCompleted();
    const CancellationToken token = BeginOperation();
    const Ref<SaveData> target = GetStateFrom(item.get());
    const StateCopyingResult result = co_await Helper::SetActive(GetActiveStateFrom(item->MilitaryLayoutItem), target,
                                                                 item->MilitaryLayoutItem, token);
    // A cancelled token means that the tool is closing or a newer operation has begun.
    // OperationCompleted must not run then: it would remove the newer operation's box and release
    // its source.
    if (token.IsCancelled()) co_return;
    ShowOperationResultAndRefresh(result, target);
    OperationCompleted();
}

void SelectBaseTool::CopyLayout(const UIEventArgs& args) {
    const auto* items = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    // The form sends exactly two items, source first and target second. They are kept in members
    // because the answer to the question doesn't carry them.
    if (!items || items->parameters.size() != 2) return;
    _copyFromItem = items->parameters[0].AsObject<UIManageBaseItem>();
    _copyToItem = items->parameters[1].AsObject<UIManageBaseItem>();
    const auto setUp = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNoClose, Dialogs::CopyLayoutQuestion, Dialogs::SubmitCopyLayoutQuestion);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = MessageBoxOptions::Handler(this, &SelectBaseTool::CopyLayoutYesHandler),
                       .No = MessageBoxOptions::Handler(this, &SelectBaseTool::MessageBoxNoHandler),
                       .DestroyOnYes = false})
        .Forget();
}

void SelectBaseTool::CopyLayoutYesHandler(const UIEventArgs& args) {
    if (ShowWaiting(args) && _copyFromItem && _copyToItem)
        CopyOperation().Forget();
    else
        RemoveChildTool(false);
}

Task<> SelectBaseTool::CopyOperation() {
    // Unlike in activation, the token exists before the skipped frame, so it has to be checked
    // after that frame as well as after the copy.
    const CancellationToken token = BeginOperation();
    if (co_await SkipFrame() || token.IsCancelled()) co_return;
    const Ref<SaveData> target = GetStateFrom(_copyToItem.Get());
    // Each item brings its own flag for the war base, so a copy may cross between the bases: from
    // a home slot to a war slot the flags are false and true.
    const StateCopyingResult result =
        co_await Helper::CopyState(GetStateFrom(_copyFromItem.Get()), target, _copyFromItem->MilitaryLayoutItem,
                                   _copyToItem->MilitaryLayoutItem, _lastId, _lastIdSquadWarId, token);
    if (token.IsCancelled()) co_return;
    ShowOperationResultAndRefresh(result, target);
    OperationCompleted();
}

// At most one operation holds the source, and it is tied to the tool's token so that it ends with
// the tool. Callers keep the returned token, since after a wait _ctsOperation may belong to a
// newer operation.
CancellationToken SelectBaseTool::BeginOperation() {
    ReleaseCtsOperation();
    _ctsOperation = CancellationSource::Create({ToolCancellationToken()});
    return _ctsOperation.Token();
}

// Also called when no operation is running, as before the first one or a second time after
// Destroy. The source is therefore left empty rather than disposed.
void SelectBaseTool::ReleaseCtsOperation() {
    _ctsOperation.Cancel();
    _ctsOperation.Dispose();
    _ctsOperation = {};
}

void SelectBaseTool::OperationCompleted() {
    // After a successful change to the active slot the tool is already being destroyed, so the box
    // is removed only if it isn't.
    if (!IsDestroying()) RemoveChildTool(false);
    ReleaseCtsOperation();
}

void SelectBaseTool::ShowOperationResultAndRefresh(StateCopyingResult result, const Ref<SaveData>& target) {
    if (ShowCopyingResultMessage(result)) {
        // The queued actions are sent before the base is loaded anew, so that the reload doesn't
        // overtake the change. The reload is needed only for the active slot, whose layout is the
        // one in use; another slot just needs the form refreshed.
        View()->SendActions(/*notifyNow=*/true);
        if (target->State == LayoutState::Active) {
            BaseEditorTool::LoadBaseAnew(GlobalConstants::LoadingTextStrings::Loading.Text());
            return Destroy(false);
        }
    }
    RefreshForm(/*setModeToNormal=*/true, /*skipFrame=*/false);
}

// True means that the caller may go on as after a success, and nothingToChange counts as one.
// Every other result shows its reason and gives false, as does a value outside the listed ones,
// though without a message.
bool SelectBaseTool::ShowCopyingResultMessage(StateCopyingResult result) {
    using enum StateCopyingResult;
    const auto refuse = [this](std::string text) {
        ShowMessage(std::move(text), MessageDetailsType::Critical);
        return false;
    };
    switch (result) {
    case success:
    case nothingToChange:
        return true;
    case toStateIsActiveFromStateIsNotValid:
        return refuse(Texts::ErrorCopyToStateIsActiveFromStateIsNotValid);
    case toStateIsActiveForWarAndCantEdit:
        return refuse(Texts::ErrorCopyToStateIsActiveForWarAndCantEdit);
    case toStateIsActiveForWarFromStateIsNotValid:
        return refuse(Texts::ErrorCopyToStateIsActiveForWarFromStateIsNotValid);
    case FromStateIsEmpty:
        return refuse(Texts::ErrorCopyFromStateIsEmpty);
    case failed:
        return refuse(L10N::GetLocalizedL10NInfo("layout_not_saved"));
    }
    return false;
}

// ---- Why a grey button refuses

static bool IsLockedWarSlot(const UIManageBaseItem& item) {
    return item.MilitaryLayoutItem && Helper::IsWarBaseLocked();
}

// The lock is named before emptiness, so a locked, empty war slot reports the lock. An active slot
// is exempt from that test and reports that it is already in use. Whatever is neither empty nor
// active is taken as unfinished.
void SelectBaseTool::MakeBaseActiveUnactiveButtonClickHandler(const UIEventArgs& args) {
    UIManageBaseItem* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    const LayoutState state = item->ItemLayoutState();
    if (state != LayoutState::Active && IsLockedWarSlot(*item))
        return ShowMessage(Texts::ErrorCopyToStateIsActiveForWarAndCantEdit, MessageDetailsType::Critical);
    ShowMessage(state == LayoutState::Empty    ? Dialogs::CannotActivateEmptyLayoutMessage.Text()
                : state == LayoutState::Active ? Dialogs::AllreadyUsingThisLayoutMessage.Text()
                                               : Dialogs::YouShouldCompleteThisLayoutMessage.Text(),
                MessageDetailsType::Critical);
}

void SelectBaseTool::CopyLayoutToUnactiveButtonClickHandler(const UIEventArgs& args) {
    UIManageBaseItem* item = nullptr;
    // For a slot in another state the click stays without a message.
    if (UIEventArgsWithObj::GetParamT(args, item) && item->ItemLayoutState() == LayoutState::Empty)
        ShowMessage(Dialogs::CannotCopyEmptyLayoutMessage, MessageDetailsType::Critical);
}

void SelectBaseTool::EditBaseUnactiveButtonClickHandler(const UIEventArgs& args) {
    UIManageBaseItem* item = nullptr;
    if (UIEventArgsWithObj::GetParamT(args, item) && IsLockedWarSlot(*item))
        ShowMessage(Texts::ErrorCopyToStateIsActiveForWarAndCantEdit, MessageDetailsType::Critical);
}

void SelectBaseTool::CopyAbandonedHandler() {
    ShowMessage(L10N::GetLocalizedL10NInfo("layout_copied_within_base"));
}

void SelectBaseTool::MilitaryBaseUnactiveButtonClickHandler() {
    ShowMessage(Texts::MilitaryBaseButtonLockReasonText, MessageDetailsType::Critical);
}

} // namespace orvanta
