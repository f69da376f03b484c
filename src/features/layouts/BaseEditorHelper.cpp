#include "features/layouts/BaseEditorHelper.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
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
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "ui/layouts/LayoutState.h"
#include "views/map/MapView.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Read = DictionaryUtils;
using Helper = BaseEditorHelper;
using Verdict = StateCopyingResult;

void SaveData::SetMap(Ref<Dictionary> map) {
    MapStr = map ? Json::Write(map) : "";
    Map = std::move(map);
}

void SaveData::TakeArrangement(const SaveData& from) {
    SetMap(from.Map ? Read::Clone(from.Map.get()) : nullptr);
    LastId = from.LastId;
    HasRemovedItems = from.HasRemovedItems;
    IsActive = from.IsActive;
    State = from.State;
}

// ---- The store

struct StoredLayout {
    std::string base_editor_state;
    int32_t last_id = 0;
    bool is_active = false, has_removed_items = true;
    std::string screenshot_key;
    BOOST_DESCRIBE_CLASS(StoredLayout, (), (base_editor_state, last_id, is_active, has_removed_items, screenshot_key),
                         (), ())
};

std::vector<std::string> BaseEditorHelper::GetLayoutKeys() {
    return {"Builder1", "Builder2", "Builder3", "SquadWar1", "SquadWar2", "SquadWar3"};
}

Task<> BaseEditorHelper::UpdateLocalKeys(CancellationToken token) {
    std::vector<TavikKeyValuePair> held;
    for (const std::string& slot : GetLayoutKeys()) {
        const std::string key = GetBaseEditorStateKey(slot);
        held.push_back(
            {.Key = key, .Version = Holder::StoredPrefsManager->GetInt(TavikPrefsProvider::GetVersionKey(key), -1)});
    }
    try {
        co_await Holder::TavikHolder->GetTavikPrefs().UpdateLocalKeys<StoredLayout>(std::move(held), token);
    } catch (const std::exception& failure) {
        if (!token.IsCancelled()) zoLog::Error("BaseEditorHelper -> UpdateLocalKeys", failure.what());
    }
}

Ref<SaveData> BaseEditorHelper::GetSavedLayoutState(std::string_view key, int32_t lastIdOfBase) {
    const auto layout = New<SaveData>();
    layout->Key = key;
    const std::string text = Holder::StoredPrefsManager->GetString(GetBaseEditorStateKey(key));
    try {
        const auto stored = text.empty() ? std::nullopt : Json::ReadRecord<StoredLayout>(text);
        if (!stored) return layout;
        layout->MapStr = stored->base_editor_state;
        layout->LastId = stored->last_id;
        layout->IsActive = stored->is_active;
        layout->HasRemovedItems = stored->has_removed_items;
        layout->Screenshot = stored->screenshot_key;
        layout->State = layout->IsActive                                            ? LayoutState::Active
                        : layout->HasRemovedItems || layout->LastId != lastIdOfBase ? LayoutState::NotFinishedOrOld
                                                                                    : LayoutState::ValidNotActive;
    } catch (const std::exception& failure) {
        zoLog::Error("BaseEditorHelper -> GetBaseEditState",
                     Format("Error during editor saved state deserialization. e.Message = {0}", failure.what()));
    }
    return layout;
}

Task<bool> BaseEditorHelper::SaveState(Ref<SaveData> layout, CancellationToken token) {
    const StoredLayout stored{layout->MapStr, layout->LastId, layout->IsActive, layout->HasRemovedItems,
                              layout->Screenshot};
    try {
        co_return bool(co_await Holder::TavikHolder->GetTavikPrefs().SaveToRemoteAsync<StoredLayout>(
            GetBaseEditorStateKey(layout->Key), stored, /*version=*/-1, token));
    } catch (const std::exception& failure) {
        if (!token.IsCancelled()) zoLog::Error("BaseEditorHelper -> SaveBaseEditState", failure.what());
    }
    co_return false;
}

Task<bool> BaseEditorHelper::ResetSavedState(std::string key, CancellationToken token) {
    const auto blank = New<SaveData>();
    blank->Key = std::move(key);
    return SaveState(blank, token);
}

// ---- The live base

struct LiveObject {
    int32_t Id;
    std::string Key;
    const Dictionary* Record;
    bool IsEditable;
};

