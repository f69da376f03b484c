-- situation: invaded
-- The window of an invasion covers the news of his next level. He attacks from there at once, and is told afterwards.
-- cannot bear levels: he is told of one
leave_open("NewLevel")
local form = "UIFormInvasionCampaignEvent/#"
local function attack()
    tap(form .. "AttackButton")
    wait_for_battle("ready")
    deploy_army(-20, 1)
    surrender()
    finish_battle()
    go_home()
    wait_for_object(form .. "AttackButton")
end
fly_to_invasion()
attack()
expect("a new level", run_command("reach_next_level", 0, {}), "")
settle()
attack()
settle()
expect("whether the news cover the window", sees("NewLevel"), false)
tap(form .. "Close")
wait_for_object("NewLevel/#Take")
