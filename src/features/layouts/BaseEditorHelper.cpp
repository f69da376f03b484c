/*
 * Keeps base layouts in slots, repairs them against the live base and puts one of them into
 * effect. GetSavedLayoutState reads a slot, FixState fits it to the objects that exist now, and
 * CopyState or SetActive brings it to another slot or to the base. The active slot stores no map,
 * because the model holds its arrangement and GetActiveStateFromModel reads it from there. Changes
 * to the base go out as one command before the slot is stored. MakeBaseScreenshot draws the
 * picture saved with a layout.
 */
#include "features/layouts/BaseEditorHelper.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/Maths.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Resources.h"
#include "features/layouts/SaveData.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefs.h"
#include "net/storage/TavikPrefsProvider.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "ui/layouts/LayoutState.h"
#include "views/map/MapView.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

using Read = DictionaryUtils;
using Helper = BaseEditorHelper;
using Verdict = StateCopyingResult;

Ref<SaveData> SaveData::CreateEmpty(std::string_view key) {
    const auto layout = New<SaveData>();
    layout->HasRemovedItems = true;
    layout->Key = key;
    return layout;
}

void SaveData::SetMap(Ref<Dictionary> map) {
    // The text is written before the move, which leaves the parameter null. A null map clears both
    // forms.
    MapStr = map ? Json::Write(map) : "";
    Map = std::move(map);
}

void SaveData::CopyValues(const SaveData& from) {
    // The clone gives each layout its own map, so an edit to one doesn't reach the other. The key
    // is copied as well, which is why CopyState first gives its copy the target's key.
    Map = from.Map ? Read::Clone(from.Map.get()) : nullptr;
    MapStr = from.MapStr;
    LastId = from.LastId;
    HasRemovedItems = from.HasRemovedItems;
    IsActive = from.IsActive;
    Key = from.Key;
    State = from.State;
    Screenshot = from.Screenshot;
}

static int32_t Number(const Dictionary* record, std::string_view key) {
    return Read::GetIntOrDefault(record, key, 0);
}

// ---- The store

struct StoredLayout {
    Value base_editor_state; // a text; a record with more in it where the migration has taken over the oldest layout
    // SaveStateMapStringified fills these fields by position, so their order matters: swapping the
    // two flags would still compile and mix up their values.
    int32_t last_id = 0;
    bool is_active = false, has_removed_items = true;
    std::string screenshot_key;
    BOOST_DESCRIBE_CLASS(StoredLayout, (), (base_editor_state, last_id, is_active, has_removed_items, screenshot_key),
                         (), ())
};

template <class E> static void AddNames(std::vector<std::string>& names) {
    for (const E member : MembersOf<E>()) names.push_back(NameOf(member));
}

std::vector<std::string> BaseEditorHelper::GetLayoutKeys() {
    std::vector<std::string> keys;
    AddNames<BuilderLayoutKey>(keys);
    AddNames<SquadWarLayoutKey>(keys);
    return keys;
}

int32_t BaseEditorHelper::GetBaseEditorStateKeyVersion(std::string_view key) {
    return Holder::StoredPrefsManager->GetInt(TavikPrefsProvider::GetVersionKey(GetBaseEditorStateKey(key)), -1);
}

bool BaseEditorHelper::HasSavedState(std::string_view key) {
    return !Holder::StoredPrefsManager->GetString(GetBaseEditorStateKey(key)).empty();
}

static void LogUnreadable(std::string_view tag, std::string_view reason) {
    zoLog::Error(tag, Format("Error during editor saved state deserialization. e.Message = {0}", reason));
}

