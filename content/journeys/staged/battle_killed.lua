-- situation: outpost
-- It is killed while the battle goes on after a save.
wait_for_map()
scan("Kestrel")
deploy_army(-22)
wait_until("the first star", function() return battle_outcome():sub(1, 1) ~= "0" end)
pass(0.5)
local outcome = battle_outcome()
save_battle()
wait_until_sent()
tell("saved " .. outcome:match("%d+%%"))
while true do rest(1) end
