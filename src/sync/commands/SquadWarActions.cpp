/*
 * Turns the arguments of squad war and base layout commands into the parameter records that the
 * command base classes take. The three layout commands share one helper that rebuilds the map of
 * places as nested dictionaries, while the donation passes its arguments on nearly as they are.
 * The constructors run nothing; they only prepare what a later run reads.
 */
#include "sync/commands/SquadWarActions.h"

#include "config/ConfigConstants.h"
#include "model/world/CostValueType.h"

namespace orvanta {

// Object ids pass through IntKey to become dictionary keys, so {7: {"x": 3}} becomes an entry for
// 7 that holds x = 3. An empty map gives an empty dictionary, not null.
static Ref<Dictionary> AsData(const ObjCoords& objCoords) {
    auto data = New<Dictionary>();
    for (const auto& [id, place] : objCoords) {
        // Each object needs a dictionary of its own: the entries are held by reference, so a
        // shared one would show the last place everywhere.
        const auto written = New<Dictionary>();
        for (const auto& [key, value] : place) written->Set(key, value);
        data->Set(IntKey(id), written);
    }
    return data;
}

SquadWarBaseEditAction::SquadWarBaseEditAction(int32_t squadWarId, const ObjCoords& objCoords, int32_t editStartedAt)
    : GlobalCommand({{"squadwar_id", squadWarId},
                     {"obj_coords", AsData(objCoords)},
                     {"edit_started_at", editStartedAt},
                     {"changes", "ignore"}}) {}

ApplySquadWarBaseEditAction::ApplySquadWarBaseEditAction(const ObjCoords& objCoords, int32_t editStartedAt)
    : GlobalCommand({{"obj_coords", AsData(objCoords)}, {"edit_started_at", editStartedAt}, {"changes", "ignore"}}) {}

ApplyBaseEditAction::ApplyBaseEditAction(const ObjCoords& objCoords, int32_t editStartedAt)
    : GlobalCommand({{"obj_coords", AsData(objCoords)}, {"edit_started_at", editStartedAt}, {"changes", "ignore"}}) {}

// The same text goes out under both recipient_name and recipient_uid.
DonateUnitToSquadWarAction::DonateUnitToSquadWarAction(int32_t squadWarId, int32_t code, int32_t state,
                                                       int32_t objectId, int32_t unit_code,
                                                       std::string_view recipient_name, std::string_view donor_name,
                                                       std::string_view token)
    : ObjectCommand(code, state, objectId, 0,
                    {{"squad_war_id", squadWarId},
                     {"unit_code", unit_code},
                     {"recipient_name", recipient_name},
                     {"recipient_uid", recipient_name},
                     {"donor_name", donor_name},
                     {"smooth_units_distribution", ConfigConstants::smooth_units_distribution},
                     {"online_token", token}}) {}

// Only spice is asked for, so the answer says nothing of other resources.
Ref<CostValueType> RequestNowAction::RequestCost() const {
    return SpentFromWorld({ResourceType::spice});
}

} // namespace orvanta