static int32_t Number(const Dictionary* record, std::string_view key) {
    return Read::GetIntOrDefault(record, key, 0);
}

static const Dictionary* ItemOf(const Dictionary* record) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(Number(record, "code"));
}

static std::vector<LiveObject> ObjectsOf(const Dictionary& map) {
    std::vector<LiveObject> objects;
    for (const auto& [key, value] : map)
        if (const std::string name(key); const int32_t id = std::atoi(name.c_str()))
            objects.push_back({id, name, value.AsDictionary(),
                               MapObject::PositionCanBeEditedByCode(Number(value.AsDictionary(), "code"))});
    return objects;
}

static std::vector<std::string> Listed(std::string_view constant) {
    std::vector<std::string> words;
    std::istringstream text{std::string(constant)};
    for (std::string word; std::getline(text, word, '/');) words.push_back(word);
    return words;
}

static std::vector<std::string> PropsOf(const Dictionary* object, bool squadWar) {
    const bool hasThem = std::ranges::count(Listed(ConfigConstants::edit_mode_classes_wl),
                                            std::to_string(Number(ItemOf(object), "class_id"))) > 0;
    return hasThem ? Helper::GetAllowedProps(squadWar) : std::vector<std::string>();
}

std::vector<std::string> BaseEditorHelper::GetAllowedProps(bool squadWar) {
    return Listed(squadWar || ConfigConstants::edit_mode_props_builder == 1
                      ? std::string_view(ConfigConstants::edit_mode_prop_wl)
                      : "");
}

Dictionary* BaseEditorHelper::GetMapDataFromModel(bool squadWar) {
    const LibModel& model = *Holder::LibModel;
    if (!squadWar || ConfigConstants::squad_war_version == 1)
        return Read::GetSection(model.our_world.get(), {squadWar ? "map_sw" : "map"});
    return model.SquadWar() ? Read::GetSection(model.SquadWar()->our_world.get(), {"map"}) : nullptr;
}

Ref<Dictionary> BaseEditorHelper::GetDataForSave(const Dictionary* object, bool deleted, bool squadWar) {
    const auto entry = Dictionary{
        {"x", Number(object, "x")},
        {"y", Number(object, "y")},
        {"code", Number(object, "code")},
        {"deleted",
         deleted}}.Copy();
    for (const std::string& name : PropsOf(object, squadWar)) entry->Set(name, Number(object, name));
    return entry;
}

Ref<SaveData> BaseEditorHelper::GetActiveStateFromModel(bool squadWar) {
    const auto layout = New<SaveData>();
    const Dictionary* live = GetMapDataFromModel(squadWar);
    if (!live) return layout;
    const auto places = New<Dictionary>();
    for (const LiveObject& object : ObjectsOf(*live)) {
        layout->LastId = std::max(layout->LastId, object.Id);
        if (object.IsEditable) places->Set(object.Key, GetDataForSave(object.Record, /*deleted=*/false, squadWar));
    }
    layout->SetMap(places);
    layout->HasRemovedItems = false;
    layout->IsActive = true;
    layout->State = LayoutState::Active;
    return layout;
}

// It takes the cells of the record's footprint, unless one of them is taken.
static bool Reserve(std::set<std::pair<int32_t, int32_t>>& taken, const Dictionary* record) {
    const Dictionary* item = ItemOf(record);
    const std::vector<Int2> cells =
        MapObject::GetObjectCoords(Read::GetIntOrDefault(item, "Width", 1), Read::GetIntOrDefault(item, "Height", 1),
                                   {Number(record, "x"), Number(record, "y")});
    if (std::ranges::any_of(cells, [&](const Int2& cell) { return taken.contains({cell.x, cell.y}); })) return false;
    for (const Int2& cell : cells) taken.emplace(cell.x, cell.y);
    return true;
}

