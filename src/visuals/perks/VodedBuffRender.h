#pragma once

#include "engine/draw/particles/Particles.h"
#include "engine/scene/DataAsset.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AttackerBattleMapObject;

class VodedBuffDescByClassHolder : public DataAsset { // how large a marker is for each class of units, and how high
public:
    struct DescByClass {
        int32_t ClassID = 0;
        float Size = 1, Height = 1;

        BOOST_DESCRIBE_CLASS(DescByClass, (), (ClassID, Size, Height), (), ())
    };

    ~VodedBuffDescByClassHolder() override;

    std::vector<DescByClass> DescArray;

    // A class without an entry gets the usual marker, so the answer is always true.
    bool TryGetSizeAndHeightByClassId(int32_t in_classID, float& out_size, float& out_height) const;

private:
    static inline std::map<int32_t, DescByClass> _descByClassMap; // The first holder that is asked fills it for all.

    BOOST_DESCRIBE_CLASS(VodedBuffDescByClassHolder, (DataAsset), (DescArray), (), ())
};

// The markers over the units in a hero's stasis, all as particles of one system. Make it with `New`.
class VodedBuffRender : public RefCounted {
public:
    static constexpr float FADEIN_FADEOUT_TIME = 0.15f, FADEIN_FADEOUT_SPEED = 1 / FADEIN_FADEOUT_TIME,
                           ROTATION_SPEED = 10;
    static constexpr Color32 WHITE_COLOR{255, 255, 255, 255};

    VodedBuffRender(Handle<VodedBuffDescByClassHolder> holder, std::string particlePrefabName,
                    CancellationToken vodedLifetimeToken);
    ~VodedBuffRender() override;

    void Registry(AttackerBattleMapObject& in_mapObj);
    void Unregistry(const AttackerBattleMapObject& in_mapObj); // Its marker fades where it is.
    void UnregistryAllUnits();
    void CheckAndStartParticleSystemVisualUpdate();
    void Dispose();

private:
    enum class STASIS_PARTICLE_HELPER_STATE : int32_t { FADEIN = 0, STAY, FADEOUT };
    enum class ParticleSystemState : int32_t { Empty = 0, LoadInProgress, UpdateSystemInProgress };
    struct StasisParticleHelper {
        float rotation = 0;
        STASIS_PARTICLE_HELPER_STATE state{};
        float stateTime = 0; // a share of the fade
        float size = 0, height = 0;
        Vector3 position;

        void FadeOut();
        uint8_t Step(float dt); // gives its alpha
        bool IsGone() const { return state == STASIS_PARTICLE_HELPER_STATE::FADEOUT && stateTime == 1; }
    };

    Task<> LoadParticleSystemTask();
    Task<> UpdateParticleSystemTask(CancellationToken token);
    void Draw();
    void ReleaseStasisBuffParticleSystem();

    Handle<VodedBuffDescByClassHolder> _holder;
    std::string _particlePrefabName;
    CancellationToken _VodedLifetimeToken;
    std::map<Ref<AttackerBattleMapObject>, StasisParticleHelper*> _stasisParticleHelperByUnitDict;
    std::list<StasisParticleHelper> _stasisParticleHelperList; // also those that fade after their unit has left
    ParticleSystemState _particleSystemState = ParticleSystemState::Empty;
    Ref<VfxHolder> _particleObjHolder;
    RunSlot _loadParticlePrefabCts, _particleSystemUpdateCts;
    std::vector<Particle> _particleArray;
    Handle<ParticleSystem> _stasisBuffParticleSystem;
};

} // namespace orvanta
