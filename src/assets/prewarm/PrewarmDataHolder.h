#pragma once

#include "engine/scene/DataAsset.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

enum class MapState : int32_t { Both = 0, Builder = 1, Battle = 2 }; // the kind of map that needs an asset
BOOST_DESCRIBE_ENUM(MapState, Both, Builder, Battle)

struct PrewarmTemplate {
    ObjectPrefabType Type = ObjectPrefabType::Effect;
    std::string Name;
    std::string Path; // where it is loaded from, with Mapping
    std::string Guid;
    bool Mapping = false;
    orvanta::MapState MapState = orvanta::MapState::Both;

    std::string Address() const;
    std::string RealAddress() const;
    BOOST_DESCRIBE_CLASS(PrewarmTemplate, (), (Type, Name, Path, Guid, Mapping, MapState), (), ())
};

struct PrewarmSound {
    std::string Name;
    bool AutoAdd = true;
    orvanta::MapState MapState = orvanta::MapState::Both;
    std::vector<std::string> Variations; // addresses of its clips
    BOOST_DESCRIBE_CLASS(PrewarmSound, (), (Name, AutoAdd, MapState, Variations), (), ())
};

struct PrewarmUnit { // one label: a unit, a building, a skin ...
    std::string Name, Comment;
    std::string Class; // its class id
    std::vector<PrewarmTemplate> Templates;
    std::vector<PrewarmSound> Sounds;

    const PrewarmTemplate* Find(std::string_view name) const; // the last of that name
    const PrewarmSound* FindSound(std::string_view name) const;
    bool Contains(std::string_view name) const { return Find(name) != nullptr; }
    bool ContainsSound(std::string_view name) const { return FindSound(name) != nullptr; }
    PrewarmTemplate& Add(std::string_view name) { return Add(name, name); }
    PrewarmTemplate& Add(std::string_view name, std::string_view path);
    PrewarmSound& AddSound(std::string_view name, bool autoAdd);
    void Remove(std::string_view name);
    void RemoveSound(std::string_view name);
    void RenameTemplate(std::string_view oldName, std::string_view newName);
    BOOST_DESCRIBE_CLASS(PrewarmUnit, (), (Name, Comment, Class, Templates, Sounds), (), ())
};

// Which templates and sounds each entity of the game will ask for, and on what map.
class PrewarmDataHolder : public DataAsset {
public:
    ~PrewarmDataHolder() override;
    static MapState CurrentMapState(); // Battle only while a battle is fought: replays and visits are Builder

    std::vector<PrewarmUnit> Units;

    void Clear();
    PrewarmUnit* GetUnit(std::string_view code);
    bool Contains(std::string_view code);
    PrewarmUnit& Add(std::string_view name);
    void OnAfterDeserialize() override;

private:
    std::unordered_map<std::string, size_t> _units;
    BOOST_DESCRIBE_CLASS(PrewarmDataHolder, (), (Units), (), ())
};

class PrewarmFilterSetting { // off: everything is prewarmed for every kind of map
public:
    static bool Disabled();
    static void SetDisabled(bool value);
};

class CatalogBlackList : public DataAsset { // what the build of the catalogue leaves out
public:
    ~CatalogBlackList() override;
    std::vector<std::string> Templates, Sounds;

    void AddTemplate(std::string_view name);
    void AddSound(std::string_view name);
    void RemoveTemplate(std::string_view name);
    void RemoveSound(std::string_view name);
    void Clear();

private:
    BOOST_DESCRIBE_CLASS(CatalogBlackList, (), (Templates, Sounds), (), ())
};

} // namespace orvanta
