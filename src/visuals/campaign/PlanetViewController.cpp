/*
 * Runs two separate effects of the asteroid map and picks the render layer of harvester ships. A
 * planet is stacked from thin layers when it is created; from then on each visible frame turns the
 * sun's place into a light direction for the materials and scrolls the textures. The mineral
 * effect keeps a timer that emits one glint at a random marker whenever a random wait has passed,
 * while its bloom particles are emitted once and held still.
 */
#include "visuals/campaign/PlanetViewController.h"

#include "config/GlobalConstants.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

// HarvesterViewControllerBase is not in this list: it has pure virtual methods, so no object of it
// can be made.
static const AllRegistered<PlanetViewController, AsteroidParticleSystemViewController> registered;

// ---- Planets

PlanetViewController::~PlanetViewController() = default;

void PlanetViewController::OnCreate() {
    float level = 0;
    // The step after each use leaves level at the number of layers. With three layers they lie at
    // 0, 0.001 and 0.002, level ends at 3, and the ring and the glow come to 0.004 and 0.005.
    // Without these steps they would all share one plane.
    for (const PlanetLayer& layer : LayerArray)
        layer.LayerObj->GetTransform().SetLocalPosition(EACH_LAYER_OFFSET * level++);
    AtmosphereRingRender->GetTransform().SetLocalPosition(EACH_LAYER_OFFSET * (level + 1));
    AtmosphereGlowRender->GetTransform().SetLocalPosition(EACH_LAYER_OFFSET * (level + 2));
    // Turns the planet's up axis towards the world's origin: at (10, 0, 0) it points along (-1, 0,
    // 0). A planet at the origin itself would have no direction to turn to.
    if (NeedRotateOnStart) GetTransform().SetRotation(FromTo({0, 1, 0}, -Normalized(GetTransform().Position())));
    // OnFrame skips a planet that is unseen or has its animation off, so this call gives such a
    // planet its light too.
    UpdatePlanetParts();
    AddPlaceholder();
}

// It draws nothing, but its bounds make the cameras tell when the planet is in sight.
void PlanetViewController::AddPlaceholder() {
    MeshFilter& filter = GetSceneObject().GetOrAddComponent<MeshFilter>();
    // _placeholder is filled only when the filter has no mesh yet, so OnRemoved destroys the
    // generated mesh and not one that was there before.
    if (!filter.GetMesh()) filter.SetMesh(_placeholder = Mesh::Make("fakeMesh_(generated)"));
    filter.GetMesh()->SetLocalBounds({{}, Vector3{BOUNDS_RADIUS, 0, BOUNDS_RADIUS} / 2});
    MeshRenderer& renderer = GetSceneObject().GetOrAddComponent<MeshRenderer>();
    renderer.SetReceivesShadows(false);
    renderer.SetCastsShadows(ShadowCasting::Off);
    renderer.SetUsesLightProbes(false);
}

void PlanetViewController::OnRemoved() {
    DestroyObject(_placeholder.Get());
}

void PlanetViewController::OnFrame() {
    if (AnimationEnable && m_isVisible) UpdatePlanetParts();
}

void PlanetViewController::UpdatePlanetParts() {
    static const int32_t property = Shader::PropertyId("_LightDirection");
    const auto light = [](Renderer& renderer, const Vector3& from) {
        const Vector3 direction = Normalized(from);
        renderer.OwnMaterial()->SetVector(property, {direction.x, direction.y, direction.z, 0});
    };
    // The direction comes from where the light stands relative to its parent, not from how it is
    // turned.
    const Vector3 sun = Normalized(LightTransform->LocalPosition());
    light(*AtmosphereGlowRender, AtHeight(sun, 1));
    for (PlanetLayer& layer : LayerArray) {
        Renderer& renderer = *layer.LayerObj->GetComponent<Renderer>();
        // The shader gets the sun in the layer's own space, hence the inverse rotation. For a
        // layer turned 180 degrees about y, a sun at (1, 0, 0) becomes (-1, 0, 0).
        if (layer.UseLightDirection) light(renderer, Inverse(layer.LayerObj->GetTransform().LocalRotation()) * sun);
        // This must stay below the lighting, because a layer that does not scroll still needs its
        // light.
        if (layer.Speed == 0) continue;
        // Keeps only the fraction, so the offset does not grow and lose precision: 0.9 + 0.2 gives
        // 0.1. A negative speed keeps its sign and stays above -1.
        layer.m_currentOffset = std::fmod(layer.m_currentOffset + layer.Speed * Time::UnscaledDelta(), 1.0f);
        renderer.OwnMaterial()->SetMainTextureOffset(
            {layer.m_currentOffset, renderer.OwnMaterial()->MainTextureOffset().y});
    }
}

