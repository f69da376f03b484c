/*
 * Drives the backdrop of the campaign map: a radar disc with a running wave, wireframe marks and
 * holes for what a scan reaches, and layers that shift with the camera. The radar recomputes its
 * scales and shader values from the stored radius in each frame, so a new radius needs no further
 * call. A scan is a separate step: it drops the former holes, walks the map view's asteroids and
 * then adds partners and the port. The backdrops subscribe to the camera when they are
 * instantiated and must be released to unsubscribe; the alien one also takes its holes from the
 * object pool and gives them back there.
 */
#include "visuals/campaign/ScanRadarViewController.h"

#include "app/root/AppViews.h"
#include "battle/asteroids/Asteroid.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Material.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "render/pools/ObjectsPool.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/DeepIntegrationObject.h"
#include "visuals/campaign/GalacticPortObject.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<ScanRadarViewController, EnvironmentParallaxVC, ZergCompaingEnvVC> registered;

// The angle grows by the absolute speed and wraps below 360, while the sign of the speed goes into
// the axis. With a speed of -90 and a dt of 0.5 the angle grows by 45 and is applied around (0,
// -1, 0), which turns the element the other way.
void ScanRadarRotationElement::Update(float dt) {
    m_currentRotationValue = std::fmod(m_currentRotationValue + std::abs(RotationSpeed) * dt, 360.0f);
    if (ElementTransform)
        ElementTransform->SetLocalRotation(AngleAxis(m_currentRotationValue, {0, RotationSpeed > 0 ? 1.0f : -1.0f, 0}));
}

ScanRadarViewController::~ScanRadarViewController() = default;

void ScanRadarViewController::OnRemoved() {
    DestroyObject(m_scanAsteroidWireMaterial.Get());
}

// The copy is made on first use and then shared by the frame update and the marked objects, so the
// wave values written in OnFrame reach the marked objects without changing the source asset. The
// result is null while no source material is set. OnRemoved destroys the copy.
Material* ScanRadarViewController::WireMaterial() {
    if (!m_scanAsteroidWireMaterial && ScanAsteroidWireMaterial)
        m_scanAsteroidWireMaterial = ScanAsteroidWireMaterial->Copy();
    return m_scanAsteroidWireMaterial.Get();
}

void ScanRadarViewController::OnFrame() {
    const float dt = Time::SmoothDelta(), innerScale = InearRadius / InearRingGroupAssetRadius;
    ScanRadarPlaneObj->GetTransform().SetLocalScale(Uniform(m_radius));
    if (OuterRingGroupTransform) OuterRingGroupTransform->SetLocalScale(Uniform(m_radius / OuterRingGroupAssetRadius));
    if (InearRingGroupTransform) InearRingGroupTransform->SetLocalScale(Uniform(innerScale));
    // The division cancels the inner group's scale for an axis that hangs under that group. With
    // the defaults an axis gets (10 + 2 - 2) / 1 = 10.
    for (const Handle<Transform>& axis : RadarAxis)
        axis->SetLocalScale({(m_radius + RadarAxisOffset - InearRadius) / innerScale, 1, 1});
    for (ScanRadarRotationElement& element : RotationElement) element.Update(dt);
    MovePulse(dt);

    static const int32_t wave = Shader::PropertyId("_WaveTransform"), fade = Shader::PropertyId("_FadeProp");
    // The wave grows out of the centre: at a pulse of 0.4 and a WaveSize of 1 it starts at 0 and
    // is 0.4 wide, at a pulse of 3 it starts at 2 and is 1 wide.
    const float width = std::min(m_currentWavePulseValue, WaveSize), clearFrom = InearRadius + ScanWireFadeWide.x;
    for (Material* material : {ScanRadarPlaneObj->GetComponent<Renderer>()->OwnMaterial().Get(), WireMaterial()}) {
        if (!material) continue;
        material->SetVector(wave, {m_currentWavePulseValue - width, width, 0, 0});
        // The four radii must not decrease, hence the max. With fade widths of 1 and 1, a radius
        // of 10 gives 2, 3, 9, 10, while a radius of 3 gives 2, 3, 3, 3.
        material->SetVector(fade,
                            {InearRadius, clearFrom, std::max(clearFrom, m_radius - ScanWireFadeWide.y), m_radius});
    }
    // The outer ring gets a standing band centred on the radius instead of the moving wave: radius
    // 10 and width 3 give a band from 8.5 to 11.5.
    for (const Handle<Renderer>& part : OuterRingRenderParts)
        SetOnRenderer(part, wave, Vector4{m_radius - OuterRingGroupWide / 2, OuterRingGroupWide, 0, 0});
}

// One reference serves both phases: resting counts seconds, running counts distance. The run ends
// at m_radius + WaveSize because the tail of the wave, one WaveSize behind its front, has then
// reached the rim. The counter is cleared at the switch, so the wave has zero width during the
// rest.
void ScanRadarViewController::MovePulse(float dt) {
    float& progress = _isResting ? m_currentTime : m_currentWavePulseValue;
    progress += _isResting ? dt : dt * WavePulseSpeed;
    if (progress < (_isResting ? WavePulseComaTimeLenght : m_radius + WaveSize)) return;
    progress = 0;
    _isResting = !_isResting;
}

