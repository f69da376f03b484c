-- situation: camp
-- The player changes between two accounts. What the server has not heard yet stays with the one who ordered it.
wait_for_home()
local first = player()
command("order", 6, { unit_class_id = 100 })
wait_until_sent()
command("order", 6, { unit_class_id = 100 }) -- in the moment of the change
play_as("second")
expect("the second's uranium", world("user", "resources", "uranium"), 750)
command("move", 2, { x = -10, y = 12 })
wait_until_sent()
play_as(first)
expect("uranium", world("user", "resources", "uranium"), 730)

faults('{"Unheard": 1000}')
command("move", 2, { x = -14, y = 12 })
rest(0.5)
expect("all is sent", is_sent(), false)
play_as("second", function() faults('{"Unheard": 0}') end)
expect("the second's collector", world("map", "2", "x"), -10)
play_as(first)
expect("the collector", world("map", "2", "x"), -14)
wait_until_sent()

announce("unknown link domain orvanta:")
open_link(link_to("second")) -- a developer looks at his base
expect("the player", player(), "second")
expect("the collector by the link", world("map", "2", "x"), -10)
tell(link_to(first))
