#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class Canvas;
class GameCamera;
class GameCameraSwitchCameraSignal;
class Image;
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

class FakeBubbleController : public Component { // a bar that is green while it is full, then yellow, then red
public:
    static constexpr float YELLOW_PART = 0.5f, RED_PART = 0.1f, MAX_COLOR = 1;
    ~FakeBubbleController() override;
    Handle<Image> fill;
    bool isConstantColor = false;
    void OnProgress(float value);
    BOOST_DESCRIBE_CLASS(FakeBubbleController, (Component), (fill, isConstantColor, OnProgress), (), ())
};

class BubblePosition : public Component {}; // where a model carries its bubbles
class DronePosition : public Component {};  // where the drones of a building meet

} // namespace orvanta