// Builds the marks anew for this radius, which is an argument of its own and not m_radius. The
// former holes go first, or a repeated scan would stack a second set on them. With active false
// the asteroids are switched back and no holes are added.
void ScanRadarViewController::SwitchWireframeObjectsForScan(bool active, float radius) {
    const BuilderMapView* view = Holder::AppViews->CityMapView();
    if (!view) return;
    for (const Handle<SceneObject>& hole : std::exchange(m_asteroidHoleObjList, {})) DestroyObject(hole.Get());
    for (const Ref<MapObject>& object : view->Asteroids) {
        auto* asteroid = As<Asteroid>(object.get());
        if (!asteroid || !asteroid->GameObject() ||
            asteroid->GameObject()->Layer() != Layers::Index(GlobalConstants::AsteroidsMapLayer))
            continue;
        const Vector3 place = AtHeight(asteroid->GetInstantiatePosition(), 0);
        // The distance is measured on the ground from the origin, and an asteroid counts as soon
        // as its edge is reached. With radius 10 and ASTEROID_RADIUS 2, one at 11.5 is scanned and
        // one at 12.5 is not.
        const bool isScanned = active && Length(place) <= radius + ASTEROID_RADIUS;
        asteroid->SwitchWireframeObject(isScanned, WireMaterial());
        if (isScanned) AddHole(place);
    }
    if (!active) return;
    for (const Handle<DeepIntegrationObject>& partner : view->DeepIntegrationObjects)
        if (partner) Mark(*partner);
    // The port's hole was destroyed with the others above, so the flag has to be cleared for the
    // port to be marked again.
    _galacticPortObjectRegistered = false;
    RegisterGalacticPortObject();
}

void ScanRadarViewController::RegisterGalacticPortObject() {
    const BuilderMapView* view = Holder::AppViews->CityMapView();
    auto* port =
        view && view->GalacticPortObject ? view->GalacticPortObject->GetComponent<GalacticPortObject>() : nullptr;
    // The flag is set only once a port exists. A call that comes too early thus leaves the way
    // open for a later one, and further calls add no second hole.
    if (port && !std::exchange(_galacticPortObjectRegistered, true)) Mark(*port);
}

void ScanRadarViewController::Mark(CustomAsteroidMapObject& object) {
    object.SwitchWireframeObject(/*in_active=*/true, WireMaterial());
    AddHole(object.GetTransform().Position());
}

void ScanRadarViewController::AddHole(const Vector3& place) {
    if (!AsteroidHolePrefab) return;
    SceneObject* hole = SceneObject::Instantiate(*AsteroidHolePrefab, GetTransform());
    hole->GetTransform().SetLocalPosition(place);
    m_asteroidHoleObjList.emplace_back(hole);
}

// ---- Backdrops

void EnvironmentParallaxVC::OnAfterInstantiate() {
    Holder::GameCamera->OnCameraPositionUpdatedCallback.Add(this, &EnvironmentParallaxVC::UpdateParallax);
}

void EnvironmentParallaxVC::OnRelease() {
    if (Holder::GameCamera)
        Holder::GameCamera->OnCameraPositionUpdatedCallback.Remove(this, &EnvironmentParallaxVC::UpdateParallax);
}

void EnvironmentParallaxVC::UpdateParallax(const Vector3& cameraPosition) {
    // A share of 1 keeps a layer at the camera, 0 keeps it at the origin, and 0.3 puts it at 3
    // when the camera is at 10. The result replaces the layer's position on all three axes.
    for (const auto& [layer, share] : ParallaxLayers) layer->SetPosition(cameraPosition * share);
}

ZergCompaingEnvVC::~ZergCompaingEnvVC() = default;

void ZergCompaingEnvVC::OnAfterInstantiate() {
    EnvironmentParallaxVC::OnAfterInstantiate();
    const BuilderMapView* view = Holder::AppViews->CityMapView();
    if (!view) return;
    std::set<int32_t> numbers;
    for (const Ref<MapObject>& object : view->Asteroids) {
        const auto* asteroid = As<ZergAsteroid>(object.get());
        if (!asteroid) continue;
        const int32_t number = asteroid->Code() - asteroid->ClassId();
        // The first asteroid with a number keeps it. A later one with the same number is logged
        // and gets neither a hole nor a region colour.
        if (!numbers.insert(number).second) {
            zoLog::Error(this, Format("Two asteroids of the alien campaign have the number {0}", number));
            continue;
        }
        const bool isActive = asteroid->IsActiveCampaignAsteroid(), isDone = asteroid->CampaignCompleted();
        const std::string hole = Format("GlobalMap/ZergCompaingAsteroidScanRadarHole{0}", isActive ? "Red"
                                                                                          : isDone ? "Green"
                                                                                                   : "Gray");
        _holeObjList.emplace_back(ObjectsPool::instance().request_obj_instance(
            hole, "", AtHeight(asteroid->GetInstantiatePosition(), 0), {}, ObjectPrefabType::Environment));
        // Numbers count from 1, so number 1 colours AsteroidRegions[0]. A number outside the list
        // still has its hole but colours nothing. An active campaign wins over a completed one, as
        // it does for the hole.
        if (number > 0 && number <= std::ssize(AsteroidRegions))
            AsteroidRegions[size_t(number - 1)]->SetSharedMaterial(isActive ? ActiveMat
                                                                   : isDone ? ComplitedMat
                                                                            : DefaultMat);
    }
}

void ZergCompaingEnvVC::OnRelease() {
    EnvironmentParallaxVC::OnRelease();
    // The list is emptied before the walk, so a second release finds nothing to return.
    for (const Handle<SceneObject>& hole : std::exchange(_holeObjList, {}))
        if (hole) ObjectsPool::instance().disable_obj(hole.Get(), ObjectPrefabType::Environment, /*forceDelete=*/true);
}

} // namespace orvanta
