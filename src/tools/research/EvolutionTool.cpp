/*
 * Lists the units that an evolution chamber can bring to their next level, and opens the card of
 * the one that is tapped. Each refresh builds new tile models from RuzozBaseHelper, overlays the
 * running upgrade from RunningResearch and puts them into one view model that the form shows. The
 * timer updates just the evolving tile and an open card. A change of the chamber closes the child
 * tool and refreshes the list, but waits while a card is open.
 */
#include "tools/research/EvolutionTool.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/research/RunningResearch.h"
#include "ui/research/UIFormEvolution.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using namespace objects;
using Tool = EvolutionTool;
using States = EvolutionWidgetData::States;

// The factory supplies the RuzozBaseHelper that the constructor needs besides these two.
Ref<Tool> EvolutionTool::Create(MapView* view, MapObject& chamber) {
    return Holder::EvolutionToolFactory.Create(view, Ref(&chamber));
}

EvolutionTool::EvolutionTool(MapView* view, Ref<MapObject> evolutionChamber, RuzozBaseHelper& ruzozBaseHelper)
    : ToolBase(view)
    , _evolutionChamber(std::move(evolutionChamber))
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _evolutionViewModel(New<UIFormEvolutionViewModel>()) {}

EvolutionTool::~EvolutionTool() = default;

void EvolutionTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(_evolutionChamber->StateChanged, &Tool::EvolutionChamberStateChangedHandler);
    // Just a BuilderMapView has this timer; on another view the progress stands still until the
    // next refresh.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::TimerHandler);
}

void EvolutionTool::AddAllForms() {
    ShowFormModal<UIFormEvolution>([this](UIFormEvolution& form) { SetupForm(form); });
}

void EvolutionTool::SetupForm(UIFormEvolution& form) {
    Subscribe(_evolutionViewModel->CloseEvent, &Tool::Close);
    // The event belongs to the class of the tiles and not to one of them, so this one subscription
    // also covers the tiles that later refreshes create.
    Subscribe(EvolutionWidgetViewModel::OnClickedEvent, &Tool::OnEvolutionItemClickedEventHandler);
    // The model is filled before the form gets it, so the form starts with its rows.
    RefreshFormEvolutionViewModel();
    form.SetViewModel(_evolutionViewModel);
}

// ---- What evolves

bool EvolutionTool::IsEvolving() const {
    return _evolutionChamber->ObjStateIs<WorkingProcessState>();
}

int32_t EvolutionTool::EvolvingClass() const {
    return IsEvolving() ? RunningResearch::SubjectOf(_evolutionChamber->ObjectId()).ClassId : 0;
}

std::optional<UnitUpgradingInfo> EvolutionTool::EvolvingInfo() const {
    const auto [classId, code] = RunningResearch::SubjectOf(_evolutionChamber->ObjectId());
    // A chamber at work whose unit or code is unknown gives nothing, since the progress is worked
    // out from the code.
    if (!IsEvolving() || classId <= 0 || code <= 0) return {};
    return RunningResearch::InfoOf(*_evolutionChamber);
}

// While class 5 evolves, the tile of class 7 just turns gray, and the tile of class 5 gets the
// state, cost and progress of the upgrade. When nothing evolves, the gray is taken away and the
// rest stays.
void EvolutionTool::RefreshUnitByUpgradingInfo(EvolutionWidgetData& unit) const {
    const int32_t evolving = EvolvingClass();
    unit.IsGrayScaled = evolving > 0 && unit.ClassId != evolving;
    if (evolving <= 0 || unit.ClassId != evolving) return;
    // Set before the info is asked for, so the tile counts as upgrading even when there is no
    // info.
    unit.State = States::UnitIsUpgrading;
    const std::optional<UnitUpgradingInfo> info = EvolvingInfo();
    if (!info) return;
    unit.Cost = info->Cost;
    unit.LevelIndicatorMode = LevelIndicatorData::Modes::UpgradeModeDontShowLockedLevels;
    unit.Progress = info->Progress;
    unit.ProgressText = info->TimeUpgradeIn;
}

void EvolutionTool::RefreshFormEvolutionViewModel() {
    // The chamber can change before the form is there; SetupForm refreshes again then.
    if (!GetForm<UIFormEvolution>()) return;
    DeckEvolutionWidgetData deck;
    for (EvolutionWidgetData& unit : _ruzozBaseHelper.GetEvolutionItemsData(/*checkLockedAtThisUnitLevel=*/false,
                                                                            /*fullLockedReason=*/true)) {
        RefreshUnitByUpgradingInfo(unit);
        // Such tiles stay tappable because a tap on them explains the reason. This must follow the
        // overlay above, which can change the state.
        unit.InteractableIgnoreState = IsOneOf(unit.State, States::IsMaxed, States::IsLocked);
        deck.Items.push_back(New<EvolutionWidgetViewModel>(std::move(unit)));
    }
    const auto row = New<UIDeckEvolutionWidgetViewModel>();
    row->SetModel(std::move(deck));
    _evolutionViewModel->SetModel({row});
}

