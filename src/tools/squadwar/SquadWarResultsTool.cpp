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

using Holder = StaticDependenciesHolder;
using Tool = SquadWarResultsTool;
using Form = UIFormSquadWarResult;

Task<> Tool::SetupTool(CancellationToken cancellationToken) {
    const Ref self(this);
    co_await ToolBase::SetupTool(cancellationToken);
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

void Tool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
}

void Tool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    Destroy(/*stopAllJobs=*/false);
}

void Tool::Destroy(bool stopAllJobs) {
    if (!IsDestroying() && View()) View()->SaveNewTotalSquadwarEvents();
    ToolBase::Destroy(stopAllJobs);
}

void Tool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::InitResultsForm, this));
}

void Tool::InitResultsForm(Form& form) {
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.ViewMapEvent, &Tool::GoToMapHandler);
    Subscribe(form.StartWarEvent, &Tool::StartWarHandler);
    form.HideContentShowLoadingMessage();
}

void Tool::SquadInfoLoaded() {
    SetupUIForm<Form>([](Form& form) {
        if (!Holder::LibModel->OurSquadInfo()) return;
        const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
        form.ShowContentHideLoadingMessage();
        form.SetStartWarButtonState(squad &&
                                    SquadMembersHelper::CanStartSquadWar(static_cast<SquadMemberRole>(squad->role)));
        form.UpdateResultsFromModel();
    });
}

void Tool::GoToMapHandler() {
    const Ref self(this);
    Destroy(/*stopAllJobs=*/false);
    SwitchToSquadWar({});
}

void Tool::StartWarHandler() { // It takes this tool's place.
    const Ref self(this);
    const auto start = FactorySlot<StartSquadWarTool>().Create(View());
    if (const Ref<ToolBase> root = View()->ActiveTool()) root->AddChildTool(start).Forget();
}

} // namespace orvanta
