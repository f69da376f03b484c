-- situation: camp
-- What a command changes in the world shows on the map, and a map that is left keeps nothing.
wait_for_map()
local function is_on_map(id) return (pcall(place_of_object, id)) end

local reactor = new_id()
expect("a reactor before it is built", is_on_map(reactor), false)
command("build", reactor, { code = 30101, x = 8, y = 12, new_id = reactor })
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
