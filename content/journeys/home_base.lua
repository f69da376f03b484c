-- situation: outpost
-- The player moves a tower, clears an obstacle, and buys walls and a decoration in the shop.
local function look(name) pass(1.5) picture(name) pass(0.2) end
local function shop(category, name)
    tap("UIFormShopButton/Button")
    look("shop")
    tap("UIFormShop/#" .. category)
    look(category)
    tap("UIFormShop/#Root")
    look(name)
end
wait_for_map()
pass(4)
look("hud")

local tower = object_of(10100)
tap_object(tower)
look("selected")
tap("10100_move")
pass(1)
tap_cell(10, 10)
look("moving")
tap("10100_accept")
pass(1)
expect("the tower", world("map", tower, "x"), 10)

local rock = object_of(91100)
tap_object(rock)
look("obstacle")
tap("91100_gather")
look("clearing")
finish(rock)
pass(2)
expect("the obstacle", world("map", rock, "code"), 0)

local walls = world("user", "buildings", 20100)
shop("Defences", "wall")
for _ = 1, 3 do
    tap("20100_accept")
    pass(1)
end
look("walls")
tap("20100_refuse")
expect("the walls", world("user", "buildings", 20100), walls + 3)
wait_until_sent()
