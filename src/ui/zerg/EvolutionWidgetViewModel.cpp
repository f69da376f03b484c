/*
 * Turns the data of one evolution tile into the properties that its view binds. The constructor
 * first sets up the callbacks through which the view hands over its transform, icon and popup
 * marker, and then sets the model. UpdateStaticData fills the common properties and leaves those
 * that depend on the state to UpdateState.
 */
#include "ui/zerg/EvolutionWidgetViewModel.h"

#include "config/texts/FormLaboratoryResearchConstants.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

// Nothing here reads these objects; they exist for what their construction does, so they must stay
// although they look idle.
static const Registered<UIEvolutionWidgetHolder> holder;
static const Registered<UIEvolutionWidget> tile;
static const BindableViewModel<EvolutionWidgetViewModel> members;

EvolutionWidgetViewModel::EvolutionWidgetViewModel(EvolutionWidgetData data) {
    using Node = orvanta::Transform*;
    // A null node is accepted by all three callbacks and leaves the matching handle empty.
    TransformGetter.SetValue(Owned(this, [this](Node node) { Transform = node; }));
    IconTransformGetter.SetValue(
        Owned(this, [this](Node node) { Icon = node ? node->GetComponent<Image>() : nullptr; }));
    PopupMarkerTransformGetter.SetValue(
        Owned(this, [this](Node node) { PopupMarker = dynamic_cast<RectTransform*>(node); }));
    SetModel(std::move(data));
}

// Defined here, where Image and RectTransform are complete; the header only names them.
EvolutionWidgetViewModel::~EvolutionWidgetViewModel() = default;

void EvolutionWidgetViewModel::UpdateStaticData() {
    const bool isUpgrading = Model.State == EvolutionWidgetData::States::UnitIsUpgrading;
    // The id is the name of the state as text, so renaming a state changes what the view receives.
    LogicalGroupId.SetValue(NameOf(Model.State));
    IconId.SetValue(std::to_string(Model.ClassId));
    Title.SetValue(L10N::GetLocalizedL10NInfo(Format("unit_{0}", Model.ClassId)));
    LevelIsVisible.SetValue(Model.LevelIsVisible);
    Selected.SetValue(Model.Selected);
    // A hidden level keeps its last value. During an upgrade from 4 to 5 the tile shows 5.
    if (Model.LevelIsVisible)
        LevelProperty.SetValue({isUpgrading ? Model.NextLevel : Model.Level, Model.LevelIndicatorMode});
    CheckedIsVisible.SetValue(Model.CheckedIsVisible);
    IconAlpha.SetValue(UpdateState());
    LevelDisplayDefaultPosition.SetValue(Model.LevelIsVisible && !isUpgrading);
    IsGrayScaled.SetValue(Model.IsGrayScaled);
}

// Fills only what the present state uses; other values, such as an old progress, stay as they
// were. A locked tile gets 0.8 even when it is checked; otherwise a checked one gets 0.6 and the
// rest 1.
float EvolutionWidgetViewModel::UpdateState() {
    using enum EvolutionWidgetData::States;
    const EvolutionWidgetData::States state = Model.State;
    // None leaves the property untouched, while a maxed or locked tile can be pressed only if the
    // model says so.
    if (state != None)
        Interactable.SetValue(state == IsMaxed || state == IsLocked ? Model.InteractableIgnoreState : true);
    if (state == IsLocked || state == ShowCost || state == UnitIsUpgrading) CostValueType.SetValue(Model.Cost);
    if (state == IsMaxed) LevelMaxedText.SetValue(GlobalConstants::FormLaboratoryResearchConstants::MaxLevelText);
    // The enumerator of the same name hides the property in this method, so this-> is needed to
    // reach it.
    if (state == TextInsteadOfCost) this->TextInsteadOfCost.SetValue(Model.TextInsteadOfCost);
    if (state == UnitIsUpgrading) {
        Progress.SetValue(Model.Progress);
        ProgressText.SetValue(Model.ProgressText);
    }
    // Set in every state, so the reason disappears once the tile is no longer locked.
    LockedReasonTextIsVisible.SetValue(state == IsLocked && Model.LockedReasonTextIsVisible);
    if (state != IsLocked) return Model.CheckedIsVisible ? 0.6f : 1;
    LockedReasonText.SetValue(Model.LockedReasonText);
    return 0.8f;
}

} // namespace orvanta
