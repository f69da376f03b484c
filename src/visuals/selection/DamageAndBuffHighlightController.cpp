/*
 * Tints units with a hit flash and a pulsing buff glow, and changes their height for a moment on a
 * hit. The helper calls at the end make a controller for a unit when it is first needed, and its
 * Init switches the renderers to highlight materials and takes a property block. DoHighlight and
 * SetBuff only set flags and timelines, which Update steps, mixes into one colour pair and writes
 * to the renderers. Once nothing has run for the turn-off delay, Update restores the materials and
 * makes the unit drop its controller. Buff colours come from a settings asset that is read once.
 */
#include "visuals/selection/DamageAndBuffHighlightController.h"

#include "battle/combat/BattleMapObject.h"
#include "engine/scene/Resources.h"
#include "render/managers/DamageAndBuffHighlightMgr.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/MaterialPropertyBlockHolder.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

using Controller = DamageAndBuffHighlightController;
using Pair = HighlightColorPair;

static const Registered<BuffHighlightColorSchemeHolder> registered;

// Each pair is fill, then rim. The end colours have alpha 0 but keep a hue, so a fading flash
// turns to a stronger red or blue instead of going through black.
static constexpr Pair HIT_START_RED{{255, 125, 125, 255}, {255, 200, 200, 180}},
    HIT_END_RED{{255, 0, 0, 0}, {255, 0, 0, 0}};
static constexpr Pair HIT_START_BLUE{{125, 125, 255, 255}, {200, 200, 255, 180}},
    HIT_END_BLUE{{0, 125, 255, 0}, {0, 125, 255, 0}};
// Points on the scale timeline, which runs down from 1 to 0: the height is greatest at 0.6 and
// least at 0.3.
static constexpr float MAX_CULMINATION_ON_SCALE_VALUE = 0.6f, MIN_CULMINATION_ON_SCALE_VALUE = 0.3f;

// ---- Colours

