/*
 * Turns events of the running game into lists of assets per entity. Once subscribed, it remembers
 * how requested paths were resolved, and counts each template or sound under the entity named last
 * by SetPrewarmEntity. A template is listed only if its path was reported earlier, so subscribing
 * has to come before the loading that reports paths. SaveToFile writes the lists as JSON, joined
 * with an existing file when merging is on.
 */
#include "assets/PrewarmAssetCollector.h"

#include "assets/ResourcesManager.h"
#include "battle/BulletView.h"
#include "battle/ObjectStateBase.h"
#include "core/zoLog.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/scene/Files.h"
#include "render/MasterAudioHelper.h"
#include "render/ObjectsPool.h"

namespace orvanta {

constexpr std::string_view tag = "Prewarm Make List";

// Returns the dictionary under the name, and puts an empty one there if the key is missing or
// holds another kind of value. The result is shared with the owner, so writing to it changes the
// owner's tree.
static Ref<Dictionary> MemberOf(Dictionary& owner, std::string_view name) {
    const Value* found = owner.Find(name);
    if (found && found->AsDictionary()) return Ref<Dictionary>(found->AsDictionary());
    const auto made = New<Dictionary>();
    owner.Set(name, made);
    return made;
}

// Values already in the target win, and only dictionaries on both sides are descended into. Counts
// are therefore not summed: with Count 5 in from and Count 3 in into, it stays 3.
static void AddWhatIsMissing(const Dictionary& from, Dictionary& into) {
    for (const auto& [key, value] : from) {
        const Value* known = into.Find(key);
        if (!known)
            into.Set(key, value);
        else if (value.AsDictionary() && known->AsDictionary())
            AddWhatIsMissing(*value.AsDictionary(), *known->AsDictionary());
    }
}

void PrewarmAssetCollector::Subcribe() {
    // A second call must do nothing, or each handler would be added twice and every count would
    // double.
    if (std::exchange(_isSubscribed, true)) return;
    ObjectsPool::instance().RequestObjectEvent.Add(this, &PrewarmAssetCollector::OnTemplate);
    _resourcesManager.DownloadPathEvent.Add(this, &PrewarmAssetCollector::OnPath);
    for (Event<const std::string&>* sounds :
         {&ObjectsPool::instance().PlaySoundEvent, &MasterAudioHelper::PlaySoundEvent, &BulletView::PlaySoundEvent,
          &ObjectStateBase::PlaySoundEvent})
        sounds->Add(this, &PrewarmAssetCollector::OnSound);
}

void PrewarmAssetCollector::UnSubscribe() {
    // Makes repeated calls harmless: the end of a run, the removal of the manager and the
    // destructor each call this.
    if (!std::exchange(_isSubscribed, false)) return;
    ObjectsPool::instance().RequestObjectEvent.Remove(this, &PrewarmAssetCollector::OnTemplate);
    _resourcesManager.DownloadPathEvent.Remove(this, &PrewarmAssetCollector::OnPath);
    for (Event<const std::string&>* sounds :
         {&ObjectsPool::instance().PlaySoundEvent, &MasterAudioHelper::PlaySoundEvent, &BulletView::PlaySoundEvent,
          &ObjectStateBase::PlaySoundEvent})
        sounds->Remove(this, &PrewarmAssetCollector::OnSound);
}

void PrewarmAssetCollector::SetPrewarmEntity(std::string entity, std::string classId, int32_t index) {
    _entity = std::move(entity);
    _class = std::move(classId);
    _index = index;
}

// Changes the class for records still to be made through _class, and for one that already exists
// by writing into it, since Record sets classId only once.
void PrewarmAssetCollector::SetPrewarmEntityClass(std::string classId) {
    _class = std::move(classId);
    if (const Value* record = _records->Find(_entity)) record->AsDictionary()->Set("classId", _class);
}

// If the entity is still the current one, its next request starts a new record with counts from 1.
void PrewarmAssetCollector::RemoveEntityPrewarmData(std::string_view entity) {
    _records->Remove(entity);
}

void PrewarmAssetCollector::Record(std::string_view list, const std::string& name, const std::string& path) {
    const Ref<Dictionary> record = MemberOf(*_records, _entity);
    // A missing classId marks a new record. Both lists are created at once, so an entity that
    // plays no sound still gets an empty "sounds".
    if (!record->Find("classId")) {
        record->Set("classId", _class);
        MemberOf(*record, "pool");
        MemberOf(*record, "sounds");
    }
    const Ref<Dictionary> entry = MemberOf(*MemberOf(*record, list), name);
    // No count yet reads as 0, so the first request stores 1 and the second 2.
    const Value* count = entry->Find("Count");
    entry->Set("Count", (count ? count->ToInt() : 0) + 1);
    entry->Set("Path", path);
    zoLog::Info(tag, Format("{0} {1}: {2} is {3}, index {4}", _entity, list, name, path, _index));
}

void PrewarmAssetCollector::OnTemplate(const std::string& code, const std::string& version, ObjectPrefabType type,
                                       ObjectSource) {
    if (_entity.empty()) return;
    const std::string lower = Strings::Lower(code);
    // A part matches anywhere in the lowered code: "kit_foam_vfx" drops "Kit_Foam_VFX_01". An
    // empty part would match every code.
    if (std::ranges::any_of(_blackList, [&](const std::string& part) { return lower.find(part) != std::string::npos; }))
        return;
    const std::string requested = ObjectsPool::get_prefab_path_by_code(type, code, version);
    if (const std::string* used = _usedPaths.Find(requested)) return Record("pool", requested, *used);
    zoLog::Warn(tag, requested + " was never resolved, so it is left out of the lists");
}

void PrewarmAssetCollector::OnPath(const std::string& requested, const std::string& used) {
    // Kept even while no entity is set, because a path resolved during loading may be requested by
    // an entity shown later.
    _usedPaths.Add(requested, used);
}

void PrewarmAssetCollector::OnSound(const std::string& sound) {
    if (!_entity.empty()) Record("sounds", sound, sound);
}

void PrewarmAssetCollector::SaveToFile(const std::string& path) {
    if (const auto old = MergeWithFile ? Files::Read(path) : std::nullopt) {
        const Value former = Json::Read({reinterpret_cast<const char*>(old->data()), old->size()});
        if (!former.AsDictionary()) throw JsonError(path + " holds no lists");
        // The merge has to finish before _records is replaced, as it reads the new lists from
        // there. Afterwards the joined tree is the live one, so later events and saves build on
        // it.
        AddWhatIsMissing(*_records, *former.AsDictionary());
        _records = Ref<Dictionary>(former.AsDictionary());
    }
    const std::string text = Json::Write(_records);
    Files::Write(path, Bytes(text.begin(), text.end()));
    zoLog::Info(tag, "Saved to " + path);
}

} // namespace orvanta
