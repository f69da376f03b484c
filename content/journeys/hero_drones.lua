-- situation: veteran
-- A drone is connected to a hero and replaced by another; an upgrade is cancelled, and one is hurried.
wait_for_base()
local laboratory = take_action(11200, "heroes_drones")
local hero = object_of(46200)
local function drone(name, part) return "UIFormHeroDrones/#" .. name .. "/#" .. part end
local function connected() return world("heroes", hero, "connected_drone") end
local function choose(name)
    tap(drone(name, "Select"))
    look("UIFormHeroDrones/#root", "selector")
    tap("UIFormHeroDrones/#Heroes/#" .. hero)
end
local function begin_upgrade()
    tap(drone("Alpha", "Upgrade"))
    look("UIFormUnitInfo", "info")
    tap("UIFormUnitInfo/#Upgrade/Button")
    wait_until_closed("UIFormUnitInfo")
    look(drone("Alpha", "Finish"), "upgrading")
    tap(drone("Alpha", "Finish") .. "/Button")
    look("UIFormInstantUpgrade", "running")
end
look("UIFormHeroDrones", "drones")

tap(drone("Alpha", "Select"))
wait_for_object("UIFormHeroDrones/#root")
settle()
go_back() -- It closes the list of heroes, and not the window below.
wait_until_closed("UIFormHeroDrones/#root")
settle()

choose("Alpha")
wait_until("the drone", function() return connected() == 6400 end)
pass(1)
choose("Beta")
tap("UIFormMessageBox/#Yes")
wait_until("the other drone", function() return connected() == 6500 end)
expect("whom it flies around", world("hero_drones", 6500, "hero_id"), hero)
pass(1)
tap(drone("Beta", "Select"))
look("UIFormHeroDrones/#Disconnect", "connected")
tap("UIFormHeroDrones/#Disconnect")
wait_until("a hero without a drone", function() return connected() == 0 end)
pass(1)
choose("Beta")
wait_until("the drone again", function() return connected() == 6500 end)
pass(1)

begin_upgrade()
local code = world("user", "upgrades", 6400)
tap("UIFormInstantUpgrade/#UnitUpgradingCancelButton")
tap("UIFormMessageBox/#Yes")
wait_until_closed("UIFormInstantUpgrade")
expect("the laboratory after a cancel", world("map", laboratory, "state"), 2)

begin_upgrade()
tap("UIFormInstantUpgrade/#FinishNow")
tap("UIFormMessageBox/#Yes")
wait_until("the next level", function() return world("user", "upgrades", 6400) == code + 1 end)
wait_until_sent()

-- Others see it in his profile.
go_back()
wait_until_closed("UIFormHeroDrones")
tap("ViewProfileBtn")
wait_for_object("UIFormUserProfile/#Heroes")
rest(0.5)
scroll_to("DronesView/#Icon")
tap("DronesView/#Icon")
wait_until("its card is open", function() return text_of("UIFormInfoAndUpgrade/#Title") == "Alpha" end, 10)
