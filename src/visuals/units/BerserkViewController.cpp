/*
 * Moves a unit's two blades and shows a trace for its attacks. Starting and stopping an attack
 * works the blades through one job, the clock of the special idle clip through another. Both only
 * set a goal for a blade; OnFrame does the growing and shrinking. Choosing an animation index also
 * picks the attack's sound and trace, and OnLateFrame then poses that trace. Enabling, disabling
 * and GUI setup go through one reset, which cancels both jobs before it hides the blades.
 */
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

class BerserkPropHolder : public DataAsset { // Times are seconds.
public:
    // These lists and the view's TraceAttackObj are matched by place: the attack at place 1 uses
    // sound, clip and trace object 1. A list that is too short gives an empty value.
    std::vector<std::string> AttackAnimationName, AttackAnimationSoundName;
    std::vector<Handle<AnimationClip>> TraceAttackClip;
    float BladeTurnOffScaleDelay = 0, BladeScaleTimeLenght = 0;
    std::string BladeTurnOnSoundName, BladeTurnOffSoundName, BladeIbleAnimationName;
    // A blade is out while the idle clock is past its On time and not past its Off time, so 0.5
    // and 1.5 show it for one second.
    float IdleBladeOnL = 0, IdleBladeOnR = 0, IdleBladeOffL = 0, IdleBladeOffR = 0;

    BOOST_DESCRIBE_CLASS(BerserkPropHolder, (DataAsset),
                         (AttackAnimationName, AttackAnimationSoundName, TraceAttackClip, BladeTurnOffScaleDelay,
                          BladeScaleTimeLenght, BladeTurnOnSoundName, BladeTurnOffSoundName, BladeIbleAnimationName,
                          IdleBladeOnL, IdleBladeOnR, IdleBladeOffL, IdleBladeOffR),
                         (), ())
};

class BerserkViewController : public UnitViewControllerBase { // Its blades come out while it attacks, and for show.
public:
    Handle<BerserkPropHolder> PropHolder;
    Handle<SceneObject> BladeObjL, BladeObjR;
    std::vector<Handle<SceneObject>> TraceAttackObj; // one for each attack
    Handle<Animation> RootAnimation;                 // Its default clip is the special idle.
    // Pairs with animationIndexArr by place, to turn an animation index back into a name.
    std::vector<std::string> animationNameArr;
    std::vector<int32_t> animationIndexArr;

    void OnEnable() override { ResetToDefaults(); }
    void OnDisable() override { ResetToDefaults(); }
    void StartAttackContinuousffectsImpl() override { WaitScaleBlade(true); }
    void StopAttackContinuousffectsImpl() override { WaitScaleBlade(false); }

    void OnGUISetupImpl(MapObject* logicMapObject) override {
        UnitViewControllerBase::OnGUISetupImpl(logicMapObject);
        // The reset cancels the idle job, so it has to come before the start below.
        ResetToDefaults();
        StartSpecialIdleAnimation().Forget();
    }

    void OnFrame() override {
        for (BladeAnimationHelper& blade : _blades) blade.UpdateScale(FrameTime(GuiNow()));
    }

    // The trace is posed at the animator's own time, so the two keep step: 0.25 of a state 1.2
    // seconds long samples the clip at 0.3 seconds.
    void OnLateFrame() override {
        if (!m_lastTraceObj || !_traceClip) return;
        const Animator* animator = AnimatorOf(*this);
        _traceClip->Sample(*m_lastTraceObj, animator ? animator->State().NormalizedTime * animator->State().Length : 0);
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = UnitViewControllerBase::GetAnimationIndexByState(state);
        if (index < 0 || !PropHolder) return index;
        const std::string name = ItemAt(animationNameArr, PlaceOf(animationIndexArr, index));
        // The last trace goes off whichever branch follows, since only the attack branch sets a
        // new one.
        Switch(std::exchange(m_lastTraceObj, {}), false);
        if (const size_t attack = PlaceOf(PropHolder->AttackAnimationName, name); attack != Nowhere) {
            PlaySoundMasterAudio(ItemAt(PropHolder->AttackAnimationSoundName, attack), /*asGUI=*/false);
            _traceClip = ItemAt(PropHolder->TraceAttackClip, attack);
            Switch(m_lastTraceObj = ItemAt(TraceAttackObj, attack), true);
        } else if (!name.empty() && name == PropHolder->BladeIbleAnimationName) {
            StartSpecialIdleAnimation().Forget();
        } else {
            ResetToDefaults();
        }
        return index;
    }

private:
    static constexpr size_t Nowhere = SIZE_MAX;

    struct BladeAnimationHelper { // A blade grows along its own x.
        Handle<SceneObject> Blade;
        float Scale = 0, StartScale = 0, TimeLeft = 0, Seconds = 0;
        bool IsOn = false;

