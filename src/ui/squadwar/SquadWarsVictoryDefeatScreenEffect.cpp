/*
 * Plays the full-screen effect that announces a won or lost squad war before the results appear.
 * Accept has to take the parameters before Play, which changes the scene light, arranges the
 * picture for the winner's side, starts the show animation and sets off the timed Run. Run calls
 * BeforeDoorsOpenedCallback after a first delay and Hide after a second. ResetEffect undoes the
 * light and makes the callback if Run did not get that far.
 */
#include "ui/squadwar/SquadWarsVictoryDefeatScreenEffect.h"

#include "config/texts/FormSquadWarMainConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Effect = SquadWarsVictoryDefeatScreenEffect;
using Texts = GlobalConstants::FormSquadWarMainConstants;

static const Registered<Effect> effect;

SquadWarsVictoryDefeatScreenEffect::SquadWarsVictoryDefeatScreenEffect() {
    SwitchShowInt = ANIM_PARAM_ACTION_SHOW;
    SwitchHideInt = ANIM_PARAM_ACTION_HIDE;
}

SquadWarsVictoryDefeatScreenEffect::~SquadWarsVictoryDefeatScreenEffect() = default;

bool SquadWarsVictoryDefeatScreenEffect::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersSquadWarsResultEffectData>(parameters);
    // Play dereferences the parameters and both squads without asking again, so it may run only
    // after this has returned true.
    return _effectParams && _effectParams->PlayerSquad && _effectParams->EnemySquad;
}

void SquadWarsVictoryDefeatScreenEffect::Play() {
    const bool won = _effectParams->PlayerVictory;
    const SquadInfo &ours = *_effectParams->PlayerSquad, &enemies = *_effectParams->EnemySquad;
    ChangeLight();
    // Has to precede ShowBadge, which reads the default scales recorded here.
    Arrange(won);
    SetShown(LabelPlayerSquadVictory, won);
    SetShown(LabelPlayerSquadDefeat, !won);
    SetShown(LabelEnemySquadVictory, !won);
    SetShown(LabelEnemySquadDefeat, won);
    (won ? TxtPlayerSquadNameVictory : TxtPlayerSquadNameDefeat)->SetText(ours.name);
    (won ? TxtEnemySquadNameDefeat : TxtEnemySquadNameVictory)->SetText(enemies.name);
    // The first list shows the winner's badge and the second the loser's, whichever of them is
    // ours.
    ShowBadge(BadgesVictory, (won ? ours : enemies).badge, !won);
    ShowBadge(BadgesDefeat, (won ? enemies : ours).badge, !won);
    TxtVictory->SetText(Texts::SquadsWarResultVictory);
    TxtDefeat->SetText(Texts::SquadsWarResultDefeat);
    PlayState(SwitchShowInt);
    Run(RestartRun()).Forget();
}

void SquadWarsVictoryDefeatScreenEffect::ChangeLight() {
    RenderSettings& light = RenderSettings::Current();
    // Saved only once, or a second Play before ResetEffect would take the effect's own light for
    // that of the map.
    if (!_sceneLight) _sceneLight = light;
    light.Ambient = AmbientMode;
    light.AmbientColor = AmbientColor;
    light.ReflectionIntensity = ReflectionIntensity;
}

void SquadWarsVictoryDefeatScreenEffect::Arrange(bool playerVictory) {
    const auto sizesOf = [](const Parts& parts) {
        std::vector<Vector3> sizes;
        for (const Handle<Transform>& part : parts) sizes.push_back(part ? part->LocalScale() : Vector3{1, 1, 1});
        return sizes;
    };
    // The sizes are recorded before anything is flipped, and only the first time, since later the
    // parts may already be mirrored.
    if (_dontMirrorDefaultScale.empty()) _dontMirrorDefaultScale = sizesOf(DontMirror);
    if (_badgesDefeatDefaultScale.empty()) _badgesDefeatDefaultScale = sizesOf(BadgesDefeat);
    const float side = playerVictory ? 1 : -1;
    TrMirror->SetLocalScale({side, 1, 1});
    for (size_t i = 0; i < DontMirror.size(); ++i) {
        const Vector3& size = _dontMirrorDefaultScale[i];
        // A part under TrMirror is flipped twice, so it still reads the right way: -1 times -1.2
        // is 1.2. Starting from the default size keeps repeated plays from adding up.
        DontMirror[i]->SetLocalScale({side * size.x, size.y, size.z});
    }
}