// Fills MapStr but leaves Map null, and leaves State for GetSavedLayoutState to decide. Null means
// that nothing is stored or that the record can't be read; an exception is logged and not passed
// on.
Ref<SaveData> BaseEditorHelper::GetBaseEditState(std::string_view key) {
    if (!HasSavedState(key)) return nullptr;
    try {
        const auto stored =
            Json::ReadRecord<StoredLayout>(Holder::StoredPrefsManager->GetString(GetBaseEditorStateKey(key)));
        if (!stored) return nullptr;
        const auto layout = New<SaveData>();
        // In the oldest form the map text, the last id and the picture lie inside
        // base_editor_state itself. The two flags are read from the outer record in either case.
        const Dictionary* oldest = stored->base_editor_state.AsDictionary();
        layout->MapStr = oldest ? Read::GetStringOrEmpty(oldest, "MapStr") : stored->base_editor_state.ToText();
        layout->LastId = oldest ? Number(oldest, "LastId") : stored->last_id;
        layout->IsActive = stored->is_active;
        layout->HasRemovedItems = stored->has_removed_items;
        layout->Screenshot = oldest ? Read::GetStringOrEmpty(oldest, "Screenshot") : stored->screenshot_key;
        layout->Key = key;
        return layout;
    } catch (const std::exception& failure) {
        LogUnreadable("BaseEditorHelper -> GetBaseEditState", failure.what());
        return nullptr;
    }
}

Ref<Dictionary> BaseEditorHelper::GetBaseEditStateMap(std::string_view key) {
    const Ref<SaveData> layout = GetBaseEditState(key);
    return layout ? GetDeserializedMapOfState(*layout) : nullptr;
}

Ref<Dictionary> BaseEditorHelper::GetDeserializedMapOfState(const SaveData& layout) {
    if (layout.MapStr.empty()) return nullptr;
    Value map;
    std::string reason;
    if (!Json::TryRead(layout.MapStr, map, &reason))
        LogUnreadable("BaseEditorHelper -> GetDeserializedMapOfState", reason);
    // The Ref keeps the dictionary alive after the local Value is gone.
    return Ref(map.AsDictionary());
}

Ref<SaveData> BaseEditorHelper::GetSavedLayoutState(std::string_view key, int32_t lastIdBuilder, int32_t lastIdSquadWar,
                                                    bool squadWar) {
    const Ref<SaveData> layout = GetBaseEditState(key);
    if (!layout) return SaveData::CreateEmpty(key);
    // A last id that differs from the base's means the layout was made for another set of objects:
    // 120 against 125 makes it old. An active layout stays Active all the same, as that is tested
    // first.
    const bool isOld = layout->LastId != (squadWar ? lastIdSquadWar : lastIdBuilder);
    layout->State = layout->IsActive                   ? LayoutState::Active
                    : layout->HasRemovedItems || isOld ? LayoutState::NotFinishedOrOld
                                                       : LayoutState::ValidNotActive;
    return layout;
}

// A coroutine, so it takes its arguments by value: references could dangle once it is suspended. A
// failure becomes false, and it isn't logged if the token has been cancelled.
template <class T>
static Task<bool> SaveBaseEditState(std::string key, T record, std::string tag, CancellationToken token) {
    try {
        co_return bool(co_await Holder::TavikHolder->GetTavikPrefs().SaveToRemoteAsync<T>(
            Helper::GetBaseEditorStateKey(key), record, /*version=*/-1, token));
    } catch (const std::exception& failure) {
        if (!token.IsCancelled()) zoLog::Error(tag, failure.what());
    }
    co_return false;
}

Task<bool> BaseEditorHelper::SaveStateMapStringified(std::string key, std::string map, int32_t lastId, bool isActive,
                                                     bool hasRemovedItems, std::string screenshot,
                                                     CancellationToken token) {
    return SaveBaseEditState(std::move(key),
                             StoredLayout{std::move(map), lastId, isActive, hasRemovedItems, std::move(screenshot)},
                             "BaseEditorHelper -> SaveBaseEditState", std::move(token));
}

Task<bool> BaseEditorHelper::SaveState(std::string key, const Ref<Dictionary>& map, int32_t lastId, bool isActive,
                                       bool hasRemovedItems, std::string screenshot, CancellationToken token) {
    return SaveStateMapStringified(std::move(key), map ? Json::Write(map) : "", lastId, isActive, hasRemovedItems,
                                   std::move(screenshot), std::move(token));
}

