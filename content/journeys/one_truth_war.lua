-- situation: war
-- A battle of a war: the panel, the result, the war's report and the replay tell the same, and so do his stores.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMainMVVM")
pass(3)
tap_cell_for("UIFormSelectedObject", 13, -2)
pass(1)
tap("UIFormSelectedObject/=Attack")
wait_for_object("UIFormArmyManagement")
pass(1)
tap("UIFormArmyManagement/#AttackButton")
wait_for_battle("ready")
local told = compare_battle(-22, function() wait_for_object("UIFormSquadWarMainMVVM") end)
wait_for_checker()

tap("UIFormSquadWarMainMVVM/#WarInfo")
compare_war_report("UIFormSquadsWarV2Info", told)
