/*
 * Burns dead bodies by raising a shader level over time. The settings are indexed by class and
 * skin; applying an effect looks up the animation that the body shows and creates a worker for it.
 * One frame job steps all workers: each waits out its delay, puts shared materials on the body,
 * spawns an optional prefab and raises the level to its end. A finished worker stays in the map,
 * holding its materials, until it is cleared; its destructor then takes the effect off again.
 */
#include "render/managers/UnitDeathEffectMgr.h"

#include "battle/ai/GameObjectState.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Transform.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/MaterialPropertyBlockHolder.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/destruction/UniversalDamageViewControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// One burning body. The object and its transform are held by handles, which are tested before the
// burn is set up, as the body may go first. The manager and the settings are plain references and
// must outlive the worker.
class UnitDeathEffectMgr::UnitDeathEffectWorker {
public:
    UnitDeathEffectWorker(UnitDeathEffectMgr& mgr, const Body& body, const UnitClassDeathEffectDesc& descByClass,
                          const UnitDeathEffectDesc& desc)
        : _mgr(mgr)
        , m_GameObjectWptr(&body.Object)
        , m_TransformWptr(&body.Place)
        , m_unitID(body.UnitId)
        , m_descByClass(descByClass)
        , m_desc(desc) {}

    // A worker that is cleared during its delay has no materials to release, because both lists
    // are filled only when the burn begins.
    ~UnitDeathEffectWorker() {
        for (const Material* material : _baseMaterials) _mgr.ReleaseUniqueMaterial(material);
        GameObjectMaterialSwitchMgr::instance().RemoveEffectMaterialFromGameObject(m_GameObjectWptr.Get(),
                                                                                   EFFECT_TYPE_ENUM::INCINERATION);
        MaterialPropertyBlockHolder::TakeBackMPB(m_GameObjectWptr.Get(), ShaderPropertyIDHolder::IncinerationLevel(),
                                                 m_RendererArray);
    }

    void Step(float deltaTime) {
        if (m_state == State::DONE) return;
        m_curentStateTime += deltaTime;
        if (m_state == State::WAIT) {
            if (m_curentStateTime <= m_desc.IncinerationStartDelay) return;
            // Time beyond the delay counts towards the burn. With a delay of 0.5 and steps of 0.2,
            // the third step reaches 0.6 and the burn starts at 0.1.
            m_curentStateTime -= m_desc.IncinerationStartDelay;
            m_state = State::INCINERATION;
            SetUpMaterials();
            SpawnEffect();
        }
        // The step that ends the delay runs on to here, so the new materials get their level in
        // the same frame. One long step may even pass from WAIT to DONE. A length of 0 is done at
        // once, since the time is above 0 by now, and the division below is not reached.
        if (m_curentStateTime > m_desc.IncinerationTimeLength) m_state = State::DONE;
        ShowBurn(m_state == State::DONE ? 1 : m_curentStateTime / m_desc.IncinerationTimeLength);
    }

private:
    enum class State { WAIT, INCINERATION, DONE };

    void SetUpMaterials() {
        SceneObject* body = m_GameObjectWptr.Get();
        if (!body) return;
        // Shaking and the materials of other effects are ended first, so that the burn is set up
        // on a body without them.
        if (auto* jolt = body->GetComponent<UniversalDamageViewControllerBase>()) jolt->Clear();
        GameObjectMaterialSwitchMgr& materials = GameObjectMaterialSwitchMgr::instance();
        materials.RemoveAllEffectsMaterialFromGameObject(body);
        // Cloning is switched off because the loop sets the material itself: bodies with the same
        // base material then share one copy.
        for (const Ref<EffectChangeHolder>& holder : materials.SetupMaterialEffectToGameObject(
                 body, EFFECT_TYPE_ENUM::INCINERATION, /*in_cloneAndReplaceMaterial=*/false)) {
            holder->renderer->SetSharedMaterial(_mgr.TryGetUniqueMaterial(*holder->baseMaterial));
            // Added once for each holder, even if two renderers have the same base material,
            // because each request above counted a use that the destructor must give back.
            _baseMaterials.push_back(holder->baseMaterial.Get());
            m_RendererArray.push_back(holder->renderer);
        }
        // Without renderers, or without a body, m_MPB stays empty and ShowBurn does nothing, but
        // the worker still runs through its time.
        if (m_RendererArray.empty()) return;

        using Ids = ShaderPropertyIDHolder;
        const UnitDeathEffectHolder& settings = *_mgr._holder;
        const auto &noise = m_descByClass.CustomNoiseTexture, &gradient = m_descByClass.CustomGradientTexture;
        // The level differs from body to body while the material is shared, so it goes into a
        // property block. The destructor hands the block back under the same property id.
        MaterialPropertyBlockHolder::TakeMPB(*body, Ids::IncinerationLevel(), m_RendererArray, m_MPB);
        m_MPB->SetTexture(Ids::NoiseTexture(), noise ? noise : settings.DefaultNoiseTexture);
        m_MPB->SetTexture(Ids::GradientTexture(), gradient ? gradient : settings.DefaultGradientTexture);
        m_MPB->SetFloat(Ids::IncinerationWide(), settings.IncinerationWide);
        m_MPB->SetFloat(Shader::PropertyId("_IncinerationScale"), settings.IncinerationScaleSize);
    }

