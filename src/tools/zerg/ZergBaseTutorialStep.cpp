/*
 * Turns each step of the tour into spoken lines, a pointer and a camera flight. A step's Show
 * finds its target and builds its lines; PointAt ties pointer and flight to a line, and
 * PlayDialogs ties the step's completion to the last one. The flight runs as a task before its
 * line starts and shares the tour's single flight slot and its target watcher. A step whose target
 * is missing completes at once, so the tour goes on to the next.
 */
#include "tools/zerg/ZergBaseTutorialStep.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "platform/device/DialogsHelper.h"
#include "tools/story/ArrowData.h"
#include "tools/zerg/ZergBaseTutorialTool.h"
#include "ui/forms/BubbleCanvases.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {

using Place = ZergBaseObjectPlaceType;
using Lesson = ZergBaseTutorialStep;

ZergBaseTutorialStep::ZergBaseTutorialStep(ZergBaseTutorial& owner, int32_t id, BuilderMode mode)
    : ShownStep(Progress, id, owner._force)
    , _owner(owner)
    , _mode(mode) {}

bool ZergBaseTutorialStep::IsOnItsMap() const {
    const MapView* view = _owner._tool.View();
    return view && view->Mode == _mode;
}

Ref<DialogData> ZergBaseTutorialStep::LineOf(int32_t number) {
    // The number goes into the text key: LineOf(3) asks for gd_royane_tutor1_dialog3.
    return GuideLines::Line(AvatarType::Engineer, Format("gd_royane_tutor1_dialog{0}", number));
}

void ZergBaseTutorialStep::PlayDialogs(std::vector<Ref<DialogData>> lines, bool staysAfterwards) {
    // The list must not be empty, since its last line carries the completion; earlier lines only
    // lead on to it.
    lines.back()->OnDialogCompletedEvent = DialogData::Handler::WithoutArguments(this, &Lesson::Complete);
    GuideLines::Play(_owner._tool, std::move(lines), staysAfterwards);
}

void ZergBaseTutorialStep::PointAt(DialogData& line, Transform& target, float height, float cameraSpeed) {
    line.CursorsData.push_back(
        {.Target = &target, .Direction = CursorMarkerDirection::South, .DirectUI = false, .Offset = {0, height, 0}});
    // The line may start later than this call, so the step and the target are kept as handles,
    // which the flight can test, and not as bare pointers.
    line.OnBeforeDialogStart = [self = Handle(this), target = Handle(&target), cameraSpeed] {
        return MoveCameraToObject(self, target, cameraSpeed);
    };
}

// The camera may be kept from reaching what stands at the border, so the flight has an end in any case.
Task<bool> ZergBaseTutorialStep::MoveCameraToObject(Handle<Lesson> self, Handle<Transform> target, float speed) {
    if (!self) co_return false;
    ZergBaseTutorial& tour = self->_owner;
    // Holds the tool, and with it the tour that is its member, through the waits below, even if
    // the step itself goes away.
    const Ref tool(&tour._tool);
    // The flight takes over the tour's slot and also ends when the tool's own token is cancelled.
    const CancellationToken flight = tour._flight.Restart({tool->ToolCancellationToken()});
    constexpr float longest = 3, near = 0.25f;
    TargetWatcher& watcher = tour._targetWatcher;
    watcher.SetTarget(target.Get(), /*shouldStart=*/true, /*persistent=*/true, speed);
    // Flies until the target is within 0.25 or the frame times add up to 3 seconds: at 0.05 a
    // frame, about 60 frames. The step is tested again after each wait, since stopping the tour
    // lets go of it; the flight then returns without touching the watcher.
    for (float flown = 0; flown < longest && !watcher.IsTargetReach(near); flown += Time::Delta())
        if (co_await Frame::Next(flight).Quietly() || !self) co_return false;
    // On the home base the camera is released after the flight, while in the hive the watcher
    // keeps its target.
    if (self->_mode == BuilderMode::builder) watcher.Stop();
    co_return self->IsOnItsMap();
}

// ---- On the home base

ZergBaseTutorialStep1::ZergBaseTutorialStep1(ZergBaseTutorial& owner) : Lesson(owner, 1, BuilderMode::builder) {}

void ZergBaseTutorialStep1::Show() {
    const auto& campaign = _owner._tool.View()->RuzozCampaignObjectsController;
    Transform* ship = campaign ? campaign->BrokenInsectorRootTr.Get() : nullptr;
    // Without the campaign's objects or the ship there is nothing to point at, and the tour must
    // not wait for a line that never comes.
    if (!ship) return Complete();
    const Ref<DialogData> line = LineOf(1);
    line->CloseTriggerIsOn = false;
    line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
    PointAt(*line, *ship, /*height=*/0, /*cameraSpeed=*/2.5f);
    PlayDialogs({line}, /*staysAfterwards=*/false);
}

// ---- In the hive

ZergBaseTutorialStepZergBaseMode::ZergBaseTutorialStepZergBaseMode(ZergBaseTutorial& owner, int32_t id)
    : Lesson(owner, id, BuilderMode::ruzoz_base) {}

Transform* ZergBaseTutorialStepZergBaseMode::GetTarget(Place place) const {
    const ZergBaseObjectHelper* building = _owner._ruzozBaseHelper.GetZergBaseObjectHelper(place);
    // A missing building and a building without a model both give null, which Explain takes as a
    // reason to complete the step.
    SceneObject* model = building ? building->GameObj() : nullptr;
    return model ? &model->GetTransform() : nullptr;
}

void ZergBaseTutorialStepZergBaseMode::Explain(Transform* target, float pointerHeight,
                                               std::initializer_list<int32_t> numbers) {
    if (!target) return Complete(); // What is not there can't be shown.
    std::vector<Ref<DialogData>> lines;
    for (const int32_t number : numbers) lines.push_back(LineOf(number));
    PointAt(*lines.front(), *target, pointerHeight, /*cameraSpeed=*/1.5f);
    PlayDialogs(std::move(lines), /*staysAfterwards=*/true);
}

void ZergBaseTutorialStep2::Show() {
    PlayDialogs({LineOf(2)}, /*staysAfterwards=*/true);
}

void ZergBaseTutorialStep3::Show() {
    Explain(GetTarget(Place::GeneticLab), 2.5f, {3});
}

void ZergBaseTutorialStep4::Show() {
    Explain(GetTarget(Place::Altar), 4, {4});
}

void ZergBaseTutorialStep5::Show() {
    Transform* incubator = GetTarget(Place::Incubator);
    const auto* bubbles =
        incubator ? incubator->GetSceneObject().GetComponentBelow<BubblePosition>(Search::WithInactive) : nullptr;
    // Points at the place of the bubbles, even an inactive one, or else at the incubator itself;
    // if both are missing, the step completes.
    Explain(bubbles ? &bubbles->GetTransform() : incubator, 0.5f, {5});
}

void ZergBaseTutorialStep6::Show() {
    Explain(GetTarget(Place::Ziggurat), 0, {6, 7});
}

void ZergBaseTutorialStep7::Show() {
    // Step 6 has used two lines, so from here on the line numbers run one ahead of the step
    // numbers.
    Explain(GetTarget(Place::A_Factory), 5, {8});
}

void ZergBaseTutorialStep8::Show() {
    Explain(GetTarget(Place::EvolutionChamber), 4, {9});
}

void ZergBaseTutorialStep9::Show() {
    Explain(GetTarget(Place::InsectorShip), 1, {10, 11});
}

} // namespace orvanta
