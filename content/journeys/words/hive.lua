-- In the hive of the player.

local places = { laboratory = { -2.8, 2.8 }, altar = { -2.8, 11.3 }, ziggurat = { -9.2, 9.2 }, chamber = { -7.8, -2.1 },
    factory = { -2.2, -4.9 }, incubator = { 2.1, 7.8 } }

function fly_to_hive()
    wait_for_home()
    wait_for_map()
    wait_until_sent()
    look_at_cell(41, -4)
    pass(2)
    tap_cell(38, -2)
    wait_for_object("UIFormRuzozResources/#Larva") -- It comes when all buildings are there.
    pass(4)
end

function tap_place(name)
    tap_cell(places[name][1] - 0.5, places[name][2] - 0.5)
    pass(1)
    rest(0.8) -- The buttons of the bar come one after the other.
end
