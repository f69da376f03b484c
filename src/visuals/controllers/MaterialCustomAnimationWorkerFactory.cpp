/*
 * Animates material properties over time without a component's own update: a worker runs an
 * endless task that advances a wave and writes it to its renderers through a property block. The
 * factory picks the worker from the settings and starts it, and the component ties it to being
 * created, enabled and disabled. Phase comes from the global unscaled clock, so workers with equal
 * periods sweep together.
 */
#include "visuals/controllers/MaterialCustomAnimationWorkerFactory.h"

#include "engine/draw/Material.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Worker = MaterialCustomAnimationWorkerBase;

void MaterialCustomAnimationWorkerBase::SyncAndStartUpdateTask(CancellationToken in_cancellationToken) {
    // Takes the phase from the clock first, so that the first update already draws the right place
    // in the wave.
    SyncByTimeImpl();
    StartUpdateTask(_update.Restart({in_cancellationToken})).Forget();
}

Task<> MaterialCustomAnimationWorkerBase::StartUpdateTask(CancellationToken token) {
    // Updates once before the first wait. The loop has no exit of its own; it ends only through
    // the token.
    for (;; co_await Frame::Next(token)) UpdateImpl(FrameTime(_useUnscaleTimeSource));
}

class MaterialCustomAnimationPropHolder_ElectroWave : public MaterialCustomAnimationPropHolder_Base {
public:
    enum class WaveUpdateType : int32_t { SINGLE_CLAMP_TEXTURE = 0, MULTIPLE_LOOP_TEXTURE = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(WaveUpdateType, SINGLE_CLAMP_TEXTURE, MULTIPLE_LOOP_TEXTURE)

    WaveUpdateType UpdateType{};
    // With these defaults the offset starts at 30 and reaches 30 - 2.5 * 20 = -20 by the end of a
    // 20-second period.
    float WaveOffsetStart = 30, WaveSpeed = -2.5f, DelayBetweenWaves = 20, WaveAngleDeg = 45, PatternNoiseSpeed = 0.8f;

    BOOST_DESCRIBE_CLASS(MaterialCustomAnimationPropHolder_ElectroWave, (MaterialCustomAnimationPropHolder_Base),
                         (UpdateType, WaveOffsetStart, WaveSpeed, DelayBetweenWaves, WaveAngleDeg, PatternNoiseSpeed),
                         (), ())
};

class MaterialCustomAnimationWorker_ElectroWave final : public Worker { // A wave sweeps across the surface.
public:
    using Settings = MaterialCustomAnimationPropHolder_ElectroWave;

    MaterialCustomAnimationWorker_ElectroWave(std::vector<Handle<Renderer>> renderers, int32_t slot, Settings& settings)
        : _rendererArray(std::move(renderers))
        , _submaterialIndex(slot)
        , _propHolder(&settings)
        , _isSingle(settings.UpdateType == Settings::WaveUpdateType::SINGLE_CLAMP_TEXTURE)
        , _wavePeriod(settings.DelayBetweenWaves) {
        // Sine and cosine are worked out once, so a later change of WaveAngleDeg has no effect,
        // whereas offset, speed and noise are read at each update.
        const float angle = settings.WaveAngleDeg * Maths::Pi / 180;
        _MPB->SetFloat(Shader::PropertyId("_WaveRot_Sin"), std::sin(angle));
        _MPB->SetFloat(Shader::PropertyId("_WaveRot_Cos"), std::cos(angle));
        // Only the first renderer's material is consulted, for all of them. If it can't be read,
        // the period stays at DelayBetweenWaves and the distortion keeps its default.
        if (_rendererArray.empty() || !_rendererArray[0] || slot >= std::ssize(_rendererArray[0]->SharedMaterials()))
            return;
        const Handle<Material> material = _rendererArray[0]->SharedMaterials()[size_t(slot)];
        if (!material) return;
        _distortion = material->GetVector(DistortionId());
        // The time in which the offset travels one wave width. An inverse width of 0.1 and a speed
        // of -2.5 give |10 / -2.5| = 4 seconds; abs is needed because the speed may be negative.
        if (!_isSingle)
            _wavePeriod =
                std::abs(1 / material->GetFloat(Shader::PropertyId("_OneDivideByWaveWidth")) / settings.WaveSpeed);
    }

private:
    static int32_t DistortionId() { return Shader::PropertyId("_UVOffsetTex_ST"); }

