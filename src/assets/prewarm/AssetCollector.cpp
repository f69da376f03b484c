/*
 * Listens to the events of the pool, the downloads and the sound players, and files requests under
 * the entity that was set last. The pool's event gives the path that was asked for and the
 * download event the path that was loaded for it; the two meet in MapPath, so the download report
 * has to come before the request. Sounds need no such lookup. Both kinds end in Record, which
 * fills _prewarmData, and SaveToFile writes that as JSON. While the current entity is the empty
 * string, requests are dropped, but download reports are still kept.
 */
#include "assets/prewarm/AssetCollector.h"

#include "assets/resources/ResourcesManager.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/BulletView.h"
#include "core/log/zoLog.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Files.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

// What the file has stays as it is; entities and entries that it lacks are added.
static void UnionPrewarmData(const Dictionary& from, Dictionary& into) {
    // Goes deeper only where both sides hold a dictionary. Counts are not summed: a path with 3 in
    // the file and 5 in this run stays at 3.
    for (const auto& [key, value] : from) {
        const Value* known = into.Find(key);
        if (!known)
            into.Set(key, value);
        else if (value.AsDictionary() && known->AsDictionary())
            UnionPrewarmData(*value.AsDictionary(), *known->AsDictionary());
    }
}

// Shared by Subcribe and UnSubscribe, so that a source added here is both attached and detached.
static std::array<Event<const std::string&>*, 4> SoundEvents() {
    return {&ObjectsPool::instance().PlaySoundEvent, &MasterAudioHelper::PlaySoundEvent, &BulletView::PlaySoundEvent,
            &GameObjectState::PlaySoundEvent};
}

void AssetCollector::Subcribe() {
    // A second call returns here, so the handlers are not attached twice, which would double the
    // counts.
    if (std::exchange(_enabled, true)) return;
    ObjectsPool::instance().RequestObjectEvent.Add(this, &AssetCollector::RequestObjectEventHandler);
    _resourcesManager.DownloadPathEvent.Add(this, &AssetCollector::DownloadPathEventHandler);
    for (auto* sounds : SoundEvents()) sounds->Add(this, &AssetCollector::PlaySoundEventHandler);
}

void AssetCollector::UnSubscribe() {
    // The destructor comes here too and finds nothing to do if the handlers are already detached.
    if (!std::exchange(_enabled, false)) return;
    ObjectsPool::instance().RequestObjectEvent.Remove(this, &AssetCollector::RequestObjectEventHandler);
    _resourcesManager.DownloadPathEvent.Remove(this, &AssetCollector::DownloadPathEventHandler);
    for (auto* sounds : SoundEvents()) sounds->Remove(this, &AssetCollector::PlaySoundEventHandler);
}

void AssetCollector::SetPrewarmEntity(std::string entity, std::string classId, int32_t index) {
    _currentPrewarmEntity = std::move(entity);
    _currentPrewarmEntityClass = std::move(classId);
    _prewarmIndex = index;
}

void AssetCollector::SetPrewarmEntityClass(std::string classId) {
    _currentPrewarmEntityClass = std::move(classId);
    // A record made earlier gets the new class as well; if there is none yet, InitPrewarmEntity
    // writes the class when it makes one.
    const Value* record = _prewarmData->Find(_currentPrewarmEntity);
    if (record && _form == PrewarmListForm::WithClass) {
        record->AsDictionary()->Set("classId", _currentPrewarmEntityClass);
    }
}

void AssetCollector::InitPrewarmEntity(const std::string& entity, bool clear) {
    // With clear set, an existing record is replaced by an empty one; without it, the call can be
    // repeated before every entry.
    if (!clear && _prewarmData->Find(entity)) return;
    const auto record = New<Dictionary>();
    if (_form == PrewarmListForm::WithClass) record->Set("classId", _currentPrewarmEntityClass);
    record->Set("pool", New<Dictionary>());
    record->Set("sounds", New<Dictionary>());
    _prewarmData->Set(entity, record);
}

void AssetCollector::RemoveEntityPrewarmData(std::string_view entity) {
    _prewarmData->Remove(entity);
}

