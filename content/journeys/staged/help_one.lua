-- situation: invaded
-- cannot bear cuts: the other one waits for what is said once
-- help_two.lua watches this invasion, and sends a perk.
fly_to_invasion()
listen()
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_battle("ready")
deploy_army(-22, 1)
while not hears("I see you") do
    say("come and help")
    rest(0.3)
end
wait_until("the perk", function() return battle_log():find("2001i") end)
for class in army_in_battle():gmatch("%d+") do
    try_deploy(tonumber(class), 0, -22) -- The first has landed.
    coroutine.yield()
end
wait_for_battle("over", 200)
pass(3)
local letters = "my battle has " .. #battle_log() .. " letters"
say(letters)
wait_until("the own word", function() return hears(letters) end)
