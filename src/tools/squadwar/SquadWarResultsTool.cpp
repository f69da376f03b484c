/*
 * Shows the result of a squad war in a window that stays in its loading state until the squad's
 * data is there. SetupTool asks for the data, and SquadInfoLoaded, wired in Listen, fills the
 * window. From there the player can go to the war map or open the tool that starts a new war, and
 * a change of the war's state closes the window.
 */
#include "tools/squadwar/SquadWarResultsTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squad/SquadMembersHelper.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squadwar/StartSquadWarTool.h"
#include "ui/squadwar/UIFormSquadWarResult.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SquadWarResultsTool;
using Form = UIFormSquadWarResult;

Task<> SquadWarResultsTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // Not forced; the answer comes through SquadDataLoadingComplete and not as a return value.
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

void SquadWarResultsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
}

void SquadWarResultsTool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    Destroy(/*stopAllJobs=*/false);
}

void SquadWarResultsTool::Destroy(bool stopAllJobs) {
    if (!IsDestroying() && View()) View()->SaveNewTotalSquadwarEvents();
    ToolBase::Destroy(stopAllJobs);
}

void SquadWarResultsTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::InitResultsForm, this));
}

void SquadWarResultsTool::InitResultsForm(Form& form) {
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.ViewMapEvent, &Tool::GoToMapHandler);
    Subscribe(form.StartWarEvent, &Tool::StartWarHandler);
    form.HideContentShowLoadingMessage();
}

void SquadWarResultsTool::SquadInfoLoaded() {
    SetupUIForm<Form>([](Form& form) {
        // With no squad info the window is left in its loading state.
        if (!Holder::LibModel->OurSquadInfo()) return;
        const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
        form.ShowContentHideLoadingMessage();
        // The button depends on the player's role; a missing basic record counts as no right to
        // start.
        form.SetStartWarButtonState(squad &&
                                    SquadMembersHelper::CanStartSquadWar(static_cast<SquadMemberRole>(squad->role)));
        form.UpdateResultsFromModel();
    });
}

void SquadWarResultsTool::GoToMapHandler() {
    Destroy(/*stopAllJobs=*/false);
    SwitchToSquadWar({});
}

void SquadWarResultsTool::StartWarHandler() { // It takes this tool's place.
    const auto start = FactorySlot<StartSquadWarTool>().Create(View());
    // The new tool hangs under the view's active tool, not under this one. With no active tool it
    // is not added.
    if (const Ref<ToolBase> root = View()->ActiveTool()) root->AddChildTool(start).Forget();
}

} // namespace orvanta