// Templates count each request, sounds are there or not.
void AssetCollector::Record(std::string_view list, const std::string& name, const std::string& path) {
    // The next line dereferences the record and its list unchecked, so both must exist by then;
    // list has to be "pool" or "sounds".
    InitPrewarmEntity(_currentPrewarmEntity, false);
    Dictionary& entries = *(*(*_prewarmData)[_currentPrewarmEntity].AsDictionary())[list].AsDictionary();
    const Value* known = entries.Find(name);
    // A known entry is the stored dictionary itself, so its Count changes in place; a new one
    // joins the record only at the end.
    const Ref<Dictionary> entry = known ? Ref<Dictionary>(known->AsDictionary()) : New<Dictionary>();
    // Three requests for one template give 1, 2 and 3, while a sound played three times stays at
    // 1.
    if (_form == PrewarmListForm::WithCount && (!known || list == "pool")) {
        entry->Set("Count", known ? (*entry)["Count"].ToInt() + 1 : 1);
    }
    if (known) return;
    entry->Set("Path", path);
    entries.Set(name, entry);
}

void AssetCollector::RequestObjectEventHandler(const std::string& code, const std::string& version,
                                               ObjectPrefabType type, ObjectSource) {
    if (_currentPrewarmEntity.empty()) return;
    const std::string lower = Strings::Lower(code);
    // A part matches anywhere in the code: "fx" would also bar "bigfx2".
    const auto isIn = [&lower](const std::string& part) { return lower.find(part) != std::string::npos; };
    if (std::ranges::any_of(_blackList, isIn)) return;
    InitPrewarmEntity(_currentPrewarmEntity, false);
    const std::string path = ObjectsPool::get_prefab_path_by_code(type, code, version);
    // Without a download report the path is left out with a warning, yet the entity keeps the
    // record made above, even if its lists are empty.
    const std::string* used = MapPath.Find(path);
    if (!used) {
        return zoLog::Warn(this, Format("Prewarm Make List: {0} not found in MapPath, {0} will not added in prewarm "
                                        "result",
                                        path));
    }
    Record("pool", path, *used);
    zoLog::Info(this, Format("Prewarm Make List: Entity = {0}, Path = {1}, Loaded = {2}, index={3}",
                             _currentPrewarmEntity, path, *used, _prewarmIndex));
}

void AssetCollector::DownloadPathEventHandler(const std::string& requested, const std::string& used) {
    // Kept whatever the entity is, because a template loaded while the battle opens may be asked
    // for later by an entity.
    MapPath.Add(requested, used);
}

void AssetCollector::PlaySoundEventHandler(const std::string& sound) {
    if (_currentPrewarmEntity.empty()) return;
    Record("sounds", sound, sound);
    zoLog::Info(this, Format("Prewarm Make List: Sounds entity = {0}, Sound = {1}, index={2}", _currentPrewarmEntity,
                             sound, _prewarmIndex));
}

void AssetCollector::SaveToFile(const std::string& filename) {
    const std::string path = (std::filesystem::current_path() / filename).string();
    if (const auto old = DebugTool::UnionWithExistPrewarmDataFile ? Files::Read(path) : std::nullopt) {
        const Ref<Dictionary> former =
            DictionaryConverter::ReadJson({reinterpret_cast<const char*>(old->data()), old->size()});
        // The union is built in the former data, which then becomes the current one, so Records
        // and a later save see it too.
        UnionPrewarmData(*_prewarmData, *former);
        _prewarmData = former;
    }
    const std::string text = Json::Write(_prewarmData);
    Files::Write(path, Bytes(text.begin(), text.end()));
    zoLog::Info(this, "Prewarm Make List: Save to file = " + path);
}

void AssetCollector::TrySaveToFile(const std::string& filename) {
    try {
        SaveToFile(filename);
    } catch (const std::exception&) {
        zoLog::Error(this, "The lists are not written", std::current_exception());
    }
}

static const RegisteredService<AssetCollector> service;

} // namespace orvanta
