/*
 * Runs the seasonal objects of a map: a cup and a tree that are put in place on load, a robot that
 * talks and shows a gift, and statues that stir by themselves and when selected. Setup, release
 * and selection reach the views through overrides of EffectsControllerBase, while the methods
 * ending in _fromAnimation do the work tied to moments of a clip. Timed work sits in RunSlot
 * fields linked to the view's LifetimeToken, so restarting a slot replaces its earlier run. The
 * snowman's show passes through several hands: a loaded effect brings the SnowmanFireworksVC,
 * rockets fly to its letter positions, and it then makes the bursts.
 */
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/particles/Particles.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "views/base/BuilderMapView.h"
#include "views/base/LandTerrain.h"
#include "visuals/buildings/TournamentCupViewController.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/projectiles/TolvaneBulletViewController.h"

namespace orvanta {

// ---- These stand beside the port, and on its plate once that is built.

constexpr float HEIGHT_OFFSET = 0.13f;

// Puts the part 0.13 up when the port is built and at zero otherwise, so a view that is used again
// does not keep an old height. Without a city view, or outside the Builder state, the port counts
// as not built. The result tells the caller which case it was.
static bool RaiseOntoPort(const Handle<Transform>& part) {
    const auto* base = StaticDependenciesHolder::AppViews->CityMapView();
    const bool isBuilt = base && StaticDependenciesHolder::AppGlobalState->AppState == AppState::Builder &&
                         base->ShouldCreateGalacticPortObject();
    SetPlace(part, {0, isBuilt ? HEIGHT_OFFSET : 0, 0});
    return isBuilt;
}

void TournamentCupViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // The cup stands at the same Position with or without the port, and just its child part is
    // raised, so the result of RaiseOntoPort is not needed here.
    GetTransform().SetPosition(Position);
    RaiseOntoPort(HeightOffsetTransform);
}

class ChristmasTreeViewController : public EffectsControllerBase, public ISelectableGameObject {
public:
    // The second value goes into z, not into height: the fallback place is (-33, 0, -2.45).
    static constexpr float POSITION_X_OFFSET = -33, POSITION_Y_OFFSET = -2.45f; // where the land names no place

    Handle<Transform> HeightOffsetTransform;

    bool OnHit() override { return true; }
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        // In the GUI the tree stays where it was put, and neither the port nor the land is asked.
        if (GuiNow()) return;
        const bool hasPort = RaiseOntoPort(HeightOffsetTransform);
        const auto* land = FindLandTerrain();
        Vector3 place{POSITION_X_OFFSET, 0, POSITION_Y_OFFSET};
        // Both places must be set before either is used, so a land that has just one of them gets
        // the constants.
        if (land && land->ChristmasTreeCargoShipPlaceOn && land->ChristmasTreeCargoShipPlaceOff)
            place = (hasPort ? land->ChristmasTreeCargoShipPlaceOn : land->ChristmasTreeCargoShipPlaceOff)->Position();
        // The root goes to height 0 whatever the height of the land's marker, as the rise onto the
        // plate is already in HeightOffsetTransform.
        GetTransform().SetPosition(AtHeight(place, 0));
    }

    BOOST_DESCRIBE_CLASS(ChristmasTreeViewController, (EffectsControllerBase), (HeightOffsetTransform), (), ())
};

// ---- The robot

enum class PhraseEnum : int32_t { HO_HO_HO = 0, NEXT_TIME, LOOKING_FOR_GIFT, BOY, KISS_METAL_GUN, BOM };
BOOST_DESCRIBE_ENUM(PhraseEnum, HO_HO_HO, NEXT_TIME, LOOKING_FOR_GIFT, BOY, KISS_METAL_GUN, BOM)

struct PhraseAnimationDesc {
    int32_t EyeAnimationIndex = 0;
    // Written without the "buildings." prefix, which is added when the sound is played. An empty
    // name skips the sound.
    std::string SoundName;

    BOOST_DESCRIBE_CLASS(PhraseAnimationDesc, (), (EyeAnimationIndex, SoundName), (), ())
};

