/*
 * Works out what an asteroid is and what may happen on it: who holds it, whether its campaign is
 * open, its name and its building. The answers are computed anew on a call from the state, the
 * item's settings, the player's world data and the server time, so they can change with the clock
 * alone. A change of state enters through OnStateChanged, which redraws the asteroid and then has
 * its messages and campaign checked. Commands are run dry first, and their results are used only
 * when no error comes back.
 */
#include "battle/asteroids/Asteroid.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "engine/base/ClassInfo.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"
#include "views/base/BuilderMapView.h"
#include "visuals/campaign/SelectAsteroidHelper.h"

namespace orvanta {

using namespace objects;

static const Registered<Asteroid> registered;
static const Registered<ZergAsteroid> registeredZerg;

// The destructors and the constructor are defined here because the header only declares
// SelectAsteroidHelper, and the Ref to it needs the full type.
Asteroid::~Asteroid() = default;
ZergAsteroid::~ZergAsteroid() = default;

Asteroid::Asteroid() = default;

// What it is

int32_t Asteroid::OurValue(std::string_view key) const {
    return LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(ObjectId()), key);
}

bool Asteroid::IsAsteroidCaptured() const {
    // Capture is judged by the class of the state object, not by the number in State().
    return RealStateIs<CapturedResourceAsteroidState>();
}

bool Asteroid::CapturedByPirates() const {
    return RealStateIs<PiratesAsteroidState>();
}

bool Asteroid::AvailableCCLevel() const {
    return Holder::LibProcessor->cc_level(/*ourWorld=*/true) >= ItemInt("CommandCenterLevel");
}

bool Asteroid::WonMissionOnThisAsteroid() const {
    // Both parts are needed: the last battle may have been won elsewhere, or fought here and lost.
    return LibModel->LastAsteroidId == ObjectId() && LibModel->LastBattleWon;
}

// Campaigns

static int32_t CampaignProgress(int32_t campaignId) { // above 0 when it is completed
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "campaign", IntKey(campaignId));
}

static bool IsCompletedOrNone(int32_t campaignId) {
    // Id 0 stands for no required campaign, which counts as fulfilled.
    return campaignId == 0 || CampaignProgress(campaignId) > 0;
}

bool Asteroid::BossCampaignIsActiveInternal(int32_t at) const {
    // The start is included and the end is not: with 100 and 200, the campaign is active at 100
    // and at 199 but not at 200.
    return ItemInt("campaign_start") <= ServerTimeSec() && ServerTimeSec() < at;
}

bool Asteroid::BossCampaignIsActive() const {
    return State() == ACTIVE_BOSS_CAMPAIGN_ASTEROID_STATE && BossCampaignIsActiveOnAsteroid() && AvailableCCLevel();
}

bool Asteroid::BossAsteroidIsCaptured(int32_t state) const {
    // The state is a parameter because SetPreviousEffect asks about a saved one. An empty asteroid
    // counts as captured only while the boss campaign runs.
    return state == EMPTY_ASTEROID_STATE && BossCampaignIsActiveNow() && AvailableCCLevel();
}

bool Asteroid::CampaignAsteroidAvailable() const {
    // A boss campaign skips the tests below, which are for ordinary ones: the state, the campaign
    // before it, the level and the period.
    if (BossCampaignIsActive()) return true;
    return State() == ACTIVE_CAMPAIGN_ASTEROID_STATE && IsCompletedOrNone(ItemInt("start_after_campaign")) &&
           AvailableCCLevel() && IsAvailableByAvailabilityPeriodAndCcLevel({});
}

bool Asteroid::CampaignCompleted() const {
    // With -1 as the default, an asteroid without this setting is not taken for completed in state
    // 0.
    return State() == ItemInt("AfterVictoryState", -1) || CapturedByPirates();
}

bool Asteroid::IsLockedOrNext() const {
    const int32_t previous = ItemInt("start_after_campaign");
    if (IsCompletedOrNone(previous)) {
        // With the campaign before it done, this one must be unstarted and exactly one level away:
        // if it needs 5, level 4 gives true, levels 3 and 5 give false.
        return CampaignProgress(ItemInt("campaign_id")) == 0 &&
               Holder::LibProcessor->cc_level(/*ourWorld=*/true) + 1 == ItemInt("CommandCenterLevel");
    }
    if (!BaseView()) return false;
    for (const Ref<MapObject>& other : BaseView()->Asteroids) {
        // Looks one link back in the chain. With campaigns A, B, C and D in a row and only A
        // completed, C is next because B is open, while D is not, since its predecessor C still
        // waits for B.
        if (other->ItemInt("campaign_id") == previous) return IsCompletedOrNone(other->ItemInt("start_after_campaign"));
    }
    return false;
}

bool Asteroid::CheckIsAvailableByAvailabilityPeriodAnCcLevel(const Dictionary* config,
                                                             bool resultIfNoAvailabilityPeriod,
                                                             std::optional<int32_t> ccLevel) {
    const int32_t start = IntIn(config, "available_start"), end = IntIn(config, "available_end");
    // A start or end below 1 means that there is no period, and the caller's default decides; the
    // level is then not looked at.
    if (start < 1 || end < 1) return resultIfNoAvailabilityPeriod;
    // An empty optional compares as less than 0, so both no level and a level of 0 fall back to
    // the player's own.
    const int32_t level = ccLevel > 0 ? *ccLevel : Holder::LibModel->GetCommandCenterLevel();
    return level >= IntIn(config, "CommandCenterLevel") && start <= ServerTimeSec() && ServerTimeSec() < end;
}