// Map wins over MapStr when it is there, as the text may be older than an edited map. The values
// are copied before the task is returned, so the layout needn't outlive this call.
Task<bool> BaseEditorHelper::SaveStateBySaveData(const SaveData& layout, CancellationToken token) {
    return SaveStateMapStringified(layout.Key, layout.Map ? Json::Write(layout.Map) : layout.MapStr, layout.LastId,
                                   layout.IsActive, layout.HasRemovedItems, layout.Screenshot, std::move(token));
}

struct NoLayout {
    BOOST_DESCRIBE_CLASS(NoLayout, (), (), (), ())
};

Task<bool> BaseEditorHelper::ResetSavedState(std::string key, CancellationToken token) {
    return SaveBaseEditState(std::move(key), NoLayout(), "BaseEditorHelper -> ResetSavedState", std::move(token));
}

// ---- The live base

struct LiveObject {
    int32_t Id;
    std::string Key;
    // Points into the map given to ObjectsOf, so it is good as long as that map is kept and
    // unchanged.
    const Dictionary* Record;
    bool IsEditable;
};

static const Dictionary* ItemOf(const Dictionary* record) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(Number(record, "code"));
}

static std::vector<LiveObject> ObjectsOf(const Dictionary& map) {
    std::vector<LiveObject> objects;
    // A key that doesn't start with a number is skipped, because std::atoi returns 0 for it; key
    // 17 becomes id 17.
    for (const auto& [key, value] : map)
        if (const std::string name(key); const int32_t id = std::atoi(name.c_str()))
            objects.push_back({id, name, value.AsDictionary(),
                               MapObject::PositionCanBeEditedByCode(Number(value.AsDictionary(), "code"))});
    return objects;
}

// Splits at slashes: a/b gives a and b, and a slash at the end adds no empty word.
static std::vector<std::string> Listed(std::string_view constant) {
    std::vector<std::string> words;
    std::istringstream text{std::string(constant)};
    for (std::string word; std::getline(text, word, '/');) words.push_back(word);
    return words;
}

// On the war base the extra properties are part of a layout in any case, on the builder base just
// when the setting is 1.
bool BaseEditorHelper::ChecksAllowedProps(bool squadWar) {
    return squadWar || ConfigConstants::edit_mode_props_builder == 1;
}

std::vector<std::string> BaseEditorHelper::GetAllowedProps() {
    return Listed(ConfigConstants::edit_mode_prop_wl);
}

static std::vector<std::string> PropsOf(const Dictionary* object) {
    const bool hasThem = std::ranges::count(Listed(ConfigConstants::edit_mode_classes_wl),
                                            std::to_string(Number(ItemOf(object), "class_id"))) > 0;
    return hasThem ? Helper::GetAllowedProps() : std::vector<std::string>();
}

// In version 1 the war layout lies in our_world under a key of its own; otherwise it has a
// separate world. GetWorld and GetWorldMapKey must both follow this test, or the map would be
// looked up in the wrong place.
static bool HasOwnWarWorld() {
    return ConfigConstants::squad_war_version != 1;
}

Dictionary* BaseEditorHelper::GetWorld(bool squadWar) {
    const LibModel& model = *Holder::LibModel;
    if (!squadWar || !HasOwnWarWorld()) return model.our_world.get();
    return model.SquadWar() ? model.SquadWar()->our_world.get() : nullptr;
}

std::string_view BaseEditorHelper::GetWorldMapKey(bool squadWar) {
    return squadWar && !HasOwnWarWorld() ? "map_sw" : "map";
}

Dictionary* BaseEditorHelper::GetMapDataFromModel(std::string_view section, bool squadWar) {
    Dictionary* world = GetWorld(squadWar);
    return world ? Read::GetSection(world, {section}) : nullptr;
}

Ref<Dictionary> BaseEditorHelper::GetDataForSave(const Dictionary* object, bool deleted, bool checkAllowedProps) {
    const auto entry = Dictionary{
        {"x", Number(object, "x")},
        {"y", Number(object, "y")},
        {"code", Number(object, "code")},
        {"deleted",
         deleted}}.Copy();
    if (checkAllowedProps)
        for (const std::string& name : PropsOf(object)) entry->Set(name, Number(object, name));
    return entry;
}

