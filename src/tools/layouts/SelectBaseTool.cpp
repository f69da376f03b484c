#include "tools/layouts/SelectBaseTool.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormManageBaseConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/draw/Texture.h"
#include "features/layouts/SaveData.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "platform/prefs/PlayerPrefsManager.h"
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

using Holder = StaticDependenciesHolder;
using Tool = SelectBaseTool;
using Helper = BaseEditorHelper;
using Dialogs = GlobalConstants::DialogStrings;
using Texts = GlobalConstants::FormManageBaseConstants;
using Sheet = UIFormManageBase::SheetType;

Ref<Tool> SelectBaseTool::Create(MapView* view, bool squadWar, bool fromBuilder) {
    return FactorySlot<Tool>().Create(view, squadWar, fromBuilder);
}

SelectBaseTool::SelectBaseTool(MapView* view, bool squadWar, bool fromBuilder)
    : ToolBase(view)
    , _squadWar(squadWar)
    , _openedFromBuilder(fromBuilder) {
    for (size_t count = Helper::GetLayoutKeys().size(); count > 0; --count) _layouts.push_back(New<SaveData>());
}

void SelectBaseTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
}

void SelectBaseTool::Initialize() {
    Listen(true);
    InitLayoutsAndRefreshForm().Forget();
}

void SelectBaseTool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    Destroy(false);
}

void SelectBaseTool::AddAllForms() {
    ShowFormModal<UIFormManageBase>([this](UIFormManageBase& form) { FormInitialSetup(form); });
}

void SelectBaseTool::FormInitialSetup(UIFormManageBase& form) {
    Subscribe(form.CloseClickEvent, &Tool::CloseClicked);
    Subscribe(form.EditBaseClickEvent, &Tool::EditLayout);
    Subscribe(form.MakeBaseActiveClickEvent, &Tool::SetAsActiveLayout);
    Subscribe(form.CopyLayoutToEvent, &Tool::CopyLayout);
    Subscribe(form.EditBaseUnactiveButtonClickEvent, &Tool::ExplainLockedWarBase);
    Subscribe(form.CopyLayoutToUnactiveButtonClickEvent, &Tool::ExplainCopy);
    Subscribe(form.MakeBaseActiveUnactiveButtonClickEvent, &Tool::ExplainActivation);
    Subscribe(form.MilitaryBaseUnactiveButtonClickEvent, &Tool::ExplainWarSheet);
    Subscribe(form.CurrentSheetChangedEvent, &Tool::OnCurrentSheetChangedEventHandler);
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpenedEventHandler);
    form.SetFormToLoadingState();
    _sheetToOpen = _squadWar ? Sheet::MilitaryBase : Sheet::NormalBase;
}

void SelectBaseTool::OnFormOpenedEventHandler() {
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, std::nullopt);
}

void SelectBaseTool::OnCurrentSheetChangedEventHandler() {
    _sheetToOpen = GetForm<UIFormManageBase>()->CurrentSheet();
}

// ---- Loading the slots. News of the squad start it again, but never beside a load that runs.

void SelectBaseTool::SquadInfoLoaded() {
    _squadInfoLoaded = true;
    InitLayoutsAndRefreshForm().Forget();
}

Task<> SelectBaseTool::InitLayoutsAndRefreshForm() {
    const Ref self(this);
    _loadAgain = true;
    if (std::exchange(_isLoading, true)) co_return;
    co_await Helper::UpdateLocalKeys(ToolCancellationToken());
    while (!IsDestroying() && std::exchange(_loadAgain, false)) {
        for (const bool squadWar : {false, true})
            if (!IsDestroying()) co_await SetLayouts(squadWar);
        if (IsDestroying()) co_return;
        SaveData& home = *GetActive(/*squadWar=*/false);
        std::string& last = BuilderMapView::LastMainBuilderBaseScreeenshot;
        if (_openedFromBuilder && !std::exchange(_isPictured, true)) {
            DestroyObject(Helper::MakeBaseScreenshot(home, *View()));
            last = home.Screenshot;
        }
        if (_openedFromBuilder || home.Screenshot.empty()) home.Screenshot = last;
        if (_squadInfoLoaded) co_await UpdateWarPicture();
        RefreshForm();
    }
    _isLoading = false;
}

