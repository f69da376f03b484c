/*
 * Announces a season in a modal form and tells the caller whether the player wants to take part.
 * All three form events hide the form, and the one for taking part sets a flag first. When the
 * hiding is finished, the tool destroys itself and hands the flag to the callback.
 */
#include "tools/pass/PassSeasonStartedTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/pass/PassForms.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = PassSeasonStartedTool;

Ref<Tool> PassSeasonStartedTool::Create(MapView* view, Callback<void(bool)> onHidden) {
    return FactorySlot<Tool>().Create(view, std::move(onHidden));
}

PassSeasonStartedTool::PassSeasonStartedTool(MapView* view, Callback<void(bool)> onHidden)
    : ToolBase(view)
    , _formIsHidden(std::move(onHidden)) {}

PassSeasonStartedTool::~PassSeasonStartedTool() = default;

void PassSeasonStartedTool::AddAllForms() {
    ShowFormModal<UIFormPassSeasonStarted>(
        [this](UIFormPassSeasonStarted& form) { SetupUIFormPassSeasonStarted(form); });
    GetFormProxy<UIFormPassSeasonStarted>()->HideFormCompleted.Add(this, &Tool::OnHideFormPassSeasonStartedCompleted);
}

void PassSeasonStartedTool::RemoveAllForms() {
    // From here on, a hiding caused by the clean-up no longer reaches the callback.
    if (UIFormProxy* proxy = GetFormProxy<UIFormPassSeasonStarted>())
        proxy->HideFormCompleted.Remove(this, &Tool::OnHideFormPassSeasonStartedCompleted);
    ToolBase::RemoveAllForms();
}

void PassSeasonStartedTool::SetupUIFormPassSeasonStarted(UIFormPassSeasonStarted& form) {
    Subscribe(form.CloseEvent, &Tool::CloseEventHandler);
    Subscribe(form.ParticipateEvent, &Tool::ParticipateEventHandler);
    Subscribe(form.SeasonCompletedEvent, &Tool::CloseEventHandler);
    form.Setup();
    // The set-up does not wait for the sound. The token belongs to the tool, so the delay ends
    // with it.
    PlayOpenSoundWithDelay(ToolCancellationToken()).Forget();
}

Task<> PassSeasonStartedTool::PlayOpenSoundWithDelay(CancellationToken token) {
    // A cancelled delay gives true, so a window closed within 0.2 seconds stays silent.
    if (!co_await Frame::Delay(0.2f, TimeKind::Game, token).Quietly())
        MasterAudioHelper::Play2DSound("gui", "season_started");
}

void PassSeasonStartedTool::ParticipateEventHandler() {
    // Set before the hiding starts, because the flag is read when it ends.
    _participate = true;
    CloseEventHandler();
}

void PassSeasonStartedTool::CloseEventHandler() {
    HideUIForm<UIFormPassSeasonStarted>();
}

void PassSeasonStartedTool::OnHideFormPassSeasonStartedCompleted(UIFormProxy&) {
    // Held in a local, so that it can be called after Destroy and not a second time.
    const Callback<void(bool)> hidden = std::exchange(_formIsHidden, {});
    Destroy(false);
    hidden(_participate);
}

} // namespace orvanta
