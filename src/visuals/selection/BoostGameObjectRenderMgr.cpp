/*
 * Makes boosted objects glow by adding a material to their renderers and driving two shader values
 * from curves. The settings asset is loaded after init, and only once it is there does the
 * per-frame update start and can objects be registered. Each registered object gets a helper that
 * runs from fade-in to a loop and, when unregistered, to a fade-out. BoostUpdate steps the helpers
 * and erases those that have ended, and a helper's destructor takes the material off again.
 * Objects whose effects controller is an IBoostableVC show the boost themselves and get no helper.
 */
#include "visuals/selection/BoostGameObjectRenderMgr.h"

#include "battle/objects/MapObject.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/MaterialPropertyBlockHolder.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

class BoostPropHolder : public DataAsset { // Each curve runs over the share of its phase.
public:
    Handle<Material> TargetMaterial;
    // Lengths of the three phases, in the unit of the deltaTime given to Update. The curves are
    // read from 0 to 1 whatever the length.
    float FadeinTimelenght = 1, LoopTimelenght = 1, FadeoutTimelenght = 1;
    AnimationCurve FadeinHighlightAnimationCurve, FadeinRimHighlightAnimationCurve, LoopHighlightAnimationCurve,
        LoopRimHighlightAnimationCurve, FadeoutHighlightAnimationCurve, FadeoutRimHighlightAnimationCurve;

    BOOST_DESCRIBE_CLASS(BoostPropHolder, (DataAsset),
                         (TargetMaterial, FadeinTimelenght, LoopTimelenght, FadeoutTimelenght,
                          FadeinHighlightAnimationCurve, FadeinRimHighlightAnimationCurve, LoopHighlightAnimationCurve,
                          LoopRimHighlightAnimationCurve, FadeoutHighlightAnimationCurve,
                          FadeoutRimHighlightAnimationCurve),
                         (), ())
};

static const Registered<BoostPropHolder> registered;

class BoostGameObjectRenderMgr::BoostHelpInfo { // the glow of one object
public:
    enum EFFECT_STATE_ENUM { DISABLE, FADEIN, ENABLE, FADEOUT, DISABLE_BECAUSE_RENDERS_EMPTY };

    BoostHelpInfo(const MapObject& object, Handle<BoostPropHolder> settings)
        : _propHolder(settings)
        , _gameObjWptr(object.GetGameObjectWithOverridesCheck()) {
        // Without a scene object the state stays DISABLE and there is no block, so the next
        // BoostUpdate erases this entry.
        if (!_gameObjWptr) return;
        _boostRendersArray = GameObjectMaterialSwitchMgr::instance().GetRendersWithShadersAvalibleForThisEffect(
            _gameObjWptr.Get(), EFFECT_TYPE_ENUM::BOOST, /*in_withAlredyUsedByAnotherEffects=*/true);
        if (_boostRendersArray.empty()) {
            // Unlike DISABLE, this state survives BoostUpdate. The entry stays until the object is
            // unregistered, and registering it again finds the entry and doesn't search for
            // renderers once more.
            m_currentState = DISABLE_BECAUSE_RENDERS_EMPTY;
            return;
        }
        MaterialPropertyBlockHolder::TakeMPB(*_gameObjWptr, Level(), _boostRendersArray, _MPB);
        GameObjectMaterialSwitchMgr::SetAdditionalMaterial(true, settings->TargetMaterial.Get(), _boostRendersArray);
    }

    ~BoostHelpInfo() {
        // No block means that the constructor stopped before it added the material, so there is
        // nothing to undo.
        if (!_MPB) return;
        // The zeros are written only if the scene object still exists and TakeBackMPB returns
        // true.
        if (_gameObjWptr && MaterialPropertyBlockHolder::TakeBackMPB(_gameObjWptr.Get(), Level(), _boostRendersArray))
            Show(0, 0);
        if (_propHolder)
            GameObjectMaterialSwitchMgr::SetAdditionalMaterial(false, _propHolder->TargetMaterial.Get(),
                                                               _boostRendersArray);
    }

    EFFECT_STATE_ENUM State() const { return m_currentState; }

    void SetState(EFFECT_STATE_ENUM state) {
        // A request for the current state doesn't restart its phase, and a fade-in asked for
        // during the loop is ignored, so repeated registering doesn't make the glow flicker.
        if (!_MPB || state == m_currentState || (state == FADEIN && m_currentState == ENABLE)) return;
        m_currentAnimationTime = 0;
        m_currentState = state;
        // Shows the start of the new phase at once instead of leaving the old values until the
        // next frame.
        Update(0);
    }

