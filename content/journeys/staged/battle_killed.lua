-- situation: outpost
-- The program ends while the battle goes on, at the first star or a few buildings later, when its result shows, or when he
-- has doubled the loot there.
-- cannot bear attacks: it counts his battles
wait_for_map()
scan("Kestrel")
deploy_army(-22)
wait_until("the first star", function() return battle_outcome():sub(1, 1) ~= "0" end)
local function damage() return tonumber(battle_outcome():match("(%d+)%%")) end
local atStar = damage()
rest(0.5) -- The program saves each star within a second of the game.
wait_until_sent()
tell("star " .. atStar .. "%")
wait_until("more damage", function() return damage() > atStar end, 120)
tell("later " .. damage() .. "%")
wait_for_battle("over", 300)
set_speed(1) -- The result is sent after a moment.
wait_for_object("UIFormBattleResultModern/#OkButton")
tell("result " .. damage() .. "%")
rest(1)
tap("X2Btn")
rest(3) -- The number counts up to all that he gets.
wait_until_sent()
local loot = number_in("UIFormBattleResultModern/#Minerals/#Count")
tell("doubled " .. damage() .. "% minerals " .. world("user", "resources", "minerals") + loot)
while true do rest(1) end