    void SyncByTimeImpl() override {
        // Guards the divisions below. With such a period the wave time is never wrapped and simply
        // grows.
        if (_wavePeriod <= 0) return;
        // At 47 seconds with a period of 20, the wave is 7 seconds old.
        _currentWaveTime = std::fmod(Time::UnscaledNow(), _wavePeriod);
        if (!_isSingle) return;
        // The seed is the number of the wave, 2 in the same example. Workers with equal periods
        // thus get the same offsets, and each new wave gets others.
        SeededRandom wave(Maths::FloorToInt(Time::UnscaledNow() / _wavePeriod));
        // Keeps the material's x and y and replaces only z and w.
        _MPB->SetVector(DistortionId(),
                        {_distortion.x, _distortion.y, float(wave.NextDouble()), float(wave.NextDouble())});
    }

    void UpdateImpl(float in_dt) override {
        static const int32_t offset = Shader::PropertyId("_WaveOffset"),
                             noise = Shader::PropertyId("_RemapPatternNoiseT");
        // A finished wave takes its phase from the clock instead of starting at zero, which also
        // removes drift from summed frame times.
        if ((_currentWaveTime += in_dt) >= _wavePeriod) SyncByTimeImpl();
        _MPB->SetFloat(offset, _propHolder->WaveOffsetStart + _currentWaveTime * _propHolder->WaveSpeed);
        _MPB->SetFloat(noise, _currentWaveTime * _propHolder->PatternNoiseSpeed);
        // Handles are tested at each update because a renderer may vanish while the worker runs.
        for (const Handle<Renderer>& renderer : _rendererArray)
            if (renderer) renderer->SetPropertyBlock(_MPB.get(), _submaterialIndex);
    }

    std::vector<Handle<Renderer>> _rendererArray;
    int32_t _submaterialIndex;
    Ref<Settings> _propHolder;
    bool _isSingle;
    float _wavePeriod, _currentWaveTime = 0;
    Vector4 _distortion{1, 1, 0, 0};
    Ref<PropertyBlock> _MPB = New<PropertyBlock>();
};

Ref<Worker> MaterialCustomAnimationWorkerFactory::CreateWorker(
    std::vector<Handle<Renderer>> in_rendererArray, int32_t in_submaterialIndex,
    MaterialCustomAnimationPropHolder_Base* in_materialAnimationPropHolder, CancellationToken in_cancellationToken) {
    using enum MaterialCustomAnimationEnum;
    const auto type =
        in_materialAnimationPropHolder ? in_materialAnimationPropHolder->MaterialCustomAnimationType : NONE;
    // A missing holder counts as NONE and gives no worker, but a type that has no worker here
    // throws.
    if (type != NONE && type != ELECTRO_WAVE) throw ArgumentError("type", "no worker animates this");
    // The type field and the class of the holder are separate facts; if they disagree, the result
    // is null as well.
    auto* settings = dynamic_cast<MaterialCustomAnimationPropHolder_ElectroWave*>(in_materialAnimationPropHolder);
    if (type == NONE || !settings) return nullptr;
    const auto worker =
        New<MaterialCustomAnimationWorker_ElectroWave>(std::move(in_rendererArray), in_submaterialIndex, *settings);
    worker->SyncAndStartUpdateTask(in_cancellationToken);
    return worker;
}

class MaterialCustomAnimationComponent : public Component, public IUnscaleTimeSourceUser {
public:
    std::vector<Handle<Renderer>> Renders;
    int32_t SubmaterialIndex = 0;
    Handle<MaterialCustomAnimationPropHolder_Base> MaterialAnimationPropHolder;

    void OnCreate() override {
        // The renderer list is copied into the worker, so later changes to Renders don't reach it.
        _worker = MaterialCustomAnimationWorkerFactory::CreateWorker(Renders, SubmaterialIndex,
                                                                     MaterialAnimationPropHolder.Get(), DestroyToken());
    }

    void OnEnable() override {
        // Syncs to the clock again, so the wave reappears where it would have been without the
        // pause.
        if (_worker) _worker->SyncAndStartUpdateTask(DestroyToken());
    }

    void OnDisable() override {
        // The worker object itself is kept, so that OnEnable can start it again.
        if (_worker) _worker->Dispose();
    }

    bool UseUnscaleTimeSource() const override { return _worker && _worker->UseUnscaleTimeSource(); }

    void SetUseUnscaleTimeSource(bool value) override {
        // Without a worker the value is dropped, and the getter goes on returning false.
        if (_worker) _worker->SetUseUnscaleTimeSource(value);
    }

private:
    // Null when the settings ask for no animation, hence the test before each use.
    Ref<Worker> _worker;

    BOOST_DESCRIBE_CLASS(MaterialCustomAnimationComponent, (Component),
                         (Renders, SubmaterialIndex, MaterialAnimationPropHolder), (), ())
};

static const AllRegistered<MaterialCustomAnimationPropHolder_Base, MaterialCustomAnimationPropHolder_ElectroWave,
                           MaterialCustomAnimationComponent>
    registered;

} // namespace orvanta
