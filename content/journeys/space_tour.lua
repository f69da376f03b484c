-- situation: invaded
-- An invasion's window explains itself once more.
fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#Tour")
pass(2)
rest(1)
picture("talk")
local function step(number) return world("client_values", "invasion_campaign_tutorial", tostring(number)) end
for _ = 1, 150 do
    if step(5) == 2 and world("client_values", "invasion_campaign_tutorial", "state") == 2 then break end
    if step(2) == 1 then
        picture("losses")
        tap_on("UIFormInvasionCampaignEvent/#LossesLayout", "UIFormInvasionCampaignEventTutorial/#Losses")
    elseif step(4) == 1 then
        picture("help")
        tap("UIFormInvasionCampaignEventTutorial/#HelpLayout")
    elseif story_waits() then
        go_on_with_story()
    end
    pass(0.5)
    rest(0.5)
end
expect("the last step", step(5), 2)