// Key and Screenshot stay unset for the caller to add. Without a live map the layout comes back
// without a map and isn't marked as active.
Ref<SaveData> BaseEditorHelper::GetActiveStateFromModel(std::string_view section, bool squadWar) {
    const auto layout = New<SaveData>();
    const Dictionary* live = GetMapDataFromModel(section, squadWar);
    if (!live) return layout;
    const auto places = New<Dictionary>();
    for (const LiveObject& object : ObjectsOf(*live)) {
        // Objects that can't be edited count too, so that the id agrees with the one FixState and
        // SaveToActiveBase work out.
        layout->LastId = std::max(layout->LastId, object.Id);
        if (object.IsEditable)
            places->Set(object.Key, GetDataForSave(object.Record, /*deleted=*/false, ChecksAllowedProps(squadWar)));
    }
    layout->SetMap(places);
    layout->IsActive = true;
    layout->State = LayoutState::Active;
    return layout;
}

// The one that holds the base's own arrangement, else an empty one, else the most alike.
Ref<SaveData> BaseEditorHelper::FindLive(const std::vector<Ref<SaveData>>& slots, bool squadWar) {
    const Ref<Dictionary> live = GetActiveStateFromModel(GetWorldMapKey(squadWar), squadWar)->Map;
    // Gives 0 for a slot that agrees with the base, 1 for an empty one and otherwise the number of
    // misplaced objects plus 1. One moved object gives 2, so an empty slot still comes before it.
    const auto distance = [&](const Ref<SaveData>& slot) {
        const Ref<Dictionary> places = GetDeserializedMapOfState(*slot);
        if (!places || places->Count() == 0) return 1;
        if (!live) return 2;
        // Runs over the base's objects, so a slot's entries for others don't count, while an
        // object the slot lacks counts as moved.
        const auto isElsewhere = [&](const auto& object) {
            const Dictionary* entry = Read::GetSection(places.get(), {object.first});
            const Dictionary* place = object.second.AsDictionary();
            return !entry || Number(entry, "x") != Number(place, "x") || Number(entry, "y") != Number(place, "y");
        };
        const auto moved = std::ranges::count_if(*live, isElsewhere);
        return moved == 0 ? 0 : int32_t(moved) + 1;
    };
    // The first of equal slots wins. The list must not be empty, as the result is dereferenced at
    // once.
    return *std::ranges::min_element(slots, {}, distance);
}

// It takes the cells of the record's footprint, unless one of them is taken.
static bool Reserve(std::set<std::pair<int32_t, int32_t>>& taken, const Dictionary* record) {
    const Dictionary* item = ItemOf(record);
    const std::vector<Int2> cells =
        MapObject::GetObjectCoords(Read::GetIntOrDefault(item, "Width", 1), Read::GetIntOrDefault(item, "Height", 1),
                                   {Number(record, "x"), Number(record, "y")});
    // The cells are all checked before one is taken, so a refused record leaves the set as it was.
    if (std::ranges::any_of(cells, [&](const Int2& cell) { return taken.contains({cell.x, cell.y}); })) return false;
    for (const Int2& cell : cells) taken.emplace(cell.x, cell.y);
    return true;
}

