/*
 * Finishes work whose end time has come, by running finish actions against the model.
 * ExecuteActionsForBuildingsAndAsteroids goes over the map of the loaded world once, and fills
 * _lostAsteroids and _builtClasses on the way. Due asteroids need a storage to receive their
 * yield, so FinishAsteroid comes after that pass, and the actions are sent together after it.
 * FinishWorkFromAfar does a smaller share of this for our_world, through StaticDependenciesHolder
 * and not the view's own members.
 */
#include "views/base/HomeMapView.h"

#include "battle/objects/ObjectStates.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

namespace {

void RunForReal(ActionBase& action) {
    action.RealRun();
}

bool HasClass(const Dictionary& item, std::string_view name) {
    return std::ranges::count(DictionaryUtils::GetListOrEmpty(&item, "classes"), name) > 0;
}

bool EndsByItself(int32_t state) {
    return state == ObjectStates::Building || state == ObjectStates::Working || state == ObjectStates::Broken;
}

// The pirates come when an asteroid's time is over; they themselves stay.
bool IsLost(int32_t state) {
    return state == ObjectStates::CapturedAsteroid || state == ObjectStates::PiratesAsteroid;
}

} // namespace

// This runs before the objects are made, so that they appear as they are by now.
void HomeMapView::ExecuteActionsForBuildingsAndAsteroids(const World& world) {
    const Dictionary* map = (*world)["map"].AsDictionary();
    if (!map) return;
    const Dictionary* finished = (*world)[FinishedObjects].AsDictionary();
    // The returned notices are dropped. The call is made to mark what could already be had, so
    // that a later SeeNewItems does not tell of it.
    if (!finished) SeeNewItems(/*checkCcCannon=*/false); // only what the due work brings is news to the player
    const int32_t startTime = _syncQueue->ServerTimeSec();
    std::vector<std::string> dueAsteroids, storages;
    std::vector<int32_t> asteroids;
    bool anyWasDue = false;
    // The loop runs over a copy because the finish actions can change the map under it.
    const Ref<Dictionary> entries = map->Copy();
    for (const auto& [id, entry] : *entries) {
        // Both are read from the model at each step, as an earlier finish may have changed them
        // since the copy was made.
        const int32_t at = _libModel->Get(WorldSections::Map, id, "at"),
                      state = _libModel->Get(WorldSections::Map, id, "state");
        const int32_t code = DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "code", 0);
        // A time of 0 means that no end is set. With the server time at 1000, an entry at 1000 is
        // due and one at 1001 is not.
        const bool isDue = at > 0 && _syncQueue->ServerTimeSec() >= at;
        anyWasDue = anyWasDue || isDue;
        const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(code);
        const std::optional<int32_t> objectId = Strings::ParseInt(id);
        if (!item || !objectId) continue;
        const bool isAsteroid = HasClass(*item, ObjectClasses::Asteroid);
        if (isDue) {
            // Put off until the loop has gathered the storages, since the right one may come later
            // in the map.
            if (isAsteroid) dueAsteroids.push_back(id);
            if (EndsByItself(state)) RunForReal(*New<OnFinishAction>(code, state, *objectId, startTime));
        }
        const bool isFinished = isDue || (finished && finished->Contains(id));
        if (isAsteroid && isFinished && IsLost(state)) _lostAsteroids.push_back(code);
        const int32_t classId = DictionaryUtils::GetIntOrDefault(item, "class_id", 0);
        if (isFinished && classId == GlobalConstants::ObjectsClassIds::CommandCenter) SendCommandCenterLevels(*item);
        // For a due object this is the state from before its finish action ran; for the others,
        // the one recorded in the finished list. Building means that the class has just been
        // completed.
        const int32_t ended = isDue ? state : DictionaryUtils::GetIntOrDefault(finished, id, 0);
        if (ended == ObjectStates::Building) _builtClasses.insert(classId);
        if (isAsteroid) asteroids.push_back(*objectId);
        if (HasClass(*item, ObjectClasses::SpaceportStorage)) storages.push_back(id);
    }
    for (const std::string& id : dueAsteroids) FinishAsteroid(id, storages);
    if (anyWasDue) {
        SendActions(/*notifyNow=*/true);
        OnModifiersCallback();
    }
    // An invasion may have ended meanwhile, and the next one have begun; his level may open it only now.
    if (!_libModel->TutorialCompleted()) return;
    // Code and state are read anew, because FinishAsteroid may have changed them.
    for (const int32_t id : asteroids)
        StartAsteroidCampaignIfNeeded(id, _libModel->Get(WorldSections::Map, IntKey(id), "code"),
                                      _libModel->Get(WorldSections::Map, IntKey(id), "state"));
}

