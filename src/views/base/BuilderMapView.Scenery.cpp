// What else is seen on a base: partners' objects, the bubble of the pass, the ship's arrival, and where units stand.
#include "views/base/BuilderMapView.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/BaseSceneStates.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/combat/UnitParams.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/Guarded.h"
#include "core/settings/PlatformHelper.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectPrefabType.h"
#include "views/map/MapLists.h"
#include "views/map/UnitViews.h"
#include "visuals/campaign/DeepIntegrationObject.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {
namespace {

constexpr char DEEP_INTEGRATION_OBJECT_CODE[] = "IntegrationObject";
constexpr char DEEP_INTEGRATION_OBJECT_CODE_TOLVANE[] = "IntegrationObject_Tolvane";
constexpr char ORVANTA_PASS_BUBBLE_PREFAB_NAME_SILVER[] = "OrvantaPass_Silver";
constexpr char ORVANTA_PASS_BUBBLE_PREFAB_NAME_GOLDEN[] = "OrvantaPass_Golden";
constexpr Vector3 ORVANTA_PASS_BUBBLE_POS{-36, 0.135f, -11.7f};

const char* TemplateOfPartner(std::string_view game) {
    // Objects are requested and given back under the name chosen here, so both must ask with the
    // same game.
    return game == "tolvane" ? DEEP_INTEGRATION_OBJECT_CODE_TOLVANE : DEEP_INTEGRATION_OBJECT_CODE;
}

bool IsOurPartner(const Dictionary* entry) {
    // The list in the config holds the platforms' numbers as text, so ours is turned into text to
    // be compared. The entry must also name us as the donor and have a recipient.
    const std::string platform = std::to_string(static_cast<int32_t>(PlatformHelper::currentPlatform()));
    return DictionaryUtils::GetStringOrEmpty(entry, "game_donor") == GlobalConstants::GAME_NAME_SMALL &&
           !DictionaryUtils::GetStringOrEmpty(entry, "game_recipient").empty() &&
           std::ranges::count(DictionaryUtils::GetListOrEmpty(entry, "platforms"), platform) > 0;
}

// The link goes to the system's opener, which would start anything: only pages are let through.
std::string PageOfPartner(const Dictionary* entry) {
    const std::string url = DictionaryUtils::GetStringOrDefault(entry, "url", ConfigConstants::go_server_url);
    const std::string lower = Strings::Lower(url);
    return lower.starts_with("http://") || lower.starts_with("https://") ? url : "";
}

} // namespace

// ---- Partners

Task<> BuilderMapView::CreateDeepIntegrationObject() {
    if (!_libModel->TutorialCompleted() || !DeepIntegrationObjects.empty()) return {};
    if (_libModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "level") < ConfigConstants::integration_min_level)
        return {};
    // The list of objects stays empty until the first one is ready, so it can't stop a second call
    // made meanwhile. That call gets the pending task instead, and the partners aren't built
    // twice.
    if (!_deepIntegrationTask.IsPending()) _deepIntegrationTask = CreateDeepIntegrationObjectImpl();
    return _deepIntegrationTask;
}

Task<> BuilderMapView::CreateDeepIntegrationObjectImpl() {
    const Ref<Dictionary> partners = _configQueryHelpers->GetIntegrationConfig();
    if (!partners) co_return;
    for (const auto& [key, value] : *partners) {
        const Dictionary* entry = value.AsDictionary();
        // The loop waits for each object, so cancellation is looked at again before the next
        // entry.
        if (CancellationToken.IsCancelled()) co_return;
        if (!IsOurPartner(entry)) continue;
        const std::string game = DictionaryUtils::GetStringOrEmpty(entry, "game_recipient");
        const Vector3 place =
            ConfigConstants::ConvertStringToVector(DictionaryUtils::GetStringOrDefault(entry, "coord", "0/0/0"));
        const Handle<SceneObject> made =
            co_await RequestScenery(TemplateOfPartner(game), place, ObjectPrefabType::Asteroid);
        auto* partner = made ? made->GetComponent<DeepIntegrationObject>() : nullptr;
        // What was loaded without the partner's component is given back, and the loop goes on with
        // the next entry.
        if (!partner) {
            ReturnScenery(made.Get(), TemplateOfPartner(game), ObjectPrefabType::Asteroid);
            continue;
        }
        // DestroyDeepIntegrationObject finds the template's name again through this field, so it
        // must be set before the partner joins the list.
        partner->game_recipient = game;
        partner->go_url = PageOfPartner(entry);
        partner->UpdateBubble(/*tasksButtonGray=*/true, /*goToButtonGray=*/false);
        EffectsControllerBaseHelper::AfterInstantiate(made->GetComponent<EffectsControllerBase>(), partner);
        DeepIntegrationObjects.emplace_back(partner);
    }
}

