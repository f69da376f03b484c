-- situation: explorer
-- He takes his star bonus, and defends a campaign's base with perks. Allies help him in the next mission.
wait_for_home()
wait_for_map()
fly_out()

local minerals = world("user", "resources", "minerals")
for _ = 1, 3 do -- What comes at that moment may take the tap and go.
    tap("UIFormCampaignAsteroidsButtons/#GetBonusButton")
    local is_late = deadline(5)
    while not sees("UIFormSelectReward/#Action") and not is_late() do coroutine.yield() end
    if sees("UIFormSelectReward/#Action") then break end
end
pass(1)
rest(0.5)
picture("bonus")
tap("UIFormSelectReward/#Action")
wait_until_sent()
expect("whether he has more minerals", world("user", "resources", "minerals") > minerals, true)
expect("the bonus quest", world("quests", 3001, "status"), 1)

local besieged = asteroid(500212)
look_at_cell(-12, -9)
press_on_asteroid(besieged)
for _ = 1, 2 do -- He is told that the pirates come to him.
    wait_for_object("UIFormDialogs/#message", 20)
    pass(2)
    rest(0.5)
    go_on_with_story()
end
wait_for_battle("running")
local damage = text_of("UIFormCampaignDefence/#DamageCounter/Counter")
expect("whether the number above the pirates is explained in " .. damage, damage:find("% destroyed", 1, true) ~= nil, true)
pass(10)
picture("defence")
go_back()
wait_for_object("UIFormMessageBox/=Do you really want to give up the defence?")
go_back()
wait_until_closed("UIFormMessageBox")
tap_cell(0, 0)
pass(8)
picture("perk")
finish_battle()
picture("result")
go_home()
wait_until_sent()
expect("the missions won", world("map", besieged, "mission_code"), 6022)

wait_for_space()
look_at_cell(-12, -9)
press_on_asteroid(besieged)
wait_for_object("UIFormDialogs/#message", 20)
pass(2)
rest(0.5)
go_on_with_story()
wait_for_battle("ready")
pass(1)
look_at_cell(-22, 0)
local marines = place_of("UIFormDeployUnits/#Card100")
for _ = 1, 8 do -- The allies stand last.
    if hindrance("UIFormDeployUnits/#Card45200") == "" then break end
    drag(560, marines.y, 170, marines.y)
    pass(1)
    rest(0.5)
end
tap("UIFormDeployUnits/#Card45200")
pass(0.2)
tap_cell(-22, 0)
pass(6)
picture("allies")
expect("whether they have landed", battle_log():find("102i%d+:%d+/D/%-22.0 sq: 1") ~= nil, true)
surrender()
go_home()
wait_until_sent()
