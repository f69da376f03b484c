-- situation: older_result
-- The older result of a battle: a rest point doubles the loot, and the battle is sent by itself while the player looks.
-- cannot bear levels: each brings rest points, which it counts
-- cannot bear attacks: it reads of his own, which is the last battle
wait_for_map()
scan("Kestrel")
settle()
local minerals, points = world("user", "resources", "minerals"), world("user", "rest_points", "count")
deploy_army(-17)
wait_for_battle("over", 300)
wait_for_object("UIFormBattleResult/#OkButton")
settled_picture("older_result")
tap("UIFormBattleResult/#RestPointsButton")
settled_picture("older_result_uses")
tap("UIFormBattleResult/=Double the loot")
settled_picture("older_result_doubled")
wait_until("the battle on its way", function() return text_of("UIFormBattleResult/#OkButton/Text") == "OK" end, 30)
tap("UIFormBattleResult/#OkButton")
wait_for_return()
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
local loot = 2 * tonumber(last_raid("attacker_minerals"))
expect("the minerals", world("user", "resources", "minerals"), minerals + loot)
expect("the rest points", world("user", "rest_points", "count"), points - 1)