        void SetScale(float scale) {
            Scale = scale;
            if (Blade) Blade->GetTransform().SetLocalScale({scale, 1, 1});
            Switch(Blade, scale > 0);
        }
        void StartMove(bool turnOn, float seconds) {
            // A repeated order must not restart the move, because Flick gives it on each frame of
            // the idle.
            if (std::exchange(IsOn, turnOn) == turnOn) return;
            StartScale = Scale;
            // A zero time would leave TimeLeft at 0, and UpdateScale would then never move the
            // blade.
            TimeLeft = Seconds = std::max(seconds, 0.001f);
        }
        void UpdateScale(float step) {
            // Growing from 0 over 0.4 seconds, after 0.1 seconds the ratio is 0.75 and the scale
            // 0.25. A move turned round midway starts from the scale reached, so it does not jump.
            if (TimeLeft > 0) SetScale(Maths::Lerp(IsOn ? 1 : 0, StartScale, (TimeLeft -= step) / Seconds));
        }
    };

    template <class T> static size_t PlaceOf(const std::vector<T>& list, const T& item) {
        const auto found = std::ranges::find(list, item);
        return found == list.end() ? Nowhere : size_t(found - list.begin());
    }
    template <class T> static T ItemAt(const std::vector<T>& list, size_t place) {
        return place < list.size() ? list[place] : T();
    }

    void ResetBlades() {
        _blades = {{{BladeObjL}, {BladeObjR}}};
        for (BladeAnimationHelper& blade : _blades) blade.SetScale(0);
    }

    void ResetToDefaults() {
        m_bladesAttackWaitScaleJob.Cancel();
        m_bladesIdleScaleJob.Cancel();
        // Otherwise WaitScaleBlade would take the next attack for a repeat and ignore it.
        m_targetStateIsTurnOn = false;
        ResetBlades();
        Switch(std::exchange(m_lastTraceObj, {}), false);
    }

    void WaitScaleBlade(bool turnOn) {
        if (PropHolder && std::exchange(m_targetStateIsTurnOn, turnOn) != turnOn)
            WaitScaleBladeJob(turnOn, m_bladesAttackWaitScaleJob.Restart({DestroyToken()})).Forget();
    }

    Task<> WaitScaleBladeJob(bool turnOn, CancellationToken token) {
        if (!turnOn) co_await WaitSeconds(PropHolder->BladeTurnOffScaleDelay, token);
        PlayBladeSound(turnOn);
        for (BladeAnimationHelper& blade : _blades) blade.StartMove(turnOn, PropHolder->BladeScaleTimeLenght);
    }

    void PlayBladeSound(bool turnOn) const {
        PlaySoundMasterAudio(turnOn ? PropHolder->BladeTurnOnSoundName : PropHolder->BladeTurnOffSoundName);
    }

    Task<> StartSpecialIdleAnimation() { // On a card it repeats, and is heard.
        const CancellationToken token = m_bladesIdleScaleJob.Restart({DestroyToken()});
        ResetBlades();
        const float length = PropHolder && RootAnimation && RootAnimation->Clip() ? RootAnimation->Clip()->Length() : 0;
        // Without a holder or a clip the length is 0 and the loop never runs, so its body can use
        // PropHolder unchecked. In a GUI the clock wraps, 2.1 of 2 seconds to 0.1, and the loop
        // lasts until it is cancelled; elsewhere it ends after one pass.
        for (float clock = 0; clock < length; co_await Frame::Next(token)) {
            clock += FrameTime(GuiNow());
            Flick(_blades[0], clock > PropHolder->IdleBladeOnL && clock <= PropHolder->IdleBladeOffL);
            Flick(_blades[1], clock > PropHolder->IdleBladeOnR && clock <= PropHolder->IdleBladeOffR);
            if (GuiNow()) clock = std::fmod(clock, length);
        }
    }

    void Flick(BladeAnimationHelper& blade, bool turnOn) {
        // Compared before StartMove changes IsOn, so the sound comes once for each change.
        if (GuiNow() && blade.IsOn != turnOn) PlayBladeSound(turnOn);
        blade.StartMove(turnOn, PropHolder->BladeScaleTimeLenght);
    }

    std::array<BladeAnimationHelper, 2> _blades;
    bool m_targetStateIsTurnOn = false;
    RunSlot m_bladesAttackWaitScaleJob, m_bladesIdleScaleJob;
    Handle<SceneObject> m_lastTraceObj;
    Handle<AnimationClip> _traceClip;

    BOOST_DESCRIBE_CLASS(BerserkViewController, (UnitViewControllerBase),
                         (PropHolder, BladeObjL, BladeObjR, TraceAttackObj, RootAnimation, animationNameArr,
                          animationIndexArr),
                         (), ())
};

static const AllRegistered<BerserkPropHolder, BerserkViewController> registered;

} // namespace orvanta