// One row of a lookup list. The first row with the wanted Phrase wins, and a phrase without a row
// still moves the body but changes neither eyes nor sound.
struct PhraseAnimationDescHolder {
    PhraseEnum Phrase{};
    PhraseAnimationDesc Desc;

    BOOST_DESCRIBE_CLASS(PhraseAnimationDescHolder, (), (Phrase, Desc), (), ())
};

// It greets whoever selects it, and goes on through its phrases as long as the taps keep coming.
class RobotSantaViewController : public EffectsControllerBase {
public:
    static constexpr int32_t ANIMATION_INDEX = 0, GIFT_HIDE_ANIMATION_INDEX = 0, GIFT_BLINK_ANIMATION_INDEX = 1;

    Switcher AnimatorVC, EyeAnimatorVC;
    std::vector<PhraseAnimationDescHolder> PhraseDescList;
    std::vector<PhraseEnum> StartPhraseList, LoopPhraseList;
    // While this phrase is said the body clip is not started, so the body goes on with what it was
    // doing.
    PhraseEnum StayAnimationPhrase = PhraseEnum::BOM;
    std::string GiftPrefabName, GiftShowFXPrefabName, GiftExplosionPrefabName;
    float NeedResetPhraseLoopAfterSec = 10, HideGiftTimelenght = 0, GiftShowFXTimelenght = 0,
          GiftExplosionTimelenght = 0;
    Handle<Transform> GiftLinkTransform, GiftExplosionTransform;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        // The stored index is one below the drawn one, because NextPhrase adds one before it
        // reads: a drawn 0 is stored as -1 and gives phrase 0 first.
        m_lastStartPhraseIndex = Random::Range(0, int32_t(StartPhraseList.size())) - 1;
    }
    void OnReleaseImpl() override {
        EffectsControllerBase::OnReleaseImpl();
        // Release does the same cleaning up as a disable. It may run twice in a row, since
        // ReleaseGift does nothing once the gift handle is empty.
        OnDisable();
    }
    void OnDisable() override {
        _conversation.Cancel();
        ReleaseGift();
    }
    void OnSelectedChangedImpl(MapObject* mapObject, bool selected) override {
        if (!selected || StartPhraseList.empty()) return;
        // The phrase must be picked before the cancel below, because NextPhrase asks whether the
        // conversation is still running to choose between a greeting and a loop phrase.
        const PhraseEnum phrase = NextPhrase();
        _conversation.Cancel();
        // The timer starts again after each phrase but the last of the loop. With three loop
        // phrases, index 2 sets no timer, so the next tap finds no conversation and greets anew.
        // With an empty loop list the index stays -1 and -1 + 1 equals the size 0, so no
        // conversation starts and NextPhrase never divides by zero.
        if (m_currentPhraseLoopIndex + 1 != std::ssize(LoopPhraseList))
            After(NeedResetPhraseLoopAfterSec, _conversation.Restart({LifetimeToken()}),
                  Owned(this, [this] { EndConversation(); }));
        if (const auto said = std::ranges::find(PhraseDescList, phrase, &PhraseAnimationDescHolder::Phrase);
            said != PhraseDescList.end()) {
            PlayState(EyeAnimatorVC, said->Desc.EyeAnimationIndex);
            if (!said->Desc.SoundName.empty()) MasterAudioHelper::Play2DSound("buildings." + said->Desc.SoundName);
        }
        if (phrase != StayAnimationPhrase) PlayState(AnimatorVC, ANIMATION_INDEX);
    }
    void ShowGift_fromAnimation() {
        // Any earlier gift goes back first, so there is at most one at a time and its handle is
        // not overwritten while in use.
        ReleaseGift();
        if (!_conversation.IsRunning()) return; // His first clip plays before anybody has spoken to him.
        m_giftGameObj =
            ObjectsPool::instance().request_obj_instance(GiftPrefabName, "1", {}, {}, ObjectPrefabType::Effect);
        // The pool may give nothing. The showing effect is played all the same.
        if (m_giftGameObj)
            TransformHelper::LinkAndResetTransform(GiftLinkTransform.Get(), &m_giftGameObj->GetTransform());
        ShowEffect(GiftShowFXPrefabName, GiftShowFXTimelenght);
    }
    void BlinkGift_fromAnimation() { PlayGift(GIFT_BLINK_ANIMATION_INDEX); }
    void ExplodeGift_fromAnimation() {
        // A gift that is already hiding goes without a bang. It is released in either case.
        if (m_giftGameObj && !_hiding.IsRunning()) ShowEffect(GiftExplosionPrefabName, GiftExplosionTimelenght);
        ReleaseGift();
    }