    // The level starts below 0, so that the glowing edge is not seen at first.
    void ShowBurn(float part) {
        if (!m_MPB) return;
        const float edge = _mgr._holder->IncinerationWide;
        // With an edge of 0.1, a part of 0 gives -0.1, a part of 0.5 gives 0.45 and a part of 1
        // gives 1.
        m_MPB->SetFloat(ShaderPropertyIDHolder::IncinerationLevel(), Maths::Clamp01(part) * (edge + 1) - edge);
        MaterialPropertyBlockHolder::Apply(*m_MPB, m_RendererArray);
    }

    void SpawnEffect() const {
        if (!m_TransformWptr || m_desc.EffectPrefabName.empty()) return;
        // This tests whether there is an id, not its value, so 0 would count as one. Bodies with
        // an id get their effect through the pool, aimed at that id; others get it as a child of
        // their transform.
        if (m_unitID) {
            ObjectsPool::instance().request_effect_instantiation(
                {.code = m_desc.EffectPrefabName,
                 .asset_version = "1",
                 .position = m_TransformWptr->Position(),
                 .rotation = m_TransformWptr->LocalRotation(),
                 .target_id = *m_unitID,
                 .time_to_live_external = m_desc.EffectPrefabTimelength});
            return;
        }
        const VfxInstantiateProperties fire{.Name = m_desc.EffectPrefabName,
                                            .ParentTransform = m_TransformWptr,
                                            .UseParentOrientation = true,
                                            .UseParentScale = true,
                                            .OverrideLifetime = m_desc.EffectPrefabTimelength};
        fire.CreateVFXAsync({}).Forget();
    }

    UnitDeathEffectMgr& _mgr;
    Handle<SceneObject> m_GameObjectWptr;
    Handle<Transform> m_TransformWptr;
    std::optional<int32_t> m_unitID;
    // This and m_desc refer to elements of the settings' lists, which must not be resized while a
    // worker lives.
    const UnitClassDeathEffectDesc& m_descByClass;
    const UnitDeathEffectDesc& m_desc;
    State m_state = State::WAIT;
    float m_curentStateTime = 0;
    std::vector<const Material*> _baseMaterials; // the keys of the shared copies that it uses
    std::vector<Handle<Renderer>> m_RendererArray;
    Ref<PropertyBlock> m_MPB;
};

// Gives 0 for no view and for no skin holder alike. Settings without a skin are stored under 0
// too, so they serve these bodies.
static int32_t SkinOf(const IUnitDeathEffectCustomSkinIdHolderUser* view) {
    const SkinIdHolder* skin = view ? view->UnitDeathEffectCustomHolder() : nullptr;
    return skin ? skin->ID : 0;
}

// Defined here, where UnitDeathEffectWorker is complete, as the map of unique pointers to it
// requires.
UnitDeathEffectMgr::UnitDeathEffectMgr() = default;
// Members are destroyed in reverse order and before the base, so the workers can still release
// their materials through it.
UnitDeathEffectMgr::~UnitDeathEffectMgr() = default;

void UnitDeathEffectMgr::OnMgrCreated() {
    // Without settings the map stays empty, and every request for an effect then ends with false.
    if (UnitDeathEffectHolder* holder = UnitDeathEffectHolder::Instance()) FillUnitDeathEffectMap(*holder);
}

void UnitDeathEffectMgr::FillUnitDeathEffectMap(UnitDeathEffectHolder& holder) {
    // Workers refer to the old settings, so they must go before _holder is replaced.
    ClearAll();
    _unitDeathEffectDescMap.clear();
    _holder = &holder;
    const auto complain = [this](std::string_view format, const UnitClassDeathEffectDesc& desc) {
        zoLog::Error(this, Format(format, desc.ClassID, desc.SkinIdHolder ? desc.SkinIdHolder->Name() : "empty"));
    };
    for (const UnitClassDeathEffectDesc& desc : holder.ElementsList) {
        // The first entry for a class and skin is kept, and a later duplicate is only reported.
        // The map stores addresses of list elements, so the list must not change until the map is
        // filled anew.
        const auto [first, isNew] =
            _unitDeathEffectDescMap.try_emplace({desc.ClassID, desc.SkinIdHolder ? desc.SkinIdHolder->ID : 0}, &desc);
        if (isNew) continue;
        complain(R"(Setup bug: unit with class id "{0}" and skin "{1}" already exist)", desc);
        complain(R"(Previous unit class id "{0}" and skin "{1}")", *first->second);
    }
}

