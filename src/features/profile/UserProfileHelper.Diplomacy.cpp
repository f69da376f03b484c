/*
 * Turns the dark matter spent at the embassy into a diplomacy rank, and a rank into its localised
 * name and icon. The points come from the world in use, so the overload without arguments answers
 * for whichever player's world that is.
 */
#include "features/profile/UserProfileHelper.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/inventory/InventoryHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"

namespace orvanta {

DiplomacyRanks UserProfileHelper::GetDiplomacyRank() {
    return GetDiplomacyRank(StaticDependenciesHolder::LibModel->Get(WorldSections::User, "embassy", "dark_matter"));
}

DiplomacyRanks UserProfileHelper::GetDiplomacyRank(int32_t points) {
    using enum DiplomacyRanks;
    // The order must stay from highest to lowest, as the first threshold reached wins: 5200 points
    // fail 20000 and 12000 and give Consul.
    for (const DiplomacyRanks rank : {Ambassador, GeneralConsul, Consul, DiplomacyRepresentative})
        if (points >= int32_t(rank)) return rank;
    // Below 1500 points the port decides, not the number.
    return InventoryHelper::HasOrvantaPort() ? Messenger : None;
}

std::string UserProfileHelper::GetDiplomacyRankName(DiplomacyRanks rank) {
    return L10N::GetLocalizedOrInputValue(Format("diplomacy_rank_{0}", NameOf(rank)));
}

std::string UserProfileHelper::GetDiplomacyRanksIconId(DiplomacyRanks rank) {
    switch (rank) {
    case DiplomacyRanks::Messenger:
        return "ui_icon_messenger";
    case DiplomacyRanks::DiplomacyRepresentative:
        return "ui_icon_dip_representative";
    case DiplomacyRanks::Consul:
        return "ui_icon_consul";
    case DiplomacyRanks::GeneralConsul:
        return "ui_icon_general_consul";
    case DiplomacyRanks::Ambassador:
        return "ui_icon_ambassador";
    default:
        return "";
    }
}

} // namespace orvanta
