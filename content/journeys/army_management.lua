-- situation: outpost
-- The overview of the army: what a battle has cost is ordered again and hurried.
-- cannot bear orders: it counts on the room that its factory has left
wait_for_base()
local function block(name) return "UIFormArmyManagement/#UnitsManagementWidget/#" .. name end
local function army() return world("user", "units", "count") end
local function open_overview(picture)
    tap("UIFormUnitsLimit/Button")
    look("UIFormArmyManagement", picture)
end

take_action(30100, "info") -- No other building offers as much.
look("UIFormInfoAndUpgrade", "mine")
tap("UIFormInfoAndUpgrade/#Close")
wait_until_closed("UIFormInfoAndUpgrade")

open_overview("overview")
tap(block("Factories"))
look("UIFormOrderUnits", "factory")
tap("UIFormOrderUnits/#Next")
wait_until("the second factory", function() return text_of("UIFormOrderUnits/#UnitsLimitCounter"):find("23") end)
rest(1)
picture("second_factory")
tap("UIFormOrderUnits/#Close")
wait_until_closed("UIFormOrderUnits")
tap("UIFormArmyManagement/#Close")
wait_until_closed("UIFormArmyManagement")

local before = army()
scan()
deploy_army(-22)
finish_battle()
go_home()
wait_for_base()
expect("the army after a battle is smaller", army() < before, true)

take_action(50100, "reinforce")
look("UIFormReinforceConfirmation", "confirmation")
tap("UIFormReinforceConfirmation/#ReinforceButton")
wait_until_closed("UIFormReinforceConfirmation")
expect("the factory works", world("map", object_of(50100), "state"), 3)

open_overview("losses")
tap(block("ReinforceButton"))
wait_for_object(block("FinishNowButton"))
picture("in_production")
tap(block("FinishNowButton"))
tap("UIFormMessageBox/#Yes")
wait_until("the army as it was", function() return army() == before end)
wait_until_sent()
