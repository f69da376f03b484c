-- situation: veteran
-- His squad is in a tournament, and has given him units. What falls of these is gone, and each place tells how many.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
wait_for_map()
tap("UIFormRanksButton/#Button")
tap("SquadEventRegisterButton")
tap("UIFormMessageBox/#Yes")
wait_until("the squad takes part", function()
    return text_of("SquadEventRegistrationStatusLabel") == "Taking part"
end, 10)
tap("UIFormTop/#Close")
for _ = 1, 3 do -- A player who does nothing for long must start again.
    pass(220)
    tap("UIFormRanksButton/#Button")
    tap("UIFormTop/#Close")
end
scan()
local given = gifts()
local told = compare_battle(-22)
expect("whether gifts have fallen", gifts() < given, true)
compare_report("Attacks", told)
