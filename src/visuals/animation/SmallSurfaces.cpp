// Components that keep the material or the particles of their object changing.
#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "visuals/animation/ParticleFadeByDistanceHelper.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Ids = ShaderPropertyIDHolder;

// Adds up a value at a constant speed and writes it to one shader property in each frame.
class AnimMtlFloat : public Component {
public:
    Handle<Renderer> rendererToAnimMtl;
    std::string propertyName;
    float speed = 0, MaxAbsValue = 10000;
    bool Clamp = true;

    // The name is resolved once, so changing propertyName afterwards has no effect.
    void OnCreate() override { _property = Shader::PropertyId(propertyName); }

    void OnFrame() override {
        _value += Time::Delta() * speed;
        // Clamp wraps the value instead of holding it: 1.25 becomes 0.25, and -1.25 becomes -0.25,
        // since std::fmod keeps the sign. Without it the value runs on to MaxAbsValue and only
        // then drops to its fraction.
        if (Clamp ? std::abs(_value) > 1 : std::abs(_value) >= MaxAbsValue) _value = std::fmod(_value, 1.0f);
        SetOnRenderer(rendererToAnimMtl, _property, _value);
    }

private:
    int32_t _property = -1;
    float _value = 0;

    BOOST_DESCRIBE_CLASS(AnimMtlFloat, (Component), (rendererToAnimMtl, propertyName, speed, MaxAbsValue, Clamp), (),
                         ())
};

// Two timers run on the same clock, one for the pictures and one for the size, each with its own
// remainder.
class AnimateTextureOffset : public Component { // It steps through a strip of pictures, and blinks in size.
public:
    int32_t ImageCount = 1;
    // Despite the names, the first two are durations: the seconds for the whole strip and the
    // seconds between two changes of size.
    float LoopSpeedInSecond = 1, BlinkSpeedInSecond = 1, BlinkSizeScale = 1;

    void OnCreate() override { m_startScale = GetTransform().LocalScale(); }

    void OnEnable() override {
        // The state is read on enabling only, so the choice of clock holds until the component is
        // enabled again. AppGlobalState must exist by then.
        const AppState state = StaticDependenciesHolder::AppGlobalState->AppState;
        m_usefxTimer = state == AppState::Builder || state == AppState::Visit;
    }

    void OnFrame() override {
        // Both values are needed for the time of one picture; if either is unusable, the blinking
        // rests as well.
        if (ImageCount < 1 || LoopSpeedInSecond <= 0) return;
        // A strip of 8 pictures in 2 seconds shows each for 0.25 seconds.
        const float step = FrameTime(m_usefxTimer), ofOne = LoopSpeedInSecond / float(ImageCount);
        if ((m_currentStepTime += step) >= ofOne) {
            // The remainder is kept, so small delays do not add up. A frame moves on by one
            // picture at most.
            m_currentStepTime = std::fmod(m_currentStepTime, ofOne);
            m_currentStepIndex = (m_currentStepIndex + 1) % ImageCount;
            // The third component shifts the strip by whole pictures: index 3 of 8 gives 0.375.
            SetOnRenderer(GetComponent<Renderer>(), Ids::MainTextureUV(),
                          Vector4{1, 1, float(m_currentStepIndex) / float(ImageCount), 0});
        }
        if ((m_currentBlinkTime += step) <= BlinkSpeedInSecond) return;
        m_currentBlinkTime -= BlinkSpeedInSecond;
        // The state starts as false, so the first change sets the original size and the second one
        // applies BlinkSizeScale.
        m_scaleState = !m_scaleState;
        GetTransform().SetLocalScale(m_startScale * (m_scaleState ? 1 : BlinkSizeScale));
    }

private:
    Vector3 m_startScale;
    float m_currentStepTime = 0, m_currentBlinkTime = 0;
    int32_t m_currentStepIndex = 0;
    bool m_scaleState = false, m_usefxTimer = false;

    BOOST_DESCRIBE_CLASS(AnimateTextureOffset, (Component),
                         (ImageCount, LoopSpeedInSecond, BlinkSpeedInSecond, BlinkSizeScale), (), ())
};

// The two colours are written in each frame, the list of materials only when
// AdditiveMaterialEnable changes.
class ManyMaterialScript : public Component { // a glow on top of a model
public:
    static constexpr std::string_view BOOST_SHADER_NAME = "ZOVR/Particles/ParticlesCommon";

