-- situation: abyss
-- A battle against aliens: the panel and the result tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
look_at_cell(31, -17)
tap_cell(29, -15)
wait_for_object("UIFormRuzozCampaignAsteroidsButtons/#HomeButton")
pass(3)
rest(0.5)
press_on_asteroid(asteroid(500301))
wait_for_battle("ready")
compare_battle(-20, function() wait_for_object("UIFormRuzozCampaignAsteroidsButtons/#HomeButton") end)
