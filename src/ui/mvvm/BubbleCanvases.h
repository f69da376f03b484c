#pragma once

#include "assets/IPrewarmLoader.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class Canvas;
class GameCamera;
class GameCameraSwitchCameraSignal;
class RectTransform;
class ResourcesManager;
class SignalBus;

// The canvases of the bubbles over map objects, one for each kind of map; only that of the present one is shown.
class BubbleCanvases : public IPrewarmLoader {
public:
    BubbleCanvases(ResourcesManager& resourcesManager, GameCamera& gameCamera, SignalBus& signalBus);
    ~BubbleCanvases() override;
    void Dispose();

    void AttachBubble(SceneObject& bubble, std::string_view layerName); // keeps its place in the world
    void SetActiveBubbleCanvas(std::string_view layerName);             // "" hides all
    RectTransform* FindTransfromInActiveCanvas(const std::vector<std::string>& path) const;

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return {}; }

private:
    void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal);

    ResourcesManager& _resourcesManager;
    SignalBus& _signalBus;
    std::vector<Handle<Canvas>> _canvases;
};

class BubblePosition : public Component {}; // where a model carries its bubbles
class DronePosition : public Component {};  // where the drones of a building meet

} // namespace orvanta
