#pragma once

#include "battle/objects/ObjectStates.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class MapObject;
class MapView;

struct ModuleConfig {
    int32_t Code = 0;
    std::vector<std::string> Behaviors;
    std::optional<int32_t> BombCode;
    static std::optional<ModuleConfig> Create(const Dictionary* card); // none: that card is no module
};

struct ModuleData {
    int32_t CardId = 0;
    ModuleConfig Config;
    int32_t State = 0; // one of ObjectStates
};

class IModuleBehavior : public RefCounted {
public:
    virtual Task<> Setup(Ref<MapView> mapView, Ref<MapObject> mapObject, CancellationToken token) = 0;
    virtual void Clear() = 0;
    virtual std::vector<std::string> GetActionsForSelectedObjectPanel() const = 0;
    virtual std::vector<std::string> GetPrewarmLabels() const = 0;
};

class IModuleMapObjectCreatable { // a behaviour that puts an object of its own on the map
public:
    virtual ~IModuleMapObjectCreatable() = default;
    virtual MapObject* GetModuleMapObject() const = 0;
    virtual MapObject* GetModuleHolderMapObject() const = 0;
};

// A card that is installed in a building, with the behaviours that its configuration names.
class Module : public RefCounted {
public:
    explicit Module(const ModuleData& data);

    const int32_t Code;
    template <class T> std::vector<T*> GetBehaviours() const {
        std::vector<T*> found;
        for (const auto& behavior : _behaviors) {
            if (auto* ofKind = dynamic_cast<T*>(behavior.get())) found.push_back(ofKind);
        }
        return found;
    }
    Task<> Setup(Ref<MapView> mapView, Ref<MapObject> mapObject, CancellationToken token);
    void Clear();
    void AddActionsForSelectedObjectPanel(std::vector<std::string>& actions) const;
    void AddPrewarmLabels(std::vector<std::string>& labels) const;

private:
    std::vector<Ref<IModuleBehavior>> _behaviors;
};

} // namespace orvanta