void BaseEditorHelper::FixState(SaveData& layout, bool squadWar) {
    if (layout.State == LayoutState::Empty || layout.State == LayoutState::Active) return layout.SetMap(nullptr);
    const Dictionary* live = GetMapDataFromModel(squadWar);
    if (!live) return;
    Value stored;
    if (!Json::TryRead(layout.MapStr.empty() ? "{}" : layout.MapStr, stored) || !stored.AsDictionary()) {
        zoLog::Error("BaseEditorHelper.FixState", "Error during state deserialization. State is " + layout.MapStr);
        layout.State = LayoutState::Empty;
        return layout.SetMap(nullptr);
    }

    Dictionary& places = *stored.AsDictionary();
    std::set<std::pair<int32_t, int32_t>> taken;
    std::set<std::string, std::less<>> editable;
    layout.LastId = 0;
    for (const LiveObject& object : ObjectsOf(*live)) {
        layout.LastId = std::max(layout.LastId, object.Id);
        if (std::ranges::count(Read::GetListOrEmpty(ItemOf(object.Record), "classes"), "obstacle"))
            Reserve(taken, object.Record);
        if (!object.IsEditable) continue;
        editable.insert(object.Key);
        if (!ItemOf(Read::GetSection(&places, {object.Key})))
            places.Set(object.Key, GetDataForSave(object.Record, /*deleted=*/true, squadWar));
    }

    // The earlier of two entries keeps a cell that both claim.
    const auto fixed = New<Dictionary>();
    layout.HasRemovedItems = false;
    for (const auto& [id, value] : places) {
        if (!editable.contains(std::string_view(id))) continue;
        Dictionary* entry = value.AsDictionary();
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
    if (const auto& war = Holder::LibModel->SquadWar(); war && war->current)
        return New<SquadWarBaseEditAction>(war->current->id, changes, now);
    zoLog::Error("BaseEditorHelper.GetBaseEditAction", "SquadWarId is NULL");
    return nullptr;
}

bool BaseEditorHelper::Apply(const Moves& changes, bool squadWar) {
    if (changes.Count() == 0) return true;
    const Ref<ActionBase> command = GetBaseEditAction(changes, squadWar);
    return command && command->ExecuteAction();
}

// The base takes the arrangement, and the slot becomes the active one.
static Task<bool> SaveToActiveBase(Ref<SaveData> from, Helper::Slot to, CancellationToken token) {
    const Dictionary* live = Helper::GetMapDataFromModel(to.SquadWar);
    if (!live || !from->Map) co_return false;
    Helper::Moves changes;
    for (const LiveObject& object : ObjectsOf(*live)) {
        const Dictionary* entry = Read::GetSection(from->Map.get(), {object.Key});
        if (!object.IsEditable || !entry) continue;
        std::vector<std::string> keys = PropsOf(object.Record, to.SquadWar);
        if (Number(entry, "x") != Number(object.Record, "x") || Number(entry, "y") != Number(object.Record, "y"))
            keys.insert(keys.begin(), {"x", "y"});
        for (const std::string& key : keys) changes[object.Id][key] = Number(entry, key);
    }
    if (!Helper::Apply(changes, to.SquadWar)) co_return false;
    to.Layout->Screenshot = from->Screenshot;
    to.Layout->TakeArrangement(*Helper::GetActiveStateFromModel(to.SquadWar));
    to.Layout->SetMap(nullptr);
    co_return co_await Helper::SaveState(to.Layout, token);
}

// ---- From slot to slot

static Verdict NotValid(const Helper::Slot& to) {
    return to.SquadWar ? Verdict::toStateIsActiveForWarFromStateIsNotValid
                       : Verdict::toStateIsActiveFromStateIsNotValid;
}

bool BaseEditorHelper::IsWarBaseLocked() {
    return Holder::LibModel->IsInSquad() && Holder::LibModel->CanNotEditWarBaseAllChecks();
}

Verdict BaseEditorHelper::ValidateCopying(const SaveData& from, const Slot& to) {
    const SaveData& target = *to.Layout;
    const SquadWarState war = Holder::LibModel->GetWarState();
    const bool goesLive = target.State == LayoutState::Active;
    if (goesLive && to.SquadWar && IsWarBaseLocked()) return Verdict::toStateIsActiveForWarAndCantEdit;
    if (goesLive && from.State == LayoutState::Active && !SyncData::WarStateIsActiveOrPreparing(war))
        return Verdict::nothingToChange;
    if (!from.MapStr.empty() && from.MapStr == target.MapStr && from.Screenshot == target.Screenshot)
        return Verdict::nothingToChange;
    if (!goesLive) return Verdict::success;
    if (to.SquadWar && war == SquadWarState::active) return Verdict::toStateIsActiveForWarAndCantEdit;
    if (from.LastId != to.LastIdOfBase || from.State == LayoutState::NotFinishedOrOld) return NotValid(to);
    return from.State == LayoutState::Empty ? Verdict::FromStateIsEmpty : Verdict::success;
}

Task<Verdict> BaseEditorHelper::CopyState(Slot from, Slot to, CancellationToken token) {
    if (const Verdict verdict = ValidateCopying(*from.Layout, to); verdict != Verdict::success) co_return verdict;
    const auto copy = New<SaveData>();
    copy->TakeArrangement(from.Layout->State == LayoutState::Active ? *GetActiveStateFromModel(from.SquadWar)
                                                                    : *from.Layout);
    copy->Screenshot = from.Layout->Screenshot;
    if (to.Layout->State == LayoutState::Active)
        co_return co_await SaveToActiveBase(copy, to, token) ? Verdict::success : Verdict::failed;

    copy->Key = to.Layout->Key;
    copy->IsActive = false;
    copy->State = LayoutState::NotFinishedOrOld;
    FixState(*copy, to.SquadWar);
    if (!co_await SaveState(copy, token)) co_return Verdict::failed;
    to.Layout->TakeArrangement(*copy);
    to.Layout->Screenshot = copy->Screenshot;
    co_return Verdict::success;
}

// The old arrangement is stored first, so that no failure can lose it.
Task<Verdict> BaseEditorHelper::SetActive(Ref<SaveData> current, Slot next, CancellationToken token) {
    if (next.Layout->State == LayoutState::Active) co_return Verdict::nothingToChange;
    const Ref<SaveData> former = GetActiveStateFromModel(next.SquadWar);
    if (next.Layout->HasRemovedItems || next.Layout->MapStr.empty() || next.Layout->LastId != former->LastId)
        co_return NotValid(next);
    former->Key = current->Key;
    former->Screenshot = current->Screenshot;
    former->IsActive = false;
    if (!co_await SaveState(former, token)) co_return Verdict::failed;
    if (co_await SaveToActiveBase(next.Layout, next, token)) co_return Verdict::success;
    if (next.Layout->State != LayoutState::Active) co_await SaveState(current, token);
    co_return Verdict::failed;
}

// ---- The picture

class HiddenForPicture { // What no layout holds is out of sight while this lives.
public:
    explicit HiddenForPicture(MapView& view) {
        for (const auto& [id, obj] : view.MapObjectsGeneral)
            if (SceneObject* shown = obj->GameObject(); shown && shown->ActiveSelf() && !obj->PositionCanBeEdited())
                _objects.emplace_back(shown);
        Show(false);
    }
    ~HiddenForPicture() { Show(true); }

private:
    void Show(bool shown) const {
        for (const Handle<SceneObject>& obj : _objects) obj->SetActive(shown);
        MapObjectSelectionHelper::Instance().SetVisible(shown);
    }
    std::vector<Handle<SceneObject>> _objects;
};

Handle<Texture2D> BaseEditorHelper::MakeBaseScreenshot(SaveData& layout, MapView& view) {
    constexpr int32_t width = BaseScreenshotWidth, height = BaseScreenshotHeight, quality = 75;
    const SceneObject* source = Resources::Load<SceneObject>("UIPrefabs/BaseSnapshotCamera");
    if (!source) return nullptr;
    SceneObject* rig = SceneObject::Instantiate(*source);
    std::vector<Camera*> cameras = rig->GetComponentsBelow<Camera>(Search::WithInactive);
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);

    const HiddenForPicture hidden(view);
    view.SetMapBorderState(MapView::VISUAL_STATE::HIDDEN);
    const Handle<RenderTexture> target = RenderTexture::Make({.Width = width, .Height = height, .DepthBits = 24}),
                                before = RenderTexture::Active();
    for (Camera* camera : cameras) {
        camera->SetTarget(target);
        camera->Render();
    }
    DestroyObject(rig);
    const Handle<Texture2D> picture = Texture2D::Make(width, height);
    RenderTexture::SetActive(target);
    picture->ReadPixels({0, 0, width, height}, 0, 0);
    RenderTexture::SetActive(before);
    DestroyObject(target);
    layout.Screenshot = Json::Write(ToBase64(picture->EncodeToJpeg(quality)));
    return picture;
}

std::optional<Bytes> BaseEditorHelper::PictureOf(const SaveData& layout) {
    Value text;
    return Json::TryRead(layout.Screenshot, text) && text.AsText() ? FromBase64(*text.AsText()) : std::nullopt;
}

} // namespace orvanta