    Color TintColor, RimColor;
    bool AdditiveMaterialEnable = false;
    Handle<Material> TestMaterial;

    void OnFrame() override {
        static const int32_t rim = Shader::PropertyId("_RimColor");
        Renderer* renderer = GetComponent<Renderer>();
        SetOnRenderer(renderer, Ids::TintColor(), TintColor);
        SetOnRenderer(renderer, rim, RimColor);
        // The renderer is tested first, so without one the change is not marked as done and is
        // still carried out once a renderer is there.
        if (!renderer || std::exchange(m_additiveMaterialEnable, AdditiveMaterialEnable) == AdditiveMaterialEnable)
            return;
        std::vector<Handle<Material>> materials = renderer->SharedMaterials();
        // A glow is recognised by the name of its shader, not by being TestMaterial. Switching off
        // therefore also removes glows that the model had from the start.
        const auto glows = [](const Handle<Material>& material) {
            return material && material->GetShader() && material->GetShader()->Name() == BOOST_SHADER_NAME;
        };
        if (!AdditiveMaterialEnable)
            std::erase_if(materials, glows);
        else if (std::ranges::none_of(materials, glows))
            materials.push_back(TestMaterial);
        // The list was edited as a local copy, so it has to be handed back.
        renderer->SetSharedMaterials(materials);
    }

private:
    bool m_additiveMaterialEnable = false;

    BOOST_DESCRIBE_CLASS(ManyMaterialScript, (Component), (TintColor, RimColor, AdditiveMaterialEnable, TestMaterial),
                         (), ())
};

class VolumeExplosionViewController : public Component { // The weights of its three noises take turns, and add up to 1.
public:
    float Speed = 1;

    void OnFrame() override {
        static const int32_t weights = Shader::PropertyId("_NoiseChannelFactor");
        m_currentTime = WrapAboveOne(m_currentTime + Speed * Time::Delta());
        // Three sines a third of a cycle apart cancel out, so the sum is 3 * 0.25 / 0.75 = 1 at
        // any time. At time 0 the weights are about 0.33, 0.91 and -0.24; a single weight ranges
        // from -1/3 to 1.
        const auto weight = [this](float lead) {
            return (0.5f * std::sin(2 * Maths::Pi * (m_currentTime + lead / 3)) + 0.25f) / 0.75f;
        };
        SetOnRenderer(GetComponent<Renderer>(), weights, Vector4{weight(0), weight(1), weight(2), 0});
    }

private:
    float m_currentTime = 0;

    BOOST_DESCRIBE_CLASS(VolumeExplosionViewController, (Component), (Speed), (), ())
};

// Walks slowly through a noise field and uses what it finds there as the opacity of the tint.
class SkullEyeSocketsViewController : public Component { // They flicker.
public:
    float AmplitudePerlinNoise = 2;
    Vector2 PeriodPerlinNoise{100, 100}, AnimationSpeed{0.0025f, 0.01f};

    void OnFrame() override {
        Renderer* sockets = GetComponent<Renderer>();
        if (!sockets || !sockets->SharedMaterial()) return;
        // The colour comes from the shared material in each frame; only its alpha is replaced.
        Color color = sockets->SharedMaterial()->GetColor(Ids::TintColor());
        // With an amplitude of 2, a noise of 0.3 gives 0.6, while 0.7 gives 1.4 and is cut to 1.
        // The lower bound keeps the sockets at least half opaque.
        color.a = std::clamp(Maths::Noise(PeriodPerlinNoise.x * _place.x, PeriodPerlinNoise.y * _place.y) *
                                 AmplitudePerlinNoise,
                             0.5f, 1.0f);
        SetOnRenderer(sockets, Ids::TintColor(), color);
        _place = _place + AnimationSpeed * Time::SmoothDelta();
        // Wrapping bounds the place before PeriodPerlinNoise stretches it, so the coordinates of
        // the noise stay bounded too.
        _place = {WrapAboveOne(_place.x), WrapAboveOne(_place.y)};
    }

private:
    Vector2 _place;

    BOOST_DESCRIBE_CLASS(SkullEyeSocketsViewController, (Component),
                         (AmplitudePerlinNoise, PeriodPerlinNoise, AnimationSpeed), (), ())
};

