/*
 * Keeps a tour's progress in the world and decides from it which step may start. A shown step
 * saves Started, shows itself, then saves Finished and calls back, so that the next step can read
 * its predecessor's state. GuideLines adds spoken lines to the host's dialog, or attaches a new
 * one if none is alive.
 */
#include "tools/story/Guide.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BasicAction.h"
#include "tools/story/DialogsTool.h"
#include "ui/story/DialogAvatars.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

int32_t GuideProgress::Saved(std::string_view key) const {
    return Holder::LibModel->GetFromOurWorldNoDry("client_values", _cacheKey, key);
}

void GuideProgress::Save(std::string_view key, int32_t state) const {
    // An unchanged value sends no action.
    if (Saved(key) == state) return;
    New<SaveValToModelAction>(_cacheKey, key, state)->RealRun();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

// ---- Steps

GuideStep::GuideStep(GuideProgress progress, int32_t id, bool force) : Id(id), _progress(progress), _force(force) {
    CanStartCondition = {this, &GuideStep::CanStart};
    if (!force) State = GetState(id);
}

bool GuideStep::CanStart() const {
    // Step 1 has no predecessor to ask. Step 3 needs step 2 Finished and itself not Finished, so
    // one left at Started can be taken again.
    return _force || ((Id < 2 || GetState(Id - 1) == StepState::Finished) && GetState(Id) != StepState::Finished);
}

void GuideStep::SaveState() const {
    if (!_force) _progress.SaveStep(Id, State);
}

void GuideStep::SetAndSaveState(StepState state) {
    State = state;
    SaveState();
}

void ShownStep::Start(Callback<void()> onComplete) {
    // Keeps the step alive to the end of the call, even if Show makes others let go of it.
    const Ref self(this);
    _onComplete = std::move(onComplete);
    // Saved before Show, which may complete the step at once; saved afterwards, Started would
    // overwrite Finished.
    SetAndSaveState(StepState::Started);
    Show();
}

void ShownStep::Complete() {
    const Ref self(this);
    SetAndSaveState(StepState::Finished);
    _onComplete();
}

// ---- Lines

Ref<DialogData> GuideLines::Line(AvatarType speaker, std::string_view textKey) {
    const auto line = New<DialogData>();
    line->Avatar = New<DefaultDialogAvatar>(speaker);
    line->SetMessage(std::string(textKey));
    line->MessageLocalized = false;
    return line;
}

void GuideLines::Play(ToolBase& host, std::vector<Ref<DialogData>> lines, bool staysAfterwards) {
    if (const Ref<DialogsTool> present = As<DialogsTool>(host.ChildDialog()); present && !present->IsDestroying()) {
        // The newest call decides whether the whole dialog stays, earlier lines included.
        present->SetDontDestroyOnAllDialogsCompleted(staysAfterwards);
        return present->AddDialogs(std::move(lines), /*resetPreviousDialogs=*/false);
    }
    host.AttachDialog(
            DialogsTool::Create(Holder::AppViews->CityMapView(),
                                {.Dialogs = std::move(lines), .DontDestroyOnAllDialogsCompleted = staysAfterwards}))
        .Forget();
}

} // namespace orvanta
