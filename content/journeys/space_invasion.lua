-- situation: invaded
-- He wins the first mission of the invasion and claims its prize, while his harvester mines.
local form = "UIFormInvasionCampaignEvent/#"
fly_to_invasion()
picture("invasion")
tap(form .. "Info")
wait_for_object(form .. "InboxNote")
settle()
go_back() -- It closes the list of prizes, and not the window below.
wait_until_closed(form .. "InboxNote")
settle()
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

-- The prize holds a pack of cards, too. He would rather rest.
wait_for_object("UIFormPackInfo/#RestPointsButton")
settled_picture("pack")
local points = world("user", "rest_points", "count")
tap("UIFormPackInfo/#RestPointsButton")
wait_until_closed("UIFormPackInfo")
wait_until_sent()
expect("his rest points", world("user", "rest_points", "count"), points + 1)
expect("the packs that he has left", world("containers", 1, "count"), 0)
settled_picture("won_camp")
expect("whether the camp that he has won keeps its star", sees(form .. "Star"), true)
