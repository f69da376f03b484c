-- situation: camp
-- Played again and again, and killed at any moment. Each round counts up by one, and buys a unit while there is
-- room for it; what the server has agreed to is told to whoever counts.
wait_for_home()
while true do
    finish(6)
    local taken = world("factory_units", "6", "total") + world("map", "6", "line")
    if taken < 18 then command("order", 6, { unit_class_id = 100 }) end
    local round = world("client_values", "journey", "round") + 1
    command("save_val_to_model", 0, { obj = "journey", name = "round", val = round })
    wait_until_sent()
    tell("round " .. round)
end
