-- situation: invaded
-- He wins the first mission of the invasion and claims its prize, while his harvester mines.
local form = "UIFormInvasionCampaignEvent/#"
fly_to_invasion()
picture("invasion")
tap(form .. "AttackButton")
wait_for_battle("ready")
deploy_army(-20)
finish_battle()
go_home()

wait_for_object(form .. "ClaimButton")
settled_picture("prize")
expect("whether it is still promised", sees("UIFormInvasionCampaignEvent/=Yours when this camp falls"), false)
local spice = world("user", "resources", "spice")
tap(form .. "ClaimButton")
wait_until_sent()
expect("his spice", world("user", "resources", "spice"), spice + 10)
