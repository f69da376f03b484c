-- situation: outpost
-- The player collects, moves a tower, clears an obstacle, and buys a row of walls and a tower in the shop.
wait_for_map()
pass(4)
picture("hud")

local tower = object_of(10100)
tap_object(tower)
pass(1.5)
picture("selected")
tap("10100_move")
pass(1)
picture("moving")
tap("10100_refuse")
pass(1)

tap("ShopButton")
pass(1)
picture("shop")
tap("Defences")
pass(2)
picture("defences")
