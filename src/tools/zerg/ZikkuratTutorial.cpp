#include "tools/zerg/ZikkuratTutorial.h"

#include "app/signals/ZergBaseSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "model/world/LibModel.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "ui/zerg/ItemToFeedZerg.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tutorial = ZikkuratTutorial;

static constexpr GuideProgress Progress("zikkurat_tutorial");

Tutorial::ZikkuratTutorial(ZikkuratRuzozTool& tool, SignalBus& signalBus) : _tool(tool), _signalBus(signalBus) {}

Tutorial::~ZikkuratTutorial() = default;

void Tutorial::Start(bool force) {
    if (!force && Progress.Tour() == GuideState::Finished) return;
    _force = force;
    _buffValues.clear();
    _isFillFakeItemsToFeedRuzoz = false;
    _current = nullptr;
    _steps = ZikkuratTutorialStep::MakeAll(*this);
    _state = GuideState::Started;
    int32_t first = 1;
    while (!force && Progress.Step(first) == GuideState::Finished) ++first;
    GoTo(first);
    if (IsStarted()) ShowTutorialResources(true);
}

void Tutorial::GoTo(int32_t step) {
    LeaveStep();
    while (step <= std::ssize(_steps)) {
        ZikkuratTutorialStep& next = *_steps[step - 1];
        next.Reset();
        if (!next.CanStart()) {
            --step;
        } else if (next.CanComplete()) {
            SaveStep(step++, GuideState::Finished);
        } else {
            SaveStep(step, GuideState::Started);
            _current = &next;
            return next.Enter();
        }
    }
    Complete();
}

void Tutorial::SaveStep(int32_t step, GuideState state) const {
    if (!_force) Progress.SaveStep(step, state);
}

void Tutorial::LeaveStep() {
    if (std::exchange(_current, nullptr)) CursorMarkerTool::Clear();
}

void Tutorial::Complete() {
    _state = GuideState::Finished;
    _buffValues.clear();
    ShowTutorialResources(false);
    if (_isFillFakeItemsToFeedRuzoz) _tool.ReRefreshZergUnitInfoAndShow(); // The real units come back.
    Progress.SaveTour(_state);
}

void Tutorial::Stop() {
    if (!IsStarted()) return;
    LeaveStep();
    _state = GuideState::NotStarted;
    _buffValues.clear();
    ShowTutorialResources(false);
}

// ---- What the player does

void Tutorial::SetState(EStateEvent action) {
    if (!_current) return;
    const int32_t step = _current->Id;
    if (_current->CanComplete()) {
        SaveStep(step, GuideState::Finished);
        GoTo(step + 1);
    } else if (!_current->CanStart()) {
        GoTo(step - 1);
    } else {
        _current->OnAction(action);
    }
}

void Tutorial::OnFed(const Ziggurat_ZergFeedSignal& fed) {
    _raised.clear();
    if (!_current || !_current->Eat(fed.Info.UnitCode)) return;
    _signalBus.Fire(fed);
    constexpr int32_t nucleotides = 100;
    if (auto* base = dynamic_cast<BuilderMapView*>(_tool.View()); base && base->RuzozResourcesTool)
        base->RuzozResourcesTool->AddSetNucleotidsTutorial(nucleotides, /*setValue=*/false,
                                                           /*refreshResources=*/true);
    _tool.UpdateZergFeedingForTutor();
    SetState(EStateEvent::ZergFeed);
}

void Tutorial::ShowTutorialResources(bool show) const {
    using Modes = RuzozResourcesModel::SetValuesModes;
    if (auto* base = dynamic_cast<BuilderMapView*>(_tool.View()); base && base->RuzozResourcesTool)
        base->RuzozResourcesTool->SetResourcesSetValuesMode(show ? Modes::Tutorial : Modes::Normal);
}

std::vector<Ref<ItemToFeedZerg>> Tutorial::GetItemsToFeedRuzoz() {
    _isFillFakeItemsToFeedRuzoz = true;
    return _current ? _current->GetItemsToFeedRuzoz() : ZikkuratTutorialStep::Items();
}

// ---- What feeding would change

void Tutorial::InitBuff(int32_t cellId) {
    if (!_buffValues.empty()) return;
    using enum ZergForgeBuffName;
    for (const ZergForgeBuffName buff : {dmg, hp, wall_x, ms, as})
        _buffValues[buff] = StaticDependenciesHolder::LibModel->Get("ruzoz_cells", IntKey(cellId), NameOf(buff));
}

int32_t Tutorial::GetBuffValue(const ZergBuffData& data) {
    if (_current && _raised.insert(data.Property).second) _buffValues[data.Property] += _current->GetBuffValue(data);
    return _buffValues[data.Property];
}

} // namespace orvanta
