/*
 * Shows the army, larva and nucleotide numbers of the zerg base. Refresh collects them in the
 * model, and UpdateStaticData then copies the model into the bound properties, so a change is seen
 * only after both have run in that order.
 */
#include "ui/zerg/UIFormRuzozResources.h"

#include "battle/buildings/IncubatorMapObject.h"
#include "config/texts/FormZergResources.h"
#include "config/texts/GuiButtons.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/army/ArmyRows.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/ToolBase.h"
#include "ui/mvvm/ViewModelService.h"
#include "views/map/MapView.h"

namespace orvanta {

static const Registered<UIFormRuzozResourcesHolder> holder;
static const Registered<UIFormRuzozResources> form;
static const BindableViewModel<RuzozResourcesViewModel> members;

static std::string CounterOf(int32_t number, int32_t limit) {
    return Format("{0}/{1}", TextHelper::ToDigitNumber(number), TextHelper::ToDigitNumber(limit));
}

void RuzozResourcesModel::Refresh(ToolBase* tool, bool nucleotidsGlowAnimation) {
    // Without a tool the error is logged and the model keeps its earlier state.
    if (!tool) return zoLog::Error(this, "Refresh(ToolBase tool) -> tool == null");
    NucleotidsGlowAnimation = nucleotidsGlowAnimation;
    // A tool without a view counts as the zerg base.
    const bool isZiggurat = tool->View() && tool->View()->Mode == BuilderMode::ruzoz_ziggurat;
    Mode = isZiggurat ? Modes::Zikkurate : Modes::ZergBase;
    // In the Tutorial mode the numbers set by hand survive, and only the texts below are rebuilt
    // from them. The indicator colours come from the tool in both modes.
    if (SetValuesMode == SetValuesModes::Normal) {
        UnitsBuilt = tool->GetUnitsBuilt(/*zergBase=*/true);
        UnitsBuildLimit = tool->GetUnitsBuildLimit(/*zergBase=*/true);
        Larva = IncubatorMapObject::UserLarva();
        LarvaLimit = IncubatorMapObject::GetLarvaLimit();
        Nucleotids = StaticDependenciesHolder::UserInfo->zerg_unit_exp();
    }
    ArmyCounterText = CounterOf(UnitsBuilt, UnitsBuildLimit);
    LarvaCounterText = CounterOf(Larva, LarvaLimit);
    const FactoriesData army = tool->GetTotalFactoriesData(/*zergBase=*/true);
    // Full is tested first, so an army that is both full and filling up shows green.
    ArmyIndicatorColor = army.IsFull()    ? ColorsValues::Green
                         : army.FillsUp() ? ColorsValues::Yellow
                                          : ColorsValues::Red;
    LarvaIndicatorColor = tool->GetIncubatorIndicatorColor();
}

void RuzozResourcesViewModel::UpdateStaticData() {
    using Texts = GlobalConstants::GuiButtons;
    ArmyTitleText.SetValue(Texts::ArmyText);
    LarvaTitleText.SetValue(Texts::LarvaText);
    NucleotoidsTitleText.SetValue(GlobalConstants::FormZergResources::Nucleotides);
    ArmyCounterText.SetValue(Model->ArmyCounterText);
    LarvaCounterText.SetValue(Model->LarvaCounterText);
    // The first update finds no earlier number, so even 0 is shown. After that a new counter is
    // made only on a change: 120 after 120 leaves it alone and starts no glow, 150 after 120
    // replaces it.
    if (std::exchange(_shownNucleotids, Model->Nucleotids) != Model->Nucleotids) {
        const auto counter = New<CounterTextData>();
        counter->Value = Model->Nucleotids;
        counter->GlowAnimationOnValueChange = Model->NucleotidsGlowAnimation;
        NucleotidsCounterProperty.SetValue(counter);
    }
    const bool isOnZiggurat = Model->Mode == RuzozResourcesModel::Modes::Zikkurate;
    // The panel sits elsewhere on the ziggurat than on the base, where it is also flagged as lying
    // below the goods.
    FormPosition.SetValue(isOnZiggurat ? Vector2{-52, -38} : Vector2{-24, -38});
    IsBelowGoods.SetValue(!isOnZiggurat);
    ArmyCounterIndicator.SetValue(Model->ArmyIndicatorColor);
    LarvaCounterIndicator.SetValue(Model->LarvaIndicatorColor);
}

} // namespace orvanta