void BuilderMapView::DestroyDeepIntegrationObject() {
    // The list is emptied before the objects are given back, so CreateDeepIntegrationObject can
    // fill it anew. Partners whose object has died meanwhile are skipped.
    for (const Handle<DeepIntegrationObject>& partner : std::exchange(DeepIntegrationObjects, {})) {
        if (!partner) continue;
        partner->Clear();
        ReturnScenery(&partner->GetSceneObject(), TemplateOfPartner(partner->game_recipient),
                      ObjectPrefabType::Asteroid);
    }
}

// ---- The pass

struct BuilderMapView::PassBubble {
    Ref<VfxHolder> effect; // none while it loads
};

void BuilderMapView::SetOrvantaPassBubble(ORVANTA_PASS_BUBBLE_TYPE in_type) {
    using enum ORVANTA_PASS_BUBBLE_TYPE;
    // Asking for the bubble already shown changes nothing, so its effect isn't loaded again.
    if (std::exchange(_currentBubbleType, in_type) == in_type) return;
    // If the former effect is still loading, there is nothing to clear yet; dropping the holder is
    // what tells the loader that it is no longer wanted.
    if (const auto former = std::exchange(_orvantaPassBubbleVfxHolder, nullptr)) {
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(former->effect);
    }
    if (in_type == NONE) return;
    if (in_type != SILVER && in_type != GOLDEN) throw ArgumentError("in_type", "is no kind of bubble");

    _orvantaPassBubbleVfxHolder = std::make_shared<PassBubble>();
    const VfxInstantiateProperties look{.Name = in_type == SILVER ? ORVANTA_PASS_BUBBLE_PREFAB_NAME_SILVER
                                                                  : ORVANTA_PASS_BUBBLE_PREFAB_NAME_GOLDEN,
                                        .Type = ObjectPrefabType::MapObject,
                                        .UseAutoDisable = false,
                                        .ForceDelete = true,
                                        .Offset = VfxInstantiateProperties::AddOffset{ORVANTA_PASS_BUBBLE_POS}};
    // The loader keeps only a weak pointer. Should the type go from SILVER to GOLDEN while the
    // silver effect loads, the silver holder is gone when its effect arrives, and the effect is
    // cleared at once instead of showing beside the golden one.
    const auto keep = [wanted = std::weak_ptr(_orvantaPassBubbleVfxHolder)](Ref<VfxHolder> effect) {
        if (const auto bubble = wanted.lock())
            bubble->effect = std::move(effect);
        else
            VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(effect);
    };
    look.CreateVFXHolderAsync({}, keep).Forget();
}

// ---- The ship

void BuilderMapView::MoveShip() {
    // The former flight is stopped even when the tutorial then takes over, so two flights never
    // move the ship together.
    JobHelper::kill_job(_shipMovingJob);
    // The tutorial flies the ship.
    if (!_libModel->TutorialCompleted() && _libModel->FlyOnStart()) return;
    RunInstead(_shipMovingJob, ShipMovingRoutine(Ship, /*instantiate=*/false, /*slowing=*/true));
}

Vector3 BuilderMapView::GetShipStartPosition() const {
    return ConfigConstants::ConvertStringToVector(ConfigConstants::builder_ship_start_coord);
}

Vector3 BuilderMapView::GetShipDestinationPosition() const {
    // Without a ship the destination is the zero vector, whatever the config says.
    return Ship ? ConfigConstants::ConvertStringToVector(ConfigConstants::builder_ship_dest_coord) : Vector3();
}

void BuilderMapView::SetShipInitialRotation(MapObject& ship) {
    if (SceneObject* view = ship.GameObject()) view->GetTransform().SetRotation({});
}

// ---- Units