void EvolutionTool::TimerHandler() {
    const int32_t evolving = EvolvingClass();
    const auto* units = _evolutionViewModel->GetDeckDataWidgetsViewModels();
    if (evolving <= 0 || !units) return;
    // A refresh replaces the tile models, so the tile is looked up anew at each tick instead of
    // being remembered.
    const auto unit = std::ranges::find_if(*units, [&](const auto& one) { return one->Model.ClassId == evolving; });
    if (unit == units->end()) return;
    RefreshUnitByUpgradingInfo((*unit)->Model);
    (*unit)->UpdateStaticData();
    if (auto* card = FindToolInHierarchy<RuzozInfoTool>()) card->RefreshUpgradingUnitInfo(EvolvingInfo());
}

// ---- What the player taps

void EvolutionTool::OnEvolutionItemClickedEventHandler(EvolutionWidgetViewModel& item) {
    if (ChildTool()) return; // Another screen shows such tiles, too.
    // Comes before the check for a running upgrade, so a maxed or locked tile gives its own reason
    // even while another unit evolves.
    if (IsOneOf(item.Model.State, States::IsMaxed, States::IsLocked)) return Explain(item);
    const bool isEvolving = IsEvolving();
    if (isEvolving && item.Model.ClassId != EvolvingClass())
        return ShowMessage(GlobalConstants::DialogStrings::EngineerComplexImpossibleUpgrade);
    // The explanation of an earlier tap would otherwise stay open beside the card.
    _evolutionViewModel->ShowHideInfoPopup.Hide();
    using enum InfoItemData::ViewMode;
    // If the chamber is at work, the tapped unit is the evolving one by now, so the card shows its
    // progress instead of offering an upgrade.
    AddChildTool(RuzozInfoTool::Create(View(), {.Code = item.Model.Code(),
                                                .ViewMode = isEvolving ? UpgradingUnit : Upgrade,
                                                .SelectedObject = _evolutionChamber,
                                                .UpgradingUnitInfo = EvolvingInfo(),
                                                .OnDestroyedEvent = {this, &Tool::OnInfoToolDestroyed}}))
        .Forget();
}

void EvolutionTool::Explain(const EvolutionWidgetViewModel& item) {
    const bool isMaxed = item.Model.State == States::IsMaxed;
    const std::string text = isMaxed ? GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(
                                           GlobalConstants::ActionsErrorsCodes::LimitHasBeenReachedNoFormat)
                                     : item.Model.LockedReasonText;
    // A maxed tile is explained at its icon, a locked one at its marker, which also serves when a
    // maxed tile has no icon.
    RectTransform* target = isMaxed && item.Icon ? &item.Icon->Rectangle() : item.PopupMarker.Get();
    if (!target) return _evolutionViewModel->ShowHideInfoPopup.Hide();
    InfoPopup::Look look = InfoPopup::LookFor(*target);
    // A text of 49 characters keeps the popup's own width; from 50 on it wraps at a width of 250.
    look.Setup = [isLong = Strings::Length(text) >= 50](UIPopupInfoTextWidget* content) {
        if (!isLong) return;
        content->SetPreferredWidth(250);
        content->SetWordWrap(true);
    };
    _evolutionViewModel->ShowHideInfoPopup.Toggle(text, target, std::move(look));
}

// ---- The chamber

void EvolutionTool::EvolutionChamberStateChangedHandler() {
    const auto* card = FindToolInHierarchy<RuzozInfoTool>();
    // An open card is not torn away under the player. The change is noted here, and
    // OnInfoToolDestroyed makes up for it. A card that is already closing does not hold the
    // refresh back.
    _refreshOnUnitInfoToolDestroy = card && !card->IsDestroying();
    if (_refreshOnUnitInfoToolDestroy) return;
    RemoveChildTool(/*stopAllJobs=*/false);
    RefreshFormEvolutionViewModel();
}

void EvolutionTool::OnInfoToolDestroyed(RuzozInfoTool::OnDestroyUnitUpgradeStates outcome) {
    using enum RuzozInfoTool::OnDestroyUnitUpgradeStates;
    if (IsDestroying()) return;
    // The exchange stands first so that the flag is cleared whatever the outcome is; a flag left
    // set would cause a needless refresh after the next card.
    if (std::exchange(_refreshOnUnitInfoToolDestroy, false) || outcome == UnitInventoryInstantlyUpgraded)
        EvolutionChamberStateChangedHandler();
}

} // namespace orvanta
