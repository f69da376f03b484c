/*
 * Declares two components for the look of the asteroid map: a planet built from scrolling, lit
 * layers, and the glinting minerals of an asteroid. Both do their work in OnFrame behind a flag:
 * the cameras set the planet's, while play, pause and stop set the minerals'. The public fields
 * are described for reflection, and the running state is left out.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Mesh;
class Renderer;

class PlanetViewController : public Component { // Its layers scroll and are lit, but only while it is on the screen.
public:
    struct PlanetLayer {
        Handle<SceneObject> LayerObj;
        float Speed = 1; // widths of the texture a second
        bool UseLightDirection = true;
        // The part of the texture's width scrolled so far, between -1 and 1. It is not described,
        // unlike the three settings above.
        float m_currentOffset = 0;
        BOOST_DESCRIBE_CLASS(PlanetLayer, (), (LayerObj, Speed, UseLightDirection), (), ())
    };
    static constexpr Vector3 EACH_LAYER_OFFSET{0, 0.001f, 0};
    static constexpr float BOUNDS_RADIUS = 1.1f;
    ~PlanetViewController() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnSeenByCamera(bool seen) override { m_isVisible = seen; }

    Handle<Transform> LightTransform;
    Handle<Renderer> AtmosphereGlowRender, AtmosphereRingRender;
    std::vector<PlanetLayer> LayerArray; // the lowest first
    bool NeedRotateOnStart = true, AnimationEnable = true;

private:
    void UpdatePlanetParts();
    void AddPlaceholder();

    // Starts false, so OnFrame changes nothing until a camera reports the planet as seen.
    bool m_isVisible = false;
    // Empty if the object brought its own mesh.
    Handle<Mesh> _placeholder;
    BOOST_DESCRIBE_CLASS(PlanetViewController, (Component),
                         (LightTransform, AtmosphereGlowRender, AtmosphereRingRender, LayerArray, NeedRotateOnStart,
                          AnimationEnable),
                         (), ())
};

class AsteroidParticleSystemViewController : public Component { // It lets the minerals of an asteroid glint.
public:
    // The shortest and longest wait between two glints, in seconds.
    static constexpr Vector2 BLINK_INTERVAL_TIME{2, 10};
    ~AsteroidParticleSystemViewController() override;
    void OnEnable() override { SetPlay(); }
    void OnDisable() override { SetStop(); }
    void OnFrame() override;

    Handle<class ParticleSystem> MineralHotspotPS, MineralBloomPS; // Their children mark where particles appear.
    bool UnscaledDeltaTime = false;
    void SetPlay();
    void SetStop();
    void SetPause();
    void ResetBloom();

private:
    bool _isPlaying = false;
    // The first counts up to the second; when it gets there, it returns to 0 and a new wait is
    // drawn.
    float m_currentMineralHotspotLifeTime = 0, m_mineralHotspotPulseTime = 0;
    BOOST_DESCRIBE_CLASS(AsteroidParticleSystemViewController, (Component),
                         (MineralHotspotPS, MineralBloomPS, UnscaledDeltaTime), (), ())
};

} // namespace orvanta