Int2 BuilderMapView::GetResearchCenterRallyPosition() const {
    const MapObject* center = FindResearchCenterWithMinX(/*freeOnly=*/false);
    // Half the width is rounded up: a center 5 wide gives 2 + 1 = 3 cells from its position, one 4
    // wide gives 2. Without a center an empty Int2 is returned.
    return center ? center->Position() + Int2(center->Width() / 2 + center->Width() % 2, 0) : Int2();
}

Int2 BuilderMapView::GetShipRallyPosition(int32_t index) const {
    // Units line up to the left of the research center's point, and the remainder starts the row
    // again. With a minimum of 2 and a maximum of 4, indices 0 to 3 stand 2 to 5 cells away, and
    // index 4 shares the cell of index 0. The maximum must not be 0.
    return GetResearchCenterRallyPosition() - Int2(_shipRallyPointXMinOffset + index % _shipRallyPointXMaxOffset, 0);
}

Ref<Unit> BuilderMapView::AddUnit(const UnitParams& params) {
    Ref<Unit> unit = MapView::AddUnit(params);
    // The general map makes the unit, or none; only one that was made gets its base and place.
    if (unit) ProcessCreateUnitForBuilder(*unit, params);
    return unit;
}

void BuilderMapView::ProcessCreateUnitForBuilder(Unit& unit, const UnitParams& params) {
    _allAttackerUnits.emplace_back(&unit);
    // Heroes are listed with the others but get no military base and no place from here.
    if (params.Hero) return;
    unit.SetUnitMilitaryBase(params.MilitaryBase ? params.MilitaryBase : GetMilitaryBaseOnStart(unit));
    // A unit without a factory position didn't just come out of a factory, so it is entered in its
    // base at once.
    if (!params.FactoryPos.Inited) {
        unit.UpdateMilitaryBaseWhenArrived = true;
        unit.AddToMilitaryBase();
    }
    // The cell is looked for in order: the factory's, then the unit's own rally point, then the
    // row by the ship. The rally point is asked only after the base has been set above.
    Int2 cell = params.FactoryPos.Inited ? params.FactoryPos : unit.GetRallyPosition();
    if (!cell.Inited) cell = GetShipRallyPosition(_totalUnits);
    unit.SetPosition(cell);
    unit.UnitIndex = _totalUnits;
    unit.UpdatePositionOffset(/*deploy=*/true);
    if (params.SetState) unit.SetState(New<BuilderSceneStoppedState>(unit), /*doNotRaiseEvent=*/true);
    if (!UnitViews::ComeLater()) unit.RandomRotate();
}

// Each unit that the world lists at a factory goes to that factory's base; the rest to the leftmost.
MapObject* BuilderMapView::GetMilitaryBaseOnStart(Unit& unit) {
    if (MilitaryBases.empty()) return nullptr;
    // On a visit the units belong to the other player, so the factories are read from the visited
    // world.
    const World& world = _appGlobalState->AppState == AppState::Visit ? _libModel->visit_world : _libModel->our_world;
    const Dictionary* factories = DictionaryUtils::GetSection(world.get(), {"factory_units"});
    // The counts are copied from the world once, while the table is empty. Spent entries stay at
    // 0, so they don't cause another reading.
    if (factories && _factoryUnits.Count() == 0) {
        for (const auto& [factoryName, units] : *factories) {
            const std::optional<int32_t> factoryId = Strings::ParseInt(factoryName);
            if (!factoryId || !units.AsDictionary()) continue;
            for (const auto& [className, count] : *units.AsDictionary()) {
                if (const auto classId = Strings::ParseInt(className))
                    Guarded(this, className, [&] { _factoryUnits[*factoryId][*classId] = count.ToInt(); });
            }
        }
    }
    // Each unit placed uses up one count. If a factory lists two of class 100, the first two such
    // units go to its base, and a third goes to another factory that still has one left, or else
    // to the leftmost base.
    for (auto& [factoryId, counts] : _factoryUnits) {
        int32_t* left = counts.Find(unit.ClassId());
        if (!left || *left <= 0) continue;
        --*left;
        return FindMilitaryBaseForFactoryId(factoryId, /*zergs=*/false);
    }
    return FindMilitaryBaseWithMinX();
}

} // namespace orvanta