int32_t SelectBaseTool::LastIdOf(bool squadWar) const {
    LibModel& model = *Holder::LibModel;
    if (squadWar && model.CanEditWarBase() && SyncData::WarStateIsActiveOrPreparing(model.GetWarState()))
        return model.GetLastSquadWarId();
    return Helper::GetActiveStateFromModel(/*squadWar=*/false)->LastId;
}

// Afterwards exactly one slot of the base is active.
Task<> SelectBaseTool::SetLayouts(bool squadWar) {
    const size_t first = squadWar ? Helper::SlotsOfBase : 0;
    std::vector<Ref<SaveData>> mended;
    bool hasActive = false;
    for (size_t index = first; index < first + Helper::SlotsOfBase; ++index) {
        const Ref<SaveData> layout = _layouts[index] =
            Helper::GetSavedLayoutState(Helper::GetLayoutKeys()[index], LastIdOf(squadWar));
        if (layout->IsActive && std::exchange(hasActive, true)) {
            layout->IsActive = false;
            layout->State = LayoutState::NotFinishedOrOld;
            mended.push_back(layout);
        }
    }
    if (!hasActive) {
        mended.push_back(_layouts[first]);
        mended.back()->IsActive = true;
        mended.back()->HasRemovedItems = false;
        mended.back()->State = LayoutState::Active;
    }
    for (size_t index = first; index < first + Helper::SlotsOfBase; ++index)
        Helper::FixState(*_layouts[index], squadWar);
    for (const Ref<SaveData>& layout : mended) co_await Helper::SaveState(layout, ToolCancellationToken());
}

// The war base begins as the home base, and so does its picture.
Task<> SelectBaseTool::UpdateWarPicture() {
    constexpr std::string_view lastPreparing = "last_preparing_time";
    constexpr int32_t shortestWar = 86400;
    const Ref<SaveData> home = GetActive(/*squadWar=*/false), war = GetActive(/*squadWar=*/true);
    bool copyPicture = Holder::LibModel->CanNotEditWarBaseAllChecks();
    if (Holder::LibModel->GetWarState() == SquadWarState::preparing) {
        PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
        const int32_t now = Holder::SyncQueue->ServerTimeSec();
        const bool isNewWar = now - prefs.GetInt(lastPreparing, now) > shortestWar;
        if (isNewWar || !prefs.HasKey(lastPreparing)) prefs.SetInt(lastPreparing, now);
        copyPicture |=
            isNewWar || (war->Screenshot.empty() && LastIdOf(/*squadWar=*/false) == LastIdOf(/*squadWar=*/true));
    }
    if (copyPicture && std::exchange(war->Screenshot, home->Screenshot) != home->Screenshot)
        co_await Helper::SaveState(war, ToolCancellationToken());
}

void SelectBaseTool::RefreshForm() {
    SetupUIForm<UIFormManageBase>([this](UIFormManageBase& form) {
        form.SetCurrentSheet(_sheetToOpen);
        form.Refresh(_layouts);
    });
}

Ref<SaveData> SelectBaseTool::GetActive(bool squadWar) const {
    return *std::find_if(_layouts.begin() + (squadWar ? Helper::SlotsOfBase : 0), _layouts.end(),
                         [](auto& layout) { return layout->State == LayoutState::Active; });
}

Helper::Slot SelectBaseTool::GetStateFrom(const UIManageBaseItem& item) const {
    const bool war = item.MilitaryLayoutItem;
    return {_layouts[(war ? Helper::SlotsOfBase : 0) + item.LayoutIndex], war, LastIdOf(war)};
}

// ---- What the player does

