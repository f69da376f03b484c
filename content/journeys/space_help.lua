-- situation: invaded
-- He watches a squad member's invasion, and helps him with a perk.
fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#Action")
wait_for_battle("running")
wait_for_object("UIFormDeployUnits/#Card2000")
rest(0.5)
picture("watching")
look_at_cell(0, -12)
for _ = 1, 20 do -- Until the replay has caught up with the battle, no help is taken.
    if not sees("UIFormDeployUnits/#Card2000") then break end
    tap("UIFormDeployUnits/#Card2000")
    pass(0.5)
    tap_cell(0, -12)
    rest(0.6)
end
expect("whether the perk is still there", sees("UIFormDeployUnits/#Card2000"), false)
pass(2)
picture("helped")