    void Update(float deltaTime) {
        if (!_MPB || !_propHolder || m_currentState == DISABLE) return;
        const BoostPropHolder& look = *_propHolder;
        // A reference, so that the wrapped time of the loop below is stored in the member as well.
        float& time = m_currentAnimationTime += deltaTime;
        const auto show = [&](float length, const AnimationCurve& level, const AnimationCurve& rim) {
            // A phase of length 0 shows the end of its curves, which also avoids a division by
            // zero.
            const float share = length > 0 ? time / length : 1;
            Show(level.Evaluate(share), rim.Evaluate(share));
        };
        if (m_currentState == ENABLE) {
            // With a loop of 2 and a time of 2.5 the time wraps to 0.5, and the curves are read at
            // 0.25.
            time = look.LoopTimelenght > 0 ? Maths::Repeat(time, look.LoopTimelenght) : 0;
            show(look.LoopTimelenght, look.LoopHighlightAnimationCurve, look.LoopRimHighlightAnimationCurve);
        } else if (m_currentState == FADEIN) {
            // SetState puts the time back to 0 and calls Update again for the loop, so the part of
            // the frame beyond the fade-in is dropped.
            if (time > look.FadeinTimelenght) return SetState(ENABLE);
            show(look.FadeinTimelenght, look.FadeinHighlightAnimationCurve, look.FadeinRimHighlightAnimationCurve);
        } else {
            // Only FADEOUT gets here, as the state for empty renderers has no block and has
            // returned above. DISABLE marks the entry for BoostUpdate to erase.
            if (time > look.FadeoutTimelenght) return SetState(DISABLE);
            show(look.FadeoutTimelenght, look.FadeoutHighlightAnimationCurve, look.FadeoutRimHighlightAnimationCurve);
        }
    }

private:
    static int32_t Level() {
        static const int32_t id = Shader::PropertyId("_HighlightLevel");
        return id;
    }

    void Show(float level, float rim) {
        static const int32_t rimId = Shader::PropertyId("_HexagonRimHiglight");
        _MPB->SetFloat(Level(), level);
        _MPB->SetFloat(rimId, rim);
        MaterialPropertyBlockHolder::Apply(*_MPB, _boostRendersArray);
    }

    Handle<BoostPropHolder> _propHolder;
    Handle<SceneObject> _gameObjWptr;
    std::vector<Handle<Renderer>> _boostRendersArray;
    Ref<PropertyBlock> _MPB; // none: there is nothing to show it on
    float m_currentAnimationTime = 0;
    EFFECT_STATE_ENUM m_currentState = DISABLE;
};

BoostGameObjectRenderMgr::BoostGameObjectRenderMgr() = default;
BoostGameObjectRenderMgr::~BoostGameObjectRenderMgr() = default;

Task<> BoostGameObjectRenderMgr::OnAfterInitAsync() {
    // In the replay checker the settings stay null, so no update runs and RegisterMapObject turns
    // every object away.
    if (PlatformHelper::IsReplayChecker) co_return;
    try {
        // The load is kept in a member because it holds the asset, while _propHolder is only a
        // handle to it.
        _load = AssetCatalogue::Load<BoostPropHolder>(std::string(BOOST_PROP_HOLDER_PATH_NAME));
        _propHolder = co_await _load.Wait();
    } catch (...) {
        zoLog::Error(Format("Loading {0} failed", BOOST_PROP_HOLDER_PATH_NAME), std::current_exception());
    }
    // After a failed load there can be no entries, so the update isn't started.
    if (_propHolder) EveryFrame({this, &BoostGameObjectRenderMgr::BoostUpdate}, _updates.Restart()).Forget();
}

static IBoostableVC* OwnBoostOf(const MapObject& object) {
    return dynamic_cast<IBoostableVC*>(object.EffectsController.Get());
}

void BoostGameObjectRenderMgr::RegisterMapObject(MapObject& object, bool withFadeIn) {
    // This also catches calls that come before the load has ended. They aren't kept for later, so
    // the caller has to register again.
    if (!_propHolder)
        return zoLog::Error("BoostGameObjectRenderMgr", "Bug: try add Boost, but BoostPropHolder not exist");
    if (IBoostableVC* view = OwnBoostOf(object)) return view->SetBoostState(true);
    // The address serves only as a key and is never followed. An object in the loop phase stays
    // here until UnregisterMapObject or ClearAll, so it must be unregistered before it goes, or a
    // new object at the same address would find the old entry.
    std::unique_ptr<BoostHelpInfo>& entry = _boostHelperHashtable[&object];
    if (!entry) entry = std::make_unique<BoostHelpInfo>(object, _propHolder);
    entry->SetState(withFadeIn ? BoostHelpInfo::FADEIN : BoostHelpInfo::ENABLE);
}

void BoostGameObjectRenderMgr::UnregisterMapObject(MapObject& object, bool withFadeout) {
    if (IBoostableVC* view = OwnBoostOf(object)) return view->SetBoostState(false);
    const auto found = _boostHelperHashtable.find(&object);
    if (found == _boostHelperHashtable.end()) return;
    const auto state = found->second->State();
    // An entry that is already fading out, or that has no renderers, is erased at once. A second
    // call during the fade-out therefore cuts it short.
    if (withFadeout && (state == BoostHelpInfo::FADEIN || state == BoostHelpInfo::ENABLE))
        found->second->SetState(BoostHelpInfo::FADEOUT);
    else
        _boostHelperHashtable.erase(found);
}

void BoostGameObjectRenderMgr::ClearAll() {
    _boostHelperHashtable.clear();
}

void BoostGameObjectRenderMgr::BoostUpdate(float deltaTime) {
    // Update only changes states. Erasing waits until the loop is over, because it would break the
    // iteration.
    for (const auto& [object, entry] : _boostHelperHashtable) entry->Update(deltaTime);
    std::erase_if(_boostHelperHashtable,
                  [](const auto& entry) { return entry.second->State() == BoostHelpInfo::DISABLE; });
}

} // namespace orvanta
