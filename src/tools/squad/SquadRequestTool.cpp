/*
 * Wraps the caller's Apply so that confirming the dialog first sends the donation request through
 * the squad building and then tells the caller. While open, it listens for updates of the player's
 * own building and closes once no more troops fit.
 */
#include "tools/squad/SquadRequestTool.h"

#include "battle/buildings/SquadBuilderMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/Wiring.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

Ref<SquadRequestTool> SquadRequestTool::Create(MapView* view, bool squadWar) {
    return FactorySlot<SquadRequestTool>().Create(view, bool(squadWar));
}

SquadRequestTool::~SquadRequestTool() = default;

void SquadRequestTool::Init(MessageInputOptions options) {
    // The caller's handler is moved into the wrapper before the wrapper replaces it. Send runs
    // first, so the caller hears of a request already handed over.
    options.Apply = Owned(this, [this, told = std::move(options.Apply)](const std::string& message) {
        Send(message);
        told(message);
    });
    MessageInputYesNoTool::Init(std::move(options));
}

void SquadRequestTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // Other kinds of view have no such event, and there the dialog stays until it is answered.
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->OnlineUpdatedForUid, &SquadRequestTool::CloseWhenFull);
}

static SquadBuilderMapObject* BuiltHall(MapView& view) {
    return SquadBuilderMapObject::AtLeastSquadLevelOneBuilt() ? dynamic_cast<SquadBuilderMapObject*>(view.FindSquad())
                                                              : nullptr;
}

void SquadRequestTool::CloseWhenFull(const std::string& player) {
    // Updates about other players are ignored. For squad war the war troops count, otherwise the
    // building's own.
    const SquadBuilderMapObject* hall = player == Holder::UserInfo->userName() ? BuiltHall(*View()) : nullptr;
    if (hall && (_squadWar ? SquadBuilderMapObject::FullSquadWar() : hall->Full())) Destroy(/*stopAllJobs=*/false);
}

void SquadRequestTool::Send(const std::string& message) {
    if (SquadBuilderMapObject* hall = BuiltHall(*View())) ShowMessage(hall->SendDonateRequest(message, _squadWar));
}

} // namespace orvanta
