/*
 * Leads the player through the ziggurat step by step. Start makes the steps and picks the first
 * one to play; from then on each step asks for its successor through ChangeStepHandler, until an
 * id without a step completes the tour and saves it. The tool reports what the player does to
 * SetState, which passes it on as events to the steps that listen. Meanwhile the buffs are counted
 * in a map of the tutorial's own, and the resources are shown in their tutorial mode.
 */
#include "tools/zerg/ZikkuratTutorial.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/LibModel.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "tools/zerg/ZikkuratTutorialStep.h"
#include "ui/zerg/ItemToFeedZerg.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Lesson = ZikkuratTutorialStep;
using Tutorial = ZikkuratTutorial;

ZikkuratTutorial::ZikkuratTutorial(ZikkuratRuzozTool& tool) : _tool(tool) {}

ZikkuratTutorial::~ZikkuratTutorial() = default;

void ZikkuratTutorial::Start(bool force) {
    if (!force && Lesson::Progress.Tour() == GuideState::Finished) return;
    // Must be set before MakeAll, because the constructor of a step reads IsForced().
    _force = force;
    ResetBuff();
    _isFillFakeItemsToFeedRuzoz = false;
    _steps = Lesson::MakeAll(*this);
    _state = GuideState::Started;
    const auto first = std::ranges::find_if(
        _steps, [](const Ref<Lesson>& step) { return step->State == Lesson::StepState::Started || step->CanStart(); });
    // Turns the index into an id, so index 0 becomes step 1. If no step fits, the index is the
    // size: with 5 steps this gives 6, which no step has, and the tutorial completes.
    ChangeStepHandler(int32_t(first - _steps.begin()) + 1);
}

// Walks back until a step can start: if 4 and 3 cannot but 2 can, 2 is played. An id without a
// step completes the tutorial, which ends the loop too.
void ZikkuratTutorial::ChangeStepHandler(int32_t step) {
    while (!PlayStep(step)) --step;
    // Checked because the step's Tick may have run on through the following steps to the end; the
    // resources must then stay in their normal mode.
    if (IsStarted()) ShowTutorialResources(true);
}

bool ZikkuratTutorial::PlayStep(int32_t id) {
    const auto found = std::ranges::find(_steps, id, &Lesson::Id);
    const Ref<Lesson> step = found == _steps.end() ? nullptr : *found;
    // Set before Tick, which may finish the step and call ChangeStepHandler again from inside. The
    // local Ref keeps this step valid even when _currentStep has moved on.
    _currentStep = step;
    if (!step) {
        Complete();
        return true;
    }
    step->Reset();
    if (!step->CanStart()) return false;
    step->Tick();
    return true;
}

void ZikkuratTutorial::Complete() {
    // Comes first, so that the card rebuilt below no longer sees a running tutorial and shows its
    // housing info again.
    _state = GuideState::Finished;
    ResetBuff();
    ShowTutorialResources(false);
    if (_isFillFakeItemsToFeedRuzoz) _tool.ReRefreshZergUnitInfoAndShow(); // The real units come back.
    Lesson::Progress.SaveTour(_state);
}

void ZikkuratTutorial::Stop() {
    if (!IsStarted()) return;
    // The current step is cleared before its Exit, which detaches it without going on to the next.
    if (const Ref<Lesson> left = std::exchange(_currentStep, nullptr)) left->Exit(/*next=*/false);
    _state = GuideState::NotStarted;
    ResetBuff();
    ShowTutorialResources(false);
}

void ZikkuratTutorial::SetState(EStateEvent state, const Ziggurat_ZergFeedSignal& fed) {
    switch (state) {
    case EStateEvent::SelectCell:
        return OnCellSelectedEvent();
    case EStateEvent::SelectZerg:
        return OnZergSelectedEvent();
    case EStateEvent::BuildZerg:
        return OnBuildZergEvent();
    case EStateEvent::ZergFeeding:
        return OnZergFeedingEvent();
    case EStateEvent::ZergFeed:
        // Cleared before the event, so that this feeding can raise each buff once more.
        _raised.clear();
        return OnDeployEvent(fed);
    }
}

// ---- What is only shown

RuzozResourcesTool* ZikkuratTutorial::ResourcesTool() const {
    const auto* base = dynamic_cast<BuilderMapView*>(_tool.View());
    return base ? base->RuzozResourcesTool.get() : nullptr;
}

void ZikkuratTutorial::ShowTutorialResources(bool show) const {
    using Modes = RuzozResourcesModel::SetValuesModes;
    if (auto* resources = ResourcesTool()) resources->SetResourcesSetValuesMode(show ? Modes::Tutorial : Modes::Normal);
}

void ZikkuratTutorial::AddNucleotids(int32_t value) const {
    if (auto* resources = ResourcesTool())
        resources->AddSetNucleotidsTutorial(value, /*setValue=*/false, /*refreshResources=*/true);
}

std::vector<Ref<ItemToFeedZerg>> ZikkuratTutorial::GetItemsToFeedRuzoz() {
    _isFillFakeItemsToFeedRuzoz = true;
    return _currentStep ? _currentStep->GetItemsToFeedRuzoz() : Lesson::Items();
}

void ZikkuratTutorial::InitBuff(int32_t cellId) {
    // Only the first call reads the real values of the cell as a starting point. Later calls keep
    // what the tutorial has added, until ResetBuff.
    if (!_buffValues.empty()) return;
    using enum ZergForgeBuffName;
    for (const ZergForgeBuffName buff : {dmg, hp, wall_x, ms, as})
        _buffValues[buff] =
            StaticDependenciesHolder::LibModel->Get(WorldSections::ZergCells, IntKey(cellId), NameOf(buff));
}

void ZikkuratTutorial::ResetBuff() {
    _buffValues.clear();
}

int32_t ZikkuratTutorial::GetBuffValue(const ZergBuffData& data) {
    // The insert succeeds once per buff and feeding. If dmg is 10 and the step brings 5, the first
    // question gives 15 and a repeated one still 15; after the next feeding it becomes 20.
    if (_currentStep && _raised.insert(data.Property).second)
        _buffValues[data.Property] += _currentStep->GetBuffValue(data);
    return _buffValues[data.Property];
}

} // namespace orvanta
