#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "render/ObjectPrefabType.h"

namespace orvanta {

class ResourcesManager;
enum class ObjectSource : int32_t;

// Writes down which templates and sounds each entity of the game asks for while the simulation shows it. The lists are
// one JSON object: entity to { "classId", "pool", "sounds" }, and there path to { "Count", "Path" }.
class PrewarmAssetCollector {
public:
    explicit PrewarmAssetCollector(ResourcesManager& resourcesManager) : _resourcesManager(resourcesManager) {}
    ~PrewarmAssetCollector() { UnSubscribe(); }

    inline static bool MergeWithFile = false; // what a former run wrote stays, this one adds to it

    void Subcribe();
    void UnSubscribe();
    void SetPrewarmEntity(std::string entity, std::string classId, int32_t index); // "" records nothing
    void SetPrewarmEntityClass(std::string classId);
    void RemoveEntityPrewarmData(std::string_view entity);
    void SetBlackListTemplates(std::vector<std::string> parts) { _blackList = std::move(parts); } // of lower-case codes

    const Dictionary& Records() const { return *_records; }
    void SaveToFile(const std::string& path); // an unreadable file raises and stays

private:
    void OnTemplate(const std::string& code, const std::string& version, ObjectPrefabType type, ObjectSource source);
    void OnPath(const std::string& requested, const std::string& used);
    void OnSound(const std::string& sound);
    void Record(std::string_view list, const std::string& name, const std::string& path);

    ResourcesManager& _resourcesManager;
    bool _isSubscribed = false;
    OrderedMap<std::string, std::string> _usedPaths; // of requested ones; the first report counts
    Ref<Dictionary> _records = New<Dictionary>();
    std::vector<std::string> _blackList;
    std::string _entity, _class;
    int32_t _index = 0;
};

} // namespace orvanta