// Brings a layout in line with the live base. If the base has the editable objects 3 and 8 and the
// layout holds 3 and 5, then 5 is dropped, 8 is added as deleted, LastId becomes 8 and the state
// NotFinishedOrOld. An empty or active layout just loses its map; another is left alone when there
// is no live map.
void BaseEditorHelper::FixState(SaveData& layout, bool squadWar) {
    if (layout.State == LayoutState::Empty || layout.State == LayoutState::Active) return layout.SetMap(nullptr);
    const Dictionary* live = GetMapDataFromModel(GetWorldMapKey(squadWar), squadWar);
    if (!live) return;
    Value stored;
    std::string reason;
    // An empty text is read as an empty map, so a new slot gets the editable objects marked as
    // deleted instead of an error.
    if (!Json::TryRead(layout.MapStr.empty() ? "{}" : layout.MapStr, stored, &reason) || !stored.AsDictionary()) {
        zoLog::Error("BaseEditorHelper.FixState",
                     Format("Error during state deserialization. State is {0} e.Message = {1}", layout.MapStr, reason));
        layout.State = LayoutState::Empty;
        return layout.SetMap(nullptr);
    }

    Dictionary& places = *stored.AsDictionary();
    std::set<std::pair<int32_t, int32_t>> taken;
    std::set<std::string, std::less<>> editable;
    layout.LastId = 0;
    for (const LiveObject& object : ObjectsOf(*live)) {
        layout.LastId = std::max(layout.LastId, object.Id);
        if (!object.IsEditable) {
            // Obstacles claim their cells before the layout's entries do, so an entry placed where
            // one stands is marked as deleted. This loop must therefore end before the next
            // begins.
            if (MapObject::IsObstacle(Number(ItemOf(object.Record), "class_id"))) Reserve(taken, object.Record);
            continue;
        }
        editable.insert(object.Key);
        // An entry that is missing, or whose code has no configuration item, is replaced by the
        // object's live place, marked as deleted.
        if (!ItemOf(Read::GetSection(&places, {object.Key})))
            places.Set(object.Key, GetDataForSave(object.Record, /*deleted=*/true, ChecksAllowedProps(squadWar)));
    }

    // The earlier of two entries keeps a cell that both claim.
    const auto fixed = New<Dictionary>();
    layout.HasRemovedItems = false;
    for (const auto& [id, value] : places) {
        if (!editable.contains(std::string_view(id))) continue;
        Dictionary* entry = value.AsDictionary();
        // An entry without the mark counts as deleted. The mark is tested first, so a deleted
        // entry claims no cells and can't push out one that is shown.
        const bool deleted = Read::GetBoolOrDefault(entry, "deleted", true) || !Reserve(taken, entry);
        entry->Set("deleted", deleted);
        layout.HasRemovedItems |= deleted;
        fixed->Set(id, value);
    }
    layout.SetMap(fixed);
    layout.State = layout.HasRemovedItems ? LayoutState::NotFinishedOrOld : LayoutState::ValidNotActive;
}

Ref<ActionBase> BaseEditorHelper::GetBaseEditAction(const Moves& changes, bool squadWar) {
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    if (!squadWar) return New<ApplyBaseEditAction>(changes, now);
    if (ConfigConstants::squad_war_version == 1) return New<ApplySquadWarBaseEditAction>(changes, now);
    // A war version other than 1 needs the id of the current war, so without one there is no
    // command.
    if (const auto& war = Holder::LibModel->SquadWar(); war && war->current)
        return New<SquadWarBaseEditAction>(war->current->id, changes, now);
    zoLog::Error("BaseEditorHelper.GetBaseEditAction", "SquadWarId is NULL");
    return nullptr;
}

bool BaseEditorHelper::Apply(const Moves& changes, bool squadWar) {
    if (changes.Count() == 0) return true;
    const Ref<ActionBase> command = GetBaseEditAction(changes, squadWar);
    if (!command)
        zoLog::Error("BaseEditorHelper", Format("BaseEditorHelper.GetBaseEditAction(newChanges, _squadMap {0}) -> "
                                                "returned null",
                                                squadWar));
    return command && command->ExecuteAction();
}

// Moves the live objects to the places in from, then stores to as the active slot; SetActive
// passes one layout as both. Entries marked as deleted are not filtered here, so the method relies
// on ValidateCopying and SetActive to turn such layouts away first.
Task<bool> BaseEditorHelper::SaveToActiveBase(Ref<SaveData> from, Ref<SaveData> to, bool toSquadWar,
                                              CancellationToken token) {
    const Dictionary* live = GetMapDataFromModel(GetWorldMapKey(toSquadWar), toSquadWar);
    if (!from->Map) from->Map = GetDeserializedMapOfState(*from);
    if (!live || !from->Map) co_return false;
    Moves changes;
    int32_t lastId = 0;
    for (const LiveObject& object : ObjectsOf(*live)) {
        lastId = std::max(lastId, object.Id);
        const Dictionary* entry = Read::GetSection(from->Map.get(), {object.Key});
        if (!object.IsEditable || !entry) continue;
        // The extra properties go out whether they differ or not. The coordinates go out as a pair
        // when either differs: a move from 4,7 to 4,9 sends both.
        std::vector<std::string> keys =
            ChecksAllowedProps(toSquadWar) ? PropsOf(object.Record) : std::vector<std::string>();
        if (Number(entry, "x") != Number(object.Record, "x") || Number(entry, "y") != Number(object.Record, "y"))
            keys.insert(keys.begin(), {"x", "y"});
        for (const std::string& key : keys) changes[object.Id][key] = Number(entry, key);
    }
    // The command runs before the slot is stored. If the storing then fails, the result is false
    // although the base has moved, and the Active state of to is what tells SetActive so.
    if (!Apply(changes, toSquadWar)) co_return false;
    to->SetMap(nullptr);
    to->LastId = lastId;
    to->HasRemovedItems = false;
    to->IsActive = true;
    to->State = LayoutState::Active;
    to->Screenshot = from->Screenshot;
    co_return co_await SaveStateBySaveData(*to, token);
}