int32_t SquadWarsVictoryDefeatScreenEffect::NumberOf(const Ref<Badge>& badge) {
    const std::string picture = badge ? badge->SquadBadge.Image.value_or("") : "";
    constexpr int32_t inOrder = 14;
    // Numbers start at 1 and 0 means no known badge. "image_3" gives 3, "image_18" follows the
    // unbroken run as 15, and "image_16" gives 0.
    for (int32_t number = 1; number <= inOrder; ++number)
        if (picture == "image_" + std::to_string(number)) return number;
    return picture == "image_18" ? inOrder + 1 : 0;
}

void SquadWarsVictoryDefeatScreenEffect::ShowBadge(const Parts& badges, const Ref<Badge>& badge,
                                                   bool isMirrored) const {
    // All are hidden first, so the badge of an earlier play does not remain beside the new one.
    for (const Handle<Transform>& one : badges) SetShown(one, false);
    const int32_t number = NumberOf(badge);
    if (number > std::ssize(badges))
        zoLog::Warn(this, "Отсутствует бейдж отряда - неправильный номер: " + std::to_string(number));
    // Without a usable number no badge is shown and the effect goes on.
    if (number == 0 || number > std::ssize(badges) || !badges[number - 1]) return;
    Vector3 size = _badgesDefeatDefaultScale.at(number - 1);
    if (isMirrored && DontMirrorBadges) size.x = -size.x;
    badges[number - 1]->SetLocalScale(size);
    SetShown(badges[number - 1], true);
}

Task<> SquadWarsVictoryDefeatScreenEffect::Run(CancellationToken token) {
    // A cancelled wait leaves the callback in place for ResetEffect to make.
    if (co_await Frame::Delay(float(DelayAfterShow), TimeKind::Unscaled, token).Quietly()) co_return;
    // The callback is taken out before it is called, so ResetEffect cannot make it a second time.
    std::exchange(_effectParams->BeforeDoorsOpenedCallback, {})();
    if (!co_await Frame::Delay(float(DelayBeforeHide), TimeKind::Unscaled, token).Quietly()) Hide();
}

void SquadWarsVictoryDefeatScreenEffect::StartSparking() {
    // Restarting ends an earlier loop, so two never run at once, and the destroy token ends it
    // along with the object.
    Stir(_idle.Restart({DestroyToken()})).Forget();
}

Task<> SquadWarsVictoryDefeatScreenEffect::Stir(CancellationToken token) {
    const auto count = int32_t(IdleAnimators.size());
    if (count == 0) co_return;
    for (int32_t repetitions = 0;;) {
        int32_t next = Random::Range(0, count);
        // Draws again once the same animator has had its repetitions: with a maximum of 1 it may
        // play twice in a row within a run, but not three times. A single animator is exempt, as
        // the loop would never find another.
        while (count > 1 && next == _previousIdleAnim && repetitions >= IdleAnimationMaxRepetitions)
            next = Random::Range(0, count);
        repetitions = next == _previousIdleAnim ? repetitions + 1 : 0;
        _previousIdleAnim = next;
        IdleAnimators[next]->SetTrigger(ANIM_TRIGGER_DO);
        const float delay = Random::Range(IdleAnimationsDelayMinMax.x, IdleAnimationsDelayMinMax.y);
        // Not awaited Quietly, as cancelling this wait is the only way out of the endless loop.
        co_await Frame::Delay(delay, TimeKind::Unscaled, token);
    }
}

void SquadWarsVictoryDefeatScreenEffect::Hide() {
    // Cancels a Run that is still waiting, so that it cannot hide the effect again later.
    RestartRun();
    _idle.Cancel();
    if (!PlayState(SwitchHideInt)) Stop(); // Nothing would tell its end.
}

void SquadWarsVictoryDefeatScreenEffect::OnHiddenHandler() {
    Stop();
}

// Whatever ends it, the map has its light again and the results are shown.
void SquadWarsVictoryDefeatScreenEffect::ResetEffect() {
    _idle.Cancel();
    // Emptying the saved light makes a second reset harmless and lets the next Play save it
    // afresh.
    if (const auto former = std::exchange(_sceneLight, std::nullopt)) {
        RenderSettings& light = RenderSettings::Current();
        light.Ambient = former->Ambient;
        light.AmbientColor = former->AmbientColor;
        light.ReflectionIntensity = former->ReflectionIntensity;
    }
    // The parameters are cleared before the callback runs, so a reset started from within it finds
    // nothing left to do.
    if (const auto ended = std::exchange(_effectParams, nullptr)) std::exchange(ended->BeforeDoorsOpenedCallback, {})();
}

} // namespace orvanta
