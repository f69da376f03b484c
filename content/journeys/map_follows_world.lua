-- situation: camp
-- What a command changes in the world shows on the map, and a map that is left keeps nothing.
wait_for_map()
local function is_on_map(id) return (pcall(place_of_object, id)) end

expect("an object before it is there", is_on_map(new_id()), false)
local reactor = build(30101, 8, 12)
wait_until("the new reactor", function() return is_on_map(reactor) end)
finish(reactor)
command("order", 6, { unit_class_id = 100 })
finish(6)
command("upgrade", 4)
finish(4)
pass(3)
expect("the upgraded storage", is_on_map(4), true)
wait_until_sent()
picture("map_follows_world")