private:
    PhraseEnum NextPhrase() {
        if (_conversation.IsRunning())
            return LoopPhraseList[m_currentPhraseLoopIndex =
                                      (m_currentPhraseLoopIndex + 1) % int32_t(LoopPhraseList.size())];
        // With -1 the first loop phrase after the greeting is entry 0.
        m_currentPhraseLoopIndex = -1;
        // A gift left over from the last conversation bursts before the new greeting.
        ExplodeGift_fromAnimation();
        return StartPhraseList[m_lastStartPhraseIndex = (m_lastStartPhraseIndex + 1) % int32_t(StartPhraseList.size())];
    }
    void EndConversation() {
        // The slot is cleared at once, so a tap during the hiding clip already counts as a new
        // conversation.
        _conversation.Cancel();
        // The hiding clip must start before _hiding does, because PlayGift refuses once that slot
        // is running. From then on a blink cannot replace the clip, and the gift is released after
        // HideGiftTimelenght seconds.
        PlayGift(GIFT_HIDE_ANIMATION_INDEX);
        After(HideGiftTimelenght, _hiding.Restart({LifetimeToken()}), Owned(this, [this] { ReleaseGift(); }));
    }
    void PlayGift(int32_t index) const {
        if (m_giftGameObj && !_hiding.IsRunning())
            PlayState(m_giftGameObj->GetComponent<AnimatorViewController_OV_Wex>(), index);
    }
    void ShowEffect(const std::string& name, float seconds) const {
        // The showing and the exploding effect both appear at GiftExplosionTransform, which
        // therefore has to be set even if the gift never explodes.
        PooledEffect{
            .Code = name, .Position = GiftExplosionTransform->Position(), .TargetId = InstanceId(), .Seconds = seconds}
            .Show();
    }
    void ReleaseGift() {
        // A hide timer left running would later take away a gift that was shown after this one.
        _hiding.Cancel();
        // The exchange empties the handle before the pool takes the object. The name and the "1"
        // must match those of the request in ShowGift_fromAnimation.
        if (m_giftGameObj)
            ObjectsPool::instance().disable_obj(std::exchange(m_giftGameObj, {}).Get(), GiftPrefabName, "1",
                                                ObjectPrefabType::Effect, /*forceDelete=*/true);
    }

    int32_t m_currentPhraseLoopIndex = -1, m_lastStartPhraseIndex = -1;
    Handle<SceneObject> m_giftGameObj;
    RunSlot _conversation, _hiding;

    BOOST_DESCRIBE_CLASS(RobotSantaViewController, (EffectsControllerBase),
                         (AnimatorVC, EyeAnimatorVC, PhraseDescList, StartPhraseList, LoopPhraseList,
                          StayAnimationPhrase, GiftPrefabName, GiftShowFXPrefabName, GiftExplosionPrefabName,
                          NeedResetPhraseLoopAfterSec, HideGiftTimelenght, GiftShowFXTimelenght,
                          GiftExplosionTimelenght, GiftLinkTransform, GiftExplosionTransform, ShowGift_fromAnimation,
                          BlinkGift_fromAnimation, ExplodeGift_fromAnimation),
                         (), ())
};

// ---- The statues

class LivingStatueViewController : public EffectsControllerBase { // It stirs now and then, and when it is selected.
public:
    static constexpr float DELAY_PLAYBACK_ANIMATION_MIN = 30, DELAY_PLAYBACK_ANIMATION_MAX = 60;

