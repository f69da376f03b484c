/*
 * Keeps the prewarm lists of units and the catalogue's black list, and answers lookups by name.
 * Within a unit, templates and sounds are searched from the end, so the last of a name counts. The
 * holder instead finds its units through _units, a map from name to position in Units; Add and
 * Clear keep the two in step, and OnAfterDeserialize rebuilds the map when Units was filled in
 * another way. Pointers and references handed out point into vectors and last only until these
 * grow or shrink.
 */
#include "assets/prewarm/PrewarmDataHolder.h"

#include "app/root/AppGlobalState.h"
#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

namespace {

// The folder brings its own slash, as in "Units/" + "u12"; where a type has an empty folder, the
// name alone is the address.
std::string InFolder(ObjectPrefabType type, const std::string& name) {
    return std::string(ResourcesManager::GetFolderByType(type)) + name;
}

template <class List> auto FindNamed(List& list, std::string_view name) { // the last of that name
    const auto found = std::find_if(list.rbegin(), list.rend(), [name](const auto& one) { return one.Name == name; });
    return found == list.rend() ? nullptr : &*found;
}

template <class T> void RemoveNamed(std::vector<T>& list, std::string_view name) {
    // The pointer's distance from data() is the index to erase. With two entries of one name only
    // the later goes, and the earlier is found from then on.
    if (const T* found = FindNamed(list, name)) list.erase(list.begin() + (found - list.data()));
}

void AddOnce(std::vector<std::string>& list, std::string_view name) {
    if (std::find(list.begin(), list.end(), name) == list.end()) list.emplace_back(name);
}

} // namespace

std::string PrewarmTemplate::Address() const {
    return InFolder(Type, Name);
}

std::string PrewarmTemplate::RealAddress() const {
    // With Mapping, a Path that has a slash is a full address, such as "Skins/u10"; a bare "u10"
    // still gets the type's folder. Without Mapping, Path is ignored.
    if (Mapping && Path.find('/') != std::string::npos) return Path;
    return InFolder(Type, Mapping ? Path : Name);
}

const PrewarmTemplate* PrewarmUnit::Find(std::string_view name) const {
    return FindNamed(Templates, name);
}

const PrewarmSound* PrewarmUnit::FindSound(std::string_view name) const {
    return FindNamed(Sounds, name);
}

PrewarmTemplate& PrewarmUnit::Add(std::string_view name, std::string_view path) {
    // A known template comes back unchanged and the path given here is dropped; to change it, the
    // caller sets it on the result.
    if (PrewarmTemplate* known = FindNamed(Templates, name)) return *known;
    PrewarmTemplate& added = Templates.emplace_back();
    added.Name = name;
    added.Path = path;
    return added;
}

PrewarmSound& PrewarmUnit::AddSound(std::string_view name, bool autoAdd) {
    // As with templates, autoAdd counts only for a new sound.
    if (PrewarmSound* known = FindNamed(Sounds, name)) return *known;
    PrewarmSound& added = Sounds.emplace_back();
    added.Name = name;
    added.AutoAdd = autoAdd;
    return added;
}

void PrewarmUnit::Remove(std::string_view name) {
    RemoveNamed(Templates, name);
}

void PrewarmUnit::RemoveSound(std::string_view name) {
    RemoveNamed(Sounds, name);
}

void PrewarmUnit::RenameTemplate(std::string_view oldName, std::string_view newName) {
    PrewarmTemplate* renamed = FindNamed(Templates, oldName);
    // Does nothing if the new name is taken, which keeps one entry from hiding another in Find.
    if (renamed && !Contains(newName)) renamed->Name = newName;
}

PrewarmDataHolder::~PrewarmDataHolder() = default;

MapState PrewarmDataHolder::CurrentMapState() {
    return StaticDependenciesHolder::AppGlobalState->AppState == AppState::Battle ? MapState::Battle
                                                                                  : MapState::Builder;
}

void PrewarmDataHolder::Clear() {
    // Both go together: a position left in _units would make GetUnit index past the end of Units.
    Units.clear();
    _units.clear();
}

void PrewarmDataHolder::OnAfterDeserialize() {
    _units.clear();
    // Of two units with one name the later position overwrites the earlier, so here too the last
    // one is found.
    for (size_t i = 0; i < Units.size(); ++i) _units[Units[i].Name] = i;
}

PrewarmUnit* PrewarmDataHolder::GetUnit(std::string_view code) {
    const auto found = _units.find(std::string(code));
    return found == _units.end() ? nullptr : &Units[found->second];
}

bool PrewarmDataHolder::Contains(std::string_view code) {
    return GetUnit(code) != nullptr;
}

PrewarmUnit& PrewarmDataHolder::Add(std::string_view name) {
    if (PrewarmUnit* known = GetUnit(name)) return *known;
    // The size before the append is the position of the new unit: with three units present it is
    // 3.
    _units[std::string(name)] = Units.size();
    PrewarmUnit& added = Units.emplace_back();
    added.Name = name;
    return added;
}

bool PrewarmFilterSetting::Disabled() {
    return StaticDependenciesHolder::StoredPrefsManager->GetInt("PrewarmFilterDisabled") > 0;
}

void PrewarmFilterSetting::SetDisabled(bool value) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt("PrewarmFilterDisabled", value ? 1 : 0);
    StaticDependenciesHolder::StoredPrefsManager->Save();
}

CatalogBlackList::~CatalogBlackList() = default;

void CatalogBlackList::AddTemplate(std::string_view name) {
    AddOnce(Templates, name);
}

void CatalogBlackList::AddSound(std::string_view name) {
    AddOnce(Sounds, name);
}

void CatalogBlackList::RemoveTemplate(std::string_view name) {
    // Removes every equal entry, since the list is public and may hold duplicates that AddOnce did
    // not see.
    std::erase(Templates, name);
}

void CatalogBlackList::RemoveSound(std::string_view name) {
    std::erase(Sounds, name);
}

void CatalogBlackList::Clear() {
    Templates.clear();
    Sounds.clear();
}

static const Registered<PrewarmDataHolder> registered;
static const Registered<CatalogBlackList> registeredBlackList;

} // namespace orvanta
