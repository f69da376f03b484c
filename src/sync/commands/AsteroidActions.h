/*
 * Defines the commands as thin types over bases such as ObjectCommand and GlobalCommand, whose
 * template argument is the command's name. An ObjectCommand is given the code, state and id of an
 * object, a GlobalCommand just its parameters. Some types also read a result back, such as a
 * mission code or a price in spice.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/commands/BuildingActions.h"

// Commands of the asteroid map and of the campaigns on it.

namespace orvanta {

// Dry runs only: the rules write what the asteroid's bubble shows into the parameters, and under "on_click" the command
// that a click runs.
class GetAsteroidGUIParamsAction : public ObjectCommand<"get_gui_params"> {
public:
    using ObjectCommand::ObjectCommand;

    // These strings are the contract with the rules, so a change here needs the same change there.
    // Constant and key can differ in wording: ParamResourcePrefabCode is "resource",
    // ParamActionIconId is "btn_icon_id".
    static constexpr std::string_view ParamBaseChangeAllowed = "base_change_allowed",
                                      ParamResourcePrefabCode = "resource", ParamResourceUnable = "resource.unable",
                                      ParamResourcePrefabLayer = "resource_prefab_layer", ParamHint = "hint",
                                      ParamHintShowOnSelectedOnly = "hint.on_selected_only",
                                      ParamButtonColor = "button.color", ParamButtonText = "button.text",
                                      ParamButtonGrayscale = "button.grayscale", ParamAvatarIconId = "avatar_icon_id",
                                      ParamAvatarIconUrl = "avatar_icon_id_url", ParamActionIconId = "btn_icon_id",
                                      OnClickErrorActionParamName = "on_click_error_action";
    static constexpr std::string_view GreenColor = "green", RedColor = "red", BlueColor = "blue";
    // Put behind a resource it gives the second set of keys in ResourceToPrefabMapping: "uranium"
    // becomes "uraniumunable".
    static constexpr std::string_view UNABLE_POSTFIX = "unable";

    // The model that stands for a resource; with the postfix the one for a resource that can't be taken.
    static const OrderedMap<std::string, std::string>& ResourceToPrefabMapping();
};

// This and the next three share the parameter names and the prefab table of
// GetAsteroidGUIParamsAction. They override ActionName because the inherited one is fixed to
// "get_gui_params" and each needs a name of its own.
class GetAsteroidNoSpaceportGUIParamsAction : public GetAsteroidGUIParamsAction {
public:
    using GetAsteroidGUIParamsAction::GetAsteroidGUIParamsAction;
    std::string_view ActionName() const override { return "no_harvester_gui_params"; }
};
class GetFullHarvesterGUIParamsAction : public GetAsteroidGUIParamsAction {
public:
    using GetAsteroidGUIParamsAction::GetAsteroidGUIParamsAction;
    std::string_view ActionName() const override { return "full_harvester_gui_params"; }
};
class GetCompleteCampaignGUIParamsAction : public GetAsteroidGUIParamsAction {
public:
    using GetAsteroidGUIParamsAction::GetAsteroidGUIParamsAction;
    std::string_view ActionName() const override { return "complete_previous_campaign_gui_params"; }
};
class VisitGUIAction : public GetAsteroidGUIParamsAction {
public:
    using GetAsteroidGUIParamsAction::GetAsteroidGUIParamsAction;
    std::string_view ActionName() const override { return "visit_gui_params"; }
};

class GetAsteroidMissionAction : public ObjectCommand<"get_mission_code"> { // dry runs only
public:
    using ObjectCommand::ObjectCommand;
    // -1 stands for no mission code written by the run.
    int32_t MissionCode() const { return Written("mission_code", -1); }
};

// The access of a using line does not count for constructors, so they are as public here as in
// ObjectCommand. The same goes for ChangeAsteroidBaseAction.
class CheckAsteroidCampaign : public ObjectCommand<"check_asteroid_campaign"> {
    using ObjectCommand::ObjectCommand;
};
class ChangeAsteroidBaseAction : public ObjectCommand<"change_asteroid_base"> {
    using ObjectCommand::ObjectCommand;
};

class CollectAsteroidAction : public CollectAction { // the caller adds "spaceport_id"
public:
    using CollectAction::CollectAction;
    // Everything but the name comes from CollectAction, so the yield is read in the same way.
    std::string_view ActionName() const override { return "collect_asteroid"; }
};

class RenameAsteroidAction : public ObjectCommand<"rename_asteroid"> {
public:
    RenameAsteroidAction(int32_t code, int32_t state, int32_t objectId, std::string_view new_name); // cut to fit
};

class ResetAsteroidBecameAvailableAction : public ObjectCommand<"reset_asteroid_by_availability"> {
public:
    // AnyState lets the caller issue the command without knowing the asteroid's state.
    ResetAsteroidBecameAvailableAction(int32_t code, int32_t objectId) : ObjectCommand(code, AnyState, objectId) {}
};

class AddDemoAsteroidSkinAction : public GlobalCommand<"AddDemoAsteroidSkin"> {
public:
    explicit AddDemoAsteroidSkinAction(std::string_view skinId) : GlobalCommand({{"skinId", skinId}}) {}
};
class SetAsteroidSkinAction : public GlobalCommand<"SetAsteroidSkin"> {
public:
    // Without a skin the key "skinId" is still there and holds an empty Value.
    explicit SetAsteroidSkinAction(const std::optional<std::string>& skinId) // none: the asteroid's own
        : GlobalCommand({{"skinId", skinId ? Value(*skinId) : Value()}}) {}
};

// Invasion campaign
class ClaimInvasionCheckpointReward : public GlobalCommand<"claim_checkpoint_reward"> {
public:
    ClaimInvasionCheckpointReward(std::string_view campaignId, std::string_view missionCode)
        : GlobalCommand({{"campaign_id", campaignId}, {"mission", missionCode}}) {}
};
class BuyAttemptsAction : public ObjectCommand<"buy_attempts"> {
public:
    using ObjectCommand::ObjectCommand;
    // The price shows as a negative gain, so the sign is turned: a gain of -50 means 50 spice
    // needed.
    int32_t SpiceNeeded() const { return -Gained("resources", "spice"); }
};

// Zerg campaign and zerg base
class UpdateZergCampaignStateAction : public GlobalCommand<"update_zerg_campaign_state"> {};
class AddZergBuildingsAction : public GlobalCommand<"add_zerg_objects"> {};
class BuildZergBaseFactoriesAction : public GlobalCommand<"build_zerg_base_factories"> {};
class AddInitialLarvaAction : public GlobalCommand<"zerg_base_initial_larva"> {};
class BuildZergUnitAction : public ObjectCommand<"build_zerg_unit"> {
public:
    // The lab is the object of the command, the cell and the unit class are parameters. Both are
    // int32_t, so the compiler won't notice if a caller swaps them: cell 3 and class 12 must come
    // in that order.
    BuildZergUnitAction(int32_t geneticLabCode, int32_t geneticLabObjectId, int32_t cellIndex, int32_t unitClassId)
        : ObjectCommand(geneticLabCode, AnyState, geneticLabObjectId, 0,
                        {{"unit_class_id", unitClassId}, {"cell_index", cellIndex}}) {}
};

} // namespace orvanta
