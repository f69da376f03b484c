-- situation: outpost
-- A battle by taps alone: from the home base to an opponent, through the result, and home with the loot, which a rest
-- point has doubled.
-- cannot bear levels: each brings rest points, which it counts
-- cannot bear attacks: it reads of his own, which is the last battle
wait_for_map()
tap("UIFormBuilderBattleScanButton/Button")
wait_for_battle("ready")
local minerals = world("user", "resources", "minerals")
pass(1)
picture("attack_scan")
look_at_cell(0, -14)
tap("UIFormDeployUnits/#Card6000") -- With the hero he wins, however slowly the others land.
settle(2) -- A touch counts as one on a form until a frame has passed without any.
tap_cell(0, -17)
local function count(text, pattern) return select(2, text:gsub(pattern, "")) end
local army = count(army_in_battle(), "%d+")
land_everybody(0, -17)
settle()
expect("how many have landed", count(battle_log(), "/D/"), army)
expect("the battle", battle_stage(), "running")
picture("attack_fight")
wait_for_battle("over", 300)
wait_for_object("OkButton")
pass(1)
picture("attack_result")
local points = world("user", "rest_points", "count")
tap("X2Btn")
tap("OkButton")
wait_for_return()
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
expect("a victory", tonumber(last_raid("stars")) > 0, true)
-- His storages had no room for all of it. What the rest point adds comes whole.
local loot = tonumber(last_raid("attacker_minerals")) + tonumber(last_raid("minerals"))
expect("the minerals", world("user", "resources", "minerals"), minerals + loot)
expect("the rest points", world("user", "rest_points", "count"), points - 1)

-- The next opponent does not please him, and he flies home.
look_for_opponent()
tap("UIFormBattleButtons/#RetreatButton")
wait_for_return()
