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

    DescByClass SizeAndHeightOf(int32_t classId) const; // the first holder that is asked answers for all

    BOOST_DESCRIBE_CLASS(VodedBuffDescByClassHolder, (DataAsset), (DescArray), (), ())
};

// The markers over the units in a hero's stasis, all as particles of one system. Make it with `New`.
class VodedBuffRender : public RefCounted {
public:
    static constexpr float FADEIN_FADEOUT_TIME = 0.15f, ROTATION_SPEED = 10;

    VodedBuffRender(Handle<VodedBuffDescByClassHolder> holder, std::string particlePrefabName,
                    CancellationToken vodedLifetimeToken);

    void Registry(AttackerBattleMapObject& unit);
    void Unregistry(const AttackerBattleMapObject& unit); // its marker fades where it is
    void UnregistryAllUnits();
    void CheckAndStartParticleSystemVisualUpdate();
    void Dispose();

private:
    enum class STASIS_PARTICLE_HELPER_STATE : int32_t { FADEIN = 0, STAY, FADEOUT };
    struct StasisParticleHelper {
        Handle<AttackerBattleMapObject> unit; // until it fades
        float size = 0, height = 0;
        Vector3 position;
        STASIS_PARTICLE_HELPER_STATE state{};
        float stateTime = 0, rotation = 0; // the first is a share of the fade

        void FadeOut();
        uint8_t Step(float dt); // the answer is its alpha
    };

    Task<> ShowMarkers(CancellationToken token);
    Task<Handle<ParticleSystem>> LoadParticleSystem(CancellationToken token);
    void Draw(ParticleSystem& system);

    Handle<VodedBuffDescByClassHolder> _holder;
    std::string _particlePrefabName;
    CancellationToken _VodedLifetimeToken;
    std::vector<StasisParticleHelper> _markers;
    std::vector<Particle> _particleArray;
    Ref<VfxHolder> _particleObjHolder;
    RunSlot _showing; // loading, then drawing
};

} // namespace orvanta
