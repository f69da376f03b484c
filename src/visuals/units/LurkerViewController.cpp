/*
 * Drives the hiding and reappearing of a unit by moving one number, _hidden, between 0 and 1.
 * SetInvisibleState records the wish in _hides and starts a transition; OnFrame then moves _hidden
 * towards the wish and closes the transition when it arrives. SetState picks the materials for
 * each phase, and SetTransitionMaterialProps writes the values that depend on _hidden. The tuning
 * comes from a separate data asset, without which neither materials nor _hidden change in a
 * transition.
 */
#include "battle/units/Unit.h"
#include "engine/draw/Material.h"
#include "render/quality/LODScript.h"
#include "visuals/animation/Randomizers.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/heroes/IInvisibleStateUser.h"

namespace orvanta {

class LurkerViewControllerPropHolder : public DataAsset {
public:
    Handle<Material> HidenStyleMaterial, IncinerationMaterial, StandartMaterial;
    float TransitionTime = 1, MaxOutlineWide = 0, WireScale = 1;
    Color HidenColor;

    // Stretches 0..1 to run from -edge to 1. With an edge of 0.2, a value of 0 gives -0.2, 0.5
    // gives 0.4 and 1 gives 1. Without the material the edge counts as 0 and the value passes
    // through unchanged.
    float GetIncinerationLevelForShader(float value) const { // At 0 the burning edge lies outside of the skin.
        const float edge =
            IncinerationMaterial ? IncinerationMaterial->GetFloat(ShaderPropertyIDHolder::IncinerationWide()) : 0;
        return Maths::Lerp(-edge, 1, value);
    }

    BOOST_DESCRIBE_CLASS(LurkerViewControllerPropHolder, (DataAsset),
                         (HidenStyleMaterial, IncinerationMaterial, StandartMaterial, TransitionTime, MaxOutlineWide,
                          WireScale, HidenColor),
                         (), ())
};

// To hide, it burns its skin away and leaves an outline. On a card it does so to and fro.
class LurkerViewController : public UnitViewControllerBase, public IInvisibleStateUser {
public:
    enum class LURKER_STATE : int32_t { VISIBLE = 0, TRANSITION, INVISIBLE };
    static constexpr float GUI_STATE_TIME = 4;
    static constexpr Int2 ROAR_SFX_EVERY_ATTACK_RANGE{3, 7};

    Handle<LurkerViewControllerPropHolder> PropHolder;
    Handle<Renderer> LurkSkinRend;
    Handle<Transform> ClawEffectTransform;
    bool TwoAttack = false;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _roarSfxRandomTrigger.emplace(
            [] { return ROAR_SFX_EVERY_ATTACK_RANGE; }, Owned(this, [this] {
                // The cooldown is asked when the trigger fires, so a refused roar is skipped and
                // not put off.
                if (MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag::Lurker_RoarSfx))
                    PlaySoundMasterAudio("lurker_roar");
            }));
        m_attackSide = false;
    }

    void OnReleaseImpl() override {
        UnitViewControllerBase::OnReleaseImpl();
        _roarSfxRandomTrigger.reset();
        // The wish is cleared along with the state; otherwise a later request to hide would look
        // like no change and be ignored.
        _hides = false;
        _hidden = m_currentStateTime = 0;
        if (m_currentState != LURKER_STATE::VISIBLE) SetState(LURKER_STATE::VISIBLE);
    }

    void StartAttackRepeatableEffectsImpl() override {
        if (_roarSfxRandomTrigger) _roarSfxRandomTrigger->StepAndTriggerIfReady();
    }

    // Asking has a side effect: with TwoAttack set, each ATTACK request flips the side. The first
    // after set-up returns 5 with the claw effect unmirrored, the second returns 6 with its x
    // scale at -1, then 5 again.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (state != STANDART_ANIMATION_STATE_ENUM::ATTACK || !TwoAttack)
            return UnitViewControllerBase::GetAnimationIndexByState(state);
        const bool isSecond = std::exchange(m_attackSide, !m_attackSide);
        if (ClawEffectTransform) ClawEffectTransform->SetLocalScale({isSecond ? -1.0f : 1.0f, 1, 1});
        return isSecond ? 6 : 5;
    }

    void
    SetInvisibleState(InvisibleStateType state) override { // A change in mid-transition goes back from where it is.
        if (state == InvisibleStateType::UNDEFINED)
            throw ArgumentError("in_invisibleState", "neither visible nor invisible");
        const bool hides = state == InvisibleStateType::INVISIBLE;
        // Repeating the current wish does nothing. In mid-transition only _hides changes and
        // OnFrame picks up the new goal, so a reveal asked for at _hidden 0.3 runs down from 0.3
        // and takes 0.3 of the full time.
        if (std::exchange(_hides, hides) != hides && m_currentState != LURKER_STATE::TRANSITION)
            SetState(LURKER_STATE::TRANSITION);
    }

    void OnFrame() override {
        if (GuiNow() && (m_currentStateTime += Time::UnscaledDelta()) > GUI_STATE_TIME) {
            // The remainder is kept so that the rhythm does not drift: 4.1 seconds leaves 0.1 for
            // the next round.
            m_currentStateTime = std::fmod(m_currentStateTime, GUI_STATE_TIME);
            SetInvisibleState(_hides ? InvisibleStateType::VISIBLE : InvisibleStateType::INVISIBLE);
        }
        if (m_currentState != LURKER_STATE::TRANSITION || !PropHolder) return;
        const float goal = _hides ? 1 : 0, step = GuiNow() ? Time::UnscaledDelta() : Time::SmoothDelta();
        // With a TransitionTime of 2, a frame of 0.05 seconds moves _hidden by 0.025. A time of 0
        // or less jumps to the goal, which also avoids the division. MoveTowards stops exactly on
        // the goal, so the comparison below can be an exact one.
        _hidden = PropHolder->TransitionTime > 0 ? Maths::MoveTowards(_hidden, goal, step / PropHolder->TransitionTime)
                                                 : goal;
        if (_hidden == goal)
            SetState(_hides ? LURKER_STATE::INVISIBLE : LURKER_STATE::VISIBLE);
        else
            SetTransitionMaterialProps();
    }

