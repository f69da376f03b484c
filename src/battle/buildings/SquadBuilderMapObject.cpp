/*
 * Tells how full the squad building is and whether its request for units is still running, and
 * turns both into bubbles and actions. The units come from an online record, which may be absent,
 * while limits and the request's time come from the world model. GetLastRequestTime is the base of
 * the request logic: the percentage, the active checks and the expiry all follow from its sign or
 * size. AfterInstantiate subscribes to squad changes and Clear ends that subscription.
 */
#include "battle/buildings/SquadBuilderMapObject.h"

#include "app/signals/SquadSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/ConfigSearchHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/records/SquadInfo.h"
#include "visuals/controllers/BadgeRTTController.h"

namespace orvanta {

using namespace objects;

static const Registered<SquadBuilderMapObject> registered;

SquadBuilderMapObject::~SquadBuilderMapObject() = default;

// The result may be null, so callers check it before use.
static Ref<OnlineAndVersion> RecordOfPlayer() {
    return OnlineStateManager::Instance().GetOnlineByNameOrUid(Holder::UserInfo->userName(),
                                                               Holder::UserInfo->uniqueIdentifier());
}

// The units inside

bool SquadBuilderMapObject::AtLeastSquadLevelOneBuilt() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "squad", "built") > 0;
}

int32_t SquadBuilderMapObject::SquadDonateLimit() {
    return Holder::LibModel->GetOurOrVisitValue(WorldSections::User, "squad", "donate_limit");
}

int32_t SquadBuilderMapObject::SquadDonateLimitSquadwar() {
    return Holder::LibModel->GetOurOrVisitValue(WorldSections::SquadArmySw, "donate_limit", "total");
}

int32_t SquadBuilderMapObject::GetCurrentSquadHousingSpace(bool squadWar) {
    // On a visit the host's record is found under one fixed name, which stands in for both the
    // name and the id.
    constexpr std::string_view host = GlobalConstants::VISITING_FAKE_NAME;
    const auto record = Holder::AppGlobalState->AppState == AppState::Visit
                            ? OnlineStateManager::Instance().GetOnlineByNameOrUid(host, host)
                            : RecordOfPlayer();
    // Without a record the building counts as empty.
    if (!record) return 0;
    int32_t space = 0;
    // Each unit type adds its count times its space: 5 units of 4 and 2 of 10 make 40. Keys that
    // are not numbers are skipped.
    for (const auto& [key, count] : record->GetUnits(squadWar)) {
        if (const auto code = Strings::ParseInt(key))
            space += count * IntIn(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(*code), "HousingSpace");
    }
    return space;
}

bool SquadBuilderMapObject::IsSquadCannon() const {
    return DictionaryUtils::GetBoolOrDefault(Properties(), "IsCannon", false);
}

int32_t SquadBuilderMapObject::GetSquadCannonBecomeAvailable() const {
    const auto levels =
        ConfigSearchHelper::BuildingLevels(ConfigSearchHelper::GetBuildingConfigChain("UpgradeFrom", Properties()));
    const auto first = std::ranges::find_if(levels, [](const auto* level) { return IntIn(level, "IsCannon") != 0; });
    // The first level with the cannon counts: if levels 3 and 4 have it, the result is 3. If none
    // has it, the last level of the chain is given. The test for an empty chain has to come first,
    // because back() needs an element.
    return levels.empty() ? 0 : IntIn(first != levels.end() ? *first : levels.back(), "level");
}

bool SquadBuilderMapObject::FullSquadWar() {
    const auto record = RecordOfPlayer();
    // A missing record counts as not full.
    return record && record->GetLimitLeft(/*squadWar=*/true) <= 0;
}

// The request

int32_t SquadBuilderMapObject::LastDonateRequest() {
    return Holder::LibModel->Get(WorldSections::User, "squad", "request_at");
}

int32_t SquadBuilderMapObject::GetLastRequestTime() const {
    // Positive while the request runs, negative once it is over: a stored time of 5000 at server
    // second 4700 leaves 300.
    return LastDonateRequest() - ServerTimeSec();
}