    Switcher AnimatorVC;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        _lastAnimationIndex = 0;
        StartPlayback();
    }
    void OnSelectedChangedImpl(MapObject* mapObject, bool selected) override {
        if (!selected) return;
        Stir(/*isSelected=*/true);
        // Restarting takes the slot from the earlier timer, so a stir that was about to come by
        // itself cannot break into the clip just chosen.
        StartPlayback();
    }

protected:
    // Called with true for a tap and false for the timer. An implementation is expected to start a
    // clip, normally through PlayOneOf.
    virtual void Stir(bool isSelected) = 0;
    int32_t PlayOneOf(int32_t least, int32_t most) {
        PlayState(AnimatorVC, PickAnother(least, most, _lastAnimationIndex));
        // This is the index as it stands after the pick, and HelloweenStatueViewController uses it
        // to find the sound that belongs to the clip.
        return _lastAnimationIndex;
    }

private:
    void StartPlayback() {
        NowAndThen({DELAY_PLAYBACK_ANIMATION_MIN, DELAY_PLAYBACK_ANIMATION_MAX}, _playback.Restart({LifetimeToken()}),
                   Owned(this, [this] {
                       Stir(/*isSelected=*/false);
                       return 0.0f;
                   }));
    }

    int32_t _lastAnimationIndex = 0;
    RunSlot _playback;

    BOOST_DESCRIBE_CLASS(LivingStatueViewController, (EffectsControllerBase), (AnimatorVC), (), ())
};

class JaneSnowMaidenViewController : public LivingStatueViewController {
public:
    int32_t AnimationIndexMin = 0, AnimationIndexMax = 0;

private:
    // A tap and the timer draw from the same range here, so isSelected makes no difference.
    void Stir(bool isSelected) override { PlayOneOf(AnimationIndexMin, AnimationIndexMax); }

    BOOST_DESCRIBE_CLASS(JaneSnowMaidenViewController, (LivingStatueViewController),
                         (AnimationIndexMin, AnimationIndexMax), (), ())
};

class HelloweenStatueViewController : public LivingStatueViewController {
public:
    static constexpr int32_t MIN_SPECIAL_ANIMATION_INDEX = 1, MAX_SPECIAL_ANIMATION_INDEX = 5;
    // The clip index is used directly as the index here, so there must be an entry for each clip
    // from 0 to MAX_SPECIAL_ANIMATION_INDEX, six in all. Raising that maximum means adding a
    // sound.
    static constexpr std::array SOUND_NAME_ARRAY{
        "", "", "HalloweenStatue_Laughter", "HalloweenStatue_Scary", "HalloweenStatue_Talking", "HalloweenStatue_Bat"};

    VfxInstantiatePropertiesHolderWithTr BatsVfxPropHolder, GrowlVfxPropHolder, TubeVfxPropHolder;

    void Make_BatsVFX_fromAnimation() { BatsVfxPropHolder.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken()); }
    void Make_GrowlVFX_fromAnimation() {
        GrowlVfxPropHolder.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken());
    }
    void Make_TubeVFX_fromAnimation() { TubeVfxPropHolder.CreateVfxAsyncAndForget(&GetSceneObject(), LifetimeToken()); }

private:
    void Stir(bool isSelected) override {
        // PlayOneOf starts the clip while the index is being worked out, so clip and sound agree.
        // A tap draws from 1 to 5, the timer from 0 to 1: a tap that draws 3 plays
        // "HalloweenStatue_Scary".
        PlaySoundMasterAudio(
            SOUND_NAME_ARRAY[isSelected ? PlayOneOf(MIN_SPECIAL_ANIMATION_INDEX, MAX_SPECIAL_ANIMATION_INDEX)
                                        : PlayOneOf(0, 1)],
            /*asGUI=*/false);
    }

    BOOST_DESCRIBE_CLASS(HelloweenStatueViewController, (LivingStatueViewController),
                         (BatsVfxPropHolder, GrowlVfxPropHolder, TubeVfxPropHolder, Make_BatsVFX_fromAnimation,
                          Make_GrowlVFX_fromAnimation, Make_TubeVFX_fromAnimation),
                         (), ())
};

