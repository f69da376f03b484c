-- situation: invaded
-- He wins the first mission of the invasion and claims its prize, while his harvester mines.
wait_for_home()
wait_for_map()
fly_out()
picture("map")

local boss = asteroid(500201)
if world("map", boss, "state") ~= 10 then boss = asteroid(500202) end
local side = boss == asteroid(500201) and 1 or -1
look_at_cell(12 * side, 0)
press_on_asteroid(boss)
local form = "UIFormInvasionCampaignEvent/#"
wait_for_object(form .. "AttackButton")
pass(3)
rest(0.5)
picture("invasion")
tap(form .. "AttackButton")
wait_for_battle("ready")
deploy_army(-20)
finish_battle()
go_home()

wait_for_object(form .. "ClaimButton")
picture("prize")
local spice = world("user", "resources", "spice")
tap(form .. "ClaimButton")
wait_until_sent()
expect("his spice", world("user", "resources", "spice"), spice + 10)
