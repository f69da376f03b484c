#include "tools/pass/PassSeasonStartedTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/pass/PassForms.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = PassSeasonStartedTool;

Ref<Tool> Tool::Create(MapView* view, Callback<void(bool)> onHidden) {
    return FactorySlot<Tool>().Create(view, std::move(onHidden));
}

Tool::PassSeasonStartedTool(MapView* view, Callback<void(bool)> onHidden)
    : ToolBase(view)
    , _formIsHidden(std::move(onHidden)) {}

Tool::~PassSeasonStartedTool() = default;

void Tool::AddAllForms() {
    ShowFormModal<UIFormPassSeasonStarted>(
        [this](UIFormPassSeasonStarted& form) { SetupUIFormPassSeasonStarted(form); });
    GetFormProxy<UIFormPassSeasonStarted>()->HideFormCompleted.Add(this, &Tool::OnHideFormPassSeasonStartedCompleted);
}

void Tool::RemoveAllForms() {
    if (UIFormProxy* proxy = GetFormProxy<UIFormPassSeasonStarted>())
        proxy->HideFormCompleted.Remove(this, &Tool::OnHideFormPassSeasonStartedCompleted);
    ToolBase::RemoveAllForms();
}

void Tool::SetupUIFormPassSeasonStarted(UIFormPassSeasonStarted& form) {
    Subscribe(form.CloseEvent, &Tool::CloseEventHandler);
    Subscribe(form.ParticipateEvent, &Tool::ParticipateEventHandler);
    Subscribe(form.SeasonCompletedEvent, &Tool::CloseEventHandler);
    form.Setup();
    PlayOpenSoundWithDelay(ToolCancellationToken()).Forget();
}

Task<> Tool::PlayOpenSoundWithDelay(CancellationToken token) {
    if (!co_await Frame::Delay(0.2f, TimeKind::Game, token).Quietly())
        MasterAudioHelper::Play2DSound("gui", "season_started");
}

void Tool::ParticipateEventHandler() {
    _participate = true;
    CloseEventHandler();
}

void Tool::CloseEventHandler() {
    HideUIForm<UIFormPassSeasonStarted>();
}

void Tool::OnHideFormPassSeasonStartedCompleted(UIFormProxy&) {
    const Ref self(this);
    const Callback<void(bool)> hidden = std::exchange(_formIsHidden, {});
    Destroy(false);
    hidden(_participate);
}

} // namespace orvanta
