/*
 * Shows a beacon in the colour and with the icon of a hero, and plays its clips in a chain:
 * pointer, then move up, then idle, each started by the event that ends the one before. Showing it
 * also starts a job that looks at the hero's control perk once a frame and sets the fill to the
 * share of the cooldown that is left. The job ends by itself when there is nothing left to wait
 * for. A class id or code of 0 means there is no hero, and then setup changes nothing.
 */
#include "visuals/bubbles/UIHeroControlBubble.h"

#include "battle/perks/ControlPerk.h"
#include "battle/perks/Perk.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/FormUtility.h"
#include "visuals/bubbles/BubbleParts.h"

namespace orvanta {

static const Registered<UIHeroControlBubble> registered;

UIHeroControlBubble::~UIHeroControlBubble() = default;

namespace {

struct Beacon {
    int32_t ClassId;
    std::string_view Icon;
    Color Tint;
};

Beacon BeaconOf(int32_t classId) {
    constexpr Color grey{0.9f, 0.9f, 0.9f, 1};
    constexpr Beacon beacons[] = {{6000, "ui_icon_beacon_hero_atlas", {0.96f, 0.77f, 0, 1}},
                                  {6100, "ui_icon_beacon_hero_raynor", {0, 0.72f, 0.96f, 1}},
                                  {6200, "ui_icon_beacon_hero_voded", grey},
                                  {6300, "ui_icon_beacon_hero_prometheus", grey},
                                  {9200, "ui_icon_beacon_hero_helios", grey}};
    for (const Beacon& beacon : beacons)
        if (beacon.ClassId == classId) return beacon;
    // An unknown class gets a white tint and no icon name, so its icon shows only if its skin has
    // one.
    return {classId, "", {1, 1, 1, 1}};
}

int64_t TimeLeft(int32_t cooldownId) {
    return Perk::PerkIsAvailableAtTime(cooldownId, StaticDependenciesHolder::SyncQueue->ServerTime());
}

} // namespace

void UIHeroControlBubble::SetupAndShow(int32_t classId, int32_t skinClassId, int32_t code) {
    if (classId == 0 || code == 0) return;
    Setup(classId, skinClassId, code);
    Show();
}

void UIHeroControlBubble::Setup(int32_t classId, int32_t skinClassId, int32_t code) {
    if (classId == 0 || code == 0) return;
    ClassId = classId;
    SkinClassId = skinClassId;
    Code = code;
    const auto show = [this](std::string_view icon) {
        // The check for an empty name comes first, so the atlas is not asked for it.
        return !icon.empty() && FormUtility::SetImageFromAtlas(HeroIcon.Get(), icon);
    };
    // The skin's own icon is tried first and the icon of the class is the fallback. Skin 6101 asks
    // for "hero_skin_beacon_6101"; if that cannot be set, or the skin is 0, the table decides. If
    // both fail, the icon is hidden.
    ShowPart(HeroIcon,
             (skinClassId > 0 && show(Format("hero_skin_beacon_{0}", skinClassId))) || show(BeaconOf(classId).Icon));
    SetupColor(classId);
}

Color UIHeroControlBubble::GetColor(int32_t classId) {
    return BeaconOf(classId).Tint;
}

void UIHeroControlBubble::SetupColor(int32_t classId) {
    for (const Handle<Image>& part : {Border, LeftArrow, TopArrow, RightArrow, DownArrow, BigArrow})
        if (part) part->SetColor(GetColor(classId));
}

void UIHeroControlBubble::Show() {
    Root->SetActive(true);
    AnimationComponent->Play(PointerAnimationId);
    StartPerkCooldownJob();
}

void UIHeroControlBubble::Hide() {
    AnimationComponent->Stop();
    Root->SetActive(false);
}

void UIHeroControlBubble::PointerAnimationCompleted() {
    AnimationComponent->Play(UpMoveAnimationId);
}

void UIHeroControlBubble::UpMoveAnimationCompleted() {
    AnimationComponent->Play(IddleAnimationId);
}

int32_t UIHeroControlBubble::GetHeroPerkCode(int32_t heroCode) {
    return DictionaryUtils::GetIntOrDefault(StaticDependenciesHolder::ConfigQueryHelpers->GetConfigHeroByCode(heroCode),
                                            "control_perk_code", 0);
}

int32_t UIHeroControlBubble::GetHeroPerkCooldownId(int32_t heroCode) {
    const int32_t perkCode = GetHeroPerkCode(heroCode);
    // A hero without a control perk gives 0, which the cooldown job takes as a reason to stop.
    return perkCode == 0 ? 0 : ControlPerk::GetHeroControlPerkCooldownId(perkCode, heroCode);
}

// A cooldown is as long as what was left of it when it was first seen.
void UIHeroControlBubble::ControlPerkCooldownValues() {
    _heroPerkCooldownId = GetHeroPerkCooldownId(Code);
    if (_heroPerkCooldownId == 0) return;
    const int64_t readyAt = Perk::PerkAvailableAt(_heroPerkCooldownId);
    // The period is stored only when the ready time changes. If 8000 ms are left when a new ready
    // time is first seen, the period stays 8000, and at 2000 ms left the fill is 2000 / 8000 =
    // 0.25.
    if (std::exchange(_perkCooldownAt, readyAt) != readyAt) _cooldownPeriod = TimeLeft(_heroPerkCooldownId);
}

void UIHeroControlBubble::StartPerkCooldownJob() {
    // A running job is left alone. It reads Code again on each pass, so it follows a change of
    // hero without a restart.
    if (!_perkCooldownJob.IsRunning()) ShowPerkCooldown(_perkCooldownJob.Restart({DestroyToken()})).Forget();
}

void UIHeroControlBubble::ReleasePerkCooldownJob() {
    if (PerkCooldownBack) PerkCooldownBack->SetFillAmount(0);
    _perkCooldownJob.Cancel();
}

Task<> UIHeroControlBubble::ShowPerkCooldown(CancellationToken token) {
    for (; Code != 0; co_await Frame::Next(token)) {
        ControlPerkCooldownValues();
        // The test for a period of 0 also protects the division below.
        if (_heroPerkCooldownId == 0 || _cooldownPeriod == 0 || TimeLeft(_heroPerkCooldownId) < 1) break;
        PerkCooldownBack->SetFillAmount(float(TimeLeft(_heroPerkCooldownId)) / float(_cooldownPeriod));
    }
    // Reached when the loop ends normally, to empty the fill, which would otherwise keep its last
    // value.
    ReleasePerkCooldownJob();
}

} // namespace orvanta