// ---- Minerals

AsteroidParticleSystemViewController::~AsteroidParticleSystemViewController() = default;

void AsteroidParticleSystemViewController::SetPlay() {
    _isPlaying = true;
    // 0 means that no wait has been drawn yet. After a pause the old wait and the time already
    // counted are kept, so the pulse goes on where it stopped.
    if (m_mineralHotspotPulseTime == 0)
        m_mineralHotspotPulseTime = Vector2ExtensionMethods::GetRandomInRange(BLINK_INTERVAL_TIME);
    MineralHotspotPS->Play();
    ResetBloom();
}

void AsteroidParticleSystemViewController::ResetBloom() {
    // Clearing first keeps a repeated call from doubling the particles. The pause comes after the
    // emits and holds the new ones in place, one for each child.
    MineralBloomPS->Clear();
    const Transform& points = MineralBloomPS->GetTransform();
    for (int32_t i = 0; i < points.ChildCount(); ++i) EmitAt(MineralBloomPS, points.Child(i).LocalPosition());
    MineralBloomPS->Pause();
}

void AsteroidParticleSystemViewController::SetStop() {
    _isPlaying = false;
    // Stopping drops the time counted so far, which SetPause does not, but the drawn wait stays
    // for the next start.
    m_currentMineralHotspotLifeTime = 0;
    for (const Handle<ParticleSystem>& system : {MineralHotspotPS, MineralBloomPS})
        if (system) system->Stop();
}

void AsteroidParticleSystemViewController::SetPause() {
    _isPlaying = false;
    MineralHotspotPS->Pause();
}

void AsteroidParticleSystemViewController::OnFrame() {
    if (!_isPlaying) return;
    const float dt = FrameTime(UnscaledDeltaTime);
    // The system is moved on by hand here so that it follows unscaled time; restart is false so
    // that it continues from its present state.
    if (UnscaledDeltaTime) MineralHotspotPS->Simulate(dt, /*withChildren=*/true, /*restart=*/false);
    // With a wait of 3 seconds and frames of 0.5, the first five frames return here and the sixth
    // emits.
    if ((m_currentMineralHotspotLifeTime += dt) < m_mineralHotspotPulseTime) return;
    m_currentMineralHotspotLifeTime = 0;
    m_mineralHotspotPulseTime = Vector2ExtensionMethods::GetRandomInRange(BLINK_INTERVAL_TIME);
    const Transform& points = MineralHotspotPS->GetTransform();
    // Without markers nothing is emitted, but the timer has already begun a new wait.
    if (points.ChildCount() > 0)
        EmitAt(MineralHotspotPS, points.Child(Random::Range(0, points.ChildCount() - 1)).LocalPosition());
}

// ---- Harvesters

void HarvesterViewControllerBase::SetupForGlobalMap() {
    // This and SetupForLocalMap overwrite the same layer, so the one called last decides.
    GetSceneObject().SetLayerOfAll(Layers::Index(GlobalConstants::AsteroidsMapLayer));
}

void HarvesterViewControllerBase::SetupForLocalMap() {
    GetSceneObject().SetLayerOfAll(Layers::Index("Default"));
}

} // namespace orvanta
