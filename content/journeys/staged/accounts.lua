-- The player changes between two accounts. What the server has not heard yet stays with the one who ordered it.
wait_for_home()
local first = player()
command("order", 6, { unit_class_id = 1000 })
wait_until_sent()
command("order", 6, { unit_class_id = 1000 }) -- in the moment of the change
play_as("second")
expect("the second's minerals", world("user", "resources", "minerals"), 750)
command("move", 2, { x = 20, y = 18 })
wait_until_sent()
play_as(first)
expect("minerals", world("user", "resources", "minerals"), 700)

faults('{"Unheard": 1000}')
command("move", 2, { x = 10, y = 18 })
rest(0.5)
expect("all is sent", is_sent(), false)
play_as("second", function() faults('{"Unheard": 0}') end)
expect("the second's collector", world("map", "2", "x"), 20)
play_as(first)
expect("the collector", world("map", "2", "x"), 10)
wait_until_sent()

open_link(link_to("second")) -- a developer looks at his base
expect("the player", player(), "second")
expect("the collector by the link", world("map", "2", "x"), 20)
tell(link_to(first))
