/*
 * Declares the radar of the campaign map and two backdrops, whose described fields are their
 * settings and whose other fields hold running state. The radar is steered by storing a radius,
 * which the next frame applies, and by starting or ending a scan. The backdrops build on one
 * another: the alien one runs the parallax steps of its base first and then adds its own holes and
 * region colours.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "visuals/campaign/EnvironmentHolder.h"

namespace orvanta {

class CustomAsteroidMapObject;
class Material;
class Renderer;

// The owner calls Update once a frame. The angle is left out of the description below, so it is
// running state and not a setting.
struct ScanRadarRotationElement {
    Handle<Transform> ElementTransform;
    float RotationSpeed = 0; // degrees a second; the sign is the direction
    float m_currentRotationValue = 0;
    void Update(float dt);
};
BOOST_DESCRIBE_STRUCT(ScanRadarRotationElement, (), (ElementTransform, RotationSpeed))

class ScanRadarViewController : public Component { // A wave runs over the disc around the player's asteroid.
public:
    ~ScanRadarViewController() override;
    void OnFrame() override;
    void OnRemoved() override;

    // The wave settings work together: a run covers m_radius + WaveSize at WavePulseSpeed units a
    // second, then rests for WavePulseComaTimeLenght seconds. The defaults give 11 / 0.1 = 110
    // seconds of running and 1 second of rest.
    float InearRadius = 2, WaveSize = 1, WavePulseComaTimeLenght = 1, WavePulseSpeed = 0.1f, ASTEROID_RADIUS = 2;
    Handle<SceneObject> ScanRadarPlaneObj, AsteroidHolePrefab;
    Handle<Material> ScanAsteroidWireMaterial;
    Vector2 ScanWireFadeWide; // widths over which the wave fades, at the inner and the outer edge
    Handle<Transform> InearRingGroupTransform, OuterRingGroupTransform;
    // The two asset radii are the sizes that the ring models have at scale 1. They are divisors,
    // as is InearRadius through the inner scale, so none of the three may be 0.
    float InearRingGroupAssetRadius = 2, OuterRingGroupAssetRadius = 10, OuterRingGroupWide = 3, RadarAxisOffset = 2;
    std::vector<Handle<Renderer>> OuterRingRenderParts;
    std::vector<ScanRadarRotationElement> RotationElement;
    std::vector<Handle<Transform>> RadarAxis;

    float Radius() const { return m_radius; }
    // This moves the rings and the wave from the next frame on. It does not repeat the scan, so
    // marks and holes stay as they are until SwitchWireframeObjectsForScan runs.
    void SetRadius(float radius) { m_radius = radius; }
    void SwitchWireframeObjectsForScan(bool active, float radius);
    void RegisterGalacticPortObject();

private:
    Material* WireMaterial();
    void MovePulse(float dt);
    void AddHole(const Vector3& place);
    void Mark(CustomAsteroidMapObject& object);

    float m_radius = 10, m_currentTime = 0, m_currentWavePulseValue = 0;
    // _isResting chooses which of the two counters above advances. The other flag keeps the port
    // from getting two holes within one scan.
    bool _isResting = false, _galacticPortObjectRegistered = false;
    Handle<Material> m_scanAsteroidWireMaterial;
    // Holes made by the last scan, owned here until the next one destroys them.
    std::vector<Handle<SceneObject>> m_asteroidHoleObjList;
    BOOST_DESCRIBE_CLASS(ScanRadarViewController, (Component),
                         (InearRadius, WaveSize, WavePulseComaTimeLenght, WavePulseSpeed, ASTEROID_RADIUS,
                          ScanRadarPlaneObj, AsteroidHolePrefab, ScanAsteroidWireMaterial, ScanWireFadeWide,
                          InearRingGroupTransform, OuterRingGroupTransform, InearRingGroupAssetRadius,
                          OuterRingGroupAssetRadius, OuterRingGroupWide, RadarAxisOffset, OuterRingRenderParts,
                          RotationElement, RadarAxis),
                         (), ())
};

class EnvironmentParallaxVC : public EnvironmentVcBase { // Its layers follow the camera, each by its own share.
public:
    struct ParallaxLayer {
        Handle<Transform> LayerTransform;
        float LayerTransformMoveSpeed = 0;
        BOOST_DESCRIBE_CLASS(ParallaxLayer, (), (LayerTransform, LayerTransformMoveSpeed), (), ())
    };
    std::vector<ParallaxLayer> ParallaxLayers;
    void OnAfterInstantiate() override;
    void OnRelease() override;
    // The qualified call bypasses virtual dispatch: removal unsubscribes from the camera but does
    // not enter an OnRelease override of a derived class.
    void OnRemoved() override { EnvironmentParallaxVC::OnRelease(); }
    void UpdateParallax(const Vector3& cameraPosition);
    BOOST_DESCRIBE_CLASS(EnvironmentParallaxVC, (EnvironmentVcBase), (ParallaxLayers), (), ())
};

class ZergCompaingEnvVC : public EnvironmentParallaxVC { // It colours each asteroid's region by its campaign.
public:
    ~ZergCompaingEnvVC() override;
    // The order matters: the entry at index n - 1 belongs to the asteroid whose code exceeds its
    // class id by n.
    std::vector<Handle<Renderer>> AsteroidRegions;
    Handle<Material> DefaultMat, ComplitedMat, ActiveMat;
    void OnAfterInstantiate() override;
    void OnRelease() override;

private:
    // Holes borrowed from the object pool, to be handed back in OnRelease.
    std::vector<Handle<SceneObject>> _holeObjList;
    BOOST_DESCRIBE_CLASS(ZergCompaingEnvVC, (EnvironmentParallaxVC),
                         (AsteroidRegions, DefaultMat, ComplitedMat, ActiveMat), (), ())
};

} // namespace orvanta
