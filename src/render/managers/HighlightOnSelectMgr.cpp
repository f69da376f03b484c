/*
 * Makes an object's renderers glow through cloned materials and a shared property block. A start
 * puts one helper for the object into the map; its coroutine takes the renderers, plays the first
 * curve once and, for a selection, repeats the pulse curve until it is stopped. The clones only
 * have the shader modes switched on, while the colours go through the block on each frame, and
 * other effects on the object may hold that block too. A stop takes the helper out of the map,
 * cancels the coroutine and gives materials and block back.
 */
#include "render/managers/HighlightOnSelectMgr.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/MaterialPropertyBlockHolder.h"

namespace orvanta {

static const Registered<HiglightOnSelectPropHolder> registered;

HiglightOnSelectPropHolder::~HiglightOnSelectPropHolder() = default;

// _MPB doubles as the sign that the highlight is on: TakeRenderers fills it, ForceStopHiglight
// empties it, and both loops in Play run only while it is there.
class HighlightOnSelectMgr::HiglightObjectHelper : public RefCounted {
public:
    // The part of the first curve after which the object's name appears
    static constexpr float UPDATE_BUBBLE_ANIMATION_TIME = 0.5f;

    explicit HiglightObjectHelper(SceneObject& object) : _gameObj(&object) {}
    bool IsAlive() const { return static_cast<bool>(_gameObj); }

    Task<> Play(Ref<HiglightOnSelectPropHolder> settings, bool pulses, Callback<void()> updateBubble) {
        // Without settings, or when no renderer takes the effect, nothing glows. The helper still
        // stays in the map, so further starts for the object do nothing until a stop.
        if (!settings || !TakeRenderers()) co_return;
        // The token is tied to the object's end as well as to the stop.
        const CancellationToken token = _animation.Restart({_gameObj->DestroyToken()});
        const float length = settings->HighlightCurve.Length();
        // The test sees the time of the previous frame, so the curve is read at or past its end
        // before the loop leaves: with a length of 1 and frames of 0.4 it is read at 0.4, 0.8 and
        // 1.2. The bubble callback runs on each frame past the half, here at 0.8 and 1.2, so it
        // must bear repeated calls.
        for (float time = 0; time <= length && _MPB;) {
            time += Time::Delta();
            Show(*settings, settings->HighlightCurve.Evaluate(time));
            if (time > length * UPDATE_BUBBLE_ANIMATION_TIME) updateBubble();
            co_await Frame::Next(token);
        }
        const float period = settings->HighlightPulseCurve.Length();
        // A curve without length has no period to wrap by, so it gives no pulse. With a period of
        // 2, a time of 1.9 and a frame of 0.3 lead to 0.2.
        for (float time = 0; pulses && period > 0 && _MPB;) {
            time = Maths::Repeat(time + Time::Delta(), period);
            Show(*settings, settings->HighlightPulseCurve.Evaluate(time));
            co_await Frame::Next(token);
        }
    }

    void ForceStopHiglight() {
        // Cancelled first, so that Play does not go on writing a glow while the renderers are
        // being given back.
        _animation.Cancel();
        GameObjectMaterialSwitchMgr::instance().RemoveEffectMaterialFromGameObject(_gameObj.Get(),
                                                                                   EFFECT_TYPE_ENUM::HIGHLIGHT);
        // The other users of the block get their values back, without the glow.
        if (_MPB && GiveBack(_renderArray)) Apply({0, 0, 0, 0}, {0, 0, 0, 0});
        _renderArray.clear();
        _MPB = nullptr;
    }

    // The child's renderers leave _renderArray before the block is applied, so the zeros are set
    // on the remaining ones only; there the glow returns with the next Show while Play still runs.
    // The cloned materials of the child stay until the whole highlight is stopped.
    void RemoveHighlightFromChildObject(const SceneObject& child) {
        if (!_MPB) return;
        std::vector<Handle<Renderer>> leaving;
        for (Renderer* renderer : child.GetComponentsBelow<Renderer>(Search::WithInactive)) {
            if (std::erase(_renderArray, renderer) > 0) leaving.push_back(renderer);
        }
        GiveBack(leaving);
        Apply({0, 0, 0, 0}, {0, 0, 0, 0});
    }

private:
    bool TakeRenderers() {
        const auto holders = GameObjectMaterialSwitchMgr::instance().SetupMaterialEffectToGameObject(
            _gameObj.Get(), EFFECT_TYPE_ENUM::HIGHLIGHT);
        if (holders.empty()) return false;
        _renderArray = GameObjectMaterialSwitchMgr::ExtractRenderArrayFromEffectChangeHolderSet(holders);
        // The use is counted under the RimColor id alone, although the highlight colour is written
        // as well. GiveBack must name the same id, or the count would not fall.
        MaterialPropertyBlockHolder::TakeMPB(*_gameObj, ShaderPropertyIDHolder::RimColor(), _renderArray, _MPB);
        for (const Ref<EffectChangeHolder>& holder : holders) {
            // Relies on the setup above having been called with its default, which clones the
            // material.
            Material& clone = *holder->currentCloneEffectMaterial;
            ShaderPropertyIDHolder::SetHighlightModeToMaterial(clone, MaterialHighlightMode::ADD);
            ShaderPropertyIDHolder::SetRimHighlightModeToMaterial(clone, MaterialRimHighlightMode::ON);
        }
        return true;
    }