static Color32 Between(Color32 from, Color32 to, float share) {
    // The difference is taken as int, so going from 255 down to 125 gives -130 and, at a share of
    // 0.5, the value 190. The share isn't clamped, and one outside 0 to 1 could leave the range of
    // a byte, so callers must keep it within.
    const auto channel = [share](uint8_t a, uint8_t b) {
        return uint8_t(Maths::ToInt(float(a) + float(b - a) * share));
    };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

Pair HighlightColorPair::LerpUnclamped(const Pair& from, const Pair& to, float t) {
    return {Between(from.fill, to.fill, t), Between(from.rim, to.rim, t)};
}

Color32 HighlightColorPair::MixByAlpha(Color32 a, Color32 b) {
    // The colour with more alpha weighs more: with alphas 180 and 60 the share of a is 0.75, and
    // the mixed alpha is 60 + 120 * 0.75 = 150. If one alpha is 0, the result is the other colour.
    // Two clear colours are handled apart, as they would divide by zero.
    return a.a + b.a == 0 ? Color32{0, 0, 0, 0} : Between(b, a, float(a.a) / float(a.a + b.a));
}

void HighlightColorPair::ApplayToMPB(PropertyBlock& block, bool useRim) const {
    const auto shares = [](Color32 c) { return Color{c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f}; };
    block.SetColor(ShaderPropertyIDHolder::HighlightColor(), shares(fill));
    // Without useRim the rim colour already in the block stays as it is.
    if (useRim) block.SetColor(ShaderPropertyIDHolder::RimColor(), shares(rim));
}

// It gives the renderers that took the highlight.
static std::vector<Handle<Renderer>> SwitchToHighlight(SceneObject& object) {
    const auto changes =
        GameObjectMaterialSwitchMgr::instance().SetupMaterialEffectToGameObject(&object, EFFECT_TYPE_ENUM::HIGHLIGHT);
    for (const Ref<EffectChangeHolder>& change : changes) {
        Material* clone = change->currentCloneEffectMaterial.Get();
        // A change without a clone has no modes to set, but it still counts when the renderers are
        // extracted below.
        if (!clone) continue;
        ShaderPropertyIDHolder::SetHighlightModeToMaterial(*clone, MaterialHighlightMode::LERP);
        ShaderPropertyIDHolder::SetRimHighlightModeToMaterial(*clone, MaterialRimHighlightMode::ON);
    }
    return GameObjectMaterialSwitchMgr::ExtractRenderArrayFromEffectChangeHolderSet(changes);
}

BuffHighlightColorSchemeHolder::~BuffHighlightColorSchemeHolder() = default;

bool BuffHighlightColorSchemeHolder::TryGetColorSchemeByType(BUFF_HIGHLIGHT_TYPE_ENUM type, Pair& culmination,
                                                             Pair& ambient) {
    struct HighlightColorScheme {
        Pair culmination, ambient;
    };
    // Built on the first call and kept for the whole run, so later changes to the asset aren't
    // seen. If the asset can't be loaded then, the map stays empty and every later lookup returns
    // false.
    static const auto s_colorSchemeMap = [] {
        std::map<BUFF_HIGHLIGHT_TYPE_ENUM, HighlightColorScheme> schemes;
        const auto* holder = Resources::Load<BuffHighlightColorSchemeHolder>(INSTANCE_PATH);
        if (!holder) return schemes;
        for (const BuffColorScheme& row : holder->ElementList) {
            const HighlightColorScheme scheme{{ToColor32(row.FillCulmination), ToColor32(row.RimCulmination)},
                                              {ToColor32(row.Fill), ToColor32(row.Rim)}};
            // emplace doesn't overwrite, so the first row of a type wins and the later one is only
            // logged.
            if (!schemes.emplace(row.Type, scheme).second) zoLog::Error("Дублирование цветовых схем");
        }
        return schemes;
    }();
    const auto found = s_colorSchemeMap.find(type);
    const bool isKnown = found != s_colorSchemeMap.end();
    culmination = isKnown ? found->second.culmination : Pair();
    ambient = isKnown ? found->second.ambient : Pair();
    return isKnown;
}

void BuffHighlightColorSchemeHolder::SetHighlightToGameObject_ForUIRender(SceneObject& sceneObject,
                                                                          BUFF_HIGHLIGHT_TYPE_ENUM type) {
    // NONE doesn't remove an earlier highlight. That takes the clear call below.
    if (type == BUFF_HIGHLIGHT_TYPE_ENUM::NONE) return;
    PropertyBlock block;
    // A type without colours still switches the materials, but the block goes out with no colours
    // set.
    if (Pair culmination, ambient; TryGetColorSchemeByType(type, culmination, ambient))
        ambient.ApplayToMPB(block, /*useRim=*/true);
    MaterialPropertyBlockHolder::Apply(block, SwitchToHighlight(sceneObject));
}

void BuffHighlightColorSchemeHolder::ClerHighlightToGameObject_ForUIRender(SceneObject& sceneObject) {
    // Removes the materials of all effects, not just the highlight, so an object with another
    // effect loses that too.
    GameObjectMaterialSwitchMgr::instance().RemoveAllEffectsMaterialFromGameObject(sceneObject);
}

// ---- The controller

DamageAndBuffHighlightController::DamageAndBuffHighlightController() = default;

DamageAndBuffHighlightController::~DamageAndBuffHighlightController() {
    // The manager was given a raw pointer, which must leave its list before the memory goes.
    DamageAndBuffHighlightMgr::instance().Unregistry(this);
}

void DamageAndBuffHighlightController::Init(BattleMapObject& battleObject, bool isEnemy, bool allowRimLight) {
    m_controllerWptr = &battleObject;
    m_isEnemy = isEnemy;
    m_allowRimLight = allowRimLight;
    SetupHighlightMaterials();
}

void DamageAndBuffHighlightController::SetupHighlightMaterials() {
    SceneObject* object = m_controllerWptr ? m_controllerWptr->GameObject() : nullptr;
    if (!object) return;
    // Earlier effect materials go first, so the highlight is set up on the base materials and a
    // second call doesn't stack on the first.
    GameObjectMaterialSwitchMgr::instance().RemoveAllEffectsMaterialFromGameObject(object);
    m_RendererArray = SwitchToHighlight(*object);
    // With no renderers there is no block. DoHighlight and SetBuff then return at once, and Update
    // skips the colours.
    if (!m_RendererArray.empty())
        MaterialPropertyBlockHolder::TakeMPB(*object, ShaderPropertyIDHolder::HighlightColor(), m_RendererArray, m_MPB);
}

void DamageAndBuffHighlightController::RestoreBaseMaterials() {
    // If the unit or its scene object is gone, only the controller's own state is reset.
    if (SceneObject* object = m_controllerWptr ? m_controllerWptr->GameObject() : nullptr) {
        const int32_t fill = ShaderPropertyIDHolder::HighlightColor();
        // The fill is cleared only when TakeBackMPB returns true, and it needs the renderer list,
        // which is why the list is emptied last.
        if (m_MPB && MaterialPropertyBlockHolder::TakeBackMPB(object, fill, m_RendererArray)) {
            m_MPB->SetColor(fill, {0, 0, 0, 0});
            MaterialPropertyBlockHolder::Apply(*m_MPB, m_RendererArray);
        }
        GameObjectMaterialSwitchMgr::instance().RemoveEffectMaterialFromGameObject(object, EFFECT_TYPE_ENUM::HIGHLIGHT);
    }
    m_MPB = nullptr;
    m_RendererArray.clear();
}

void DamageAndBuffHighlightController::ApplyScaleAbility(Transform* transform, float factor) {
    m_transform = transform;
    // A factor of 1.1 gives a peak of 1.1 and a dip of 1 - 0.1 * 0.1 = 0.99. A larger factor
    // doesn't raise the peak any further.
    m_maxScale = std::clamp(factor, 1.0f, 1.1f);
    m_minScale = 1 - (factor - 1) * 0.1f;
}

void DamageAndBuffHighlightController::DoHighlight() {
    if (m_RendererArray.empty()) return;
    m_hitHiglightNow = true;
    // Both timelines run from 1 down to 0, so a new hit during a flash starts the flash and the
    // bump over.
    m_hitFedeoutTimeLineValue = m_scaleValue = 1;
    // Only units that were given a transform change their height. The others just flash.
    m_isScaleNow = bool(m_transform);
    m_autoTurnOffRemaining = HIGHLIGHT_AUTO_TURN_OFF_DELAY;
}

void DamageAndBuffHighlightController::SetBuff(const Pair& culmination, const Pair& ambient) {
    if (m_RendererArray.empty()) return;
    // A buff that is already on keeps its place in the pulse, so repeated calls with new colours
    // don't make it jump back. Only a buff that was off starts at 0.
    if (m_buffTurnOn)
        m_buffCurrentColorPair = ambient;
    else
        m_buffTimeLineValue = 0;
    m_buffCulminationColorPair = culmination;
    m_buffAmbientColorPair = ambient;
    m_buffHighlightNow = m_buffTurnOn = true;
    m_autoTurnOffRemaining = HIGHLIGHT_AUTO_TURN_OFF_DELAY;
}

void DamageAndBuffHighlightController::StopBuff() {
    // m_buffHighlightNow stays set, so StepGlow goes on and fades the glow out. The timeline now
    // counts that fade instead of the pulse, and so it has to start at 0.
    m_buffTurnOn = false;
    m_buffTimeLineValue = 0;
}

void DamageAndBuffHighlightController::Update(float deltaTime) {
    if (m_isScaleNow) StepScale(deltaTime);
    if (m_MPB && (m_hitHiglightNow || m_buffHighlightNow)) {
        // Both steps must come before the choice below, because they may clear the flags that it
        // reads.
        const Pair flash = StepFlash(deltaTime), glow = StepGlow(deltaTime);
        // In the frame where the last effect ends, the glow is chosen and it is clear, so no tint
        // is left on the renderers.
        const Pair shown = !m_hitHiglightNow ? glow : m_buffHighlightNow ? Pair::MixByAlpha(flash, glow) : flash;
        shown.ApplayToMPB(*m_MPB, m_allowRimLight);
        MaterialPropertyBlockHolder::Apply(*m_MPB, m_RendererArray);
    }
    // The countdown moves only in frames where nothing runs, because || stops at the first true
    // flag. A new hit or buff sets it back to the full delay.
    if (m_isScaleNow || m_hitHiglightNow || m_buffHighlightNow || (m_autoTurnOffRemaining -= deltaTime) >= 0) return;
    if (auto* user = dynamic_cast<IDamageHighlightUser*>(m_controllerWptr.Get()))
        DamageHighlighFXControllerHelper::ClearDamageHighlighEffect(*user);
}

// The height goes up, below its own, and back.
void DamageAndBuffHighlightController::StepScale(float deltaTime) {
    constexpr float high = MAX_CULMINATION_ON_SCALE_VALUE, low = MIN_CULMINATION_ON_SCALE_VALUE;
    const float left = m_scaleValue = std::max(m_scaleValue - deltaTime / REDUCE_SCALE_TIME, 0.0f);
    m_isScaleNow = left > 0;
    // With a peak of 1.1 and a dip of 0.99, the height is 1 at left = 1, 1.05 at 0.8, 1.1 at 0.6,
    // 0.99 at 0.3 and 1 again at 0. The pieces meet at 0.6 and 0.3, so there is no jump, and the
    // unit ends at its own height.
    const float height = left > high  ? Maths::Lerp(m_maxScale, 1, (left - high) / (1 - high))
                         : left > low ? Maths::Lerp(m_minScale, m_maxScale, (left - low) / (high - low))
                                      : Maths::Lerp(1, m_minScale, left / low);
    // The transform may be gone before the bump ends. The timeline still runs out, so m_isScaleNow
    // doesn't hold up the turn-off.
    if (m_transform) m_transform->SetLocalScale(AtHeight(m_transform->LocalScale(), height));
}

Pair DamageAndBuffHighlightController::StepFlash(float deltaTime) {
    if (m_hitHiglightNow) m_hitHiglightNow = (m_hitFedeoutTimeLineValue -= deltaTime / HIT_REDUCE_TIME) > 0;
    if (!m_hitHiglightNow) return {};
    // The colour fades during the first half only: 0.75 left gives a blend of 0.5, and from 0.5
    // down it is 0. In the second half the flash has alpha 0, so a running buff shows through
    // alone.
    return Pair::LerpUnclamped(m_isEnemy ? HIT_END_RED : HIT_END_BLUE, m_isEnemy ? HIT_START_RED : HIT_START_BLUE,
                               std::max(0.0f, 2 * m_hitFedeoutTimeLineValue - 1));
}

Pair DamageAndBuffHighlightController::StepGlow(float deltaTime) {
    if (!m_buffHighlightNow) return {};
    if (!m_buffTurnOn) {
        const float faded = m_buffTimeLineValue += deltaTime / BUFF_FEDEOUT_TIME;
        // The step that passes 1 clears the flag and returns clear colours, which wipes the last
        // tint from the block.
        m_buffHighlightNow = faded <= 1;
        return m_buffCurrentColorPair = faded > 1 ? Pair() : Pair::LerpUnclamped(m_buffCurrentColorPair, {}, faded);
    }
    const float t = m_buffTimeLineValue = WrapAboveOne(m_buffTimeLineValue + deltaTime / BUFF_PULSE_TIME);
    const Pair &ambient = m_buffAmbientColorPair, &culmination = m_buffCulminationColorPair;
    // The factor 4 stretches a quarter of the pulse to a full blend, so t = 0.125 lies halfway to
    // the culmination. The way back below uses the same speed, and after the release point the
    // glow rests at ambient until the next pulse.
    if (t <= BUFF_ATTACK_POINT) return m_buffCurrentColorPair = Pair::LerpUnclamped(ambient, culmination, 4 * t);
    if (t > BUFF_RELEASE_POINT) return m_buffCurrentColorPair = ambient;
    return m_buffCurrentColorPair = Pair::LerpUnclamped(culmination, ambient, 4 * (t - BUFF_ATTACK_POINT));
}

// ---- What units call

using Helper = DamageHighlighFXControllerHelper;

Controller* DamageHighlighFXControllerHelper::InitDamageHighlight(IDamageHighlightUser& user) {
    auto* object = dynamic_cast<BattleMapObject*>(&user);
    // Only users that are also a BattleMapObject can have a controller. Callers must be ready for
    // null.
    if (!object) return nullptr;
    const auto controller = std::make_shared<Controller>();
    // isEnemy is always true here, so the flashes of these controllers are red.
    controller->Init(*object, /*isEnemy=*/true, user.AllowDamageRimHighlight());
    DamageAndBuffHighlightMgr::instance().Registry(controller.get());
    // The unit holds the owning pointer, while the manager and the caller only get raw ones. The
    // returned pointer is good only until the unit's instance is replaced or cleared.
    user.SetDamageAndBuffHighlightControllerInstance(controller);
    // Optional: without this interface the controller has no transform, and a hit doesn't change
    // the height.
    if (const auto* pulsing = dynamic_cast<ITolvaneDamageHighlightUserForUnit*>(&user))
        controller->ApplyScaleAbility(pulsing->DamageScaleTransform(), pulsing->DamageScaleFactor());
    return controller.get();
}

static Controller* AllowedControllerOf(IDamageHighlightUser& user) {
    if (!user.AllowDamageHighlight()) return nullptr;
    Controller* controller = user.DamageAndBuffHighlightControllerInstance();
    // Made on demand, also after Update has dropped an earlier one, so a unit has a controller
    // only around the time it is highlighted.
    return controller ? controller : Helper::InitDamageHighlight(user);
}

void DamageHighlighFXControllerHelper::ApplyDamageHighlighEffect(IDamageHighlightUser& user) {
    if (Controller* controller = AllowedControllerOf(user)) controller->DoHighlight();
}

void DamageHighlighFXControllerHelper::SetBuffImpl(IDamageHighlightUser& user, const Pair& culmination,
                                                   const Pair& ambient) {
    if (Controller* controller = AllowedControllerOf(user)) controller->SetBuff(culmination, ambient);
}

void DamageHighlighFXControllerHelper::StopBuffImpl(IDamageHighlightUser& user) {
    // Stopping neither creates a controller nor asks for permission, so a running glow can still
    // be ended after highlights were disallowed.
    if (Controller* controller = user.DamageAndBuffHighlightControllerInstance()) controller->StopBuff();
}

void DamageHighlighFXControllerHelper::OnChangeRimHiglightAllowanceImpl(IDamageHighlightUser& user) {
    // Without a controller there is nothing to update, as InitDamageHighlight asks the unit for
    // its rim permission anyway.
    if (Controller* controller = user.DamageAndBuffHighlightControllerInstance())
        controller->SetRimHiglightAllowance(user.AllowDamageRimHighlight());
}

void DamageHighlighFXControllerHelper::ClearDamageHighlighEffect(IDamageHighlightUser& user) {
    Controller* controller = user.DamageAndBuffHighlightControllerInstance();
    if (!controller) return;
    // The materials go back before the unit lets go, because the destructor only leaves the
    // manager's list and doesn't restore them.
    controller->RestoreBaseMaterials();
    user.SetDamageAndBuffHighlightControllerInstance(nullptr); // Its end takes it off the manager's list.
}

} // namespace orvanta
