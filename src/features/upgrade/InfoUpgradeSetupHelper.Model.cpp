// The model of an info card.

#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "battle/ai/BuildingStates.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/skins/SkinsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "model/world/LibModel.h"

namespace orvanta {

using cards::Number;

// A next level is demanded for an info card too. At the highest level this still holds for levels
// taken from GetConfigsForUnit or GetConfigsForBuildings, which repeat the current one as the
// next.
bool InfoSetupData::IsValidForRendererSetup() const {
    return Setup && ConfigCurrentLevel && ConfigNextLevel && CancellationTokenSource && SetRendererActiveCallback &&
           SetModelToRendererByPathForModelCallback && SetModelToRendererCallback && SetupModelDelegateCallback;
}

SetupParameters InfoSetupData::GetSetupParameters() const {
    return {.Info = Info,
            .ZergInfoItem = ZergInfoItem,
            .CurrentObjectData = ConfigCurrentLevel,
            .NextLevelItemConfig = ConfigNextLevel,
            .MaxLevelItemConfig = ConfigMaxLevel,
            .SelectedObject = SelectedObject,
            .AllowToRememberCounterValues = AllowToRememberCounterValues,
            .OurWorld = IsOurWorld(),
            .CcCannon = CcCannon,
            .NextCcWithCannonInUpgrade = NextCcWithCannonInUpgrade,
            .UnderDroneBayBuff = UnderDroneBayBuff,
            .HpDronBay = HpDronBay,
            .AuraDmgIncreaseBuff = AuraDmgIncreaseBuff,
            .SpaceportCurrentUnits = SpaceportCurrentUnits,
            .SpaceportUnitsLimit = SpaceportUnitsLimit,
            .SquadHQIsFullCallback = SquadHQIsFullCallback};
}

// The level that the player has of the class whose model the card shows; on an upgrade card the one after it.
static int32_t CodeOfClass(const InfoSetupData& data) {
    // The upgrades of the user are kept by class id, and the value is the code of the level
    // reached.
    int32_t code = StaticDependenciesHolder::LibModel->Get(WorldSections::User, "upgrades",
                                                           std::to_string(data.Setup->ClassForModel));
    // The profile's code is only a fallback: it counts when the user's upgrades have nothing for
    // the class, and only if it is 1 or more.
    if (code == 0 && data.CodeForProfileModel >= 1) code = data.CodeForProfileModel;
    if (data.Info) return code;
    const ConfigQueryHelpers& queries = *StaticDependenciesHolder::ConfigQueryHelpers;
    // Units and buildings are looked up in different configurations, so IsUnit has to agree with
    // ClassForModel. If code 103 has UpgradeTo 104, the info card shows 103 and the upgrade card
    // 104.
    const int32_t next =
        Number(data.IsUnit ? queries.GetConfigAllUnitsByCode(code) : queries.GetConfigItemByCode(code), "UpgradeTo");
    // The last level has nothing to go to and shows itself.
    return next != 0 ? next : code;
}

// The sources override each other in order: the code of the card's own configuration, then the
// level of ClassForModel, then what the selected object reports, if the card asks for that.
static std::string CodeOfModel(const InfoSetupData& data) {
    const Value* own = data.GetConfig()->Find("code");
    std::string code = own ? own->ToText() : "";
    if (data.Setup->ClassForModel >= 1) code = std::to_string(CodeOfClass(data));
    MapObject* object = data.SelectedObject.get();
    if (!data.Setup->GetCodeForRendererFromObject || !object) return code;
    // While a building is in process, its info card keeps the configured code instead of asking
    // the object.
    if (data.Info && dynamic_cast<BuildingProcessState*>(object->ObjState())) return code;
    return object->GetCodeForRendererInfo();
}

// 0: the hero or ship has no skin, or the place no hero.
static int32_t SkinClassOf(const Info& card, const MapObject* object, std::optional<int32_t> forSkinClassId) {
    const std::string id = object ? std::to_string(object->ObjectId()) : "";
    // A ship carries its skin itself, while a place carries it through its hero. In both cases a
    // skin class passed by the caller wins over the one in use, so a skin can be shown before it
    // is put on.
    if (card.ShipMode) return forSkinClassId ? *forSkinClassId : SkinsHelper::GetSkinForObj(id, true);
    const int32_t hero = object ? StaticDependenciesHolder::LibModel->Get(WorldSections::Map, id, "hero_id") : 0;
    if (hero == 0) return 0;
    return forSkinClassId ? *forSkinClassId : SkinsHelper::GetSkin(std::to_string(hero), true);
}

// Goes from the object to its skin class, from there to the code of a card, and from that card to
// its "hero_prefab". A gap anywhere along this chain gives false.
bool InfoUpgradeSetupHelper::GetSkinCode(const Info* setup, MapObject* selectedObject, std::string& code,
                                         std::optional<int32_t> forSkinClassId) {
    // Cleared first, so that the caller never keeps an old code when the answer is false.
    code.clear();
    const int32_t skin = setup ? SkinClassOf(*setup, selectedObject, forSkinClassId) : 0;
    const int32_t card = skin != 0 ? SkinsHelper::GetSkinCode(skin, true, true) : 0;
    const Dictionary* config =
        card != 0 ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCardByCode(card) : nullptr;
    const Value* model = config ? config->Find("hero_prefab") : nullptr;
    if (model) code = model->ToText();
    return !code.empty();
}

// The data is taken by value because the coroutine outlives the call: it is still read after
// co_await, and the callbacks hold copies of their own.
Task<> InfoUpgradeSetupHelper::SetupRendererForInfoUpgradeView(InfoSetupData data) {
    if (!data.IsValidForRendererSetup())
        co_return zoLog::Error("InfoUpgradeSetupHelper", "SetupRendererForInfoUpgradeView -> !data?.IsValid ?? false");
    const auto showIcon = [data] {
        data.SetupIconCallback(Number(data.ConfigCurrentLevel.get(), "class_id"));
        data.SetRendererActiveCallback(false);
    };
    const Ref<orvanta::Info> card = data.Setup;
    if (!card->ShowModel) co_return showIcon();
    // The delegate writes the path into the shared card, so it has to run before each reading of
    // PathForModel. Otherwise the card would show the level of the object it was last opened for.
    card->FillPathForModelDelegate(data.SelectedObject.get(), *card);
    if (!card->PathForModel.empty()) {
        // A path settles the model alone, with no code involved. If loading fails, the renderer is
        // switched off and the icon takes its place.
        co_await data.SetModelToRendererByPathForModelCallback(card->PathForModel, [data, showIcon](bool isLoaded) {
            if (isLoaded)
                data.SetRendererActiveCallback(true);
            else
                showIcon();
        });
        co_return;
    }
    const std::string code = CodeOfModel(data);
    if (code == "0") co_return showIcon(); // The player has no level of that class.
    co_await data.SetModelToRendererCallback(code, data);
    // Comes after the await because it adjusts the model that the callback before it has set.
    data.SetupModelDelegateCallback(data.SelectedObject.get(), card.get());
}

} // namespace orvanta