private:
    void SetState(LURKER_STATE state) {
        // Set first, because SetTransitionMaterialProps reads it to decide whether to write the
        // burn level.
        m_currentState = state;
        if (Unit* unit = AsUnit(ParentLogicObj())) {
            // A running highlight is cleared before new ones are forbidden. This part comes ahead
            // of the check for materials, so it follows the state even when no skin is set.
            if (state != LURKER_STATE::VISIBLE) unit->ClearDamageHighlighEffectImpl();
            unit->SetAllowDamageHighlight(state == LURKER_STATE::VISIBLE);
        }
        if (!PropHolder || !LurkSkinRend) return;
        std::vector materials{state == LURKER_STATE::VISIBLE ? PropHolder->StandartMaterial
                                                             : PropHolder->HidenStyleMaterial};
        // In a transition the skin has two materials, the burning one first and the hidden style
        // after it. The other two states have one each.
        if (state == LURKER_STATE::TRANSITION) materials.insert(materials.begin(), PropHolder->IncinerationMaterial);
        for (const Handle<Renderer>& skin : LODScript::AllLevelsOf(LurkSkinRend)) {
            skin->SetSharedMaterials(materials);
            // Values written for the previous state are wiped, so the standard material does not
            // inherit an outline or a faded colour. The states that need them get them again
            // below.
            ClearOnRenderer(skin);
        }
        if (state != LURKER_STATE::VISIBLE) SetTransitionMaterialProps();
    }

    // Callers must have checked PropHolder. The values go on each renderer and not into the
    // materials, which are shared. With a MaxOutlineWide of 2 and _hidden at 0.25 the outline is
    // 0.5.
    void SetTransitionMaterialProps() {
        static const int32_t outline = Shader::PropertyId("_OutlineWide");
        for (const Handle<Renderer>& skin : LODScript::AllLevelsOf(LurkSkinRend)) {
            SetOnRenderer(skin, outline, PropHolder->MaxOutlineWide * _hidden);
            SetOnRenderer(skin, ShaderPropertyIDHolder::Color(), Faded(PropHolder->HidenColor, _hidden));
            if (m_currentState == LURKER_STATE::TRANSITION)
                SetOnRenderer(skin, ShaderPropertyIDHolder::IncinerationLevel(),
                              PropHolder->GetIncinerationLevelForShader(_hidden));
        }
    }

    LURKER_STATE m_currentState = LURKER_STATE::VISIBLE;
    // _hides is the state asked for, while m_currentState is the phase now drawn; the two differ
    // in meaning during a transition.
    bool _hides = false, m_attackSide = false;
    float _hidden = 0, m_currentStateTime = 0; // The first runs from 0 to 1.
    std::optional<RandomizedTriggerCounter> _roarSfxRandomTrigger;

    BOOST_DESCRIBE_CLASS(LurkerViewController, (UnitViewControllerBase),
                         (PropHolder, LurkSkinRend, ClawEffectTransform, TwoAttack), (), ())
};

static const AllRegistered<LurkerViewControllerPropHolder, LurkerViewController> registered;

} // namespace orvanta