    bool GiveBack(MaterialPropertyBlockHolder::Renderers renderers) {
        return MaterialPropertyBlockHolder::TakeBackMPB(_gameObj.Get(), ShaderPropertyIDHolder::RimColor(), renderers);
    }

    void Show(const HiglightOnSelectPropHolder& settings, float strength) {
        Color glow = settings.HiglightColor;
        // Only the alpha of the glow follows the curve, so 0.8 at a strength of 0.5 gives 0.4. The
        // rim colour is passed on unscaled.
        glow.a *= strength;
        Apply(glow, settings.RimHiglightColor);
    }

    void Apply(const Color& glow, const Color& rim) {
        _MPB->SetColor(ShaderPropertyIDHolder::HighlightColor(), glow);
        _MPB->SetColor(ShaderPropertyIDHolder::RimColor(), rim);
        MaterialPropertyBlockHolder::Apply(*_MPB, _renderArray);
    }

    Handle<SceneObject> _gameObj;
    std::vector<Handle<Renderer>> _renderArray;
    Ref<PropertyBlock> _MPB;
    RunSlot _animation;
};

HighlightOnSelectMgr::HighlightOnSelectMgr() = default;
HighlightOnSelectMgr::~HighlightOnSelectMgr() = default;

void HighlightOnSelectMgr::OnMgrCreated() {
    m_highlightOnSelectPropHolder = Resources::Load<HiglightOnSelectPropHolder>("Other/HiglightOnSelectPropHolder");
    m_highlightUnderCursortPropHolder =
        Resources::Load<HiglightOnSelectPropHolder>("Other/HiglightUnderCursorPropHolder");
}

void HighlightOnSelectMgr::StartHiglightSelectForObject(SceneObject* in_obj) {
    StartHiglightForObject(in_obj, HighlightType::Select, {});
}

void HighlightOnSelectMgr::StartHiglightUnderCursorForObject(SceneObject* in_obj, Callback<void()> updateBubbleAction) {
    StartHiglightForObject(in_obj, HighlightType::UnderCursor, std::move(updateBubbleAction));
}

void HighlightOnSelectMgr::StartHiglightForObject(SceneObject* in_obj, HighlightType highlightType,
                                                  Callback<void()> updateBubbleAction) {
    // The keys are plain addresses. Entries of ended objects go first, or a new object at a reused
    // address would be taken for one that is already highlighted.
    std::erase_if(m_higlightDictionary, [](const auto& entry) { return !entry.second->IsAlive(); });
    if (!in_obj || m_higlightDictionary.contains(in_obj)) return;
    const auto highlight = m_higlightDictionary[in_obj] = New<HiglightObjectHelper>(*in_obj);
    const bool isSelection = highlightType == HighlightType::Select;
    highlight
        ->Play(isSelection ? m_highlightOnSelectPropHolder : m_highlightUnderCursortPropHolder, /*pulses=*/isSelection,
               std::move(updateBubbleAction))
        .Forget();
}

void HighlightOnSelectMgr::StopHiglightSelectForObject(const SceneObject* obj) {
    // Extracting lets the object be highlighted again, and the node keeps the helper alive until
    // its stop is done. An unknown object gives an empty node and nothing happens.
    if (const auto highlight = m_higlightDictionary.extract(obj)) highlight.mapped()->ForceStopHiglight();
}

void HighlightOnSelectMgr::RemoveHighlightFromChildObject(const SceneObject* in_obj, const SceneObject* in_childObj) {
    const auto highlight = m_higlightDictionary.find(in_obj);
    if (in_childObj && highlight != m_higlightDictionary.end())
        highlight->second->RemoveHighlightFromChildObject(*in_childObj);
}

} // namespace orvanta