struct LetterDesc {
    Handle<Transform> Tr;
    std::string Letter;

    BOOST_DESCRIBE_CLASS(LetterDesc, (), (Tr, Letter), (), ())
};

class SnowmanFireworksVC : public Component { // Its rockets burst into letters.
public:
    Handle<ParticleSystem> FireworksPS;
    std::vector<LetterDesc> LetterDescArray;
    Handle<Transform> CameraRotateTr;
    VfxSettings FireworksLetterVfxDesc;

    // Gives null both for an index past the end and for an entry without a transform. The pointer
    // leads into LetterDescArray, so it must not be kept across a change of that list.
    const LetterDesc* GetLetterByIndex(size_t index) const {
        return index < LetterDescArray.size() && LetterDescArray[index].Tr ? &LetterDescArray[index] : nullptr;
    }
    // For a missing letter this gives a default Vector3. A rocket sent there still flies, but
    // MakeExplosionWithLetter then makes no burst for the same index.
    Vector3 GetLetterPosition(size_t index) const {
        return GetLetterByIndex(index) ? LetterDescArray[index].Tr->Position() : Vector3();
    }
    void MakeExplosionWithLetter(size_t index, CancellationToken token) const {
        const LetterDesc* letter = GetLetterByIndex(index);
        if (!letter) return;
        EmitAt(FireworksPS, letter->Tr->Position());
        // The letter is appended to the asset's effect name, so an effect must exist under each
        // such name: a Name of "Burst" with the letter "A" asks for "BurstA". The particles above
        // are emitted even when no asset is set.
        if (FireworksLetterVfxDesc)
            FireworksLetterVfxDesc
                ->CreateVfxAsync(FireworksLetterVfxDesc->Desc.Name + letter->Letter, letter->Tr->Position(), {},
                                 Space::World, token)
                .Forget();
    }

    BOOST_DESCRIBE_CLASS(SnowmanFireworksVC, (Component),
                         (FireworksPS, LetterDescArray, CameraRotateTr, FireworksLetterVfxDesc), (), ())
};

class SnowmanViewController : public LivingStatueViewController { // It is heard only when it was selected.
public:
    static constexpr int32_t SHOWMAN_MIN_SPECIAL_ANIMATION_INDEX = 1, SHOWMAN_MAX_SPECIAL_ANIMATION_INDEX = 4;
    // In seconds. A rocket flies for 1 plus or minus 0.2, so between 0.8 and 1.2, drawn anew for
    // each one.
    static constexpr float ROCKET_FLY_TIME = 1, ROCKET_FLY_TIME_RANDOM_OFFSET = 0.2f;
    static constexpr std::string_view worship_and_hat_throw_SFX = "snowman_statue_worship_and_hat_throw_anim",
                                      worship_SFX = "snowman_statue_worship_anim";

    Handle<Transform> SnowmanSnowfallTransform, FireworksRocketTransform;
    VfxSettings FireworksVfxDesc, FireworksRocketVfxDesc;

