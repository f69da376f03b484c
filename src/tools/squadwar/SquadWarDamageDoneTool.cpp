/*
 * Shows how far an attack has moved the squad's damage bar, then passes on to the battle's result.
 * SetupFormDamageDone fills the slider, whose completion calls LetItBeClosed to allow closing and
 * start a countdown. Closing, like having nothing to show, leads to ShowBattleResult.
 */
#include "tools/squadwar/SquadWarDamageDoneTool.h"

#include "config/texts/FormSquadWarMainConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/TextHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/results/BattleResultInfoTool.h"
#include "ui/squadwar/SquadWarDamageDone.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Tool = SquadWarDamageDoneTool;

SquadWarDamageDoneTool::SquadWarDamageDoneTool(MapView* view)
    : ToolBase(view)
    , _sliderBarViewModel(New<SliderBarViewModel>()) {}

// Defined here, where SliderBarViewModel is a complete type; the header only declares it.
SquadWarDamageDoneTool::~SquadWarDamageDoneTool() = default;

void SquadWarDamageDoneTool::Destroy(bool stopAllJobs) {
    // Ends the countdown first, so it cannot close a tool that is already going down.
    _closing.Cancel();
    ToolBase::Destroy(stopAllJobs);
}

void SquadWarDamageDoneTool::AddAllForms() {
    ShowFormModal<UIFormSquadWarDamageDone>(std::bind_front(&Tool::SetupFormDamageDone, this));
}

static std::string Percent(float share) {
    return TextHelper::ToDigitNumber(share * 100, /*smallSpaceSeparator=*/false, 2) + "%";
}

// The bar grows from the damage before the attack to the one after it, a whole bar in five seconds.
void SquadWarDamageDoneTool::SetupFormDamageDone(UIFormSquadWarDamageDone& form) {
    const auto* battle = dynamic_cast<const BattleMapView*>(View());
    if (!SquadWarHelper::HasSquadWarDamageDoneInfo(battle)) return ShowBattleResult();
    Subscribe(_sliderBarViewModel->OnCloseEvent, &Tool::ShowBattleResult);
    // Damage is clamped to 0..health, so the share stays within 0 and 1 even when an attack did
    // more than was left.
    const auto share = [health = battle->SquadHealth](int32_t damage) {
        return static_cast<float>(std::clamp(damage, 0, health)) / static_cast<float>(health);
    };
    const auto data = New<SliderBarData>();
    data->totalHeaderText = GlobalConstants::FormSquadWarMainConstants::TotalDamageSliderText;
    data->onComplete = [self = Handle(this)] {
        if (self) self->LetItBeClosed();
    };
    data->backSlider = New<SliderData>();
    data->backSlider->from = share(battle->SquadDamageBefore);
    data->backSlider->to = share(battle->SquadDamage);
    data->backSlider->showValue = true;
    data->backSlider->sliderTextValueCallback = [](float from, float value) { return Percent(value - from); };
    data->backSlider->totalTextValueCallback = Percent;
    // With a health of 2000 and damage going from 500 to 1500, the bar runs from 0.25 to 0.75 in
    // 2.5 seconds. A step of 0.1 would take half a second and is held to one.
    data->backSlider->duration = std::max((data->backSlider->to - data->backSlider->from) * 5, 1.f);
    data->frontSlider = New<SliderData>();
    // The front bar stands still at the old damage, so the growth shows behind it.
    data->frontSlider->from = data->frontSlider->to = data->backSlider->from;
    data->frontSlider->instant = true;
    _sliderBarViewModel->SetModel(data);
    form.SetViewModel(_sliderBarViewModel);
}

void SquadWarDamageDoneTool::LetItBeClosed() {
    constexpr float secondsToWait = 15;
    // The animation may complete while the tool is being destroyed; no countdown may start then.
    if (IsDestroying()) return;
    _sliderBarViewModel->CloseTriggerIsActive.SetValue(true);
    _sliderBarViewModel->WaitSecondsAndClose(secondsToWait, _closing.Restart({ToolCancellationToken()})).Forget();
}

void SquadWarDamageDoneTool::ShowBattleResult() {
    _closing.Cancel();
    // The debug menu opened this tool without a battle.
    if (!dynamic_cast<BattleMapView*>(View())) return Destroy(/*stopAllJobs=*/true);
    // Keeps a second call from adding a second result.
    if (!FindToolInHierarchy<BattleResultInfoTool>())
        AddChildTool(StaticDependenciesHolder::BattleResultInfoToolFactory.Create(View())).Forget();
}

} // namespace orvanta