// ---- From slot to slot

static Verdict NotValid(bool squadWar) {
    return squadWar ? Verdict::toStateIsActiveForWarFromStateIsNotValid : Verdict::toStateIsActiveFromStateIsNotValid;
}

// By the clock, too: the server tells of the fights only after they have begun.
bool BaseEditorHelper::IsWarBaseLocked() {
    LibModel& model = *Holder::LibModel;
    const Ref<SquadWarResponse>& wars = model.SquadWar();
    const bool isFought = wars && wars->current && Holder::SyncQueue->ServerTimeSec() >= wars->current->start;
    return model.IsInSquad() && (isFought || model.CanNotEditWarBaseAllChecks());
}

// The order of the tests decides the answer. A locked war base comes first, then copies that would
// change nothing. A slot that isn't live accepts the rest, even an unfinished layout, as CopyState
// repairs it with FixState. The live base takes just a complete layout made for its present
// objects.
Verdict BaseEditorHelper::ValidateCopying(const SaveData& from, const SaveData& to, bool toSquadWar,
                                          int32_t lastIdBuilder, int32_t lastIdSquadWar) {
    const SquadWarState war = Holder::LibModel->GetWarState();
    const bool goesLive = to.State == LayoutState::Active;
    if (goesLive && toSquadWar && IsWarBaseLocked()) return Verdict::toStateIsActiveForWarAndCantEdit;
    if (goesLive && from.State == LayoutState::Active && !SyncData::WarStateIsActiveOrPreparing(war))
        return Verdict::nothingToChange;
    // An active slot has an empty text, so two empty texts don't prove two layouts alike.
    if (!from.MapStr.empty() && from.MapStr == to.MapStr && from.Screenshot == to.Screenshot)
        return Verdict::nothingToChange;
    if (!goesLive) return Verdict::success;
    if (toSquadWar && war == SquadWarState::active) return Verdict::toStateIsActiveForWarAndCantEdit;
    if (from.LastId != (toSquadWar ? lastIdSquadWar : lastIdBuilder) || from.State == LayoutState::NotFinishedOrOld)
        return NotValid(toSquadWar);
    return from.State == LayoutState::Empty ? Verdict::FromStateIsEmpty : Verdict::success;
}

// A slot changes only when the store has taken it.
Task<Verdict> BaseEditorHelper::CopyState(Ref<SaveData> from, Ref<SaveData> to, bool fromSquadWar, bool toSquadWar,
                                          int32_t lastIdBuilder, int32_t lastIdSquadWar, CancellationToken token) {
    if (!from || !to) co_return Verdict::failed;
    const Verdict verdict = ValidateCopying(*from, *to, toSquadWar, lastIdBuilder, lastIdSquadWar);
    if (verdict != Verdict::success) co_return verdict;
    const auto copy = New<SaveData>();
    // An active source has no map of its own, so it is read from the model. That result has no
    // picture, which is why the picture is set afterwards.
    copy->CopyValues(from->State == LayoutState::Active
                         ? *GetActiveStateFromModel(GetWorldMapKey(fromSquadWar), fromSquadWar)
                         : *from);
    copy->Screenshot = from->Screenshot;
    if (to->State == LayoutState::Active)
        co_return co_await SaveToActiveBase(copy, to, toSquadWar, token) ? Verdict::success : Verdict::failed;

    copy->Key = to->Key;
    copy->IsActive = false;
    // Has to come before FixState, which would throw the map away if the copy still had the state
    // Active or Empty from its source. FixState then sets the state that fits.
    copy->State = LayoutState::NotFinishedOrOld;
    FixState(*copy, toSquadWar);
    if (!co_await SaveStateBySaveData(*copy, token)) co_return Verdict::failed;
    to->CopyValues(*copy);
    co_return Verdict::success;
}

