#include "ui/forms/BubbleCanvases.h"

#include "app/signals/ScreenSignals.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "config/GlobalConstants.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UIFormManager.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<FakeBubbleController> registeredBar;
static const Registered<BubblePosition> registeredBubble;
static const Registered<DronePosition> registeredDrone;

static const std::vector<std::string> PREWARM_LIST{"ui_bubble"};
static const std::vector<std::string> PrewarmedBubbles{// by their codes
                                                       GlobalConstants::HitpointsBubbleCode,
                                                       GlobalConstants::ProgressBubbleCode,
                                                       GlobalConstants::HintBubbleCode,
                                                       GlobalConstants::NameLevelBubbleCode,
                                                       GlobalConstants::ResourceCounterBubbleCode,
                                                       GlobalConstants::HitpointsBubbleCodeHero,
                                                       GlobalConstants::AsteroidBubbleCode,
                                                       GlobalConstants::AsteroidSquadWarBubbleCode,
                                                       "800101sw2"};

BubbleCanvases::BubbleCanvases(ResourcesManager& resourcesManager, GameCamera& gameCamera, SignalBus& signalBus)
    : _resourcesManager(resourcesManager)
    , _signalBus(signalBus) {
    const Handle<SceneObject> found =
        resourcesManager.GetTemplate("UIPrefabs/", UIFormManager::BUBBLE_CANVAS, "", "", false);
    for (size_t i = 0; found && i < UIFormManager::BubblesLayers.size(); ++i) {
        SceneObject& object = *SceneObject::Instantiate(*found);
        Canvas* canvas = object.GetComponent<Canvas>();
        if (!canvas) break;
        object.SetName(Format("{0}{1}", UIFormManager::BUBBLE_CANVAS, int32_t(i)));
        object.SetLayer(Layers::Index(UIFormManager::BubblesLayers[i]));
        canvas->SetWorldCamera(gameCamera.BubblesCamera());
        _canvases.emplace_back(canvas);
    }
    _signalBus.Subscribe<GameCameraSwitchCameraSignal>(
        Callback<void(const GameCameraSwitchCameraSignal&)>(this, &BubbleCanvases::OnGameCameraSwitchCamera));
}
BubbleCanvases::~BubbleCanvases() = default;

void BubbleCanvases::Dispose() {
    _signalBus.TryUnsubscribe<GameCameraSwitchCameraSignal>(this, &BubbleCanvases::OnGameCameraSwitchCamera);
}

void BubbleCanvases::OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal) {
    SetActiveBubbleCanvas(signal.BubblesLayer);
}

void BubbleCanvases::AttachBubble(SceneObject& bubble, std::string_view layerName) {
    RectTransform* rectangle = RectTransform::Of(&bubble.GetTransform());
    const int32_t layer = Layers::Index(layerName);
    for (const Handle<Canvas>& canvas : _canvases) {
        if (!canvas || canvas->GetSceneObject().Layer() != layer) continue;
        if (rectangle) rectangle->SetParent(&canvas->GetTransform(), true);
        return;
    }
}

void BubbleCanvases::SetActiveBubbleCanvas(std::string_view layerName) {
    const int32_t layer = layerName.empty() ? -1 : Layers::Index(layerName);
    for (const Handle<Canvas>& canvas : _canvases)
        if (canvas) canvas->GetSceneObject().SetActive(canvas->GetSceneObject().Layer() == layer);
}

static Transform* FindChild(Transform& parent, std::span<const std::string> path) {
    if (path.empty()) return &parent;
    for (int32_t i = 0; i < parent.ChildCount(); ++i) {
        Transform& child = parent.Child(i);
        if (!child.GetSceneObject().ActiveSelf() || child.Name().find(path.front()) == std::string::npos) continue;
        if (Transform* found = FindChild(child, path.subspan(1))) return found;
    }
    return nullptr;
}

RectTransform* BubbleCanvases::FindTransfromInActiveCanvas(const std::vector<std::string>& path) const {
    for (const Handle<Canvas>& canvas : _canvases) {
        if (!canvas || !canvas->IsActiveAndEnabled()) continue;
        if (Transform* found = FindChild(canvas->GetTransform(), path)) return RectTransform::Of(found);
    }
    return nullptr;
}

std::vector<std::string> BubbleCanvases::GetDownloadAssets() {
    return PREWARM_LIST;
}

Task<std::vector<std::string>> BubbleCanvases::GetPrewarmAssets() {
    return _resourcesManager.AddressesOf(PREWARM_LIST, MapState::Both);
}

Task<> BubbleCanvases::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    co_await _resourcesManager.PrewarmLabels(PREWARM_LIST, MapState::Both, progress, cancellationToken);
    if (cancellationToken.IsCancelled()) co_return;
    co_await _resourcesManager.PrewarmAssets(PrewarmedBubbles, cancellationToken, nullptr, progress);
}

// ---- Bars

FakeBubbleController::~FakeBubbleController() = default;

void FakeBubbleController::OnProgress(float value) {
    if (isConstantColor || !fill) return;
    if (value > YELLOW_PART)
        fill->SetColor({std::max(0.0f, MAX_COLOR - (value - YELLOW_PART) / YELLOW_PART), MAX_COLOR, 0, 1});
    else
        fill->SetColor({MAX_COLOR, std::max(0.0f, (value - RED_PART) / (YELLOW_PART - RED_PART)), 0, 1});
}

} // namespace orvanta
