-- situation: veteran
-- His squad is in a tournament, and has given him units. What falls of these is gone, and each place tells how many.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
enter_tournament()
scan()
local given = gifts()
local told = compare_battle(-22)
expect("whether gifts have fallen", gifts() < given, true)
compare_report("Attacks", told)