// The old arrangement is stored first, so that no failure can lose it.
Task<Verdict> BaseEditorHelper::SetActive(Ref<SaveData> current, Ref<SaveData> next, bool squadWar,
                                          CancellationToken token) {
    if (!current || !next) co_return Verdict::failed;
    if (next->State == LayoutState::Active) co_return Verdict::nothingToChange;
    const Ref<SaveData> former = GetActiveStateFromModel(GetWorldMapKey(squadWar), squadWar);
    // A last id of 120 doesn't fit a base that is at 125, even if the layout itself has no removed
    // objects.
    if (next->HasRemovedItems || next->MapStr.empty() || next->LastId != former->LastId) co_return NotValid(squadWar);
    // The former arrangement goes into the current slot as an inactive layout. That changes the
    // stored record, not the current object in memory.
    former->Key = current->Key;
    former->Screenshot = current->Screenshot;
    former->IsActive = false;
    if (!co_await SaveStateBySaveData(*former, token)) co_return Verdict::failed;
    if (co_await SaveToActiveBase(next, next, squadWar, token)) co_return Verdict::success;
    // A state other than Active means that the base did not change, so the current slot gets its
    // old record back. If next is Active, the command went through and just the storing failed;
    // the former arrangement then has to stay in the store.
    if (next->State != LayoutState::Active) co_await SaveStateBySaveData(*current, token);
    co_return Verdict::failed;
}

// ---- The picture shows what a layout holds, and nothing else.

void BaseEditorHelper::SwitchOffUnactiveForScreenshotObjects(MapView& view, std::vector<Handle<SceneObject>>& objects) {
    for (const auto& [id, obj] : view.MapObjectsGeneral) {
        SceneObject* shown = obj->PositionCanBeEdited() ? nullptr : obj->GameObject();
        // Objects that are already off are not noted, or the restoring would show what was hidden
        // before.
        if (!shown || !shown->ActiveSelf()) continue;
        shown->SetActive(false);
        objects.emplace_back(shown);
    }
}

void BaseEditorHelper::SwitchOnUnactiveForScreenshotObjects(std::vector<Handle<SceneObject>>& objects) {
    for (const Handle<SceneObject>& object : objects) object->SetActive(true);
    objects.clear();
}

void BaseEditorHelper::SwitchOffMapBorder(MapView& view) {
    view.SetMapBorderState(MapView::VISUAL_STATE::HIDDEN);
}

// Null means that nothing was visible, so the restoring call leaves the selection as it is.
Ref<SelectionData> BaseEditorHelper::HideSelectionVisibilityBeforeBaseScreenshot() {
    const Ref<SelectionData>& selection = MapObjectSelectionHelper::Instance().Selection();
    if (!selection || !selection->Visible()) return nullptr;
    selection->SetVisible(false);
    return selection;
}

void BaseEditorHelper::RestoreSelectionVisibilityAfterBaseScreenshot(const Ref<SelectionData>& selection) {
    if (selection) selection->SetVisible(true);
}

// The building that is chosen or pointed at glows for the player, not in the picture.
static void SetGlow(const MapView& view, bool glows) {
    HighlightOnSelectMgr& highlights = HighlightOnSelectMgr::instance();
    for (const auto& [id, obj] : view.MapObjectsGeneral) {
        // Stopping covers all the objects, starting just the selected ones, so the view returns to
        // the glow of its present selection.
        if (!glows)
            highlights.StopHiglightSelectForObject(obj->GameObject());
        else if (obj->Selected())
            highlights.StartHiglightSelectForObject(obj->GameObject());
    }
}