void SelectBaseTool::Ask(std::string_view title, std::string_view question, Callback<void()> yes) {
    const auto setUp = [title, question](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNoClose, title, question);
    };
    const auto no = [this](const UIEventArgs&) { GetForm<UIFormManageBase>()->SetModeToNormal(); };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = [yes](const UIEventArgs&) { yes(); },
                       .No = no,
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void SelectBaseTool::EditLayout() {
    Ask(Dialogs::EnterEditQuestion.Text(), Dialogs::EnterEditMessage.Text(), [this, slot = Selected()] {
        if (auto* base = dynamic_cast<BuilderMapView*>(View()))
            base->EnterEditMode(slot.SquadWar, slot.Layout, base->DestroyToken()).Forget();
    });
}

void SelectBaseTool::SetAsActiveLayout() {
    Ask(Dialogs::SetActiveLayoutTitle.Text(), Dialogs::SetActiveLayoutQuestion.Text(), [this, slot = Selected()] {
        Await(Helper::SetActive(GetActive(slot.SquadWar), slot, ToolCancellationToken()), slot.Layout).Forget();
    });
}

void SelectBaseTool::CopyLayout(const UIEventArgs& args) {
    UIManageBaseItem* target = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, target)) return;
    Ask(Dialogs::CopyLayoutQuestion.Text(), Dialogs::SubmitCopyLayoutQuestion.Text(),
        [this, from = Selected(), target] {
            const Slot to = GetStateFrom(*target);
            GetForm<UIFormManageBase>()->SetModeToNormal();
            target->SetSelected(true);
            Await(Helper::CopyState(from, to, ToolCancellationToken()), to.Layout).Forget();
        });
}

static std::string Complaint(StateCopyingResult result) {
    using enum StateCopyingResult;
    switch (result) {
    case toStateIsActiveFromStateIsNotValid:
        return std::string(Texts::ErrorCopyToStateIsActiveFromStateIsNotValid.Text());
    case toStateIsActiveForWarAndCantEdit:
        return std::string(Texts::ErrorCopyToStateIsActiveForWarAndCantEdit.Text());
    case toStateIsActiveForWarFromStateIsNotValid:
        return std::string(Texts::ErrorCopyToStateIsActiveForWarFromStateIsNotValid.Text());
    case FromStateIsEmpty:
        return std::string(Texts::ErrorCopyFromStateIsEmpty.Text());
    default:
        return L10N::GetLocalizedL10NInfo("layout_not_saved");
    }
}

Task<> SelectBaseTool::Await(Task<StateCopyingResult> operation, Ref<SaveData> target) {
    const Ref self(this);
    GetForm<UIFormManageBase>()->SetFormToLoadingState();
    const StateCopyingResult result = co_await std::move(operation);
    if (IsDestroying()) co_return;
    View()->SendActions(true);
    if (result != StateCopyingResult::success && result != StateCopyingResult::nothingToChange) {
        ShowMessage(Complaint(result), MessageDetailsType::Critical);
    } else if (target->State == LayoutState::Active) {
        BaseEditorTool::LoadBaseAnew(GlobalConstants::LoadingTextStrings::Loading.Text());
        co_return Destroy(false);
    }
    RefreshForm();
}

void SelectBaseTool::ExplainActivation() {
    const LayoutState state = Selected().Layout->State;
    if (Selected().SquadWar && state != LayoutState::Active && Helper::IsWarBaseLocked()) return ExplainLockedWarBase();
    ShowMessage(state == LayoutState::Empty    ? Dialogs::CannotActivateEmptyLayoutMessage.Text()
                : state == LayoutState::Active ? Dialogs::AllreadyUsingThisLayoutMessage.Text()
                                               : Dialogs::YouShouldCompleteThisLayoutMessage.Text(),
                MessageDetailsType::Critical);
}

void SelectBaseTool::ExplainCopy() {
    ShowMessage(Dialogs::CannotCopyEmptyLayoutMessage.Text(), MessageDetailsType::Critical);
}

void SelectBaseTool::ExplainLockedWarBase() {
    ShowMessage(Texts::ErrorCopyToStateIsActiveForWarAndCantEdit.Text(), MessageDetailsType::Critical);
}

void SelectBaseTool::ExplainWarSheet() {
    ShowMessage(Texts::MilitaryBaseButtonLockReasonText.Text(), MessageDetailsType::Critical);
}

} // namespace orvanta