bool UnitDeathEffectMgr::ApplyUnitDeathEffect(Unit& in_unitMapObject, std::optional<int32_t>& deathEffectId) {
    Unit& unit = in_unitMapObject;
    // Reset first, so that a caller never keeps an old id after a false result.
    deathEffectId.reset();
    if (!unit.GameObject()) return false;
    EffectsControllerBase* view = unit.EffectsController.Get();
    // Only heroes have their skin looked up; other units use the entry with skin 0.
    const int32_t skin = unit.IsHero() ? SkinOf(As<IUnitDeathEffectCustomSkinIdHolderUser>(view)) : 0;
    const std::string animation =
        unit.UseNewAnimationSystem
            ? EffectsControllerWithAnimatorHelper::GetCurrentAnimationName(As<EffectsControllerWithAnimator>(view))
            : unit.AnimationName;
    Transform& place = unit.BasicTransform() ? *unit.BasicTransform() : unit.GameObject()->GetTransform();
    int32_t length = 0;
    deathEffectId = Start({unit.ClassId(), skin}, animation, {*unit.GameObject(), place, unit.ObjectId()}, length);
    // The length is known only after a successful start, and the unit must last until the burn has
    // ended.
    if (deathEffectId) unit.SetDestroyActiveTill(GameObjectState::Now() + length);
    return deathEffectId.has_value();
}

// For a body without a unit: no id is passed on, and the caller gets the length in milliseconds to
// keep the object for that long itself.
bool UnitDeathEffectMgr::ApplyUnitDeathEffect(int32_t unitClassId, SceneObject* gameObj,
                                              std::optional<int32_t>& deathEffectId, int32_t& out_timelenghtInMs) {
    deathEffectId.reset();
    out_timelenghtInMs = 0;
    if (!gameObj) return false;
    deathEffectId = Start({unitClassId, SkinOf(gameObj->GetComponent<IUnitDeathEffectCustomSkinIdHolderUser>())},
                          EffectsControllerWithAnimatorHelper::GetCurrentAnimationName(
                              gameObj->GetComponent<EffectsControllerWithAnimator>()),
                          {*gameObj, gameObj->GetTransform()}, out_timelenghtInMs);
    return deathEffectId.has_value();
}

std::optional<int32_t> UnitDeathEffectMgr::Start(KeyByClassIdAndSkinIdHolder key, std::string_view animation,
                                                 const Body& body, int32_t& lengthInMs) {
    const auto byClass = _unitDeathEffectDescMap.find(key);
    // An empty name is turned away here, since it would match a description whose animation name
    // was left empty.
    if (byClass == _unitDeathEffectDescMap.end() || animation.empty()) return {};
    const std::vector<UnitDeathEffectDesc>& deaths = byClass->second->ElementsList;
    const auto desc = std::ranges::find(deaths, animation, &UnitDeathEffectDesc::AnimationName);
    if (desc == deaths.end()) return {};

    // One job serves all workers. It starts with the first of them and walks the whole map, so
    // workers added later need no job of their own.
    if (!_updateJob.IsRunning()) {
        const auto step = [this](float deltaTime) {
            for (const auto& [id, worker] : _unitDeathEffectWorkerDictionary) worker->Step(deltaTime);
        };
        EveryFrame(step, _updateJob.Restart()).Forget();
    }
    _unitDeathEffectWorkerDictionary[++_lastEffectId] =
        std::make_unique<UnitDeathEffectWorker>(*this, body, *byClass->second, *desc);
    // A delay of 0.5 s and a burn of 1 s give 1500.
    lengthInMs = Maths::ToInt((desc->IncinerationStartDelay + desc->IncinerationTimeLength) * 1000);
    return _lastEffectId;
}

void UnitDeathEffectMgr::ClearUnitFromDeathEffect(int32_t deathEffectId) {
    // Erasing destroys the worker, which takes the effect off the body. An unknown id changes
    // nothing.
    _unitDeathEffectWorkerDictionary.erase(deathEffectId);
    // With no workers left there is nothing to step; the next Start runs the job again.
    if (_unitDeathEffectWorkerDictionary.empty()) _updateJob.Cancel();
}

void UnitDeathEffectMgr::ClearAll() {
    _unitDeathEffectWorkerDictionary.clear();
    _updateJob.Cancel();
}

} // namespace orvanta
