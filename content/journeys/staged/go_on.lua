-- Played again and again, and killed at any moment. Each round moves a collector by one, and buys a unit while there is
-- room for it; what the server has agreed to is told to whoever counts.
wait_for_home()
while true do
    if world("map", "6", "at") > 0 and world("map", "6", "state") == 3 then
        pass(16)
        command("on_finish", 6)
    end
    if world("factory_units", "6", "1000") < 18 then command("order", 6, { unit_class_id = 1000 }) end
    command("move", 2, { x = world("map", "2", "x") + 1, y = 18 })
    local round = world("map", "2", "x") - 12
    wait_until_sent()
    tell("round " .. round)
end
