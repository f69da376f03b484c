/*
 * Chooses by a card's type which child tool tells of it. A module gets its own info tool, while
 * ship and hero cards open the building info of the object that carries them, with the card's
 * class passed along. If that object is missing, a critical message appears instead.
 */
#include "tools/boxes/CardInfo.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/skins/CardItem.h"
#include "features/skins/CardsHelper.h"
#include "tools/chain/ToolBase.h"
#include "tools/upgrade/ModuleInfoTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

static void ShowOnOwner(ToolBase& tool, MapObject& owner, int32_t cardClassId) {
    tool.AddChildTool(UpgradeBuildingTool::Create(tool.View(), &owner, UpgradeBuildingTool::OpenMode::BuildingInfo,
                                                  {.HeroSkinCardClassId = cardClassId}))
        .Forget();
}

void ShowCardInfo(ToolBase& tool, const CardItem& card) {
    // A tool that already has a child keeps it, so a second tap opens nothing on top.
    if (tool.ChildTool() || !tool.View()) return;
    if (card.Type == CardType::module)
        return tool.AddChildTool(ModuleInfoTool::Create(tool.View(), {.CardItem = card, .CanApply = false})).Forget();
    if (card.Type == CardType::ship) {
        MapObject* ship = tool.View()->Ship.get();
        // A broken ship counts as no ship.
        if (!ship || ship->ClassId() == GlobalConstants::ObjectsClassIds::BrokenShip)
            return tool.ShowMessage(Texts::ActivateShip.Text(), MessageDetailsType::Critical);
        return ShowOnOwner(tool, *ship, card.ClassId);
    }
    // Card types other than module, ship and hero are passed over silently.
    if (card.Type != CardType::hero) return;
    MapObject* place = tool.GetHeroplaceForCardInfo(card.ClassId);
    if (!place) return tool.ShowMessage(Texts::BuildHeroplaces.Text(), MessageDetailsType::Critical);
    ShowOnOwner(tool, *place, card.ClassId);
}

void ShowCardInfo(ToolBase& tool, int32_t cardClassId) {
    const std::vector<CardItem> cards = StaticDependenciesHolder::CardsHelper->GetCards(cardClassId);
    // The first card found stands for the class; an unknown class shows nothing.
    if (!cards.empty()) ShowCardInfo(tool, cards.front());
}

} // namespace orvanta
