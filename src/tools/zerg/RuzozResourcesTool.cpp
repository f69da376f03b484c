/*
 * Keeps one data model of the counters up to date and passes it to the form's view model. A change
 * reported by the map view, a change of mode and, if wanted, a tutorial's change all go through
 * RefreshResources, which refreshes the data before it sets it in the view model. Three of the
 * form's events toggle an explaining popup, and a fourth opens the army management tool from the
 * active tool.
 */
#include "tools/zerg/RuzozResourcesTool.h"

#include "config/texts/FormZergResources.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "tools/chain/ToolForms.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Texts = GlobalConstants::FormZergResources;
using Tool = RuzozResourcesTool;

RuzozResourcesTool::RuzozResourcesTool(MapView* view)
    : ToolBase(view)
    , _data(New<RuzozResourcesModel>())
    , _viewModel(New<RuzozResourcesViewModel>()) {}

RuzozResourcesTool::~RuzozResourcesTool() = default;

void RuzozResourcesTool::Initialize() {
    View()->ResourcesChanged.Add(this, &Tool::RefreshResources);
}

void RuzozResourcesTool::UnsubscribeToEvents() {
    View()->ResourcesChanged.Remove(this, &Tool::RefreshResources);
}

void RuzozResourcesTool::AddAllForms() {
    RegisterProxy<UIFormRuzozResources>([this](UIFormRuzozResources& form) { SetupForm(form); })->Show("MainCanvas");
}

void RuzozResourcesTool::SetupForm(UIFormRuzozResources& form) {
    const auto explain = [this](const UIAction<RectTransform*>& event, std::string_view text) {
        // The handler keeps only a view of the text, so the characters must outlive the
        // subscription: pass constants here, not a temporary string.
        Subscribe(event, [this, text](RectTransform* target) { ShowInfo(text, target); });
    };
    explain(_viewModel->NucleotoidsClickedEvent, Texts::NucleotoidsInfo);
    explain(_viewModel->LarvaClickedEvent, Texts::LarvaInfo);
    explain(_viewModel->ArmyInfoEvent, Texts::ArmyInfo);
    Subscribe(_viewModel->ArmyManagementEvent, &Tool::OnArmyManagementEventHandler);
    // The view model gets its data first, so the form is bound to counters that are already
    // filled.
    RefreshResources();
    form.SetViewModel(_viewModel, /*ifNotSetYet=*/true);
}

void RuzozResourcesTool::RefreshResources() {
    _data->Refresh(this, NucleotidsGlowAnimation);
    _viewModel->SetModel(_data);
}

void RuzozResourcesTool::SetResourcesSetValuesMode(RuzozResourcesModel::SetValuesModes mode) {
    _data->SetValuesMode = mode;
    RefreshResources();
}

void RuzozResourcesTool::ChangeForTutorial(Setter setter, int32_t value, bool setValue, bool refreshResources) {
    // Outside the tutorial's mode the whole call is dropped, the refresh too, so
    // SetResourcesSetValuesMode has to come first.
    if (_data->SetValuesMode != RuzozResourcesModel::SetValuesModes::Tutorial) return;
    (_data.get()->*setter)(value, setValue);
    if (refreshResources) RefreshResources();
}

static float PivotAt(const RectTransform& target) { // The popup must not leave the screen.
    const float x = StaticDependenciesHolder::UICamera->CameraComponent->WorldToScreen(target.Position()).x,
                width = float(Screen::Width());
    // On a screen 1000 wide, x = 300 gives 0.25, x = 500 gives 0.5 and x = 700 gives 0.75; the
    // bounds 400 and 600 themselves still give 0.5.
    return x < 0.4f * width ? 0.25f : x > 0.6f * width ? 0.75f : 0.5f;
}

void RuzozResourcesTool::ShowInfo(std::string_view text, RectTransform* target) {
    if (target) _viewModel->ShowHideInfoPopup.Toggle(std::string(text), target, {.Pivot = PivotAt(*target)});
}

void RuzozResourcesTool::OnArmyManagementEventHandler() {
    ShowArmyManagementTool(View()->ActiveTool().get());
}

} // namespace orvanta
