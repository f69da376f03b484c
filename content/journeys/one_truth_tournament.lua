-- situation: tournament
-- His squad is in a tournament, and has given him units. What falls of these is gone, and each place tells how many.
-- A mission brings neither medals nor anything else that he gets for battles against players.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
scan()
local given = gifts()
local told = compare_battle(-22)
expect("whether gifts have fallen", gifts() < given, true)
expect("whether the result tells of medals", told.more ~= "", true)
compare_report("Attacks", told)

local function gained_from_players()
    return table.concat({ world("user", "stats", "win_attacks"), world("pass", "season", "stars"), has("bounty") }, " ")
end
tap("UIFormScanAndHistory/#Close")
local before = gained_from_players()
fly_out()
press_on_asteroid(asteroid(500401))
wait_for_battle("ready")
told = compare_battle(-22, wait_for_space)
expect("whether he has won", told.stars > 0, true)
expect("what else the result tells", told.more, "")
expect("victories, stars and points", gained_from_players(), before)
