#pragma once

#include "engine/scene/Scene.h"

namespace orvanta {

class NewNotPoolGameObjectsSignal;

// An empty scene beside the map's own: what is made while the map is shown moves there, and goes with it.
class AdditiveSceneObjectsCleanHelperBase : public RefCounted {
public:
    ~AdditiveSceneObjectsCleanHelperBase() override;
    virtual std::string_view SceneName() const = 0;
    virtual void Dispose();

    static bool IsSupported(); // a switch of the configuration
    bool IsSceneLoaded() const { return _isSceneLoaded; }
    Task<> LoadSceneAsync(CancellationToken cancellation);
    Task<> UnloadSceneAsync(CancellationToken cancellation);
    void MoveToScene(SceneObject& object);

protected:
    AdditiveSceneObjectsCleanHelperBase();

private:
    void OnNewObjects(const NewNotPoolGameObjectsSignal& signal);

    bool _isSceneLoaded = false;
    Handle<Scene> _loadedScene;
};

class BuilderSceneObjectsCleanHelper : public AdditiveSceneObjectsCleanHelperBase {
public:
    ~BuilderSceneObjectsCleanHelper() override;
    std::string_view SceneName() const override { return "BuilderObjectsCleanScene"; }
};

class NotBuilderSceneObjectsCleanHelper : public AdditiveSceneObjectsCleanHelperBase {
public:
    ~NotBuilderSceneObjectsCleanHelper() override;
    std::string_view SceneName() const override { return "NotBuilderObjectsCleanScene"; }
};

} // namespace orvanta