    void MakeSnowfallVfx_fromAnimation() {
        if (SnowmanSnowfallTransform)
            MakeVfx(LooseVfx("SnowmanSnowfallVfx", SnowmanSnowfallTransform, *this), LifetimeToken());
    }
    void MakePileSnowVfx_fromAnimation() {
        MakeVfx(LooseVfx("SnowmanPileSnowVfx", &GetTransform(), *this), LifetimeToken());
    }
    void PlayWorshipAndHatAnimSfx_fromAnimation() {
        PlaySoundMasterAudio(_canPlaySfx ? worship_and_hat_throw_SFX : "");
    }
    void PlayWorshipSfx_fromAnimation() { PlaySoundMasterAudio(_canPlaySfx ? worship_SFX : ""); }
    void StartFireworks_fromAnimation() {
        // The count goes back to zero even if there is no effect to load, so each show begins with
        // the first letter.
        _currentFireworksShotIndex = 0;
        if (!FireworksVfxDesc) return;
        // A load still under way from an earlier clip is dropped. The handle is filled when the
        // new effect arrives, and until then it is empty or still that of the show before.
        FireworksVfxDesc->CreateVfxAsyncAndForget(GetTransform().Position(), _loadFireworks.Restart({LifetimeToken()}),
                                                  VfxCallback(Owned(this, [this](Handle<SceneObject> made) {
                                                      _snowmanFireworksVC = made->GetComponent<SnowmanFireworksVC>();
                                                  })));
    }
    void FireworksShot_fromAnimation() {
        // The count moves on even while the show is still loading, so later rockets keep their own
        // letters: if it arrives after two shots, the third still goes to index 2.
        const size_t letter = _currentFireworksShotIndex++;
        if (!_snowmanFireworksVC) return;
        // The letters take the viewer's rotation on the first shot alone, so they do not swing
        // about while the word is being written.
        if (const Transform* viewer = ViewerOf(*this); viewer && letter == 0 && _snowmanFireworksVC->CameraRotateTr)
            _snowmanFireworksVC->CameraRotateTr->SetRotation(viewer->Rotation());
        // The rocket may be ready after further shots have been counted, so its callback keeps its
        // own copy of the letter index.
        MakeVfx(FireworksRocketVfxDesc, FireworksRocketTransform, nullptr, LifetimeToken(),
                Owned(this, [this, letter](Handle<SceneObject> rocket) {
                    RocketFlyAnimation(rocket->GetComponent<TolvaneBulletViewController>(), _snowmanFireworksVC, letter,
                                       LifetimeToken())
                        .Forget();
                }));
    }

private:
    void Stir(bool isSelected) override {
        // This must be set before the clip starts, since the sound methods called from the clip
        // read it.
        _canPlaySfx = isSelected;
        // A tap draws from clips 1 to 4, the timer from 3 to 4.
        PlayOneOf(isSelected ? SHOWMAN_MIN_SPECIAL_ANIMATION_INDEX : 3, SHOWMAN_MAX_SPECIAL_ANIMATION_INDEX);
    }
    // It is static and works on handles, so it does not need the snowman once it runs. Rocket and
    // show can both vanish during the flight, which is why each handle is tested again after the
    // wait.
    static Task<> RocketFlyAnimation(Handle<TolvaneBulletViewController> rocket, Handle<SnowmanFireworksVC> show,
                                     size_t letter, CancellationToken token) {
        if (!rocket || !show) co_return;
        const Vector3 end = show->GetLetterPosition(letter);
        rocket->InitWithStartPosition(end);
        // The lambda refers to locals of this coroutine, so the ramp has to be awaited here and
        // must not be forgotten.
        co_await Ramp(ROCKET_FLY_TIME + Random::Range(-ROCKET_FLY_TIME_RANDOM_OFFSET, ROCKET_FLY_TIME_RANDOM_OFFSET),
                      token,
                      [&](float share) {
                          if (rocket) rocket->UpdateMoveBullet(end, share);
                      })
            .Quietly();
        if (rocket) rocket->OnDamage();
        if (show) show->MakeExplosionWithLetter(letter, token);
    }

    size_t _currentFireworksShotIndex = 0;
    Handle<SnowmanFireworksVC> _snowmanFireworksVC;
    bool _canPlaySfx = false;
    RunSlot _loadFireworks;

    BOOST_DESCRIBE_CLASS(SnowmanViewController, (LivingStatueViewController),
                         (SnowmanSnowfallTransform, FireworksRocketTransform, FireworksVfxDesc, FireworksRocketVfxDesc,
                          MakeSnowfallVfx_fromAnimation, MakePileSnowVfx_fromAnimation,
                          PlayWorshipAndHatAnimSfx_fromAnimation, PlayWorshipSfx_fromAnimation,
                          StartFireworks_fromAnimation, FireworksShot_fromAnimation),
                         (), ())
};

// A view class added to this group has to be named here as well to be registered.
static const AllRegistered<TournamentCupViewController, ChristmasTreeViewController, RobotSantaViewController,
                           LivingStatueViewController, JaneSnowMaidenViewController, HelloweenStatueViewController,
                           SnowmanFireworksVC, SnowmanViewController>
    registered;

} // namespace orvanta