// The first row of its sheet shows the effect from above, the last from the side.
class ParticleVerticalAngleImposter : public Component {
public:
    // Picks the row after the frame's ordinary updates. A sheet with a single row offers no choice
    // and is left alone.
    void OnLateFrame() override {
        ParticleSystem* system = GetComponent<ParticleSystem>();
        const Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
        if (!system || !camera || system->TextureSheet().TilesY < 2) return;
        const Vector3 look = Normalized(GetTransform().Position() - camera->GetTransform().Position());
        // Gives 0 when the camera looks straight down and 1 when it looks level. From below, the
        // clamp holds it at 1.
        const float fromAbove = std::acos(Maths::Clamp01(-look.y)) / (Maths::Pi / 2);
        // Adding 0.5 rounds to the nearest row. With 4 rows and a view 30 degrees off the
        // vertical, 0.333 * 3 + 0.5 = 1.5 gives row 1.
        system->TextureSheet().Row = Maths::FloorToInt(fromAbove * float(system->TextureSheet().TilesY - 1) + 0.5f);
    }

    BOOST_DESCRIBE_CLASS(ParticleVerticalAngleImposter, (Component), (), (), ())
};

ParticleFadeByDistanceHelper::~ParticleFadeByDistanceHelper() = default;

// Remembers the gradient before any setup changes it. If colour over lifetime is off, nothing is
// remembered and SetupAndPlay does nothing.
void ParticleFadeByDistanceHelper::OnCreate() {
    if (particleSystem && particleSystem->OverLifetime().ColorEnabled)
        originalGradient = particleSystem->OverLifetime().ColorOverLifetime.GradientMax;
}

// Squeezes the colour course into the first part of each particle's life, the shorter the
// distance, the more. maxDistance must not be 0.
void ParticleFadeByDistanceHelper::SetupAndPlay(float distance) {
    if (!originalGradient || !particleSystem) return;
    // Particles already out are cleared, so none is left from the former distance.
    particleSystem->Stop(/*withChildren=*/true, /*clear=*/true);
    const float share = Maths::Clamp01(distance / maxDistance);
    std::vector colors = originalGradient->ColorKeys();
    std::vector alphas = originalGradient->AlphaKeys();
    // At half of maxDistance a key at 0.8 moves to 0.4; from maxDistance on the keys stay where
    // they were.
    for (ColorKey& key : colors) key.Time *= share;
    for (AlphaKey& key : alphas) key.Time *= share;
    // Squeezed keys no longer reach the end of the life, so one more is added. From 0.99 up they
    // end near enough to their old places.
    if (share < 0.99f) alphas.push_back({0, 1});
    particleSystem->OverLifetime().ColorOverLifetime.GradientMax.SetKeys(std::move(colors), std::move(alphas));
    particleSystem->Play();
}

class GradientObject : public DataAsset {
public:
    Gradient gradient;

    BOOST_DESCRIBE_CLASS(GradientObject, (DataAsset), (gradient), (), ())
};

struct SingleCubemapHolder {
    Handle<Texture> EnvCubemap, EnvCubemapRGBM;
    float EnvCubemapMultiplierRGBM = 0;

    BOOST_DESCRIBE_CLASS(SingleCubemapHolder, (), (EnvCubemap, EnvCubemapRGBM, EnvCubemapMultiplierRGBM), (), ())
};

class EnvCubemapHolder : public DataAsset { // what shining models reflect
public:
    SingleCubemapHolder MainEnv;
    bool UseRGBM = false;

    BOOST_DESCRIBE_CLASS(EnvCubemapHolder, (DataAsset), (MainEnv, UseRGBM), (), ())
};

// Only holds references; it does nothing by itself in a frame.
class BackLayerCustomPlateProp : public Component { // the plates that lie behind a base, whole and destroyed
public:
    Handle<TextAsset> CustomPlateMap;
    Handle<Material> PlateMaterial, DestroyedPlateMaterial;

    BOOST_DESCRIBE_CLASS(BackLayerCustomPlateProp, (Component), (CustomPlateMap, PlateMaterial, DestroyedPlateMaterial),
                         (), ())
};

static const AllRegistered<AnimMtlFloat, AnimateTextureOffset, ManyMaterialScript, VolumeExplosionViewController,
                           SkullEyeSocketsViewController, ParticleVerticalAngleImposter, ParticleFadeByDistanceHelper,
                           GradientObject, EnvCubemapHolder, BackLayerCustomPlateProp>
    registered;

} // namespace orvanta
