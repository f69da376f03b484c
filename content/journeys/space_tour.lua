-- situation: invaded
-- An invasion's window explains itself once more.
wait_for_home()
wait_for_map()
fly_out()
local boss = asteroid(500201)
if world("map", boss, "state") ~= 10 then boss = asteroid(500202) end
look_at_cell(boss == asteroid(500201) and 12 or -12, 0)
press_on_asteroid(boss)
wait_for_object("UIFormInvasionCampaignEvent/#Tour", 10)
rest(0.5)
tap("UIFormInvasionCampaignEvent/#Tour")
pass(2)
rest(1)
picture("talk")
local function step(number) return world("client_values", "invasion_campaign_tutorial", tostring(number)) end
for _ = 1, 150 do
    if step(5) == 2 and world("client_values", "invasion_campaign_tutorial", "state") == 2 then break end
    if step(2) == 1 then picture("losses") tap("UIFormInvasionCampaignEventTutorial/#Losses")
    elseif step(4) == 1 then picture("help") tap("UIFormInvasionCampaignEventTutorial/#HelpLayout")
    else tap_at(640, 60) end
    pass(0.5)
    rest(0.5)
end
expect("the last step", step(5), 2)
