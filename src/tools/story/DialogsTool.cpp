/*
 * Plays story lines through a UIFormDialogs and tells the rest of the game while one is shown. The
 * form gets its lines and handlers first, and Start sets it going a frame later. From then on the
 * form's events drive the tool: around a line they switch it active and inactive, and when the
 * lines run out they end it, unless it was told to stay.
 */
#include "tools/story/DialogsTool.h"

#include "app/managers/PopupsManager.h"
#include "app/signals/BattleSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "tools/chain/ToolForms.h"
#include "ui/story/DialogAvatars.h"
#include "ui/story/UIFormDialogs.h"

namespace orvanta {

using Tool = DialogsTool;

Ref<Tool> DialogsTool::Create(MapView* view, Parameters parameters) {
    return FactorySlot<Tool>().Create(view, std::move(parameters));
}

DialogsTool::DialogsTool(MapView* view, Parameters parameters) : ToolBase(view), _parameters(std::move(parameters)) {}

DialogsTool::~DialogsTool() = default;

bool DialogsTool::HasBottomDialogs() const {
    // With no list given the answer is true; with an empty list it is false, as no line matches.
    return !_parameters.Dialogs || std::ranges::any_of(*_parameters.Dialogs, [](const Ref<DialogData>& line) {
        return line->Alignment == DialogData::AlignmentStyle::Bottom;
    });
}

void DialogsTool::AddAllForms() {
    const Ref<UIFormProxy> proxy = RegisterProxy<UIFormDialogs>([this](UIFormDialogs& form) { SetupForm(form); });
    if (Modal())
        proxy->ShowModal();
    else
        proxy->Show("TopCanvas");
}

void DialogsTool::SetupForm(UIFormDialogs& form) {
    // What the server tells stands above what anybody else says.
    if (StaticDependenciesHolder::PopupsManager->AnyPopupIsActive()) form.GetTransform().SetSiblingIndex(0);
    form.SetBlockedRaycasts(_parameters.BlockRaycasts);
    form.SwitchRaycastBlocker(_parameters.BlockRaycasts);
    form.SetBacklayerAlpha(_parameters.BacklayerAlpha);
    // Nothing starts here: the handlers below must be in place before the first line raises its
    // events.
    form.SetDialogs(_parameters.Dialogs.value_or(std::vector<Ref<DialogData>>()), /*startDialogs=*/false,
                    /*resetPreviousDialogs=*/true);
    Subscribe(form.AllDialogsCompletedEvent, &Tool::OnAllCompleted);
    Subscribe(form.BeforeShowDialogEvent, &Tool::OnBeforeShow);
    Subscribe(form.AfterHideDialogEvent, &Tool::OnAfterHide);
    Start().Forget();
}

Task<> DialogsTool::Start() {
    if (co_await SkipFrame()) co_return;
    auto* form = GetForm<UIFormDialogs>();
    if (!form) co_return;
    form->StartNextDialogOrComplete();
    _isOpened = true;
}

// Until Start has run, _isOpened is false and the lines only wait for it; later ones are passed
// with the order to start.
void DialogsTool::AddDialogs(std::vector<Ref<DialogData>> data, bool resetPreviousDialogs) {
    SetupUIForm<UIFormDialogs>([this, data = std::move(data), resetPreviousDialogs](UIFormDialogs& form) {
        form.SetDialogs(data, _isOpened, resetPreviousDialogs);
    });
}

Task<> DialogsTool::HideForm(CancellationToken token) {
    if (auto* form = GetForm<UIFormDialogs>()) co_await form->HideDialog(/*instantly=*/false, token);
}

void DialogsTool::SetActive(bool isActive) {
    // Changes are counted, not calls: two shows in a row raise _speaking by 1, and one hide lowers
    // it again. The signal goes out on every call.
    if (std::exchange(_isActive, isActive) != isActive) _speaking += isActive ? 1 : -1;
    StaticDependenciesHolder::Signals->Fire(DialogActivityChangedSignal{isActive});
}

void DialogsTool::OnAllCompleted() {
    if (!_parameters.DontDestroyOnAllDialogsCompleted) Destroy(false);
}

void DialogsTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    if (auto* form = GetForm<UIFormDialogs>()) form->InvokeOnDialogCompletedEvent();
    // If the tool ends while a line is shown, the count must come down here, or AnybodySpeaks
    // would stay true.
    if (_isActive) SetActive(false);
    ToolBase::Destroy(stopAllJobs);
}

void DialogsTool::ClearParentTool() {
    if (ToolBase* parent = ParentTool()) parent->DetachDialog();
}

} // namespace orvanta
