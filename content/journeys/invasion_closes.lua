-- situation: invaded
-- The invasion ends while its window is open. Whoever still presses "Attack" hears why nothing happens.
-- cannot bear anything: he waits for a certain second
local boss = fly_to_invasion()
local ending = world("map", boss, "at")
be_away(ending - now() - 300)
pass(ending - now() - 90)
fly_to_invasion()
pass(ending - now() + 5)
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_object("UIFormMessages/=The event is over. Prizes still due come by letter.")
