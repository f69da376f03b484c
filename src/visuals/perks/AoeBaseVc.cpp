/*
 * Creates the area effect of a perk and runs the sounds, progress ring and animations on such
 * effects. The creator waits, picks the nearest prepared size, scales the effect to the wanted
 * range and calls Init on the view it finds there. Init then starts the timed work under one
 * token, which OnDisable cancels.
 */
#include "visuals/perks/AoeBaseVc.h"

#include "battle/objects/MapObject.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/perks/AoeWithTimeoutProgressCreatorVcBase.h"

namespace orvanta {

static const AllRegistered<AoeBaseVc, AoeWithTimeoutProgressVc, AoeVfxVC, AoeRangeArrayDesc,
                           AoeWithTimeoutProgressCreatorVcBase>
    registered;

AoeBaseVc::~AoeBaseVc() = default;
AoeWithTimeoutProgressVc::~AoeWithTimeoutProgressVc() = default;
AoeVfxVC::~AoeVfxVC() = default;
AoeRangeArrayDesc::~AoeRangeArrayDesc() = default;
AoeWithTimeoutProgressCreatorVcBase::~AoeWithTimeoutProgressCreatorVcBase() = default;

void AoeBaseVc::Init(const Timing& timing, const Callback<void(AoeBaseVc&)>& onLoadCompliteAction) {
    _workToken = _work.Restart({DestroyToken()});
    // The caller's action comes before InitImpl, so what it sets on the view is in place when the
    // derived class starts.
    onLoadCompliteAction(*this);
    InitImpl(timing, _workToken);
    PlayAbilitySound(timing, _workToken).Forget();
}

void AoeBaseVc::OnDisable() {
    // Work is cancelled before the helper is destroyed, because PlayAbilitySound uses the helper
    // again after its second wait.
    _work.Cancel();
    _loopSoundHelper.reset();
}

Task<> AoeBaseVc::PlayAbilitySound(Timing timing, CancellationToken token) {
    co_await WaitSeconds(timing.progressStartDelay, token);
    _loopSoundHelper.emplace(AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End, GetTransform(),
                             /*isForUI=*/false);
    _loopSoundHelper->PlayStartSound();
    _loopSoundHelper->PlayLoopSound();
    co_await WaitSeconds(timing.abilityTimelenght, token);
    _loopSoundHelper->StopLoopSound();
}

Task<> AoeWithTimeoutProgressVc::ShowProgress(Timing timing, CancellationToken token) {
    const auto show = [this](float share) {
        // The mask offset falls as the share grows: 0.5 at the start, 0 halfway and -0.5 at the
        // end. The closing call with 1.5 moves it on to -1.
        SetOnRenderer(ProgressRenderer, ShaderPropertyIDHolder::MaskTextureUV(), Vector4{1, 1, 0.5f - share, 0});
    };
    show(0);
    co_await WaitSeconds(timing.progressStartDelay, token);
    co_await Ramp(timing.abilityTimelenght, token, Owned(this, show));
    show(1.5f);
    PlayState(AnimatorVc, 1);
}

void AoeVfxVC::StartAbilityShieldAnimation(bool isForUI) {
    PlayState(AnimatorVC, START_ABILITY_ANIM_INDEX);
    // An existing helper is used again, so the isForUI of the first start holds until Dispose. In
    // the UI the loop is left out.
    if (!_loopSoundHelper)
        _loopSoundHelper.emplace(AbilitySoundName_Start, AbilitySoundName_Loop, AbilitySoundName_End, GetTransform(),
                                 isForUI);
    _loopSoundHelper->PlayStartSound();
    if (!isForUI) _loopSoundHelper->PlayLoopSound();
}

void AoeVfxVC::Stop(int32_t state) {
    PlayState(AnimatorVC, state);
    // OnEnable gets here through the idle state before any start has made a helper.
    if (_loopSoundHelper) _loopSoundHelper->StopLoopSound();
}

bool AoeRangeArrayDesc::TryFindReferenceRange(float range, std::string& sufix, float& referenceRange) const {
    const AoeRangeDesc* best = nullptr;
    // With sizes 2 and 4 and a wanted range of 3, both are 1 away, and the <= lets 4 replace 2. An
    // empty list gives false, an empty suffix and 0.
    for (const AoeRangeDesc& size : AvalibleAoeRages)
        if (!best || std::abs(size.Range - range) <= std::abs(best->Range - range)) best = &size;
    sufix = best ? best->Sufix : "";
    referenceRange = best ? best->Range : 0;
    return best;
}

void AoeWithTimeoutProgressCreatorVcBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    if (ParentLogicObj() && ParentLogicObj()->IsBattleOrReplay() && AoeDesc && AoeVfxDescHolder)
        CreateArea(GetAoeParams()).Forget();
}

// The area outlives this view, but not the map.
Task<> AoeWithTimeoutProgressCreatorVcBase::CreateArea(AoeParamsStruct params) {
    const Handle<MapObject> perk = ParentLogicObj();
    // The position is copied now in case the view is gone after the delay; if it still lives, a
    // fresh one is read.
    Vector3 position = GetTransform().Position();
    const CancellationToken life = LifetimeToken();
    CancellationToken token = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken().value_or(life);
    co_await WaitSeconds(params.createDelay, token);
    if (!life.IsCancelled()) position = GetTransform().Position();

    std::string sufix;
    float reference = 0;
    if (!AoeDesc || !AoeVfxDescHolder || !AoeDesc->TryFindReferenceRange(params.range, sufix, reference)) co_return;
    // The reference divides the range below, so 0 has to stop here.
    if (reference <= 0) co_return zoLog::Error(this, "The reference range of an area is 0");
    VfxInstantiateProperties area = AoeVfxDescHolder->Desc;
    area.Name += sufix;
    area.Offset = {position + Vector3{0, 0.1f, 0}};
    // With 5 s of activity and the default wait of 2 s the effect lives for 7 s.
    area.OverrideLifetime = params.activeTimelenght + params.waitBeforeDestroy;
    if (SceneObject* followed = params.linkToParent && perk ? perk->GameObject() : nullptr) {
        // A linked area follows the perk's object and ends with it instead of with the map, and
        // the world offset is dropped in favour of the parent.
        token = perk->GameObjectToken;
        area.ParentTransform = &followed->GetTransform();
        area.LinkToParent = true;
        area.VfxUser = followed;
        area.Offset.reset();
    }
    // A range of 3 made from a reference of 2 gives a scale of 1.5 on the ground axes, while the
    // height stays 1. The parameters are copied, since the callback may run after this task has
    // ended.
    MakeVfx(area, token, [params, scale = params.range / reference](Handle<SceneObject> effect) {
        effect->GetTransform().SetLocalScale({scale, 1, scale});
        if (AoeBaseVc* view = effect->GetComponent<AoeBaseVc>())
            view->Init({params.progressStartDelay, params.activeTimelenght, params.chargeDelay, params.attackSpeed,
                        params.attacksBeforeDie, params.isDefender},
                       params.onCreateCompliteAction);
    });
    PlaySoundAt(AoeVfxDescHolder->SoundName, position);
}

} // namespace orvanta
