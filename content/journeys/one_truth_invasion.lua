-- situation: invaded
-- A battle against invaders: the panel and the result tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_battle("ready")
compare_battle(-20, function() wait_for_object("UIFormInvasionCampaignEvent") end)