bool Asteroid::IsAvailableByAvailabilityPeriodAndCcLevel(std::optional<int32_t> ccLevel) const {
    return CheckIsAvailableByAvailabilityPeriodAnCcLevel(Properties(), /*resultIfNoAvailabilityPeriod=*/true, ccLevel);
}

bool Asteroid::ShouldResetAsteroidByAvailability() const {
    const auto question = New<Dictionary>();
    question->Set("at", ServerTimeSec());
    question->Set("object_id", ObjectId());
    const Ref<Dictionary> answer =
        Holder::LuaHelper->CallFunction("zo.canResetAsteroidCampaignByAvailability", LuaHelper::Twice(question));
    // No answer from the script counts as no.
    return answer && (*answer)["result"].ToBool();
}

// Names and codes

static const Dictionary* SectionOf(bool visit, std::string_view section) {
    // The world or its section can be absent, so callers have to expect null.
    const Dictionary* world = (visit ? Holder::LibModel->visit_world : Holder::LibModel->our_world).get();
    return world ? (*world)[section].AsDictionary() : nullptr;
}

static const Dictionary* EntryOf(bool visit, std::string_view section, std::string_view id) {
    const Dictionary* entries = SectionOf(visit, section);
    return entries ? (*entries)[id].AsDictionary() : nullptr;
}

std::string Asteroid::GetAsteroidName(bool visit) const {
    return GetAsteroidNameByID(IntKey(ObjectId()), visit);
}

std::string Asteroid::GetAsteroidNameByID(std::string_view id, bool visit) {
    if (!SectionOf(visit, "map")) return "";
    const Dictionary* names = EntryOf(visit, "asteroids", id);
    // A given name is used only when the asteroid was renamed and exactly one name is stored.
    // Otherwise the name is the localised text for its code, such as asteroid_12.
    if (Renames(id, visit) > 0 && names && names->Count() == 1) {
        // The name is the key of the entry; its value is not used.
        const auto& [name, mark] = *names->begin();
        return name;
    }
    return L10N::GetLocalizedL10NInfo(Format("asteroid_{0}", IntIn(EntryOf(visit, "map", id), "code")));
}

int32_t Asteroid::Renames(std::string_view id, bool visit) {
    return IntIn(EntryOf(visit, "map", id), "renames");
}

std::string Asteroid::GetAsteroidIdByCode(int32_t code) {
    const Dictionary* entries = SectionOf(Holder::AppGlobalState->AppState == AppState::Visit, "map");
    if (!entries) return "";
    // The entries are keyed by id, so finding a code means going through them; the first match is
    // returned.
    for (const auto& [id, entry] : *entries) {
        if (IntIn(entry.AsDictionary(), "code") == code) return id;
    }
    return "";
}

std::string Asteroid::TextOfCapture(int32_t code) {
    return L10N::Format(GlobalConstants::DialogStrings::AsteroidHasBeenCaptured,
                        {L10N::GetLocalizedL10NInfo(Format("asteroid_{0}", code))});
}

std::string Asteroid::GetAsteroidBuildingCode() const {
    if (!IsPlayerAsteroid()) return ShowsExtractor() ? GetAsteroidExtractorCode() : "";
    // For the player's own asteroid the building follows the command center: a stored value of 7
    // gives "7".
    return std::to_string(
        LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", IntKey(ClassIds::CommandCenter)));
}

int32_t Asteroid::GetAsteroidMissionCode(int32_t code, int32_t state, int32_t objectId) {
    const auto question = New<GetAsteroidMissionAction>(code, state, objectId);
    // The mission code is read only after a dry run without errors, since that run is what
    // determines it.
    return question->DryRun().empty() ? question->MissionCode() : -1;
}

// States

void Asteroid::OnStateChanged() {
    BuilderMapObject::OnStateChanged();
    UpdateAsteroidBubble();
    UpdateAsteroidObjects(/*forceDelete=*/false);
    // The colour of the ring depends on the state, so a selected asteroid has it turned on again
    // with the new one.
    OnSelectedChanged();
    LibModel->CheckAsteroidCampaignInboxMessage(Code(), ObjectId());
    LibModel->CheckAsteroidCampaignBecameAvailableInboxMessage({{Code(), ObjectId()}});
    // When the map opens, its view asks for the campaigns of all asteroids itself.
    if (State() == EMPTY_ASTEROID_STATE && BaseView() && BaseView()->Initialized)
        BuilderMapView::CheckAsteroidCampaign(ObjectId(), Code(), State());
}

void Asteroid::SetObjStateBasedOnState() {
    SetState(GetObjStateBasedOnState(/*realState=*/true));
    UpdateBubbles();
}

void Asteroid::ExecuteOnFinish(bool process) {
    const auto finish = New<OnFinishAction>(Code(), State(), ObjectId(), ServerTimeSec());
    // At home, the command is also told which spaceport serves this asteroid's resource.
    if (IsAtHome() && BaseView())
        finish->AddParameter("spaceport_id",
                             BaseView()->GetSpaceportIdForResource(ResourceIn(Properties(), "Resource")));
    // A refused command is neither run nor sent.
    if (!finish->DryRun().empty()) return;
    finish->RealRun();
    // With process false the command has run but its requests are not processed here, which lets a
    // caller finish several asteroids first.
    if (process) Holder::LibProcessor->ProcessRequests(/*applyChanges=*/false);
}

} // namespace orvanta
