#include "tools/chain/ToolBase.h"

#include "battle/buildings/SquadBuilderMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "sync/commands/SquadWarActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/squad/SquadRequestTool.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

Ref<SquadRequestTool> ToolBase::AddSquadDonateRequestTool(bool squadWar, MessageInputOptions options) {
    const Ref<SquadRequestTool> request = SquadRequestTool::Create(View(), squadWar);
    request->Init(std::move(options));
    AddChildTool(request).Forget();
    return request;
}

// Until the next free request the player can pay for one.
void ToolBase::ReinforcementRequest(MapObject* squad) {
    const auto* hall = dynamic_cast<SquadBuilderMapObject*>(squad);
    if (!hall || !Holder::LibModel->IsInSquad() || hall->Full()) return;
    if (hall->GetLastRequestTime() < 1) return SendRequestDonate({});
    ExecuteRequestNowWithPrompt(CommandOn<RequestNowAction>(*hall), {.Done = {this, &ToolBase::SendRequestDonate}});
}

} // namespace orvanta