// A small base fills its picture as a large one does.
static void ZoomToBase(Camera& camera, const MapView& view) {
    constexpr float halfBuilding = 0.05f, closest = 0.45f; // shares of the picture
    float farthest = 0;
    for (const auto& [id, obj] : view.MapObjectsGeneral) {
        const SceneObject* shown = obj->GameObject();
        if (!shown || !shown->ActiveSelf()) continue;
        // The middle of the viewport is 0.5,0.5, so the larger of the two distances tells how much
        // of the picture the base needs. It is measured to positions, not outlines, hence the
        // margin of half a building.
        const Vector3 place = camera.WorldToViewport(shown->GetTransform().Position());
        farthest = std::max({farthest, std::abs(place.x - 0.5f), std::abs(place.y - 0.5f)});
    }
    // With the farthest object 0.30 from the middle, the share is 2 * (0.30 + 0.05) = 0.70. The
    // upper limit of 1 keeps the view from being widened.
    const float share = std::clamp(2 * (farthest + halfBuilding), closest, 1.0f);
    const float half = camera.FieldOfView() / 2 * Maths::ToRadians;
    // The visible extent grows with the tangent of half the angle, not with the angle itself. For
    // 60 degrees and a share of 0.70 this gives 2 * atan(0.70 * tan(30)), about 44 degrees.
    camera.SetFieldOfView(2 * Maths::ToDegrees * std::atan(share * std::tan(half)));
}

Handle<Texture2D> BaseEditorHelper::MakeBaseScreenshot(SaveData* layout, MapView& view) {
    constexpr int32_t width = BaseScreenshotWidth, height = BaseScreenshotHeight, quality = 75;
    const SceneObject* source = Resources::Load<SceneObject>(GlobalConstants::BASE_EDITOR_SNAPSHOT_CAMERA_PREFAB_NAME);
    if (!source) return nullptr;
    SceneObject* rig = SceneObject::Instantiate(*source);
    std::vector<Camera*> cameras = rig->GetComponentsBelow<Camera>(Search::WithInactive);
    // Both early exits come before anything in the view is hidden, so they have nothing to restore
    // there.
    if (cameras.empty()) {
        DestroyObject(rig);
        return nullptr;
    }
    // A camera with a lower depth renders first and the later ones draw over it; equal depths keep
    // their order.
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);

    std::vector<Handle<SceneObject>> hidden;
    SwitchOffUnactiveForScreenshotObjects(view, hidden);
    SwitchOffMapBorder(view);
    const Ref<SelectionData> selection = HideSelectionVisibilityBeforeBaseScreenshot();
    SetGlow(view, false);
    const Handle<RenderTexture> target = RenderTexture::Make({.Width = width, .Height = height, .DepthBits = 24}),
                                before = RenderTexture::Active();
    // The hiding must be done by now, because ZoomToBase measures the objects that are still
    // active.
    for (Camera* camera : cameras) {
        camera->SetTarget(target);
        ZoomToBase(*camera, view);
        camera->Render();
    }
    DestroyObject(rig);
    const Handle<Texture2D> picture = Texture2D::Make(width, height);
    // ReadPixels takes the active render target, so this one is made active for it. The former one
    // is set back before the target is destroyed.
    RenderTexture::SetActive(target);
    picture->ReadPixels({0, 0, width, height}, 0, 0);
    RenderTexture::SetActive(before);
    DestroyObject(target);
    // The JPEG is stored as base64 inside a JSON text, the form PictureOf reads back. A null
    // layout means that just the texture is wanted.
    if (layout) layout->Screenshot = Json::Write(ToBase64(picture->EncodeToJpeg(quality)));
    RestoreSelectionVisibilityAfterBaseScreenshot(selection);
    SetGlow(view, true);
    SwitchOnUnactiveForScreenshotObjects(hidden);
    return picture;
}

std::optional<Bytes> BaseEditorHelper::PictureOf(const SaveData& layout) {
    Value text;
    // A screenshot that isn't JSON, or holds something other than a text, gives no picture, and
    // nothing is logged.
    return Json::TryRead(layout.Screenshot, text) && text.AsText() ? FromBase64(*text.AsText()) : std::nullopt;
}

} // namespace orvanta
