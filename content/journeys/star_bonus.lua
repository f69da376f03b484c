-- situation: explorer
-- While he still chooses the prize for his stars, the Command Centre grows, and with it the prizes.
-- cannot bear reopening: the journey itself looks whether the window is older than the world
wait_for_map()
fly_out()
tap("UIFormCampaignAsteroidsButtons/#GetBonusButton")
wait_for_object("UIFormSelectReward/#Action")
local function prize() return number_in("UIFormSelectReward/#Value") end
local before, center = prize(), object_of(40100)
expect("an upgrade", run_command("upgrade_by_itself", 0, { building = center, seconds = 1 }), "")
wait_until("the higher Command Centre", function() return world("map", center, "state") == 2 end)
expect_soon("whether the prize has grown", function() return prize() > before end, true)
wait_until_sent()
