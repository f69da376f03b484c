-- situation: older_war
-- A battle of an older war: the panel, the result, the war's report and the replay tell the same, and so do his stores.
-- cannot bear levels: each brings goods
wait_for_map()
command("squadwar_attack", 0, { squadwar_opponent = "Moreth" })
wait_for_battle("ready")
local told = compare_battle(-22)
wait_for_checker()
command("squad_get_info", object_of(45200), { squad_id = 1 }) -- Now the attacks can be watched.
wait_until_sent()

tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMain")
pass(3)
tap("UIFormSquadWarMain/#WarInfoButton")
compare_war_report("UIFormSquadsWarInfo", told)
