/*
 * Draws the flashes, glow and trails of shots by emitting particles from one shared effect,
 * instead of creating an object for each shot. The manager's MakeShot creates the effect when its
 * handle is empty, keeps it and passes the shot on; the effect clears that handle when it is
 * disabled, so a later shot creates a new one. Beside this stand a test button, and a helper that
 * keeps the extra lines of a ray in step with its base line.
 */
#include "visuals/machines/RaptorShotMuzzleMgr.h"

#include "core/scene/ParticleHelper.h"
#include "engine/draw/Lines.h"
#include "engine/ui/Gui.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/AutoDisableObject.h"

namespace orvanta {

class RaptorShotMuzzlePropHolder : public DataAsset {
public:
    struct MazzleDecs {
        float scale = 1;

        BOOST_DESCRIBE_CLASS(MazzleDecs, (), (scale), (), ())
    };

    // It is indexed by shotIndex. A shot whose index is outside the list gets no flash, but its
    // glow and trail still come.
    std::vector<MazzleDecs> MazzleLvlvDescList;

    BOOST_DESCRIBE_CLASS(RaptorShotMuzzlePropHolder, (DataAsset), (MazzleLvlvDescList), (), ())
};

class RaptorShotMuzzleViewController : public Component { // It stays for as long as shots keep coming.
public:
    Handle<RaptorShotMuzzlePropHolder> Holder;
    Handle<ParticleSystem> MuzzlePS, GlowPS, TrailPS;

    // Without this, later shots would go on emitting from an effect that is switched off.
    void OnDisable() override { RaptorShotMuzzleMgr::ClearShotMuzzle(); }

    void MakeShot(const Vector3& position, const Vector3& direction, int32_t shotIndex, bool withTrail) {
        if (auto* timer = GetComponent<AutoDisableObject>()) timer->ResetTimer();
        // The cast lets one comparison reject both ends: -1 becomes the largest size_t and fails
        // just as an index past the end does.
        if (MuzzlePS && Holder && size_t(shotIndex) < Holder->MazzleLvlvDescList.size()) {
            const ParticleSystem::MainSettings& main = MuzzlePS->Main();
            const Vector3 size{main.StartSize.Evaluate(0), main.StartSizeY.Evaluate(0), main.StartSizeZ.Evaluate(0)};
            // The random roll about z is applied first, then z is turned to the direction. So
            // flashes differ from each other but still point along the shot.
            const Quaternion turn = FromTo({0, 0, 1}, direction) * AngleAxis(Random::Range(0.0f, 360.0f), {0, 0, 1});
            // The scale multiplies all three sizes alike: a size of 2 with a scale of 1.5 is
            // emitted at 3.
            MuzzlePS->Emit({.Position = position,
                            .StartSize3D = size * Holder->MazzleLvlvDescList[size_t(shotIndex)].scale,
                            .Rotation3D = ToEuler(turn)},
                           1);
        }
        EmitAt(GlowPS, position);
        // The direction is multiplied by the start speed, so its length should be 1; a length of 2
        // would double the trail's speed.
        if (withTrail && TrailPS)
            TrailPS->Emit({.Position = position, .Velocity = direction * TrailPS->Main().StartSpeed.Evaluate(0)}, 1);
    }

    BOOST_DESCRIBE_CLASS(RaptorShotMuzzleViewController, (Component), (Holder, MuzzlePS, GlowPS, TrailPS), (), ())
};

class RaptorShotMuzzleTest : public Component, public IGuiPass { // for whoever tunes the muzzle
public:
    Handle<Transform> Tr1, Tr2;
    Handle<RaptorShotMuzzleViewController> VC;

    void OnGui() override {
        // This calls the given controller directly, past the manager, and uses the first entry of
        // the size list.
        if (Gui::Button({10, 10, 80, 30}, "Shot") && VC && Tr1)
            VC->MakeShot(Tr1->Position(), Tr1->Forward(), 0, /*withTrail=*/true);
    }

    BOOST_DESCRIBE_CLASS(RaptorShotMuzzleTest, (Component), (Tr1, Tr2, VC), (), ())
};

class SS9_ShotHelper : public Component { // Three more lines end where the ray does, and sparks fly while it is shown.
public:
    Handle<LineRenderer> RayBase, LR_RaysRay, LR_RaysDark, LR_RaysDetails;
    Handle<ParticleSystem> SparksPS;
    Handle<Transform> CollisionPlaneTr;

    void OnFrame() override {
        if (!RayBase || !LR_RaysRay || !LR_RaysDark || !LR_RaysDetails || !SparksPS || !CollisionPlaneTr) return;
        // Point 1 alone is copied, so each line keeps its own point 0.
        for (const Handle<LineRenderer>& line : {LR_RaysRay, LR_RaysDark, LR_RaysDetails})
            line->SetPoint(1, RayBase->Point(1));
        // The position is set again in each frame, so the plane returns to the origin even if a
        // parent has moved it.
        CollisionPlaneTr->SetPosition({});
        ParticleHelper::EnableEmission(SparksPS.Get(), RayBase->GetSceneObject().ActiveSelf());
    }

    BOOST_DESCRIBE_CLASS(SS9_ShotHelper, (Component),
                         (RayBase, LR_RaysRay, LR_RaysDark, LR_RaysDetails, SparksPS, CollisionPlaneTr), (), ())
};

static const AllRegistered<RaptorPropHolder, MarauderJetsPropHolder, RaptorShotMuzzlePropHolder,
                           RaptorShotMuzzleViewController, RaptorShotMuzzleTest, SS9_ShotHelper>
    registered;
static Handle<RaptorShotMuzzleViewController> m_shotMuzzleVC;

// The header only declares these destructors, so the program does not link without these two
// lines.
RaptorPropHolder::~RaptorPropHolder() = default;
MarauderJetsPropHolder::~MarauderJetsPropHolder() = default;

void RaptorShotMuzzleMgr::MakeShot(const Vector3& position, const Vector3& direction, int32_t shotIndex,
                                   bool withTrail) {
    // If the effect cannot be created or lacks the component, the handle stays null: this shot
    // draws nothing, and the next one tries again.
    if (!m_shotMuzzleVC)
        if (SceneObject* muzzle =
                VfxInstantiateProperties{.Name = SHOT_MUZZLE_PREFAB_NAME, .ForceDelete = true}.CreateVFX())
            m_shotMuzzleVC = muzzle->GetComponent<RaptorShotMuzzleViewController>();
    if (m_shotMuzzleVC) m_shotMuzzleVC->MakeShot(position, direction, shotIndex, withTrail);
}

void RaptorShotMuzzleMgr::ClearShotMuzzle() {
    m_shotMuzzleVC = nullptr;
}

} // namespace orvanta
