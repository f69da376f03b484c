#include "tools/zerg/ZergBaseTutorial.h"

#include "battle/buildings/IncubatorMapObject.h"
#include "engine/base/tasks/Frame.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "platform/device/DialogsHelper.h"
#include "tools/story/ArrowData.h"
#include "tools/story/DialogsTool.h"
#include "ui/forms/BubbleCanvases.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {

using Tool = ZergBaseTutorialTool;
using Place = ZergBaseObjectPlaceType;

static constexpr GuideProgress Progress("zergbase_tutorial");

struct Tool::Stop {
    int32_t Id;
    std::vector<int32_t> Lines;
    std::optional<Place> Target = {}; // The first stop is at the ship on the home base, the second one nowhere.
    float PointerHeight = 0;
};

std::span<const Tool::Stop> Tool::Stops() {
    static const std::array<Stop, 9> stops{{{1, {1}},
                                            {2, {2}},
                                            {3, {3}, Place::GeneticLab, 2.5f},
                                            {4, {4}, Place::Altar, 4},
                                            {5, {5}, Place::Incubator, 0.5f},
                                            {6, {6, 7}, Place::Ziggurat},
                                            {7, {8}, Place::A_Factory, 5},
                                            {8, {9}, Place::EvolutionChamber, 4},
                                            {9, {10, 11}, Place::InsectorShip, 1}}};
    return stops;
}

Tool::ZergBaseTutorialTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, TargetWatcher& targetWatcher)
    : ToolBase(view)
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _targetWatcher(targetWatcher) {}

Tool::~ZergBaseTutorialTool() = default;

void Tool::Destroy(bool stopAllJobs) {
    if (_flight.IsRunning()) _targetWatcher.Stop();
    _flight.Cancel();
    ToolBase::Destroy(stopAllJobs);
}

void Tool::Initialize() {
    if (!_force && Progress.Tour() == GuideState::Finished) return;
    if (!_force && View()->Mode == BuilderMode::ruzoz_base) // Who is here needs not be shown the way.
        Progress.SaveStep(1, GuideState::Finished);
    const auto first = std::ranges::find_if(Stops(), [this](const Stop& stop) { return CanStart(stop); });
    if (first != Stops().end()) Play(first->Id);
}

static BuilderMode ModeOf(int32_t stop) {
    return stop == 1 ? BuilderMode::builder : BuilderMode::ruzoz_base;
}

bool Tool::CanStart(const Stop& stop) const {
    return View()->Mode == ModeOf(stop.Id) && (_force || Progress.IsNext(stop.Id));
}

void Tool::Play(int32_t id) {
    const Stop& stop = Stops()[id - 1];
    if (!CanStart(stop)) return;
    if (!_force) Progress.SaveStep(id, GuideState::Started);
    Transform* target = GetTarget(stop);
    if (!target && id != 2) return Finish(stop); // Nothing there can be shown.

    std::vector<Ref<DialogData>> lines;
    for (const int32_t line : stop.Lines) {
        lines.push_back(target && lines.empty()
                            ? PointingLine(stop, *target)
                            : GuideLines::Line(AvatarType::Engineer, Format("gd_royane_tutor1_dialog{0}", line)));
        lines.back()->CloseTriggerIsOn = id != 1;
        lines.back()->HideOnAnyTouchEvenIfNoBlockRaycast = id == 1;
    }
    lines.back()->OnDialogCompletedEvent = [self = Handle(this), &stop](DialogData&) {
        if (self && !self->IsDestroying()) self->Finish(stop);
    };
    GuideLines::Play(*this, std::move(lines), /*staysAfterwards=*/id != 1);
}

void Tool::Finish(const Stop& stop) {
    if (!_force) Progress.SaveStep(stop.Id, GuideState::Finished);
    if (stop.Id < std::ssize(Stops())) return Play(stop.Id + 1);
    _flight.Cancel();
    _targetWatcher.Stop();
    if (const Ref<DialogsTool> dialogs = As<DialogsTool>(ChildDialog())) dialogs->Destroy(/*stopAllJobs=*/false);
    if (Progress.Step(stop.Id) == GuideState::Finished) Progress.SaveTour(GuideState::Finished);
}

// ---- What a line points at

Transform* Tool::GetTarget(const Stop& stop) const {
    if (!stop.Target) {
        const auto& campaign = View()->RuzozCampaignObjectsController;
        return stop.Id == 1 && campaign ? campaign->BrokenInsectorRootTr.Get() : nullptr;
    }
    const ZergBaseObjectHelper* building = _ruzozBaseHelper.GetZergBaseObjectHelper(*stop.Target);
    SceneObject* model = building ? building->GameObj() : nullptr;
    if (!model) return nullptr;
    const auto* bubbles =
        *stop.Target == Place::Incubator ? model->GetComponentBelow<BubblePosition>(Search::WithInactive) : nullptr;
    return bubbles ? &bubbles->GetTransform() : &model->GetTransform();
}

Ref<DialogData> Tool::PointingLine(const Stop& stop, Transform& target) {
    const Ref<DialogData> line =
        GuideLines::Line(AvatarType::Engineer, Format("gd_royane_tutor1_dialog{0}", stop.Lines.front()));
    line->CursorsData.push_back({.Target = &target,
                                 .Direction = CursorMarkerDirection::South,
                                 .DirectUI = false,
                                 .Offset = {0, stop.PointerHeight, 0}});
    line->OnBeforeDialogStart = [this, target = Handle(&target), id = stop.Id] {
        return FlyTo(target, id == 1 ? 2.5f : 1.5f, ModeOf(id));
    };
    return line;
}

// The camera may be kept from reaching what stands at the border, so the flight has an end in any case.
Task<bool> Tool::FlyTo(Handle<Transform> target, float speed, BuilderMode mode) {
    const Ref self(this);
    const CancellationToken token = _flight.Restart({ToolCancellationToken()});
    constexpr float longest = 3, near = 0.25f;
    _targetWatcher.SetTarget(target.Get(), /*shouldStart=*/true, /*persistent=*/true, speed);
    for (float flown = 0; flown < longest && !_targetWatcher.IsTargetReach(near); flown += Time::Delta())
        if (co_await Frame::Next(token).Quietly()) co_return false;
    if (mode == BuilderMode::builder) _targetWatcher.Stop();
    co_return View() && View()->Mode == mode;
}

} // namespace orvanta
