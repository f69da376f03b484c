#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

class ResourcesManager;
enum class ObjectSource : int32_t;

enum class PrewarmListForm : int32_t { WithClass, WithCount };

// Writes down which templates and sounds each entity of the game asks for while it is shown. The lists are one JSON
// object: entity to { "classId", "pool", "sounds" }, and there requested path to { "Path": the one that was loaded }.
// The other form has no class, but counts the requests: { "Count", "Path" }.
class AssetCollector {
public:
    explicit AssetCollector(ResourcesManager& resourcesManager, PrewarmListForm form = PrewarmListForm::WithClass)
        : _resourcesManager(resourcesManager)
        , _form(form) {}
    ~AssetCollector() { UnSubscribe(); }

    void Subcribe();
    void UnSubscribe();
    void SetPrewarmEntity(std::string entity, std::string classId, int32_t index); // "" records nothing
    void SetPrewarmEntityClass(std::string classId);
    void InitPrewarmEntity(const std::string& entity, bool clear); // empty lists, unless it has some
    void RemoveEntityPrewarmData(std::string_view entity);
    void SetBlackListTemplates(std::vector<std::string> parts) { _blackList = std::move(parts); } // of lower-case codes

    const Dictionary& Records() const { return *_prewarmData; }
    // Into the working directory. What a former run wrote there goes, or is added to when the debug console says so;
    // then an unreadable file raises and stays.
    void SaveToFile(const std::string& filename);
    void TrySaveToFile(const std::string& filename); // reports what went wrong

private:
    void RequestObjectEventHandler(const std::string& code, const std::string& version, ObjectPrefabType type,
                                   ObjectSource source);
    void DownloadPathEventHandler(const std::string& requested, const std::string& used);
    void PlaySoundEventHandler(const std::string& sound);
    void Record(std::string_view list, const std::string& name, const std::string& path);

    ResourcesManager& _resourcesManager;
    const PrewarmListForm _form;
    bool _enabled = false;
    OrderedMap<std::string, std::string> MapPath; // requested path to the one that was loaded; the first report counts
    Ref<Dictionary> _prewarmData = New<Dictionary>();
    std::vector<std::string> _blackList;
    std::string _currentPrewarmEntity, _currentPrewarmEntityClass;
    int32_t _prewarmIndex = 0;
};

} // namespace orvanta
