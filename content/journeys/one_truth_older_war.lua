-- situation: older_war
-- A battle of an older war: the panel, the result, the war's report and the replay tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMain")
pass(3)
tap_cell_for("UIFormSelectedObject", -3, 12)
pass(1)
tap("UIFormSelectedObject/=Attack")
wait_for_battle("ready")
local told = compare_battle(-22, function() wait_for_object("UIFormSquadWarMain") end)
wait_for_checker()
command("squad_get_info", object_of(45200), { squad_id = 1 }) -- Now the attacks can be watched.
wait_until_sent()
tap("UIFormSquadWarMain/#WarInfoButton")
compare_war_report("UIFormSquadsWarInfo", told)