float SquadBuilderMapObject::RequestTimePercent() const {
    const auto duration = static_cast<float>(ItemInt("donate_req_time"));
    // The share of time left: 300 of 1200 seconds gives 0.25. An expired request is held at 0, and
    // a missing duration gives 0 without a division.
    return duration > 0 ? std::clamp(static_cast<float>(GetLastRequestTime()) / duration, 0.0f, 1.0f) : 0;
}

bool SquadBuilderMapObject::HasActiveRequestAndNormalState() const {
    // Once the first level is built, an upgrade in progress does not hide a running request.
    return GetLastRequestTime() > 0 && (ObjStateIsNormal() || AtLeastSquadLevelOneBuilt()) && LibModel->IsInSquad();
}

bool SquadBuilderMapObject::HasActiveRequestAndNormalStateAndSameSquad() const {
    if (!HasActiveRequestAndNormalState() || !LibModel->m_ourSquadBasicInfo) return false;
    const auto record = RecordOfPlayer();
    // The record has to name the present squad, so a request tied to another squad does not count.
    return record && record->ReadOnlineState("dnts", "sid", 0) == LibModel->m_ourSquadBasicInfo->id;
}

std::string SquadBuilderMapObject::SendDonateRequest(std::string_view message, bool squadWar) {
    const auto request = New<SendRequestAction>(Code(), State(), ObjectId(), message, squadWar);
    std::string error = request->DryRun();
    // The request is executed only when the dry run has no objection, and an error from either
    // step reaches the caller.
    if (error.empty())
        error = request->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    if (!error.empty()) return error;
    // Success returns a text as well, so a result that is not empty does not mean failure.
    return GlobalConstants::FormSelectedObjectConstants::DonateRequestSent;
}

void SquadBuilderMapObject::RaiseRequestExpired() {
    // May be called repeatedly: the remembered time lets each request expire once. At exactly 0
    // nothing is raised yet, and a later call does it.
    if (_requestExpiredCalled == LastDonateRequest() || GetLastRequestTime() >= 0) return;
    // Stored before the callback, so that a call back into this method does not raise the same
    // expiry again.
    _requestExpiredCalled = LastDonateRequest();
    RequestExpiredCallback();
}

// The view

void SquadBuilderMapObject::RefreshBadge(SceneObject* squadObject) {
    if (auto* badge = ComponentOf<BadgeRTTController>(squadObject)) badge->RenderToTextureBadge();
}

void SquadBuilderMapObject::AfterInstantiate() {
    BuilderMapObject::AfterInstantiate();
    // Removing first keeps a single subscription when this runs again for the same object.
    LibModel->SquadInfoChanged.Remove(this, &SquadBuilderMapObject::SquadInfoChangedHandler);
    LibModel->SquadInfoChanged.Add(this, &SquadBuilderMapObject::SquadInfoChangedHandler);
    Holder::Signals->Fire(OnSquadUnitsChangedSignal());
}

void SquadBuilderMapObject::Clear() {
    BuilderMapObject::Clear();
    LibModel->SquadInfoChanged.Remove(this, &SquadBuilderMapObject::SquadInfoChangedHandler);
}

void SquadBuilderMapObject::UpdateHintBubble() {
    const bool mayHint = LibModel->TutorialCompleted() && LibModel->IsInSquad() && MayHintAt(ObjectTransform()) &&
                         !ObjStateIs<BuildingProcessState>();
    // A full building comes first, since there is no room to ask for more, even if no request is
    // running.
    if (mayHint && Full())
        ShowHint(nullptr, GlobalConstants::BubblesStrings::Full);
    else if (mayHint && !HasActiveRequestAndNormalState())
        ShowHint(nullptr, GlobalConstants::BubblesStrings::Request, "request");
    else
        ReturnHintBubbleToPool();
}

MapObject::Names SquadBuilderMapObject::GetAvailableActions() {
    Names actions = BuilderMapObject::GetAvailableActions();
    if (AtLeastSquadLevelOneBuilt() && LibModel->TutorialCompleted() && ClassId() == ClassIds::Squad && IsAtHome()) {
        // The squad action needs the normal state, but a request can also be made during an
        // upgrade, so it is added outside this check.
        if (ObjStateIsNormal()) actions.emplace_back(ActionNames::Squad);
        actions.emplace_back(ActionNames::Request);
    }
    return actions;
}

} // namespace orvanta