void HomeMapView::FinishWorkFromAfar(bool onlyStorages) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const Dictionary* map = model.our_world ? (*model.our_world)["map"].AsDictionary() : nullptr;
    if (!map) return;
    const int32_t now = StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    const Ref<Dictionary> entries = map->Copy();
    for (const auto& [id, entry] : *entries) {
        const Dictionary* object = entry.AsDictionary();
        const int32_t code = DictionaryUtils::GetIntOrDefault(object, "code", 0),
                      state = DictionaryUtils::GetIntOrDefault(object, "state", 0),
                      at = DictionaryUtils::GetIntOrDefault(object, "at", 0);
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        if (!item || at == 0 || at > now || !EndsByItself(state)) continue;
        // Storages are finished in each state that ends by itself, other objects only when under
        // construction and not with onlyStorages. Another building in the Working state is left as
        // it is in both cases.
        if (HasClass(*item, ObjectClasses::Storage) || (!onlyStorages && state != ObjectStates::Building))
            RunForReal(*New<OnFinishAction>(code, state, Value(id).ToInt(), now));
    }
    StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    UserInfo& user = *StaticDependenciesHolder::UserInfo;
    // Read after ProcessRequests, since storages finished above can raise the limits.
    user.mineralsLimit = model.GetFromOurWorldNoDry(WorldSections::User, "limits", "minerals");
    user.uraniumLimit = model.GetFromOurWorldNoDry(WorldSections::User, "limits", "uranium");
    user.goldOreLimit = model.GetFromOurWorldNoDry(WorldSections::User, "limits", "gold_ore");
}

// Nothing else of the changes concerns objects that are yet to be made.
void HomeMapView::NoteLevels(const Changes& changes) {
    if (!changes.FindChange("user", "stats", "level")) return;
    OnModifiersCallback();
    AnnounceLevel(changes);
}

// What an asteroid has yielded goes to the first storage of its resource.
void HomeMapView::FinishAsteroid(const std::string& id, const std::vector<std::string>& storages) {
    const auto resourceOf = [&](const std::string& objectId) {
        const Dictionary* item =
            _configQueryHelpers->GetConfigItemByCode(_libModel->Get(WorldSections::Map, objectId, "code"));
        return DictionaryUtils::GetStringOrEmpty(item, "Resource");
    };
    const std::string resource = resourceOf(id);
    const auto storage = std::ranges::find(storages, resource, resourceOf);
    // An empty resource is refused because it would match a storage that names none. Without a
    // fitting storage the asteroid is not finished here.
    if (resource.empty() || storage == storages.end()) return;
    // The caller lists only ids that ParseInt has already accepted, so the results are
    // dereferenced without a test. Another caller has to keep to this.
    const auto finish = New<OnFinishAction>(_libModel->Get(WorldSections::Map, id, "code"),
                                            _libModel->Get(WorldSections::Map, id, "state"), *Strings::ParseInt(id),
                                            _syncQueue->ServerTimeSec());
    finish->AddParameter("spaceport_id", *Strings::ParseInt(*storage));
    RunForReal(*finish);
}

void HomeMapView::SendCommandCenterLevels(const Dictionary& item) {
    const Dictionary* previous =
        _configQueryHelpers->GetConfigItemByCode(DictionaryUtils::GetIntOrDefault(&item, "UpgradeFrom", 0));
    // The level before goes first: an item of level 5 made from level 4 sends 4 and then 5. Where
    // no previous item is found, only its own level is sent.
    for (const Dictionary* level : {previous, &item}) {
        if (level)
            StaticDependenciesHolder::StatSender->StatCcLevelStart(DictionaryUtils::GetIntOrDefault(level, "level", 0));
    }
}

} // namespace orvanta
